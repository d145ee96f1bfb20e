#include "shared/machine_tables/rows.h"

#include "shared/accounts/reading/counters.h"
#include "shared/machine_tables/layouts.h"
#include "shared/machines/machine_rows.h"

namespace machine_tables {

using namespace database;
using tables::Row;
using T = accounts::AccountTotals;
using accounts::CounterPair;

namespace {

struct TotalField {
    Field field;
    qint64 T::*total;
    int decimals = 2;
};
constexpr TotalField totalFields[] = {
    {ZARA1_, &T::E_PROFIT},
    {INITP_, &T::E_PROFIT_INIT},
    {TESTP_, &T::E_PROFIT_TEST},
    {PROV0_, &T::E_PROVIZIJA0},
    {INITC0_, &T::E_PROVIZIJA0_INIT},
    {TESTC0_, &T::E_PROVIZIJA0_TEST},
    {PROV1_, &T::E_PROVIZIJA1},
    {INITC1_, &T::E_PROVIZIJA1_INIT},
    {TESTC1_, &T::E_PROVIZIJA1_TEST},
    {PROC0_, &T::proc0},
    {PROC1_, &T::proc1},
    {ULAZ1d_, &T::zIN},
    {IZLA1d_, &T::zOUT},
    {PROCX_, &T::procx},
    {ULAZ3d_, &T::zBET},
    {IZLA3d_, &T::zWIN},
    {ZARA3_, &T::E_SOLVAR},
    {PROC3_, &T::proc3},
    {ULAZ2d_, &T::wIN, 0},
    {IZLA2d_, &T::wOUT, 0},
    {ZARA2_, &T::M_INOUT},
    {PROC2_, &T::proc2},
    {ULAZ4d_, &T::wBET, 0},
    {IZLA4d_, &T::wWIN, 0},
    {ZARA4_, &T::M_SOLVAR},
    {PROC4_, &T::proc4},
    {GAMED_, &T::zGAME},
    {MISD_, &T::zMIST},
    {MIS_, &T::zMIS, 0},
    {GAME1D_, &T::zGAME1},
    {MIS1D_, &T::zMIST1},
    {MIS1_, &T::zMIS1, 0},
    {DAYS_, &T::zDAYS, 0},
    {MESEC_, &T::zMESEC, 0},
};
static_assert(accounts::holdsEachPair(totalFields, &TotalField::field,
                                      {&CounterPair::inPeriod, &CounterPair::outPeriod, &CounterPair::profit,
                                       &CounterPair::payout}));

} // namespace

void copyMachine(const Row& machine, Row& row)
{
    row.copyFrom(machine);
    row.set(DATOTP_, QDate());
}

void copyCards(const Row& counterCard, const Row& stockCard, Row& row)
{
    for (const Field field : {IDBR_, MAXBET_})
        row.setStored(field, counterCard.stored(field));
    // The fields are as wide here as on the card.
    (void)row.setWhole(DENOMIN_, counterCard.whole(DENOMIN_));
    (void)row.setWhole(ODNOS_, machines::counterRatio(counterCard));
    row.set(DATNAB_, stockCard.date(DATNAB_));
}

QStringList JEDAN_RACUN_ZAPERIOD(const T& totals, Row& row)
{
    row.set(DAT0_, totals.BEG_PERIODA);
    row.set(DAT1_, totals.END_PERIODA);
    row.set(DAT2_, totals.END_DAT2);
    row.set(DAT3_, totals.END_DAT3);
    QStringList tooLarge;
    for (const TotalField& one : totalFields)
        if (!row.setScaled(one.field, totals.*one.total, one.decimals))
            tooLarge += QString::fromLatin1(one.field.name);
    return tooLarge;
}

bool ZADNJASTAVKA_ZA_RACUN_APARATA__PUBLIC_VARIJABLE_NAPUNI(const Row& item, Row& row)
{
    const QByteArray group = row.stored(GRUP_).toByteArray(); // the item has that of its day
    const bool fits = row.copyFrom(item);
    row.setStored(GRUP_, group);
    return fits;
}

void zeroBlankNumbers(Row& row)
{
    for (const tables::Structure::Column& column : row.structure()->columns())
        if (const Field field{column.name.constData()}; column.type == tables::FieldType::Number && row.isBlank(field))
            (void)row.setScaled(field, 0, column.decimals);
}

} // namespace machine_tables
