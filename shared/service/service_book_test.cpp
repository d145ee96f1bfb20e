#include "shared/service/service_book.h"

#include "platform/programs/starter.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "platform/windows/browse.h"
#include "shared/database/fields.h"
#include "testing/failing_disk.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QTest>

#include <gtest/gtest.h>

using namespace service;
using namespace database;
using tables::Row;
using tables::Table;

namespace {

struct FirmWithBook : Firm {
    FirmWithBook() : Firm({&APS}) {} // the book makes its own table

    void addLine(const TableLayout& layout, const QString& machine, QDate day, const QString& work,
                 QDate historyDate = {})
    {
        addFor(machine, layout, {{DAT0_, day}, {DAT3_, historyDate}, {TEXT_, work}});
    }

    QStringList works(const TableLayout& layout)
    {
        QStringList works;
        for (const Row& line : rows(layout))
            works += line.text(ROBS_) + u' ' + line.text(TEXT_);
        return works;
    }

    MachineBook book{.machine = u"00123"_s, .name = u"KING OF SPADES"_s, .company = u"1234567890123"_s};
};

const QDate march(2014, 3, 1);

} // namespace

TEST(ServiceBook, LinesAreAddedEditedFoundAndDeleted)
{
    FirmWithBook firm;
    const QString window = u"SERVICE CARD UNIT 00123 (CHANGE ALLOWED)"_s;
    {
        ScriptedBoxes boxes;
        boxes.expect(u"The service card is enrolled"_s);
        WindowSteps steps{
            {.window = window,
             .keys = u"{Insert}{Right}{Tab}Zamena ključa,{F1} šđčćž{Enter}{Right}{Enter}F7{Enter}{Esc}"_s}};
        EXPECT_TRUE(XX_SERVISNA_KARTICA(firm.session, firm.book));
    }
    ASSERT_EQ(firm.works(APX), QStringList(u"00123 Zamena ključa, šđčćž"_s));
    Table lines(firm.path(), APX);
    EXPECT_EQ(lines.row(1).date(DAT0_), text::today());
    EXPECT_EQ(lines.row(1).text(FLAG_), u"F7"_s);
    EXPECT_EQ(lines.row(1).text(VEZA_), u"1234567890123"_s);
    ASSERT_TRUE(lines.close());

    firm.addLine(APX, u"00123"_s, march, u"Menjan ekran"_s);
    firm.addLine(APX, u"00999"_s, march, u"Zamena brave"_s);
    firm.addLine(APX, u"00123"_s, march.addDays(1), u"ZAMENA releja"_s);
    ScriptedBoxes boxes;
    boxes.expectPrompt(u"Search by word"_s, {u"zamena"_s});
    boxes.expect(u"Found zamena"_s); // the first is March's
    boxes.expect(u"Found zamena"_s, 2);
    boxes.expect(u"00123 Zamena ključa"_s);
    boxes.expectPrompt(u"Search by word"_s, {u"ključ"_s});
    boxes.expect(u"Not found ključ"_s);
    boxes.expect(u"The service card is enrolled"_s);
    WindowSteps steps{{.window = window, .picture = u"service-book"_s, .keys = u"F{Delete}f{F1}{Esc}"_s}};
    EXPECT_TRUE(XX_SERVISNA_KARTICA(firm.session, firm.book));
    EXPECT_EQ(firm.works(APX),
              (QStringList{u"00123 Menjan ekran"_s, u"00999 Zamena brave"_s, u"00123 ZAMENA releja"_s}));
}

