#include "apps/package/cards/counter_card.h"

#include "apps/package/readings/package_for_tests.h"
#include "platform/text/dates.h"
#include "testing/each_counter_pair.h"
#include "testing/failing_disk.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QScopeGuard>

using namespace database;
using namespace package;
using tables::Row;

namespace {

const QString card = u"Counters for Unit in period "_s;

// The package is open, and has a new reading of the machine 00012.
struct WithNewReading : WorkerFolder {
    WithNewReading() { addReading(); }

    void addReading() { EXPECT_TRUE(open.addReading(open.table().row(amulet))); }
    Row reading(tables::RecordNumber record = 6) { return open.table().row(record); }
    void edit(tables::RecordNumber record = 6) { COMPANY_PACKAGE_EDIT(open, record, collectorEdition); }

    OpenPackage open{file};
};

} // namespace

TEST(ReadingCard, EveryLineReachesItsFieldAndIsCalculatedAtOnce)
{
    WithNewReading folder;
    const ScriptedBoxes boxes;
    const auto isCalculated = [&](QWidget&) {
        EXPECT_EQ(folder.reading().hundredths(ZARA1_), 1000'00);
        EXPECT_EQ(folder.reading().hundredths(PROV0_), 110'00);
        EXPECT_EQ(folder.reading().hundredths(PROV1_), 222'50);
    };
    WindowSteps steps{
        {.window = card,
         .keys = u"3{Enter}29032009{Enter}1745{Enter}"
                 "6500,5{Enter}2500.5{Enter}9003{Enter}6004{Enter}75{Enter}16{Enter}12345{Enter}{Up}7{Enter}"
                 "508.5{Enter}210{Enter}911{Enter}612{Enter}83{Enter}14{Enter}15{Enter}11{Enter}25{Enter}"_s},
        {.window = card, .picture = u"worker-reading"_s, .look = isCalculated, .click = u"Profit in period"_s},
        {.window = u"Profit for Unit"_s, .picture = u"worker-profit"_s, .keys = u"{Esc}"_s},
        {.window = card, .keys = u"{Esc}"_s}};
    folder.edit();
    QStringList stored;
    for (const Field field :
         {LICE_, VEZA_,    MESEC_, DAT0_,  DAT1_,  DAYS_,  SAT1_,  ULAZ1_, IZLA1_,    ULAZ3_, IZLA3_,
          GAME_, MISTERY_, MIS_,   ULAZ2_, IZLA2_, ULAZ4_, IZLA4_, GAME1_, MISTERY1_, MIS1_})
        stored += folder.reading().text(field).trimmed();
    EXPECT_EQ(stored.join(u' '), u"01 12345 3 20090228 20090329 29.00 17:45 6500.50 2500.50 9003.00 6004.00 75.00 "
                                 "16.00 7 509 210 911 612 83.00 14.00 15"_s);
}

// So a new field can be typed, or somebody has decided that it is not.
TEST(ReadingCard, LeavesOutOnlyTheseFieldsOfAReading)
{
    const EachReadingField fields;
    const WorkerFolder folder;
    folder.add(fields.values);
    QString shown;
    WindowSteps steps{
        {.window = card, .look = [&](const QWidget& window) { shown = wordsOf(window); }, .keys = u"{Esc}"_s}};
    OpenPackage open{folder.file};
    PACKAGE_EDIT(open, open.table().count());
    EXPECT_EQ(fields.missingIn(shown), "GRUP_ DAT3_ DAT2_ DAYS_ ULAZ1D_ IZLA1D_ ZARA1_ PROCX_ PROV0_ PROV1_ "
                                       "ULAZ3D_ IZLA3D_ ZARA3_ PROC3_ ULAZ2D_ IZLA2D_ ZARA2_ PROC2_ "
                                       "ULAZ4D_ IZLA4D_ ZARA4_ PROC4_ GAMED_ MISD_ GAME1D_ MIS1D_ VEZA_ MERVO_ ");
}

TEST(ReadingCard, PeriodAndDateAreChecked)
{
    WithNewReading folder;
    ScriptedBoxes boxes;
    boxes.expect(u"Allowed a period of 1-99"_s);
    boxes.expect(u"greater than the previous date"_s);
    const auto shows = [&](QDate day) {
        return [=](const QWidget& window) { EXPECT_EQ(wordsOf(window).count(text::dateText(day)), 2); };
    };
    WindowSteps steps{{.keys = u"0{Enter}"_s},
                      {.keys = u"{Ctrl+Z}{Enter}27022009{Enter}"_s},
                      {.look = shows(folder.lastReading), .keys = u"{Esc}"_s}};
    folder.edit();
    EXPECT_EQ(folder.reading().whole(MESEC_), 2);
    EXPECT_EQ(folder.reading().date(DAT1_), folder.lastReading);

    boxes.expectDate(folder.today);
    WindowSteps pick{{.keys = u"{Tab}{Tab} "_s}, {.keys = u"{Esc}"_s}};
    folder.edit();
    EXPECT_EQ(folder.reading().date(DAT1_), folder.today);
}

TEST(ReadingCard, AReadingThatTookOverNoPeriodNeedsOneBeforeItsCounters)
{
    WithNewReading folder;
    Row unbilled = folder.reading();
    ASSERT_TRUE(unbilled.setWhole(MESEC_, 0) && folder.open.save(6, unbilled));
    ScriptedBoxes boxes;
    for (int attempt = 0; attempt < 3; ++attempt)
        boxes.expect(u"Allowed a period of 1-99"_s);
    WindowSteps steps{{.click = u"223"_s}, // it can still be left
                      {.click = u"52"_s},  // the calendar
                      {.click = u"92"_s},  // the operations
                      {.keys = u"{Enter}"_s},
                      {.keys = u"3{Enter}{Enter}{Enter}7000{Enter}{Esc}"_s}};
    folder.edit();
    folder.edit();
    EXPECT_EQ(folder.reading().whole(MESEC_), 3);
    EXPECT_EQ(folder.reading().whole(ULAZ1_), 7000);
}

TEST(ReadingCard, TheOperationZeroKeepsTheCountersAndHasNoProfit)
{
    WithNewReading folder;
    ScriptedBoxes boxes;
    boxes.expect(u"Profit is set to zero"_s);
    WindowSteps steps{{.window = card, .keys = u"{Enter}{Enter}{Enter}7000{Enter}{Up}{Up}{Tab} "_s},
                      {.window = u"DESCRIPTIONS"_s,
                       .look = [&](QWidget&) { EXPECT_EQ(folder.reading().whole(ZARA1_), 2000); },
                       .keys = u"{Down}{Enter}"_s},
                      {.window = card, .keys = u"{Esc}"_s}};
    folder.edit();
    EXPECT_EQ(folder.reading().text(OPIS_), u"ZERO"_s);
    EXPECT_EQ(folder.reading().whole(ULAZ1_), 7000);
    EXPECT_EQ(folder.reading().whole(ZARA1_), 0);
}

TEST(ReadingCard, ACompanyRowOnlyGetsItsCompanyNumber)
{
    WithNewReading folder;
    Row expected = folder.reading(folder.amulet);
    expected.set(VEZA_, u"12345");
    ScriptedBoxes boxes;
    boxes.expect(u"You can not be changed archived data"_s);
    WindowSteps steps{{.window = card, .picture = u"worker-company-row"_s, .keys = u"5{Enter}5{Tab}5{Enter}{F1}"_s},
                      {.window = card, .click = u"Profit in period"_s},
                      {.window = u"Profit for Unit"_s, .keys = u"{Esc}"_s},
                      {.window = card, .keys = u"{F2}"_s},
                      {.window = u"ARCHIVE SERVICE CARD OF UNIT 00012"_s, .keys = u"{Esc}"_s},
                      {.window = card, .keys = u"{Esc}"_s}};
    folder.edit(folder.amulet);
    EXPECT_EQ(folder.reading(folder.amulet).bytes(), expected.bytes());
}

TEST(ReadingCard, AReadingGetsTheNumberThatItsMachineHasNow)
{
    WorkerFolder folder;
    folder.addUnit(u"00040", u"Zlatna", u"Niš", u"1700000");
    folder.addUnit(u"00041", u"Zlatna", u"Niš", u"");
    OpenPackage open(folder.file);
    const ScriptedBoxes boxes;
    for (const auto& [row, number] : {std::pair(6, u"1700000"_s), {7, u"17000001"_s}}) {
        Row old = open.table().row(row);
        old.set(VEZA_, u"17000001");
        ASSERT_TRUE(open.table().store(old) && open.addReading(old));
        WindowSteps steps{{.window = card, .keys = u"{Esc}"_s}};
        COMPANY_PACKAGE_EDIT(open, open.table().count(), collectorEdition);
        EXPECT_EQ(open.table().row(open.table().count()).text(VEZA_), number);
    }
}

TEST(ReadingCard, AReadingWithoutOneBeforeItCountsFromZero)
{
    const WorkerFolder folder;
    folder.add({{ROBS_, u"00001"}, {DAT1_, folder.today}, {ULAZ1_, 40}}); // the first of the order
    OpenPackage open(folder.file);
    ScriptedBoxes boxes;
    boxes.expect(u"Nema prethodne stavke 00001"_s);
    WindowSteps steps{{.window = card, .keys = u"{Esc}"_s}};
    COMPANY_PACKAGE_EDIT(open, 6, collectorEdition);
    EXPECT_EQ(open.table().row(6).whole(ZARA1_), 40);
}

TEST(ReadingCard, ACounterThatTheDiskRefusesIsReportedAndCanBeConfirmedAgain)
{
    tables::FailingDisk disk;
    const auto restore = qScopeGuard([before = tables::useStorage(&disk)] { tables::useStorage(before); });
    appendGiven(u"/worker"_s, SOLVAR, {{ROBS_, u"00012"}, {ZNAK_, u"+"}, {MESEC_, 2}, {ULAZ1_, 100}});
    OpenPackage open(u"/worker/SOLVAR.DBF"_s);
    ASSERT_TRUE(open.addReading(open.table().row(1)));

    ScriptedBoxes boxes;
    boxes.expect({}, 1, [&] { disk.troubleAt(1, tables::FailingDisk::Trouble::None); });
    WindowSteps steps{
        {.keys = u"{Enter}{Enter}{Enter}"_s},
        {.look = [&](QWidget&) { disk.troubleAt(1, tables::FailingDisk::Trouble::FromHere); }, .keys = u"130{Enter}"_s},
        {.look = [&](QWidget&) { EXPECT_EQ(open.table().row(2).whole(ULAZ1_), 0); }, .keys = u"{Enter}"_s},
        {.keys = u"{Esc}"_s}};
    COMPANY_PACKAGE_EDIT(open, 2, collectorEdition);
    EXPECT_EQ(open.table().row(2).whole(ZARA1_), 30);
}
