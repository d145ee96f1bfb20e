// Account items as the suite keeps them, for the tests of the engine: 54 fields, 645 bytes.
#pragma once

#include "platform/tables/table.h"

#include <QDate>

namespace items {

using tables::Field;
using tables::FieldSpec;
using enum tables::FieldType;

inline constexpr Field ROBS_{"ROBS_"}, GRUP_{"GRUP_"}, DAT1_{"DAT1_"}, ULAZ1_{"ULAZ1_"}, OPIS_{"OPIS_"},
    MERVO_{"MERVO_"};

inline constexpr FieldSpec fields[] = {{ROBS_, Text, 5},
                                       {GRUP_, Text, 2},
                                       {{"DAT3_"}, Date, 8},
                                       {{"DAT2_"}, Date, 8},
                                       {DAT1_, Date, 8},
                                       {{"DAT0_"}, Date, 8},
                                       {{"DAYS_"}, Number, 4},
                                       {ULAZ1_, Number, 17, 2},
                                       {{"ULAZ1d_"}, Number, 17, 2},
                                       {{"IZLA1_"}, Number, 17, 2},
                                       {{"IZLA1d_"}, Number, 17, 2},
                                       {{"ZARA1_"}, Number, 17, 2},
                                       {{"PROCX_"}, Number, 6, 2},
                                       {{"PROC0_"}, Number, 6, 2},
                                       {{"PROV0_"}, Number, 17, 2},
                                       {{"PROC1_"}, Number, 6, 2},
                                       {{"PROV1_"}, Number, 17, 2},
                                       {{"ULAZ3_"}, Number, 17, 2},
                                       {{"ULAZ3d_"}, Number, 17, 2},
                                       {{"IZLA3_"}, Number, 17, 2},
                                       {{"IZLA3d_"}, Number, 17, 2},
                                       {{"ZARA3_"}, Number, 17, 2},
                                       {{"PROC3_"}, Number, 6, 2},
                                       {{"ULAZ2_"}, Number, 17},
                                       {{"ULAZ2d_"}, Number, 17},
                                       {{"IZLA2_"}, Number, 17},
                                       {{"IZLA2d_"}, Number, 17},
                                       {{"ZARA2_"}, Number, 17, 2},
                                       {{"PROC2_"}, Number, 6, 2},
                                       {{"ULAZ4_"}, Number, 17},
                                       {{"ULAZ4d_"}, Number, 17},
                                       {{"IZLA4_"}, Number, 17},
                                       {{"IZLA4d_"}, Number, 17},
                                       {{"ZARA4_"}, Number, 17, 2},
                                       {{"PROC4_"}, Number, 6, 2},
                                       {{"GAME_"}, Number, 17, 2},
                                       {{"GAMED_"}, Number, 17, 2},
                                       {{"MISTERY_"}, Number, 17, 2},
                                       {{"MISD_"}, Number, 17, 2},
                                       {{"MIS_"}, Number, 4},
                                       {{"GAME1_"}, Number, 17, 2},
                                       {{"GAME1D_"}, Number, 17, 2},
                                       {{"MISTERY1_"}, Number, 17, 2},
                                       {{"MIS1D_"}, Number, 17, 2},
                                       {{"MIS1_"}, Number, 4},
                                       {{"LICE_"}, Text, 2},
                                       {OPIS_, Text, 15},
                                       {{"VEZA_"}, Text, 13},
                                       {{"ZNAK_"}, Text, 1},
                                       {{"FLAG_"}, Text, 1},
                                       {{"STAT_"}, Text, 1},
                                       {{"SAT1_"}, Text, 5},
                                       {{"MESEC_"}, Number, 2},
                                       {MERVO_, Number, 7}};
inline constexpr tables::IndexSpec indexes[] = {{"APT.NTX", "ROBS_+DTOS(DAT1_)"}};
inline constexpr tables::TableLayout layout{"APT.DBF", fields, indexes};

// The same rows with a second index, the newest items first.
inline constexpr tables::IndexSpec twoIndexes[] = {{"APT.NTX", "ROBS_+DTOS(DAT1_)"}, {"APTD.NTX", "DTOS(DAT1_)", true}};
inline constexpr tables::TableLayout layoutOfTwo{"APT.DBF", fields, twoIndexes};

inline const QDate firstDay(2024, 1, 1);

inline tables::Row item(const tables::Table& table, int machine, int day)
{
    tables::Row row = table.blank();
    row.set(ROBS_, QString::number(machine).rightJustified(5, u'0'));
    row.set(DAT1_, firstDay.addDays(day));
    (void)row.setWhole(ULAZ1_, machine * 1000 + day);
    return row;
}

} // namespace items
