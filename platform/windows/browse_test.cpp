#include "platform/windows/browse.h"

#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "testing/picture.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"
#include "testing/window_steps.h"

#include <QHelpEvent>
#include <QScrollBar>
#include <QTest>
#include <QToolTip>

#include <gtest/gtest.h>

using tables::Field;
using tables::FieldType;
using tables::RecordNumber;
using tables::Row;
using tables::Table;

namespace windows {
namespace {

constexpr Field ROBS_{"ROBS_"}, ROBN_{"ROBN_"}, MESTO_{"MESTO_"}, OBJEKAT_{"OBJEKAT_"}, ZNAK_{"ZNAK_"}, DAT1_{"DAT1_"},
    ULAZ_{"ULAZ1_"}, ULAZD_{"ULAZ1d_"}, ZARA_{"ZARA1_"}, PROC_{"PROCX_"}, OPIS_{"OPIS_"};

constexpr tables::FieldSpec machineFields[] = {
    {ROBS_, FieldType::Text, 5},     {ROBN_, FieldType::Text, 40}, {MESTO_, FieldType::Text, 30},
    {OBJEKAT_, FieldType::Text, 30}, {ZNAK_, FieldType::Text, 1},
};
constexpr tables::TableLayout machines{"APS.DBF", machineFields};

constexpr tables::FieldSpec readingFields[] = {
    {OPIS_, FieldType::Text, 15},       {DAT1_, FieldType::Date, 8},       {ULAZ_, FieldType::Number, 17, 2},
    {ULAZD_, FieldType::Number, 17, 2}, {ZARA_, FieldType::Number, 17, 2}, {PROC_, FieldType::Number, 6, 2},
};
constexpr tables::TableLayout readings{"APT.DBF", readingFields};

const Column<> machineColumns[] = {
    {.header = u"ŠIFRA;Code",
     .tooltip = u" Interna šifra uređaja ; Internal Code of unit ",
     .value = field(ROBS_),
     .colour =
         [](const Row& row) {
             return Colours{row.text(ZNAK_) == u"+"   ? darkRed
                            : row.text(ZNAK_) == u"D" ? darkGreen
                                                      : readableText,
                            windowGround};
         }},
    {.header = u"NAZIV APARATA,PLOČE,KUĆIŠTA,UREĐAJA;Name unit,motherboard,housing,equipment", .value = field(ROBN_)},
    {.header = u"MESTO OBJEKTA;City of Object", .value = field(MESTO_)},
    {.header = u"OBJEKAT NAZIV-OPIS;Object Name-Description", .value = field(OBJEKAT_)},
};

Table someMachines(int count)
{
    const char16_t* names[] = {u"ZLATNA ZVEZDA", u"VOĆNI RAJ", u"SREĆNA SEDMICA", u"ČAROBNI ŠEŠIR", u"ĐERDAN 40"};
    const char16_t* cities[] = {u"NOVI SAD", u"ČAČAK", u"ŠABAC", u"KRAGUJEVAC", u"UŽICE", u"ZRENJANIN", u"ĐURĐEVO"};
    Table table = Table::inMemory(machines);
    for (int number = 1; number <= count; ++number) {
        Row row = table.blank();
        row.set(ROBS_, u"%1"_s.arg(number, 5, 10, QChar(u'0')));
        row.set(ROBN_, u"%1 %2"_s.arg(QStringView(names[number % 5])).arg(number % 7 + 1));
        row.set(MESTO_, QStringView(cities[number % 7]));
        row.set(OBJEKAT_, u"KAFE BAR \"ŽUTI MOST\" %1"_s.arg(number % 3 + 1));
        row.set(ZNAK_, number % 9 == 4 ? u"+"_s : number % 9 == 7 ? u"D"_s : QString());
        EXPECT_TRUE(table.append(row));
    }
    return table;
}

const Column<> readingColumns[] = {
    {.header = u"F;O;T;O",
     .characters = 3,
     .picture = [](const Row& row) { return row.record() % 3 ? u"5001"_s : u"5002"_s; }},
    {.header = u"Type;Opis;    ;    ",
     .value = [](const Row& row) { return row.text(OPIS_).left(4); },
     .colour =
         [](const Row& row) {
             return Colours{row.hundredths(ZARA_) < 0 ? pink : blue, windowGround};
         }},
    {.header = u"ID Number;Firm;Matični;br.firme", .value = [](const Row&) { return u"20123456     "_s; }},
    {.header = u"DATE OF   ;READING;COUNTER; ", .value = field(DAT1_)},
    {.header = u"ELECTRONIC;IN-OUT;COUNTERS;  ", .value = [](const Row&) { return u"          "_s; }},
    {.header = u"IN for date;Elektronic count;date;1",
     .value = field(ULAZ_),
     .colour =
         [](const Row&) {
             return Colours{blue, cyan};
         }},
    {.header = u"IN for period;Elektronic count;date - pr.date;2",
     .value = field(ULAZD_),
     .colour =
         [](const Row&) {
             return Colours{readableText, brown};
         }},
    {.header = u"PROFIT for period;Elektronic count;pr.date to date;5 = 2 - 4",
     .value = field(ZARA_),
     .characters = 10,
     .colour =
         [](const Row&) {
             return Colours{readableText, darkRed};
         }},
    {.header = u"OUT:IN;%;;5a=4:2",
     .value = field(PROC_),
     .colour =
         [](const Row&) {
             return Colours{pink, windowGround};
         }},
};

Table someReadings(int count)
{
    Table table = Table::inMemory(readings);
    qint64 meter = 1'250'000'00;
    for (int number = 0; number < count; ++number) {
        Row row = table.blank();
        row.set(OPIS_, number == 0 ? u"INIT"_s : number % 6 == 5 ? u"CMC"_s : u"Play"_s);
        row.set(DAT1_, QDate(2024, 1, 3).addDays(number * 7));
        const qint64 in = 48'150'00 + number * 7'919'37 % 30'000'00;
        const qint64 profit = number % 5 == 3 ? -1'204'50 : in / 4;
        meter += in;
        EXPECT_TRUE(row.setHundredths(ULAZ_, meter) && row.setHundredths(ULAZD_, in) && row.setHundredths(ZARA_, profit)
                    && row.setHundredths(PROC_, (in - profit) * 10000 / in));
        EXPECT_TRUE(table.append(row));
    }
    return table;
}

void showActive(QWidget& window)
{
    window.show();
    window.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    window.setFocus();
}

TEST(BrowseView, KeysMoveTheCursorAndTheOthersGoToTheWindow)
{
    Table table = someMachines(50);
    BrowseView browse(table, table.recordOrder(), columns(machineColumns));
    browse.resize(600, 292);
    showActive(browse);
    EXPECT_EQ(browse.position(), 0);
    const int page = browse.verticalScrollBar()->pageStep();

    struct Step {
        Qt::Key key;
        Qt::KeyboardModifiers modifiers;
        qint64 position;
    };
    const Step steps[] = {
        {Qt::Key_Up, {}, 0},
        {Qt::Key_Down, {}, 1},
        {Qt::Key_Down, Qt::KeypadModifier, 2},
        {Qt::Key_PageDown, {}, 1 + page},
        {Qt::Key_End, {}, 49},
        {Qt::Key_PageDown, {}, 49},
        {Qt::Key_PageUp, {}, 50 - page},
        {Qt::Key_Home, {}, 0},
        {Qt::Key_End, Qt::ControlModifier, 49},
        {Qt::Key_Home, Qt::ControlModifier, 0},
    };
    std::vector<qint64> visited;
    browse.onMove = [&] { visited.push_back(browse.position()); };
    for (const Step& step : steps) {
        QTest::keyClick(&browse, step.key, step.modifiers);
        EXPECT_EQ(browse.position(), step.position) << step.key;
        const int top = browse.verticalScrollBar()->value();
        EXPECT_TRUE(browse.position() >= top && browse.position() < top + page) << "in view after " << step.key;
    }
    EXPECT_EQ(visited.size(), 8U); // called only when the row is another one

    int entered = 0;
    for (const auto key : {Qt::Key_N, Qt::Key_Delete, Qt::Key_Tab, Qt::Key_Escape, Qt::Key_Return}) {
        QKeyEvent press(QEvent::KeyPress, key, Qt::NoModifier);
        QCoreApplication::sendEvent(&browse, &press);
        EXPECT_FALSE(press.isAccepted()) << key;
    }
    browse.onEnter = [&] { ++entered; };
    QTest::keyClick(&browse, Qt::Key_Return);
    QTest::keyClick(&browse, Qt::Key_Enter, Qt::KeypadModifier);
    QTest::mouseDClick(browse.viewport(), Qt::LeftButton, {}, {100, 100});
    EXPECT_EQ(entered, 3);
}

// A second click soon after the first one is only dropped where that has opened or closed a window.
TEST(BrowseView, ADoubleClickInItsWindowIsOneOnTheRow)
{
    Table table = someMachines(5);
    BrowseView browse(table, table.recordOrder(), columns(machineColumns));
    int entered = 0;
    browse.onEnter = [&] { ++entered; };
    Form form({.title = u"List"_s, .cellsWide = 60, .cellsHigh = 10});
    form.add(cells(1, 1, 58, 8), browse);
    const auto look = [&](QWidget& window) {
        QTest::mouseDClick(window.windowHandle(), Qt::LeftButton, {},
                           browse.viewport()->mapTo(&window, QPoint(60, 60)));
    };
    const WindowSteps steps{{.look = look, .keys = "{Esc}"}};
    form.run();
    EXPECT_EQ(entered, 1);
}

TEST(BrowseView, ScrollingLeavesTheCursorWhichComesBackIntoViewForAnAction)
{
    Table table = someMachines(200);
    BrowseView browse(table, table.recordOrder(), columns(machineColumns));
    browse.resize(600, 292);
    showActive(browse);
    QScrollBar& bar = *browse.verticalScrollBar();
    const auto isInView = [&] {
        return browse.position() >= bar.value() && browse.position() < bar.value() + bar.pageStep();
    };
    browse.go(4);
    bar.setValue(100);
    browse.refresh(); // others have changed the table
    EXPECT_EQ(bar.value(), 100);
    browse.onEnter = [&] { EXPECT_TRUE(isInView()); };
    QTest::keyClick(&browse, Qt::Key_Return);
    bar.setValue(100);
    QTest::keyClick(&browse, Qt::Key_Down);
    EXPECT_TRUE(isInView());
    EXPECT_EQ(browse.current(), 5U);

    browse.goLast();
    browse.resize(600, 150); // a smaller window moves no cursor
    EXPECT_EQ(browse.position(), 199);
    EXPECT_EQ(browse.verticalScrollBar()->value(), browse.verticalScrollBar()->maximum());
}

TEST(BrowseView, AClickTellsRowAndColumn)
{
    struct Hidden {
        bool first;
    } hidden{true};
    const Column<Hidden> specs[] = {
        {.header = u"ŠIFRA", .value = field(ROBS_), .pixels = 60, .shown = [](const Hidden& is) { return !is.first; }},
        {.header = u"ZNAK", .value = field(ZNAK_), .pixels = 50},
        {.header = u"MESTO", .value = field(MESTO_), .pixels = 300},
    };
    Table table = someMachines(5);
    BrowseView browse(table, table.recordOrder(), columns(specs, hidden));
    browse.resize(400, 200);
    showActive(browse);
    std::vector<int> clicked;
    browse.onClick = [&](int column) { clicked.push_back(column); };
    const auto click = [&](int x, int y) { QTest::mouseClick(browse.viewport(), Qt::LeftButton, {}, {x, y}); };
    click(40, 50);  // second row
    click(60, 70);  // third row
    click(60, 5);   // the header
    click(60, 190); // below the rows
    EXPECT_EQ(clicked, (std::vector{1, 2}));
    EXPECT_EQ(browse.current(), 3U);

    hidden.first = false;
    browse.refresh();
    click(40, 50);
    EXPECT_EQ(clicked.back(), 0);
}

TEST(BrowseView, LeftAndRightGoToTheNextColumn)
{
    const Column<> specs[] = {
        {.header = u"ZNAK", .value = field(ZNAK_), .pixels = 60},
        {.header = u"ŠIFRA", .value = field(ROBS_), .pixels = 70},
        {.header = u"NAZIV", .value = field(ROBN_), .pixels = 200},
        {.header = u"MESTO", .value = field(MESTO_), .pixels = 200},
    };
    Table table = someMachines(5);
    BrowseView browse(table, table.recordOrder(), columns(specs));
    browse.resize(250, 200);
    showActive(browse);
    std::vector<int> clicked;
    browse.onClick = [&](int column) { clicked.push_back(column); };
    for (const auto& [key, offset] :
         {std::pair(Qt::Key_Right, 60), {Qt::Key_Right, 130}, {Qt::Key_Left, 60}, {Qt::Key_Left, 0}}) {
        QTest::keyClick(&browse, key);
        EXPECT_EQ(browse.horizontalScrollBar()->value(), offset);
        QTest::mouseClick(browse.viewport(), Qt::LeftButton, {}, {30, 50});
    }
    EXPECT_EQ(clicked, (std::vector{1, 2, 1, 0}));
}

TEST(BrowseView, ScrolledToItsEndItShowsTheLastColumnThoughItGrows)
{
    const Column<> specs[] = {
        {.header = u"NAZIV", .value = field(ROBN_), .pixels = 600},
        {.header = u"NET", .value = [](const Row&) { return u"123456789012.00"_s; }},
    };
    Table table = someMachines(5);
    BrowseView browse(table, table.recordOrder(), columns(specs));
    browse.resize(300, 200);
    showActive(browse);
    const QScrollBar& across = *browse.horizontalScrollBar();
    const int before = across.maximum();
    QTest::keyClick(&browse, Qt::Key_End, Qt::ControlModifier);
    ASSERT_TRUE(QTest::qWaitFor([&] { return across.maximum() > before; }));
    EXPECT_EQ(across.value(), across.maximum());
}

TEST(BrowseView, TooltipsExplainColumnsAndGiveCutTextsWhole)
{
    const Column<> specs[] = {
        {.header = u"ŠIFRA", .tooltip = u" Interna šifra ; Code ", .value = field(ROBS_), .pixels = 60},
        {.header = u"NAZIV", .value = field(ROBN_), .pixels = 60},
    };
    Table table = someMachines(3);
    BrowseView browse(table, table.recordOrder(), columns(specs));
    browse.resize(300, 200);
    showActive(browse);
    const auto tooltip = [&](int x, int y) {
        QHelpEvent help(QEvent::ToolTip, {x, y}, browse.mapToGlobal(QPoint(x, y)));
        QCoreApplication::sendEvent(browse.viewport(), &help);
        return QToolTip::text();
    };
    EXPECT_EQ(tooltip(30, 50), QString()); // the code is shown whole
    EXPECT_EQ(tooltip(90, 50), table.row(2).text(ROBN_));
    EXPECT_EQ(tooltip(30, 5), u" Interna šifra \n Code ");
}

TEST(BrowseView, FollowsTheTableAndStaysOnItsRow)
{
    const TemporaryFolder folder;
    constexpr tables::IndexSpec byName[] = {{"APSN.NTX", "ROBN_"}};
    const tables::TableLayout layout{"APS.DBF", machineFields, byName};
    ASSERT_TRUE(tables::createTable(folder.path(), layout));
    Table table(folder.path(), layout);
    Table neighbour(folder.path(), layout);
    const auto add = [](Table& to, QStringView name) {
        Row row = to.blank();
        row.set(ROBN_, name);
        EXPECT_TRUE(to.append(row));
        return row.record();
    };
    const auto rename = [](Table& in, RecordNumber record, QStringView name) {
        Row row = in.row(record);
        row.set(ROBN_, name);
        EXPECT_TRUE(in.store(row));
    };
    const RecordNumber kolo = add(table, u"KOLO");
    const RecordNumber avala = add(table, u"AVALA");
    const RecordNumber sava = add(table, u"SAVA");

    BrowseView browse(table, table.orderBy("ROBN_"), columns(machineColumns));
    browse.resize(600, 300);
    showActive(browse);
    EXPECT_EQ(browse.current(), avala);
    ASSERT_TRUE(browse.go(kolo));
    EXPECT_EQ(browse.position(), 1);
    int moves = 0;
    browse.onMove = [&] { ++moves; };

    add(neighbour, u"BOR");
    runAction([] {});
    EXPECT_EQ(browse.count(), 4);
    EXPECT_EQ(browse.position(), 2);
    rename(neighbour, kolo, u"ZORA");
    EXPECT_TRUE(QTest::qWaitFor([&] { return browse.position() == 3; }, 5000)); // nobody acts
    EXPECT_EQ(browse.current(), kolo);
    EXPECT_EQ(moves, 0);
    EXPECT_TRUE(browse.go(add(table, u"CER"))); // a row that has just come

    // The table is closed for maintenance and opened again.
    const QString name = browse.row().text(ROBN_);
    table = Table();
    neighbour = Table();
    browse.refresh();
    browse.setOrder({});
    EXPECT_EQ(browse.count(), 0);
    table = Table(folder.path(), layout);
    browse.setOrder(table.orderBy("ROBN_"));
    EXPECT_EQ(browse.row().text(ROBN_), name);

    // A row that leaves the range gives its place to the next one.
    browse.setOrder(table.orderBy("ROBN_").range({u"SAVA"_s}));
    ASSERT_EQ(browse.current(), sava);
    const RecordNumber next = add(table, u"SAVA");
    browse.refresh();
    rename(table, sava, u"DUNAV");
    browse.refresh();
    EXPECT_EQ(browse.current(), next);
    rename(table, next, u"TISA");
    browse.refresh();
    EXPECT_EQ(browse.current(), 0U);
    EXPECT_EQ(browse.position(), -1);
    browse.grab(); // an empty list draws its header
    QTest::keyClick(&browse, Qt::Key_Down);
    browse.goLast();
    EXPECT_FALSE(browse.row().exists());
}

TEST(BrowseView, AFailingDiskIsReportedWhenSomebodyActs)
{
    const TemporaryFolder folder;
    const Table rows = someMachines(40);
    ASSERT_TRUE(tables::createTable(folder.path(), machines));
    Table table(folder.path(), machines);
    ASSERT_TRUE(tables::appendRows(table, rows));
    BrowseView browse(table, table.recordOrder(), columns(machineColumns));
    browse.resize(600, 300);
    showActive(browse);
    ASSERT_TRUE(QFile::resize(table.file(), 1000)); // the share lost the rest
    browse.grab();
    QEvent activate(QEvent::WindowActivate);
    QCoreApplication::sendEvent(&browse, &activate);
    QTest::keyClick(&browse, Qt::Key_End);
    EXPECT_EQ(browse.position(), 39);

    ASSERT_TRUE(QFile::resize(table.file(), 0));
    ScriptedBoxes boxes;
    boxes.expect("Operacija nije uspela");
    runAction([] {});
    browse.grab();
    QTest::keyClick(&browse, Qt::Key_Home);
}

TEST(BrowseView, EditsCellsLikeTheFieldsOfForms)
{
    constexpr Field DAT0_{"DAT0_"}, TEXT_{"TEXT_"}, FLAG_{"FLAG_"};
    constexpr tables::FieldSpec fields[] = {{DAT0_, FieldType::Date, 8},
                                            {TEXT_, FieldType::Text, 80},
                                            {FLAG_, FieldType::Text, 5},
                                            {ROBS_, FieldType::Text, 5}};
    const TemporaryFolder folder;
    const tables::TableLayout layout{"APX.DBF", fields};
    ASSERT_TRUE(tables::createTable(folder.path(), layout));
    Table table(folder.path(), layout);
    const char16_t* texts[] = {u"Zamena štampača i čišćenje kućišta", u"Nova baterija na ploči", u"Podešen žeton"};
    for (int line = 0; line < 12; ++line) {
        Row row = table.blank();
        row.set(DAT0_, QDate(2024, 3, 4).addDays(line * 11));
        row.set(TEXT_, QStringView(texts[line % 3]));
        row.set(FLAG_, u"S0%1"_s.arg(line % 4));
        row.set(ROBS_, u"00007"_s);
        ASSERT_TRUE(table.append(row));
    }

    struct Rights {
        bool flag;
    } rights{false};
    const Column<Rights> specs[] = {
        {.header = u"Code ;Unit", .value = field(ROBS_)},
        {.header = u"Date of   ;Datum rada", .value = field(DAT0_), .edited = DAT0_},
        {.header = u"Code ;Job",
         .value = field(FLAG_),
         .edited = FLAG_,
         .locked = [](const Rights& has) { return !has.flag; }},
        {.header = u"Description of the work service ;Opis obavljenog posla servisera",
         .value = field(TEXT_),
         .characters = 83,
         .edited = TEXT_},
    };
    BrowseView browse(table, table.recordOrder(), columns(specs, rights));
    int ends = 0;
    browse.onEnter = [&] { browse.editCell(); };
    browse.onEditEnd = [&] { ++ends; };

    Form form({.title = u"SERVISNA KNJIŽICA"_s});
    form.add(cells(0.5, 1, 112, 14), browse);
    form.add(
        Button{.at = cells(15, 1, 16, 2), .caption = u"EDIT"_s, .keys = "Tab", .action = [&] { browse.editCell(); }});

    ScriptedBoxes boxes;
    Table neighbour(folder.path(), layout);
    tables::RowLock held;
    const quint64 before = table.changeNumber();
    const auto date = [&](RecordNumber record) { return table.row(record).date(DAT0_); };
    const WindowSteps steps{
        {.keys = "{Down}{Down}{Enter}"},
        {.picture = "browse-editing",
         .keys = "{Enter}{Right}{Enter}{Enter}"}, // nothing typed in two cells, nothing written
        {.look =
             [&](QWidget&) {
                 EXPECT_EQ(table.changeNumber(), before);
                 EXPECT_TRUE(ends == 2 && browse.hasFocus());
             },
         .keys = "{Left}{Tab}05072024{Tab}"},
        {.look = [&](QWidget&) { EXPECT_EQ(date(3), QDate(2024, 7, 5)); }, .keys = "{Enter}31122030{Ctrl+Z}"},
        {.look = [&](QWidget&) { EXPECT_FALSE(browse.hasFocus()); }, .keys = "{Up}"},
        {.look =
             [&](QWidget&) {
                 EXPECT_TRUE(browse.hasFocus());
                 EXPECT_EQ(date(3), QDate(2024, 7, 5));
             },
         .keys = "{Right}{Enter}Kvar 4"}, // the code is locked: the next cell is the description
        {.look =
             [&](QWidget& window) {
                 const QPoint otherRow = browse.viewport()->mapTo(&window, QPoint(300, 150));
                 QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, otherRow);
                 browse.horizontalScrollBar()->setValue(0);
                 QTest::mouseDClick(browse.viewport(), Qt::LeftButton, {},
                                    {10, 150}); // the machine's code is never edited
                 EXPECT_TRUE(browse.hasFocus());
                 EXPECT_EQ(table.row(3).text(TEXT_), u"Kvar 4");
                 EXPECT_NE(browse.current(), 3U);
                 held = neighbour.lock(browse.current());
                 boxes.expect("Zauzet");
             },
         .keys = "{Enter}Kvar 5{Enter}"},
        {.look =
             [&](QWidget&) { // refused: reported, and what was typed is still there
                 EXPECT_FALSE(browse.hasFocus());
                 EXPECT_NE(browse.row().text(TEXT_), u"Kvar 5");
                 held.release();
             },
         .keys = "{Enter}"},
        {.look = [&](QWidget&) { EXPECT_EQ(browse.row().text(TEXT_), u"Kvar 5"); },
         .keys = "{Left}{Left}{Enter}31022024{Enter}"},
        {.look = [&](QWidget&) { EXPECT_FALSE(browse.hasFocus()); }, .keys = "{Esc}"}, // leaves the cell alone
        {.look =
             [&](QWidget&) {
                 EXPECT_TRUE(browse.hasFocus());
                 EXPECT_TRUE(browse.row().date(DAT0_).isValid());
             },
         .keys = "{Enter}0101{Esc}{Esc}"},
    };
    form.run();
    EXPECT_NE(browse.row().date(DAT0_).month(), 1);
}

TEST(BrowseView, LooksGoodInItsScreens)
{
    Table table = someMachines(60);
    BrowseView browse(table, table.recordOrder(), columns(machineColumns));
    Form form({.title = u"REGISTAR"_s, .cellsWide = 102, .cellsHigh = 22});
    form.add(Label{.at = cells(0, 2),
                   .text = u"UNIT REGISTRY : REGISTAR APARATA"_s,
                   .font = u"14.Verdana Bold"_s,
                   .colour = Colours{darkRed, windowGround}});
    const Item frame = form.add(Frame{.at = cells(1, 2, 98, 15)});
    form.add({.row = 0.1, .column = 0.5, .width = 97, .height = 14.6, .inside = frame}, browse);
    form.add(Toolbar{.at = cells(17.6, 2, 98, 2),
                     .ground = {readableText, toolbarRed},
                     .buttons = {{.caption = u"UNIT REGISTER CARD"_s, .keys = "Enter", .action = [] {}},
                                 {.caption = u"Exit"_s, .keys = "Esc", .action = [&] { form.close(); }}}});
    const WindowSteps machineSteps{
        {.keys = "{Down}{Down}{Down}"},
        {.picture = "browse-machines"},
        {.look =
             [](QWidget& window) {
                 window.resize(1900, 1000);
                 savePicture(window, u"browse-machines-large"_s);
             },
         .keys = "{Esc}"},
    };
    form.run();

    Table account = someReadings(40);
    BrowseView items(account, account.recordOrder(), columns(readingColumns));
    Form list({.title = u"RAČUN"_s, .cellsWide = 114, .cellsHigh = 21});
    list.add(cells(1, 1, 111, 18.4), items);
    items.goLast();
    const WindowSteps accountSteps{{.picture = "browse-account", .keys = "{Esc}"}};
    list.run();
}

} // namespace
} // namespace windows