TEST(ServiceBook, AClickThatEndsATypedDateTakesTheLineUnderTheMouse)
{
    FirmWithBook firm;
    for (const int line : {0, 1, 2})
        firm.addLine(APX, u"00123"_s, march.addDays(line), QString::number(line));
    const ScriptedBoxes boxes;
    QPoint last;
    const auto click = [&last](const QWidget& window) {
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, last);
    };
    const auto findLast = [&](const QWidget& window) {
        const QList<QAbstractScrollArea*> areas = window.findChildren<QAbstractScrollArea*>();
        auto* lines = dynamic_cast<windows::BrowseView*>(areas.value(0));
        ASSERT_TRUE(lines);
        for (last = lines->viewport()->mapTo(&window, QPoint(300, 0)); lines->position() != 2; last.ry() += 5)
            click(window);
    };
    const WindowSteps steps{{.look = findLast, .keys = u"{Home}{Left}{Left}{Tab}31032014"_s}, // behind the others
                            {.look = click, .keys = u"{Tab}Menjan ekran{Enter}{Esc}"_s}};
    EXPECT_TRUE(XX_SERVISNA_KARTICA(firm.session, firm.book));
    EXPECT_EQ(firm.works(APX), (QStringList{u"00123 0"_s, u"00123 1"_s, u"00123 Menjan ekran"_s}));
}

TEST(ServiceBook, NothingIsDeletedThatAnotherStationUsesOrChanged)
{
    FirmWithBook firm;
    firm.addLine(APX, u"00123"_s, march, u"Menjan ekran"_s);
    const QStringList before = firm.works(APX);
    ScriptedBoxes boxes;
    std::optional<Table> neighbour;
    boxes.expect(u"BRIŠI"_s, 1, [&] { neighbour.emplace(firm.path(), APX); });
    boxes.expect(u"Stop in network - Service Card"_s);
    boxes.expect(u"BRIŠI"_s, 1, [&] {
        Row line = neighbour->row(1);
        line.set(TEXT_, u"Menjan ekran i kabl");
        EXPECT_TRUE(neighbour->store(line));
        neighbour.reset();
    });
    boxes.expect(u"has been changed meanwhile"_s);
    WindowSteps steps{{.keys = u"{Delete}"_s}, {.keys = u"{Delete}"_s}, {.keys = u"{Insert}{Esc}"_s}};
    EXPECT_TRUE(XX_SERVISNA_KARTICA(firm.session, firm.book));
    EXPECT_EQ(firm.works(APX), (QStringList{u"00123 Menjan ekran i kabl"_s, u"00123 2.........."_s}));

    const Table alone(firm.path(), APX, tables::Access::Exclusive);
    ASSERT_TRUE(alone) << "the closed book left a lock";
    boxes.expect(u"Stop in network - Service Card"_s);
    EXPECT_FALSE(XX_SERVISNA_KARTICA(firm.session, firm.book));
}

