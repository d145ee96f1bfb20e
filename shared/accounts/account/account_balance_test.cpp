#include "shared/accounts/account/account_balance.h"

#include "platform/text/numbers.h"
#include "shared/accounts/account/account_totals.h"
#include "shared/accounts/reading/items_for_tests.h"
#include "testing/each_counter_pair.h"

using namespace accounts;
using namespace database;
using tables::Row;

namespace {

Row item(QDate reading, qint64 in, qint64 mechanicalIn, qint64 profit, qint64 mechanicalProfit, qint64 commission)
{
    static const auto structure = tables::Structure::of(APT);
    Row row(structure);
    row.set(DAT1_, reading);
    EXPECT_TRUE(row.setHundredths(ULAZ1_, in) && row.setWhole(ULAZ2_, mechanicalIn) && row.setHundredths(ZARA1_, profit)
                && row.setHundredths(ZARA2_, mechanicalProfit) && row.setHundredths(PROV1_, commission));
    return row;
}

} // namespace

TEST(AccountBalance, TellsStatesSumsAndAgreement)
{
    const std::vector<Row> items = {item(firstDay, 10050, 10, 150000, 12000, 15000),
                                    item(firstDay.addDays(30), 99999999999950, 20, -50000, -2000, -5000)};
    const AccountBalance balance =
        UNIT_RACUN_SALDO(items, {"00012", "Line; one", "Line two", "Company", "77", "Venue"}, 10);
    EXPECT_EQ(balance.title, "FULL ACCOUNT | STATE 01.03.2014 - 31.03.2014");
    EXPECT_TRUE(balance.file.endsWith("\\TXT\\UNIT-ACCOUNT-00012.TXT"));

    EXPECT_EQ(QString(balance.text).replace(u';', u'\n').toStdString(), R"(UNIT|APARAT 00012

Od prve do zadnje stavke računa aparata, ukupno 2
From the first to the last item account, in total 2
 
----------- E L E C T R O N I C  C O U N T E R S -----------
 
PERIOD:                    ...........IN ..........OUT
Od datuma ...01.03.2014...........100.50 .........0.00
Do datuma ...31.03.2014....999999999999.50 .........0.00
                           ..........BET ..........WIN
Od datuma ...01.03.2014.............0.00 .........0.00
Do datuma ...31.03.2014.............0.00 .........0.00
 
1. PAYMENT for period (Uplata).............1500.00 $
2. PAYOUT  for period (Isplata)............-500.00 $
3. PROFIT  for period (1 - 2).......(      1000.00)$
 
4. PERCENT procenat Provizije % .............10.00 %
5. COMMISSION Provizija (3 x 4).............100.00 $
 
-----------  M E C H A N I C S  C O U N T E R S  -----------
 
PERIOD:                    ...........IN ..........OUT
Od datuma ...01.03.2014...............10 ............0
Do datuma ...31.03.2014...............20 ............0
                           ..........BET ..........WIN
Od datuma ...01.03.2014................0 ............0
Do datuma ...31.03.2014................0 ............0
 
1. PAYMENT for period (Uplata)..............120.00 $
2. PAYOUT  for period (Isplata).............-20.00 $
3. PROFIT  for period (1 - 2).......(       100.00)$
 
Electronic | mechanic counters for period = identical
( Ratio mechanic : electronic = 1 : 10 )
1000.00 | 100.00 x 10 = 1000)");
    EXPECT_TRUE(balance.fileText.startsWith("UNIT|APARAT 00012\rLine\r one\rLine two\rCompany 77\rVenue\r\rOd prve"));
    EXPECT_TRUE(balance.fileText.endsWith(" = 1000\r\n"));
}

TEST(AccountBalance, HasTheStatesOfEachCounterPair)
{
    const EachCounterPair counters({&CounterPair::in, &CounterPair::out});
    const std::vector<Row> items = {counters.row(APT)};
    EXPECT_EQ(counters.missingIn(UNIT_RACUN_SALDO(items, {}, 1).text), "");
}

TEST(AccountBalance, HasTheSumsOfTheAccountsPaper)
{
    std::vector<Row> items;
    for (const QStringView kind : {u"INIT", u"Play", u"TEST", u"ZERO", u"CMC", u"===="}) {
        const qint64 place = qint64(items.size());
        items.push_back(item(firstDay.addDays(place), 0, 0, kind == u"ZERO" ? 0 : 100 << place, 1, 1 << place));
        items.back().set(OPIS_, kind);
    }
    const AccountTotals paper = ZBIROVI_ZA_RACUN_APARATA(items);
    const QString text = UNIT_RACUN_SALDO(items, {}, 1).text;
    EXPECT_TRUE(text.contains(u".(%1)$"_s.arg(text::numberText(paper.N_PROFIT, 2), 13))) << text.toStdString();
    EXPECT_TRUE(text.contains(u"..%1 $"_s.arg(text::numberText(paper.N_PROVIZIJA1, 2)))) << text.toStdString();
}

TEST(AccountBalance, AccountWithoutItemsOrProfitHasNoPercentage)
{
    const AccountBalance empty = UNIT_RACUN_SALDO({}, {}, 0);
    EXPECT_TRUE(empty.text.contains("ukupno 0;"));
    EXPECT_TRUE(empty.text.contains("(Uplata)...................0 $;"));
    const std::vector<Row> loss = {item(firstDay, 0, 0, -10000, 0, 500)};
    const AccountBalance electronicOnly = UNIT_RACUN_SALDO(loss, {}, 1);
    EXPECT_TRUE(electronicOnly.text.contains("Provizije % .............-5.00 %"));
    EXPECT_TRUE(electronicOnly.text.contains("different"));
}
