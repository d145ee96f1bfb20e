// The tables with one row for each machine, which are made from register and accounts and lie in the folder DBF of the
// program, for all firms and in every database mode.
#pragma once

#include "shared/database/fields.h"
#include "shared/database/layouts.h"

namespace database {

// The part of the electronic profit and of the two commissions that comes from INIT and TEST items.
inline constexpr Field INITP_{"INITP_"};
inline constexpr Field TESTP_{"TESTP_"};
inline constexpr Field INITC0_{"INITC0_"};
inline constexpr Field TESTC0_{"TESTC0_"};
inline constexpr Field INITC1_{"INITC1_"};
inline constexpr Field TESTC1_{"TESTC1_"};

// The machine with the totals of its items: of the whole account, a range of dates, a billing month.
extern const TableLayout VODEVAD_A, VODEVAD_P, VODEVAD_B; // control tables
extern const TableLayout UNITS_A, UNITS_P, UNITS_B;       // data sources of the period reports

// The machine with its last item: the collector list, and the row of every package.
extern const TableLayout ZUDUVEZE;

// The same layout for a file of another name. Name and layout must outlive a table that is opened with them.
TableLayout ZUDUVEZE_DBF(const char* file);

} // namespace database
