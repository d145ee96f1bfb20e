#include "apps/package/prints/counter_lists.h"
#include "apps/package/prints/venue_protocol.h"
#include "apps/package/readings/open_package.h"
#include "apps/package/readings/package_for_tests.h"
#include "platform/text/code_page.h"
#include "shared/settings/settings.h"
#include "testing/each_counter_pair.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"

using namespace database;
using namespace package;

namespace {

struct WithReadings : WorkerFolder {
    void addReading(QStringView code, GivenValues values) const
    {
        values.insert(values.begin(), {{ROBS_, code},
                                       {ROBN_, u"Amulet"},
                                       {OBJEKAT_, u"XY"},
                                       {MESTO_, u"ABC"},
                                       {JMBR_, u"12345"},
                                       {FIRMA_, u"Šansa"},
                                       {OPIS_, u"Play"},
                                       {MESEC_, 3},
                                       {PROC0_, 10},
                                       {DAT0_, lastReading},
                                       {DAT1_, today}});
        add(values);
    }

    // With the cursor on this row.
    void print(tables::RecordNumber record, const std::function<void(const ListedRows&)>& operation) const
    {
        OpenPackage open(file);
        operation({open.table(), open.order(), open.table().row(record)});
    }

    PrintedReports printed;
    ScriptedBoxes boxes;
};

} // namespace

TEST(VenueProtocol, BillsTheNewReadingsOfOneCompanyInOneVenueWithoutStartsAndTests)
{
    WithReadings folder;
    ASSERT_TRUE(settings::printProtocolForms.set(true));
    folder.addReading(u"00100", {{ZNAK_, u"+"}, {DAT1_, folder.lastReading}, {ZARA1_, 7777}});
    folder.addReading(u"00100", {{OPIS_, u"INIT"}, {ZARA1_, 104}, {PROV0_, u"10.40"}, {PROV1_, u"18.72"}, {MESEC_, 4}});
    folder.addReading(u"00100", {{ZARA1_, 896},
                                 {PROV0_, u"89.60"},
                                 {PROV1_, u"161.28"},
                                 {MESEC_, 4},
                                 {DAT0_, folder.today},
                                 {DAT1_, folder.today.addDays(10)}});
    folder.addReading(u"00099", {{OPIS_, u"TEST"}, {ZARA1_, 30}, {PROV0_, 3}, {MESEC_, 4}});
    folder.addReading(u"00099", {{ZARA1_, 200}, {PROV0_, 20}, {PROV1_, 36}, {MESEC_, 4}});
    folder.addReading(u"00101", {{JMBR_, u"67890"}, {ZARA1_, 5555}});
    folder.addReading(
        u"00102",
        {{MESTO_, u"Niš"}, {ULAZ1_, 4444}, {IZLA1_, 1}, {ZARA1_, 4444}, {MESEC_, 12}, {DAT1_, QDate(2010, 1, 2)}});

    folder.print(6, COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT);
    const PrintedReport bill = folder.printed.last();
    EXPECT_TRUE(bill.hasLine({u"12345-2135-09-04"_s}));
    EXPECT_TRUE(bill.hasLine({u"00100"_s, u"28.02.2009"_s, u"40"_s})); // to the later of its readings
    EXPECT_TRUE(bill.hasLine({u"00100"_s, u"896.00"_s, u"89.60"_s, u"161.28"_s}));
    EXPECT_TRUE(bill.hasLine({u"1,096.00"_s, u"109.60"_s, u"197.28"_s}));

    ASSERT_TRUE(settings::askProtocolNumber.set(true) && settings::askProtocolPeriod.set(true));
    folder.boxes.cancelPrompt(u"Protocol number:"_s);
    folder.boxes.cancelPrompt(u"Protocol period"_s);
    folder.print(12, COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT);
    ASSERT_EQ(folder.boxes.last().fields.size(), 2u);
    for (const boxes::Field& date : folder.boxes.last().fields)
        EXPECT_EQ(date.initial, u"02.01.2010"_s);                        // the day of the reading
    EXPECT_TRUE(folder.printed.last().hasLine({u"12345-2226-09-12"_s})); // December, read in January

    folder.boxes.expect(u"No new reading of counter in object"_s);
    folder.print(folder.amulet, COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT);
    EXPECT_EQ(folder.printed.all().size(), 2u);
}

TEST(VenueProtocol, HoldsWhatIsNotSentOfTheLatestMonth)
{
    WithReadings folder;
    const auto add = [&](QStringView code, QStringView mark, int month, int profit) {
        folder.addReading(code, {{ZNAK_, mark}, {MESEC_, month}, {ZARA1_, profit}});
    };
    add(u"00100", sentMark, 3, 5555);
    add(u"00100", u"", 3, 600);
    add(u"00101", u"", 3, 300);
    add(u"00101", u"", 2, 1200);
    folder.print(6, COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT);
    EXPECT_TRUE(folder.printed.last().hasLine({u"900.00"_s}));
}

