#include "shared/accounts/account/account_totals.h"

#include "platform/text/numbers.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/accounts/reading/percentages.h"
#include "shared/database/fields.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Row;
using T = AccountTotals;

const std::array<AccountTotal, 47> accountTotals = {{
    {"E_PROFIT", &T::E_PROFIT, 2},
    {"E_PROFIT_INIT", &T::E_PROFIT_INIT, 2},
    {"E_PROFIT_TEST", &T::E_PROFIT_TEST, 2},
    {"E_PROVIZIJA0", &T::E_PROVIZIJA0, 2},
    {"E_PROVIZIJA0_INIT", &T::E_PROVIZIJA0_INIT, 2},
    {"E_PROVIZIJA0_TEST", &T::E_PROVIZIJA0_TEST, 2},
    {"E_PROVIZIJA1", &T::E_PROVIZIJA1, 2},
    {"E_PROVIZIJA1_INIT", &T::E_PROVIZIJA1_INIT, 2},
    {"E_PROVIZIJA1_TEST", &T::E_PROVIZIJA1_TEST, 2},
    {"N_PROFIT", &T::N_PROFIT, 2},
    {"N_PROVIZIJA0", &T::N_PROVIZIJA0, 2},
    {"N_PROVIZIJA1", &T::N_PROVIZIJA1, 2},
    {"proc0_bruto", &T::proc0_bruto, 2},
    {"proc1_bruto", &T::proc1_bruto, 2},
    {"proc0", &T::proc0, 2},
    {"proc1", &T::proc1, 2},
    {"procx", &T::procx, 2},
    {"proc3", &T::proc3, 2},
    {"proc2", &T::proc2, 2},
    {"proc4", &T::proc4, 2},
    {"zIN", &T::zIN, 2},
    {"zOUT", &T::zOUT, 2},
    {"zBET", &T::zBET, 2},
    {"zWIN", &T::zWIN, 2},
    {"wIN", &T::wIN},
    {"wOUT", &T::wOUT},
    {"wBET", &T::wBET},
    {"wWIN", &T::wWIN},
    {"zDAYS", &T::zDAYS},
    {"zMESEC", &T::zMESEC},
    {"zGAME", &T::zGAME, 2},
    {"zGAME1", &T::zGAME1, 2},
    {"zMIST", &T::zMIST, 2},
    {"zMIST1", &T::zMIST1, 2},
    {"zMIS", &T::zMIS},
    {"zMIS1", &T::zMIS1},
    {"PRE_PERIODA", &T::PRE_PERIODA},
    {"BEG_PERIODA", &T::BEG_PERIODA},
    {"END_PERIODA", &T::END_PERIODA},
    {"END_DAT2", &T::END_DAT2},
    {"END_DAT3", &T::END_DAT3},
    {"brojac_stavki", &T::brojac_stavki},
    {"zBELESKA", &T::zBELESKA},
    {"E_INOUT", &T::E_INOUT, 2},
    {"E_SOLVAR", &T::E_SOLVAR, 2},
    {"M_INOUT", &T::M_INOUT, 2},
    {"M_SOLVAR", &T::M_SOLVAR, 2},
}};

namespace {

struct Sum {
    qint64 T::*total;
    Field field;
    int decimals = 2;
};
constexpr Sum sumsOfAll[] = {
    {&T::E_PROFIT, ZARA1_}, {&T::E_PROVIZIJA0, PROV0_}, {&T::E_PROVIZIJA1, PROV1_}, {&T::E_SOLVAR, ZARA3_},
    {&T::M_INOUT, ZARA2_},  {&T::M_SOLVAR, ZARA4_},     {&T::zIN, ULAZ1d_},         {&T::zOUT, IZLA1d_},
    {&T::zBET, ULAZ3d_},    {&T::zWIN, IZLA3d_},        {&T::wIN, ULAZ2d_, 0},      {&T::wOUT, IZLA2d_, 0},
    {&T::wBET, ULAZ4d_, 0}, {&T::wWIN, IZLA4d_, 0},     {&T::zGAME, GAMED_},        {&T::zGAME1, GAME1D_},
    {&T::zMIST, MISD_},     {&T::zMIST1, MIS1D_},       {&T::zMIS, MIS_, 0},        {&T::zMIS1, MIS1_, 0},
};
static_assert(holdsEachPair(sumsOfAll, &Sum::field,
                            {&CounterPair::inPeriod, &CounterPair::outPeriod, &CounterPair::profit}));

struct Payout {
    qint64 T::*percentage, T::*out, T::*in;
};
constexpr Payout payouts[] = {
    {&T::procx, &T::zOUT, &T::zIN},
    {&T::proc3, &T::zWIN, &T::zBET},
    {&T::proc2, &T::wOUT, &T::wIN},
    {&T::proc4, &T::wWIN, &T::wBET},
};
static_assert(std::size(payouts) == counterPairs.size());

constexpr Sum sumsOfStarts[] = {
    {&T::E_PROFIT_INIT, ZARA1_}, {&T::E_PROVIZIJA0_INIT, PROV0_}, {&T::E_PROVIZIJA1_INIT, PROV1_}};
constexpr Sum sumsOfTests[] = {
    {&T::E_PROFIT_TEST, ZARA1_}, {&T::E_PROVIZIJA0_TEST, PROV0_}, {&T::E_PROVIZIJA1_TEST, PROV1_}};

void addTo(T& totals, std::span<const Sum> sums, const Row& item)
{
    for (const Sum& sum : sums)
        totals.*sum.total = text::add(totals.*sum.total, item.scaled(sum.field, sum.decimals));
}

} // namespace

