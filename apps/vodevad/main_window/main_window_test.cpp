#include "apps/vodevad/main_window/main_window.h"

#include "apps/vodevad/main_window/menu_table.h"
#include "platform/files/ini.h"
#include "platform/modal/modal.h"
#include "platform/programs/starter.h"
#include "platform/text/literals.h"
#include "shared/session/firms.h"
#include "shared/session/session_row.h"
#include "shared/settings/language.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QAbstractButton>
#include <QFileInfo>
#include <QMenu>
#include <QMenuBar>
#include <QTimer>

#include <gtest/gtest.h>

using namespace main_window;

namespace {

class MainWindow : public testing::Test {
protected:
    MainWindow()
    {
        const QString library = QString::fromUtf8(LOGO_LIBRARY);
        EXPECT_TRUE(QFile::copy(library, folder / QFileInfo(library).fileName()));
        files::writeIniSwitch(u"GLAVNI_TOOLBAR"_s, u"TOOLBAR_REGISTRI"_s, true);
        ScriptedBoxes boxes;
        session.data = session::newFirm(folder / u"FIRME"_s, u"Kazino Šabac"_s, 2024).data;
        EXPECT_TRUE(session::storeSessionRow(session.data));
    }

    ProgramFolder folder;
    programs::StartRecorder started;
    session::Session session;
};

const QString mainTitle = u"S O L V A R"_s;

QAbstractButton* buttonOf(QWidget& window, const QString& tooltip)
{
    const auto buttons = window.findChildren<QAbstractButton*>();
    for (QAbstractButton* button : buttons)
        if (button->toolTip().contains(tooltip))
            return button;
    throw std::runtime_error("no button " + tooltip.toStdString());
}

// All entries below the bar and those that act at once, as a person finds them in the opened menus.
std::vector<QAction*> menuEntries(QWidget& window)
{
    std::vector<QAction*> entries;
    const QList<QAction*> bar = window.findChild<QMenuBar*>()->actions();
    for (QAction* top : bar) {
        if (!top->menu()) {
            entries.push_back(top);
            continue;
        }
        emit top->menu()->aboutToShow();
        for (QAction* entry : top->menu()->actions())
            if (!entry->isSeparator() && !entry->text().trimmed().isEmpty())
                entries.push_back(entry);
    }
    return entries;
}

QAction* entryOf(QWidget& window, const QString& caption)
{
    for (QAction* entry : menuEntries(window))
        if (entry->text().contains(caption))
            return entry;
    throw std::runtime_error("no entry " + caption.toStdString());
}

// Closes every box and window that comes, and counts them.
class Closing : private boxes::Service {
public:
    explicit Closing(QWidget& below) : use_(*this)
    {
        QObject::connect(&timer_, &QTimer::timeout, &timer_, [this, &below] {
            QWidget* top = windows::ModalWindow::top();
            if (!top || top == &below)
                return;
            ++shown;
            top->close();
        });
        timer_.start(0);
    }

    int shown = 0;

private:
    int alert(const boxes::Alert&) override { return ++shown, 0; }
    std::optional<QStringList> ask(const boxes::Prompt&) override { return ++shown, std::nullopt; }
    std::optional<QDate> pickDate(QDate) override { return ++shown, std::nullopt; }
    QString chooseFile(const boxes::FileChoice&) override { return ++shown, QString(); }
    std::unique_ptr<boxes::WaitWindow> wait(const QString&, qint64) override { return nullptr; }
    void tone(int, int, bool) override {}
    void sound(const QString&) override {}
    void view(const QString&) override { ++shown; }
    bool print(const boxes::TextPrint&) override { return ++shown, false; }
    bool operatorCode(int, const QString&, const std::function<bool()>&) override { return ++shown, false; }

    boxes::UseService use_;
    QTimer timer_;
};

} // namespace

TEST_F(MainWindow, EveryMenuEntryAnswersOrNamesTheProgramThatItLacks)
{
    const QStringList closing = {u" Exit - Kraj"_s, u"Exit"_s, u"Change the appearance"_s, u"Change language"_s};
    int answered = 0;
    WindowSteps steps;
    steps.in(mainTitle, [&](QWidget& window) {
        Closing boxes(window);
        for (QAction* entry : menuEntries(window)) {
            const std::string name = entry->text().toStdString();
            if (!entry->isEnabled()) {
                EXPECT_TRUE(entry->toolTip().contains(u".EXE"_s) || entry->text().contains(u"ADS Server ON"_s)) << name;
                continue;
            }
            if (std::ranges::any_of(closing, [&](const QString& caption) { return entry->text().contains(caption); }))
                continue;
            const int before = boxes.shown + int(started.starts.size());
            const bool checked = entry->isChecked();
            entry->trigger();
            emit qobject_cast<QMenu*>(entry->parent())->aboutToShow();
            EXPECT_TRUE(boxes.shown + int(started.starts.size()) > before || entry->isChecked() != checked) << name;
            ++answered;
        }
        entryOf(window, u" Exit - Kraj"_s)->trigger();
    });
    const Ended ended = C_GLAVNI_MENU(session);
    EXPECT_FALSE(ended.restart || ended.rebuild);
    EXPECT_GT(answered, 20);
}

