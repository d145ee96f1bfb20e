#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"
#include "testing/window_steps.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QLabel>
#include <QLineEdit>

#include <algorithm>

#include <gtest/gtest.h>

using namespace tables;
using namespace windows;

namespace {

constexpr Field NAZI_{"NAZI_"}, ODNOS_{"ODNOS_"}, IZNOS_{"IZNOS_"}, DAT1_{"DAT1_"}, NEMA_{"NEMA_"}, OPIS_{"OPIS_"};
constexpr FieldSpec fields[] = {{NAZI_, FieldType::Text, 20},
                                {ODNOS_, FieldType::Number, 4},
                                {IZNOS_, FieldType::Number, 12, 2},
                                {DAT1_, FieldType::Date, 8},
                                {OPIS_, FieldType::Text, 8}};
constexpr IndexSpec indexes[] = {{"KARTICA.NTX", "NAZI_"}};
constexpr TableLayout layout{"KARTICA.DBF", fields, indexes};

class RowEditorTest : public testing::Test {
protected:
    RowEditorTest()
    {
        for (const char* name : {"Beograd", "Čačak", "Novi Sad"}) {
            Row row = table.blank();
            row.set(NAZI_, QString::fromUtf8(name));
            EXPECT_TRUE(row.setWhole(ODNOS_, 10));
            EXPECT_TRUE(table.append(row));
        }
    }

    TemporaryFolder folder;
    const bool made = bool(createTable(folder.path(), layout));
    Table table{folder.path(), layout};
    Table neighbour{folder.path(), layout};
};

} // namespace

TEST_F(RowEditorTest, FormStaysOnItsRowAndWritesOnlyWhatWasTyped)
{
    RowEditor card(table, 2);
    Form form({.title = u"Card"_s, .cellsWide = 50, .cellsHigh = 8});
    form.edits(card);
    form.add(Entry{.at = cells(1, 2, 24, 1), .value = card[NAZI_]});
    form.add(Entry{.at = cells(2.2, 2, 8, 1), .value = card[ODNOS_], .changed = [&] { form.refresh(); }});
    form.add(Entry{.at = cells(3.4, 2, 14, 1), .value = card[IZNOS_], .picture = u"9999999.99"_s});
    form.add(Entry{.at = cells(4.6, 2, 12, 1), .value = card[DAT1_]});
    form.add(Entry{.at = cells(5.8, 2, 12, 1), .value = card[NEMA_]}); // not in this old copy of the table
    const Item memo = form.add(Memo{.at = cells(1, 28, 20, 4), .value = card[OPIS_]});
    form.add(Button{.keys = "F2", .action = [&] { form.focus(memo); }});

    const auto neighbourWrites = [&](QWidget&) {
        Row row = neighbour.row(2);
        row.set(DAT1_, QDate(2024, 1, 15));
        EXPECT_TRUE(neighbour.store(row));
    };
    WindowSteps steps{{.window = u"Card"_s, .keys = u"Aleksinac{Enter}"_s}, // moves the row in the index
                      {.window = u"Card"_s, .look = neighbourWrites, .keys = u"25{Enter}-12,5{Enter}"_s},
                      {.window = u"Card"_s, .keys = u"{F2}01234567x89"_s}, // full before the x
                      {.window = u"Card"_s, .picture = u"form-row"_s, .keys = u"{F2}{Esc}"_s}};
    form.run();
    const Row row = neighbour.row(2);
    EXPECT_EQ(row.text(NAZI_), u"Aleksinac"_s);
    EXPECT_EQ(row.whole(ODNOS_), 25);
    EXPECT_EQ(row.hundredths(IZNOS_), -1250);
    EXPECT_EQ(row.date(DAT1_), QDate(2024, 1, 15));
    EXPECT_EQ(row.text(OPIS_), u"01234567"_s);
    EXPECT_EQ(neighbour.row(1).text(NAZI_), u"Beograd"_s);
}

TEST_F(RowEditorTest, LettersThatTheTableCannotHoldAreRefusedWithAWord)
{
    ScriptedBoxes boxes;
    boxes.expect({});
    RowEditor card(table, 1);
    Form form({.title = u"Card"_s, .cellsWide = 50, .cellsHigh = 8});
    form.edits(card);
    form.add(Entry{.at = cells(1, 2, 24, 1), .value = card[NAZI_]});
    form.add(Memo{.at = cells(1, 28, 20, 4), .value = card[OPIS_]});
    const auto unchanged = [&](QWidget&) { EXPECT_EQ(neighbour.row(1).text(NAZI_), u"Beograd"_s); };
    const auto isOldAgain = [&](QWidget& window) {
        EXPECT_EQ(qobject_cast<QLineEdit*>(window.focusWidget())->text(), u"Beograd"_s);
    };
    WindowSteps steps{{.window = u"Card"_s, .keys = u"Nova{Ctrl+A}Ниш{Esc}{Ctrl+Z}"_s},
                      {.window = u"Card"_s, .look = isOldAgain, .keys = u"Ниш 1{Esc}"_s},
                      {.window = u"Card"_s, .look = unchanged, .keys = u"Niš 1{Enter}"_s},
                      {.window = u"Card"_s, .keys = u"ж{Tab}"_s},
                      {.window = u"Card"_s, .keys = u"{Ctrl+A}ž{Tab}{Esc}"_s}};
    form.run();
    EXPECT_EQ(neighbour.row(1).text(NAZI_), u"Niš 1"_s);
    EXPECT_EQ(neighbour.row(1).text(OPIS_), u"ž"_s);
}

