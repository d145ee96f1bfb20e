#include "apps/vodevad/period_reports/source_rows.h"

#include "platform/tables/maintenance.h"
#include "platform/tables/must_work.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/counters.h"
#include "shared/machine_tables/layouts.h"

#include <functional>
#include <stdexcept>

namespace period_reports {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

// Stores one field divided by another, rounded once to the decimals of its place; 0 for a divisor of 0.
void NULA(Row& row, Field quotient, Field dividend, Field divisor)
{
    const int decimals = row.structure()->find(quotient)->decimals;
    const qint64 by = row.hundredths(divisor);
    const qint64 value =
        by == 0 ? 0 : text::multiplyAndDivide(row.hundredths(dividend), text::withDecimals(1, 0, decimals), by);
    if (!row.setScaled(quotient, value, decimals))
        throw std::overflow_error(quotient.name);
}

void X_PODELI_DAYS_UNITS(Row& group)
{
    NULA(group, DAYS_, ZARA1_, INITC0_);
}

} // namespace

const tables::TableLayout& paperLayout()
{
    static const std::vector<tables::FieldSpec> fields = [] {
        std::vector<tables::FieldSpec> wide(UNITS_B.fields.begin(), UNITS_B.fields.end());
        for (tables::FieldSpec& field : wide) {
            if (field.type == tables::FieldType::Number)
                field.width = 20;
        }
        return wide;
    }();
    static const tables::TableLayout layout{"PAPER.DBF", fields};
    return layout;
}

void setValuesPerDay(Row& machine)
{
    NULA(machine, INITC0_, ZARA1_, DAYS_);
    NULA(machine, TESTC0_, ZARA2_, DAYS_);
    NULA(machine, INITC1_, ULAZ1d_, DAYS_);
    NULA(machine, TESTC1_, IZLA1d_, DAYS_);
    (void)machine.setWhole(MERVO_, 1);
}

Table groupTotals(const Table& machines, const char* key)
{
    // Without the fields that get an average afterwards.
    constexpr Field summed[] = {ULAZ1d_, IZLA1d_, ZARA1_,  PROV0_,  PROV1_,  ULAZ3d_, IZLA3d_,
                                ZARA3_,  ZARA2_,  ZARA4_,  GAMED_,  MISD_,   MIS_,    GAME1D_,
                                MIS1D_,  MIS1_,   INITC0_, TESTC0_, INITC1_, TESTC1_, MERVO_};
    static_assert(accounts::holdsEachPair(summed, std::identity(), {&accounts::CounterPair::profit}));
    Table groups = Table::inMemory(paperLayout());
    tables::mustWork(tables::totalByKey(machines, machines.orderBy(key), key, summed, groups));
    for (tables::RecordNumber record = 1; record <= groups.count(); ++record) {
        Row group = groups.row(record);
        NULA(group, INITP_, ZARA1_, MERVO_);
        NULA(group, ULAZ2d_, ULAZ1d_, MERVO_);
        NULA(group, IZLA2d_, IZLA1d_, MERVO_);
        NULA(group, TESTP_, INITC0_, MERVO_);
        NULA(group, ULAZ4d_, INITC1_, MERVO_);
        NULA(group, IZLA4d_, TESTC1_, MERVO_);
        X_PODELI_DAYS_UNITS(group);
        tables::mustWork(groups.store(group));
    }
    return groups;
}

} // namespace period_reports