TEST_F(MainWindow, LooksRightAndShowsWhatIsChosen)
{
    ScriptedBoxes boxes;
    session.data = session::newYear(session.data, 2025).data;
    boxes.expectPrompt(u"PROMENA POSLOVNE GODINE 2025"_s, {u"2024"_s});
    boxes.expect(u"Uključen rad sa godinom 2024"_s);
    boxes.expectPrompt(u"Oznake firme"_s, {u"Kazino Čačak"_s});

    const auto shows = [](const QString& text) {
        return [text](QWidget& window) {
            const auto buttons = window.findChildren<QAbstractButton*>();
            EXPECT_TRUE(std::ranges::any_of(buttons, [&](const QAbstractButton* one) { return one->text() == text; }))
                << text.toStdString();
        };
    };
    WindowSteps steps{
        {.window = mainTitle, .look = [](QWidget& window) { window.showNormal(); }}, // as on a screen with a title bar
        {.window = mainTitle, .picture = u"main-window"_s, .look = shows(u"01  Kazino Šabac"_s), .keys = u"{Esc}"_s},
        {.window = mainTitle, .look = shows(u"2025"_s), .keys = u"{Tab}"_s},
        {.window = mainTitle, .look = shows(u"2024"_s), .keys = u"{Enter}"_s}, // the focus is on the firm now
        {.window = mainTitle, .look = shows(u"01  Kazino Čačak"_s), .click = u"Report for Full period"_s},
        {.window = mainTitle, .picture = u"main-window-period"_s, .keys = u"{Enter}"_s},
        {.window = u"Stanje za:"_s, .keys = u"3{Enter}2024{Tab}"_s},
        {.window = mainTitle, .look = shows(u"Report for Bill period  ( 03 )  2024"_s)},
    };
    steps.in(mainTitle, [](QWidget& window) {
        QWidget* strip = buttonOf(window, u"Unit Registry"_s);
        EXPECT_TRUE(strip->isVisible());
        entryOf(window, u"ToolBar"_s)->trigger();
        EXPECT_FALSE(strip->isVisible());
        entryOf(window, u"Exit"_s)->trigger();
    });
    C_GLAVNI_MENU(session);
}

TEST_F(MainWindow, LogoRebuildsWindowSizeAndLanguageRestart)
{
    ScriptedBoxes boxes;
    const auto endedBy = [&](const std::function<void(QWidget&)>& step) {
        WindowSteps steps;
        steps.in(mainTitle, step);
        return C_GLAVNI_MENU(session);
    };
    Ended ended = endedBy([](QWidget& window) { buttonOf(window, u"Logo 3"_s)->click(); });
    EXPECT_TRUE(ended.rebuild && !ended.restart);
    EXPECT_EQ(files::iniNumber(u"LOGO"_s, u"LOGO"_s), 3);

    for (const int size : {1, 0}) {
        ended = endedBy([](QWidget& window) { buttonOf(window, u"Full Screen"_s)->click(); });
        EXPECT_TRUE(ended.restart && !ended.rebuild);
        EXPECT_EQ(files::iniNumber(u"GLAVNI"_s, u"WINSIZE"_s), size);
    }

    boxes.expect(u"LOCAL LANGUAGE IS ON"_s);
    ended = endedBy([](QWidget& window) { entryOf(window, u"Change language"_s)->trigger(); });
    EXPECT_TRUE(ended.restart);
    EXPECT_TRUE(settings::LANGUAGE_READ().serbian);
}

TEST_F(MainWindow, NamesEveryFolderThatACopyOfTheDataNeeds)
{
    const TemporaryFolder server;
    ScriptedBoxes boxes;
    for (const bool elsewhere : {false, true}) {
        if (elsewhere)
            session.data = session::newFirm(server / u"FIRME"_s, u"Kazino Niš"_s, 2024).data;
        boxes.expect(u"Where the archived data"_s);
        WindowSteps steps;
        steps.in(mainTitle, [](QWidget& window) {
            entryOf(window, u"Where the archived data"_s)->trigger();
            entryOf(window, u" Exit - Kraj"_s)->trigger();
        });
        C_GLAVNI_MENU(session);
        EXPECT_TRUE(boxes.last().text.contains(folder.path()));
        EXPECT_EQ(boxes.last().text.contains(server / u"FIRME"_s), elsewhere);
    }
}

TEST_F(MainWindow, OpensWithoutItsPictures)
{
    QFile::remove(folder / QFileInfo(QString::fromUtf8(LOGO_LIBRARY)).fileName());
    ScriptedBoxes boxes;
    boxes.expect(u"Nema fajla:"_s);
    WindowSteps steps;
    steps.in(mainTitle, [](QWidget& window) { entryOf(window, u"Exit"_s)->trigger(); });
    C_GLAVNI_MENU(session);
}