TEST(ServiceBook, ATypedLineSurvivesAPowerCutWhileTheBookStaysOpen)
{
    tables::FailingDisk disk;
    const auto restore = qScopeGuard([before = tables::useStorage(&disk)] { tables::useStorage(before); });
    const auto cutPower = [&](QWidget&) {
        for (const unsigned seed : {1, 2, 3, 4, 5}) {
            const std::unique_ptr<tables::FailingDisk> left = disk.copy();
            left->restartAfterPowerCut(seed);
            tables::useStorage(left.get());
            EXPECT_EQ(Table(u"data"_s, APX).row(1).text(TEXT_), u"Menjan ekran"_s) << seed;
            tables::useStorage(&disk);
        }
    };
    const ScriptedBoxes boxes;
    WindowSteps steps{{.keys = u"{Insert}{Right}{Enter}Menjan ekran{Enter}"_s}, {.look = cutPower, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(showBook({.folder = u"data"_s, .table = APX}, {.machine = u"00123"_s}));
}

TEST(ServiceBook, HistoryShowsOnePeriodAndKeepsItsLines)
{
    FirmWithBook firm;
    const QDate left(2014, 6, 30);
    firm.addLine(APXI, u"00123"_s, march, u"Other period"_s, left.addYears(-1));
    firm.addLine(APXI, u"00123"_s, march, u"This period"_s, left);
    firm.book.records = Records::History;
    firm.book.historyDate = left;
    ScriptedBoxes boxes;
    boxes.expect(u"Stop - History Service Card"_s);
    WindowSteps steps{{.window = u"HISTORY SERVICE CARD UNIT 00123"_s,
                       .keys = u"{Delete}{Right}{Enter}{Home}1 {Enter}{Insert}{Esc}"_s}};
    EXPECT_TRUE(XX_SERVISNA_KARTICA(firm.session, firm.book));
    EXPECT_EQ(firm.works(APXI),
              (QStringList{u"00123 Other period"_s, u"00123 1 This period"_s, u"00123 3.........."_s}));
    EXPECT_EQ(Table(firm.path(), APXI).row(3).date(DAT3_), left);

    firm.book.protect = true;
    WindowSteps further{{.window = u"[CHANGE PROHIBITED]"_s,
                         .picture = u"service-book-history"_s,
                         .keys = u"{Delete}{Insert}{Right}{Enter}x{Tab}x{Esc}"_s}};
    EXPECT_TRUE(XX_SERVISNA_KARTICA(firm.session, firm.book));
    EXPECT_EQ(firm.works(APXI).size(), 3);
    EXPECT_EQ(firm.works(APXI)[1], u"00123 1 This period"_s);
}

TEST(ServiceBook, APackageHoldsItsOwnTableAndGoesOnAtTheNextLineAfterADelete)
{
    const ProgramFolder folder;
    QStringList printed;
    BookMode mode{.folder = folder.path(),
                  .table = {"SOLSER.DBF", APX.fields},
                  .title = u"WORKING SERVICE CARD OF UNIT 12"_s,
                  .print = [&](const Table& lines, const tables::Order& order) {
                      for (const tables::RecordNumber record : order.records())
                          printed += lines.row(record).text(TEXT_).left(1);
                  }};
    const MachineBook other{.machine = u"123"_s, .name = {}, .company = {}},
        own{.machine = u"12"_s, .name = {}, .company = {}};
    ScriptedBoxes boxes;
    {
        WindowSteps steps{{.keys = u"{Insert}{Esc}"_s}};
        EXPECT_TRUE(showBook(mode, other));
    }
    boxes.expect(u"12 4...."_s);
    boxes.expect(u"12 5...."_s);    // the next
    boxes.expect(u"12 3...."_s, 2); // the last
    const auto look = [&](QWidget&) { EXPECT_EQ(Table(mode.folder, mode.table).result(), tables::Outcome::Held); };
    WindowSteps steps{{.window = mode.title, .keys = u"{Insert}{Insert}{Insert}{Insert}{Up}{Delete}{Delete}{Delete}"_s},
                      {.picture = u"service-book-package"_s, .look = look, .click = u"PRINT"_s},
                      {.keys = u"{Esc}"_s}};
    EXPECT_TRUE(showBook(mode, own));
    EXPECT_EQ(printed, (QStringList{u"2"_s, u"3"_s}));

    const Table elsewhere(mode.folder, mode.table);
    EXPECT_EQ(elsewhere.count(), 3);
    boxes.expect(u"Stop in network"_s);
    EXPECT_FALSE(showBook(mode, own));
    mode.tellsBusy = false;
    EXPECT_FALSE(showBook(mode, own));
}

TEST(ServiceBook, PrintOpensThePageOfThisStayInTheHistory)
{
    Firm firm;
    firm.addFor(u"00123", APSI, {{DATOTP_, march.addDays(-9)}, {MESTO_, u"Bor"}});
    const Row machine = firm.addFor(u"00123", APSI, {{DATOTP_, march}, {MESTO_, u"Pirot"}});
    firm.addFor(u"00123", APXI, {{DAT3_, march.addDays(-9)}, {TEXT_, u"brava"}});
    firm.addFor(u"00123", APXI, {{DAT3_, march}, {TEXT_, u"ekran"}});
    const ScriptedBoxes boxes;
    programs::StartRecorder recorder;

    WindowSteps steps{{.click = u"PRINT"_s}, {.keys = u"{Esc}"_s}};
    XX_SERVISNA_KARTICA(firm.session, MachineBook::of(machine, Records::History, true));

    const QByteArray page = firm.read(u"TXT/00123-SERVICE_CARD.HTML"_s);
    EXPECT_TRUE(page.contains("HISTORY 01.03.2014") && page.contains("Pirot") && page.contains("ekran"));
    EXPECT_FALSE(page.contains("brava"));
    EXPECT_EQ(recorder.starts.size(), 1u);
}