TEST_F(RowEditorTest, AnEmptyFieldGivesBackWhatWasDeletedAndSaysWhatHasNoRoom)
{
    Row empty = table.blank();
    ASSERT_TRUE(table.append(empty));
    RowEditor card(table, 4);
    Form form({.title = u"Card"_s, .cellsWide = 50, .cellsHigh = 4});
    form.edits(card);
    form.add(Entry{.at = cells(1, 2, 24, 1), .value = card[NAZI_]});
    const auto saysSo = [](QWidget& window) {
        EXPECT_TRUE(std::ranges::any_of(window.findChildren<QLabel*>(),
                                        [](const QLabel* label) { return label->text().contains(u"no room"); }));
    };
    QGuiApplication::clipboard()->setText(u"Kragujevac, Aerodrom"_s); // as much as fits
    WindowSteps steps{{.window = u"Card"_s, .keys = u"Niš{Ctrl+A}{Del}{Ctrl+Z}{End}{Ctrl+V}"_s},
                      {.window = u"Card"_s, .look = saysSo, .keys = u"{Enter}{Esc}"_s}};
    form.run();
    EXPECT_EQ(neighbour.row(4).text(NAZI_), u"NišKragujevac, Aerod"_s);
}

// Other programs leave tabs and other signs in a text that a field shows as blanks.
TEST_F(RowEditorTest, WhoOnlyPassesAFieldChangesNothing)
{
    Row old = table.row(1);
    old.set(NAZI_, u" a\tb\x01"_s);
    old.set(OPIS_, u"c\td\r\ne"_s);
    ASSERT_TRUE(table.store(old));
    RowEditor card(table, 1);
    Form form({.title = u"Card"_s, .cellsWide = 50, .cellsHigh = 8});
    form.edits(card);
    form.add(Entry{.at = cells(1, 2, 24, 1), .value = card[NAZI_]});
    form.add(Entry{.at = cells(2.2, 2, 12, 1), .value = card[IZNOS_]});
    form.add(Entry{.at = cells(3.4, 2, 12, 1), .value = card[DAT1_]});
    form.add(Memo{.at = cells(1, 28, 20, 4), .value = card[OPIS_]});
    WindowSteps steps{{.window = u"Card"_s, .keys = u"{Enter}{Enter}{Enter}{Tab}{Esc}"_s}};
    form.run();
    EXPECT_EQ(neighbour.row(1).bytes(), old.bytes());
}

TEST_F(RowEditorTest, HeldRowKeepsWhatWasTypedUntilItCanBeStored)
{
    ScriptedBoxes boxes;
    boxes.expect({});
    RowEditor card(table, 1);
    Form form({.title = u"Card"_s, .cellsWide = 50, .cellsHigh = 4});
    form.edits(card);
    form.add(Entry{.at = cells(1, 2, 24, 1), .value = card[NAZI_]});
    RowLock held = neighbour.lock(1);
    WindowSteps steps{{.window = u"Card"_s, .keys = u"Niš{Enter}"_s},
                      {.window = u"Card"_s,
                       .look =
                           [&](QWidget&) {
                               EXPECT_EQ(neighbour.row(1).text(NAZI_), u"Beograd"_s);
                               held.release();
                           },
                       .keys = u"{Enter}{Esc}"_s}};
    form.run();
    EXPECT_EQ(neighbour.row(1).text(NAZI_), u"Niš"_s);
}

// A backup that is restored below an open window puts other rows in its places, or ends before them.
TEST_F(RowEditorTest, AfterARestoreNoOtherRowIsWritten)
{
    const auto contents = [&] {
        QFile file(table.file());
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    };
    const auto restore = [&](const QByteArray& backup) {
        QFile file(table.file());
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        ASSERT_EQ(file.write(backup), backup.size());
    };
    const QByteArray backup = contents();
    for (const bool hasOtherName : {true, false}) { // a company has several objects, and a machine several lines
        Row row = table.row(3);
        row.set(hasOtherName ? NAZI_ : OPIS_, u"Niš"_s);
        ASSERT_TRUE(table.store(row));
    }
    Row added = table.blank();
    added.set(NAZI_, u"Zemun"_s);
    ASSERT_TRUE(table.append(added));
    const QByteArray now = contents();
    for (const RecordNumber record : {3, 4}) {
        SCOPED_TRACE(record);
        Table opened(folder.path(), layout);
        ScriptedBoxes boxes;
        boxes.expect(u"changed or deleted"_s);
        RowEditor card(opened, record);
        Form form({.title = u"Card"_s, .cellsWide = 50, .cellsHigh = 4});
        form.edits(card);
        form.add(Entry{.at = cells(1, 2, 8, 1), .value = card[ODNOS_]});
        form.add(Entry{.at = cells(2.2, 2, 14, 1), .value = card[IZNOS_], .picture = u"9999999.99"_s});
        const auto restoreBelow = [&](QWidget&) {
            restore(backup);
            form.refresh();
        };
        WindowSteps steps{{.window = u"Card"_s, .look = restoreBelow, .keys = u"25{Enter}{Esc}"_s}};
        form.run();
        EXPECT_EQ(contents(), backup);
        restore(now);
    }
}
