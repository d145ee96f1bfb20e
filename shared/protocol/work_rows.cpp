#include "shared/protocol/work_rows.h"

#include "platform/tables/must_work.h"
#include "platform/text/literals.h"
#include "shared/accounts/reading/counters.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/machine_tables/builders.h"

#include <algorithm>

namespace database {

using enum tables::FieldType;

namespace {

constexpr tables::FieldSpec workFields[] = {
    {GRUP_, Text, 2},         {ROBS_, Text, 5},        {ROBN_, Text, 40},       {JMBR_, Text, 30},
    {FIRMA_, Text, 30},       {MESTO_, Text, 30},      {OBJEKAT_, Text, 30},    {ADRESA_, Text, 30},
    {TIP1_, Text, 15},        {SERBR1_, Text, 15},     {TIP2_, Text, 15},       {SERBR2_, Text, 15},
    {TIP3_, Text, 15},        {SERBR3_, Text, 15},     {DAT1_, Date, 8},        {DAT0_, Date, 8},
    {ZARA1_, Number, 20, 2},  {PROV0_, Number, 20, 2}, {PROV1_, Number, 20, 2}, {ZARA2_, Number, 20, 2},
    {ZARA3_, Number, 20, 2},  {ZARA4_, Number, 20, 2}, {MESEC_, Number, 2},     {FLAG_, Text, 1},
    {BROJAC_, Number, 5},     {ZNETO_, Number, 20, 2}, {PNETO_, Number, 20, 2}, {PNETO0_, Number, 20, 2},
    {PNETO1_, Number, 20, 2}, {ZNETU_, Number, 20, 2}, {PROC0_, Number, 6, 2},  {PROC1_, Number, 6, 2},
    {DAYS_, Number, 4},
};
static_assert(accounts::holdsEachPair(workFields, &tables::FieldSpec::field, {&accounts::CounterPair::profit}));

} // namespace

const tables::TableLayout RADNA{"RADNA.DBF", workFields};

} // namespace database

namespace protocol {

using namespace database;
using settings::ReportOrder;

namespace {

QByteArrayView keyOf(const WorkRow& work, ReportOrder order)
{
    switch (order) {
    case ReportOrder::Cabinet: return work.row.stored(TIP1_);
    case ReportOrder::Computer: return work.row.stored(TIP2_);
    case ReportOrder::Software: return work.row.stored(TIP3_);
    case ReportOrder::Venue: return work.row.stored(OBJEKAT_);
    case ReportOrder::Company: return work.row.stored(JMBR_);
    case ReportOrder::Manufacturer: return work.manufacturer;
    case ReportOrder::Group: return work.row.stored(GRUP_);
    case ReportOrder::Code: break;
    }
    return {};
}

} // namespace

WorkRow workRow(const tables::Row& machine, const accounts::AccountTotals& totals)
{
    static const auto structure = tables::Structure::of(RADNA);
    WorkRow work{tables::Row(structure), machine.stored(ROBK_).toByteArray(), {}};
    for (const Field field : {GRUP_, ROBS_, ROBN_, JMBR_, FIRMA_, MESTO_, OBJEKAT_, ADRESA_, TIP1_, SERBR1_, TIP2_,
                              SERBR2_, TIP3_, SERBR3_})
        work.row.set(field, machine.text(field));
    work.row.set(DAT0_, totals.BEG_PERIODA);
    work.row.set(DAT1_, totals.END_PERIODA);

    constexpr qint64 MostDays = 9999; // more come from a mistyped year
    const struct {
        Field field;
        qint64 value;
        int decimals = 2;
    } numbers[] = {
        {ZARA1_, totals.E_PROFIT},
        {ZARA2_, totals.M_INOUT},
        {ZARA3_, totals.E_SOLVAR},
        {ZARA4_, totals.M_SOLVAR},
        {PROV0_, totals.E_PROVIZIJA0},
        {PROV1_, totals.E_PROVIZIJA1},
        {ZNETO_, totals.N_PROFIT},
        {PNETO0_, totals.N_PROVIZIJA0},
        {ZNETU_, accounts::secondCommissionBase(totals.N_PROFIT, totals.N_PROVIZIJA0)},
        {PNETO1_, totals.N_PROVIZIJA1},
        {PNETO_, totals.N_PROVIZIJA1},
        {PROC0_, totals.proc0},
        {PROC1_, totals.proc1},
        {MESEC_, totals.zMESEC, 0},
        {DAYS_, totals.zDAYS > MostDays ? 0 : totals.zDAYS, 0},
        {BROJAC_, 1, 0},
    };
    for (const auto& [field, value, decimals] : numbers) {
        if (!work.row.setScaled(field, value, decimals))
            work.tooLarge += QString::fromLatin1(field.name);
    }
    return work;
}

void REPORT_PROTOCOL_INDEX(std::vector<WorkRow>& rows, ReportOrder order)
{
    std::ranges::stable_sort(rows, {}, [order](const WorkRow& work) {
        const bool isByVenue = order == ReportOrder::Venue; // several cities may have one of this name
        return std::tuple(keyOf(work, order), isByVenue ? work.row.stored(MESTO_) : QByteArrayView(),
                          work.row.stored(ROBS_));
    });
}

tables::Table RADNADBF(std::span<const WorkRow> rows)
{
    tables::Table table = tables::Table::inMemory(RADNA);
    QStringList tooLarge;
    for (const WorkRow& work : rows) {
        tables::Row row = work.row;
        tables::mustWork(table.append(row));
        if (!work.tooLarge.isEmpty())
            tooLarge += row.text(ROBS_) + u"  "_s + work.tooLarge.join(u' ');
    }
    machine_tables::reportTooLarge(tooLarge);
    return table;
}

} // namespace protocol