TEST(CounterLists, EachVenueOfEachCompanySignsItsOwnPage)
{
    WithReadings folder;
    folder.addReading(u"00100", {{TIP1_, u"Zidni"},
                                 {ULAZ1_, u"999999999999.99"},
                                 {IZLA1_, 2},
                                 {ULAZ3_, 3},
                                 {IZLA3_, 4},
                                 {GAME_, 5},
                                 {MISTERY_, 6},
                                 {ULAZ2_, 7},
                                 {IZLA2_, 8},
                                 {ULAZ4_, 9},
                                 {IZLA4_, 10},
                                 {GAME1_, 11},
                                 {MISTERY1_, 12}});
    folder.addReading(u"00101", {{JMBR_, u"67890"}});
    folder.addReading(u"00102", {{TIP1_, u"Stoni"}, {ROBN_, u"Zlatna Ćuprija Deluxe Progressive Šest"}});

    folder.print(1, [](const ListedRows& listed) { COMPANY_PACKAGE_RODUZUVE_LIST(listed, Venues::All); });
    const PrintedReport all = folder.printed.last();
    ASSERT_EQ(all.pages.size(), 2);
    EXPECT_EQ(all.pageOf(u"00101"_s), 2);
    EXPECT_EQ(all.text().count(u"Rentier"_s), 2);
    EXPECT_TRUE(
        all.hasLine({u"2"_s, u"00100"_s, u"999,999,999,999.99"_s, u"3.00"_s, u"5.00"_s, u"7"_s, u"9"_s, u"11.00"_s}));
    EXPECT_TRUE(all.hasLine({u"30.03.2009"_s, u"2.00"_s, u"4.00"_s, u"6.00"_s, u"8"_s, u"10"_s, u"12.00"_s}));
    EXPECT_EQ(all.pageOf(u"00012"_s), 0);

    folder.print(7, [](const ListedRows& listed) { COMPANY_PACKAGE_RODUZUVE_LIST(listed, Venues::Current); });
    EXPECT_TRUE(folder.printed.last().hasLine({u"UNITS IN OBJECT :: XY"_s}));
    EXPECT_EQ(folder.printed.last().pageOf(u"00101"_s), 1);
    EXPECT_EQ(folder.printed.last().pageOf(u"00100"_s), 0);
}

TEST(CounterLists, ShowEachCounterPair)
{
    WithReadings folder;
    const EachCounterPair counters({&accounts::CounterPair::in, &accounts::CounterPair::out});
    folder.addReading(u"00100", counters.values);
    folder.print(1, [](const ListedRows& listed) { COMPANY_PACKAGE_RODUZUVE_LIST(listed, Venues::All); });
    EXPECT_EQ(counters.missingIn(folder.printed.last().text()), "");
    folder.boxes.expectView({}, [&] {
        EXPECT_EQ(counters.missingIn(text::decode(files::readWhole(folder.boxes.last().text).value())), "");
    });
    folder.print(1, SPISAK_WITH_COUNTERS_TXT);
}

TEST(CounterLists, TheTextListHasTwoLinesForEachNewReading)
{
    WithReadings folder;
    folder.addReading(u"00100", {{ULAZ1_, 1},
                                 {IZLA1_, 2},
                                 {ULAZ3_, 3},
                                 {IZLA3_, 4},
                                 {GAME_, 5},
                                 {MISTERY_, 6},
                                 {MIS_, 7},
                                 {PROC0_, 8},
                                 {ULAZ2_, 9},
                                 {IZLA2_, 10},
                                 {ULAZ4_, 11},
                                 {IZLA4_, 12},
                                 {GAME1_, 13},
                                 {MISTERY1_, 14},
                                 {MIS1_, 15},
                                 {PROC1_, 16}});
    QStringList lines;
    folder.boxes.expectView({}, [&] {
        QFile list(files::native(folder.boxes.last().text));
        ASSERT_TRUE(list.open(QIODevice::ReadOnly));
        lines = text::decode(list.readAll()).split(u"\r\n  "_s);
    });
    folder.print(1, SPISAK_WITH_COUNTERS_TXT);
    ASSERT_EQ(lines.size(), 13);
    for (const int line : {4, 5, 7, 8})
        EXPECT_EQ(lines[line].size(), 194);
    EXPECT_TRUE(lines[7].startsWith(u"1     00100 30.03.2009 Play            "));
    EXPECT_EQ(lines[7].mid(39).simplified(), u"1.00 2.00 3.00 4.00 5.00 6.00 7 8.00%"_s);
    EXPECT_EQ(lines[8].simplified(), u"3 9 10 11 12 13.00 14.00 15 16.00%"_s);
    EXPECT_EQ(lines[10], u"1    "_s);
}