void LatestDate::see(const Row& item)
{
    if (item.isBlank(field_))
        return;
    const QDate date = item.date(field_);
    if (const QDate reading = item.date(DAT1_); date.isValid() && reading >= reading_) {
        reading_ = reading;
        date_ = date;
    }
}

ItemSums::ItemSums() : cleared_(DAT2_), history_(DAT3_) {}

void ItemSums::add(const Row& item)
{
    addTo(sums_, sumsOfAll, item);
    const ReadingKind kind = kindOf(QLatin1StringView(item.stored(OPIS_)));
    if (kind == ReadingKind::Start)
        addTo(sums_, sumsOfStarts, item);
    if (kind == ReadingKind::Test)
        addTo(sums_, sumsOfTests, item);
    cleared_.see(item);
    history_.see(item);

    const QDate reading = item.date(DAT1_);
    if (reading.isValid() && (!first_.isValid() || reading < first_)) {
        first_ = reading;
        sums_.PRE_PERIODA = item.date(DAT0_);
    }
    if (reading >= sums_.END_PERIODA) {
        sums_.END_PERIODA = reading;
        sums_.zMESEC = item.whole(MESEC_);
    }
    ++sums_.brojac_stavki;
}

AccountTotals ItemSums::totals(bool isBill) const
{
    T totals = sums_;
    totals.BEG_PERIODA = isBill || totals.brojac_stavki == 1 ? totals.PRE_PERIODA : first_;
    totals.E_INOUT = totals.E_PROFIT;
    totals.END_DAT2 = cleared_.date();
    totals.END_DAT3 = history_.date();
    if (totals.BEG_PERIODA.isValid() && totals.END_PERIODA.isValid())
        totals.zDAYS = totals.BEG_PERIODA.daysTo(totals.END_PERIODA);

    totals.N_PROFIT = totals.E_PROFIT - totals.E_PROFIT_INIT - totals.E_PROFIT_TEST;
    totals.N_PROVIZIJA0 = totals.E_PROVIZIJA0 - totals.E_PROVIZIJA0_INIT - totals.E_PROVIZIJA0_TEST;
    totals.N_PROVIZIJA1 = totals.E_PROVIZIJA1 - totals.E_PROVIZIJA1_INIT - totals.E_PROVIZIJA1_TEST;
    for (const Payout& payout : payouts)
        totals.*payout.percentage = PROCENAT_A_KROZ_B(totals.*payout.out, totals.*payout.in);
    totals.proc0 = PROCENAT_A_KROZ_B(totals.N_PROVIZIJA0, totals.N_PROFIT);
    totals.proc1 = PROCENAT_A_KROZ_B(totals.N_PROVIZIJA1, secondCommissionBase(totals.N_PROFIT, totals.N_PROVIZIJA0));
    totals.proc0_bruto = PROCENAT_A_KROZ_B(totals.E_PROVIZIJA0, totals.E_PROFIT);
    totals.proc1_bruto =
        PROCENAT_A_KROZ_B(totals.E_PROVIZIJA1, secondCommissionBase(totals.E_PROFIT, totals.E_PROVIZIJA0));
    return totals;
}

AccountTotals ZBIROVI_ZA_RACUN_APARATA(std::span<const Row> items, bool isBill)
{
    ItemSums sums;
    for (const Row& item : items)
        sums.add(item);
    return sums.totals(isBill);
}

} // namespace accounts
