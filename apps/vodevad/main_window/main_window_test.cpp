#include "apps/vodevad/main_window/main_window.h"

#include "platform/files/ini.h"
#include "platform/modal/modal.h"
#include "platform/programs/starter.h"
#include "platform/text/literals.h"
#include "shared/session/firms.h"
#include "shared/session/session_row.h"
#include "shared/settings/language.h"
#include "shared/settings/settings.h"
#include "testing/firm.h"
#include "testing/printed_reports.h"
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

// Closes every box and window that comes, and keeps what they were.
class Closing : private boxes::Service {
public:
    explicit Closing(QWidget& below) : use_(*this)
    {
        QObject::connect(&timer_, &QTimer::timeout, &timer_, [this, &below] {
            QWidget* top = windows::ModalWindow::top();
            if (!top || top == &below)
                return;
            shown += top->windowTitle();
            if (top->windowTitle() == u"Stanje za:")
                keys(*top, {Qt::Key_Tab}); // the data source is made, for the lists that need it
            else
                top->close();
        });
        timer_.start(0);
    }

    QStringList shown; // titles; of a text its first lines

private:
    int alert(const boxes::Alert& alert) override { return shown += alert.title + u' ' + alert.lines.join(u' '), 0; }
    std::optional<QStringList> ask(const boxes::Prompt& prompt) override
    {
        shown += prompt.title + prompt.lines.join(u' ') + (prompt.fields.empty() ? QString() : prompt.fields[0].label);
        return {};
    }
    std::optional<QDate> pickDate(QDate) override { return shown += u"date"_s, std::nullopt; }
    QString chooseFile(const boxes::FileChoice& choice) override { return shown += choice.title, QString(); }
    std::unique_ptr<boxes::WaitWindow> wait(const QString&, qint64) override
    {
        struct Wait : boxes::WaitWindow {
            void step(qint64) override {}
        };
        return std::make_unique<Wait>();
    }
    void tone(int, int, bool) override {}
    void sound(const QString&) override {}
    void view(const QString& text) override
    {
        QFile file(text);
        EXPECT_TRUE(file.open(QIODevice::ReadOnly));
        shown += QString::fromLatin1(file.read(300)).simplified();
    }
    bool print(const boxes::TextPrint& print) override { return shown += print.header, false; }
    bool operatorCode(int, const QString& prompt, const std::function<bool()>&) override
    {
        return shown += prompt, false;
    }

    boxes::UseService use_;
    QTimer timer_;
};

} // namespace

// Each entry and button leads to its own window, paper or program.
TEST_F(MainWindow, EveryMenuEntryAnswersOrNamesTheProgramThatItLacks)
{
    using Leads = std::pair<const char*, const char*>; // part of the caption or tooltip, part of what comes
    const Leads entries[] = {
        {"Marks the company", "Marks the company"},
        {"Location Database", "Location Database"},
        {"BMP logo", "Logo firme"},
        {"BMP signatures", "Potpis:"},
        {"Reconstruction data", "Rekonstrukcija"},
        {"Maintaining Database", "Data maintenance"},
        {"Archiving Database", "PACKRAT"},
        {"Special Operations", "Special Operations"},
        {"names units with large", "with large letters"},
        {"scheme CabinetType", "CabinetType <SoftwareType>"},
        {"scheme SoftwareType", "<CabinetSerNumb><SoftwareType> Napravi"},
        {"scheme ComputerType", "<SoftwareType><ComputerType>"},
        {"Where the archived", "Where the archived"},
        {"With which to view", "With which to view"},
        {"With which the print", "Printer"},
        {"Install PDF printer", "PAGEKIT"},
        {"Setup and configuration", "SETUPPER"},
        {"Recover Database", "DBMENDER"},
        {"Password systems", "KEYWARDEN"},
        {"Unit Registry", "UNIT Registry | 1 | (CHANGE ALLOWED)"},
        {"Unit History", "UNIT Registry | 0 | [ C H A N G E P R O H I B I T E D ]"},
        {"Units in Company", "UNITS IN COMPANY"},
        {"Unit control", "Control Tables Units"},
        {"Unit reports", "Unit reports"},
        {"Download photos", "Download Photo"},
        {"TXT Register Book active", "> REGISTER CARD ALL"},
        {"HTML Register Book active", "/REGISTER_CARD_ALL.HTML"},
        {"TXT Register Book history", "> HISTORY REGISTER CARD ALL"},
        {"HTML Register Book history", "/REGISTER_CARD_HISTORY_ALL.HTML"},
        {"TXT Service Book active", "> SERVICE CARD ALL"},
        {"HTML Service Book active", "/SERVICE_CARD_ALL.HTML"},
        {"TXT Service Book history", "> HISTORY SERVICE CARD ALL"},
        {"HTML Service Book history", "/SERVICE_CARD_HISTORY_ALL.HTML"},
        {"HTML Service List", "Lists for roduzuve"},
        {"enter number of protocol", "number of protocol for object is ON"},
        {"enter period of protocol", "period of protocol for object is ON"},
        {"Protocols (or for Reports)", "forms for Protokols is ON"},
        {"Protocols in XML format", "in XML format is ON"},
        {"Sort the Report list", "Sort Report"},
        {"VKP Reports and Protocols Help", "VKP Report and Protocols"},
        {"Create current and present", "DATA SOURCE"},
        {"1.1.", "1.1. ALL UNIT IN ALL COMPANIES"},
        {"1.2.", "1.2. ALL COMPANIES"},
        {"2.1.", "2.1. ALL UNIT IN ALL OBJECTS"},
        {"2.2.", "2.2. ALL OBJECTS"},
        {"3.1.", "3.1. ALL UNIT IN ALL CABINETS"},
        {"3.2.", "3.2. ALL CABINETS"},
        {"4.1.", "4.1. ALL UNIT IN ALL GAMES"},
        {"4.2.", "4.2. ALL GAMES"},
        {"5.1.", "5.1. ALL UNIT IN ALL COMPUTERS"},
        {"5.2.", "5.2. ALL COMPUTERS"},
        {"6.1.", "6.1. ALL UNIT IN ALL MANUFACTURERS"},
        {"6.2.", "6.2. ALL MANUFACTURERS"},
        {"7.1.", "7.1. ALL UNIT IN ALL GROUPS"},
        {"7.2.", "7.2. ALL GROUPS"},
        {"REGISTER COMPANIES", "COMPANIES | 0"},
        {"LIST COMPANIES", "L I S T C O M P A N I E S"},
        {"LIST OBJECTS", "LIST OBJECTS"},
        {"RECONSTRUCTION", "RECONSTRUCTION"},
        {"General help", "General help"},
        {"Book program", "KNJIGA PROGRAMA"},
        {"About the program", "About the program"},
        {"About the Author", "About the Author"},
    };
    const Leads buttons[] = {
        {"Full list units", "Full list units"},
        {"Ranking companies", "Ranking companies"},
        {"All Service Book", "Service book"},
        {"List of reading unit", "Lists for roduzuve"},
        {"Unit Registry", "(CHANGE ALLOWED)"},
        {"Unit History", "P R O H I B I T E D"},
        {"Units in Company", "UNITS IN COMPANY"},
        {"Business Analysis", "Control Tables Units"},
        {"i kalendar [F2]", "CALENDAR.EXE"},
        {"Kartica Firme", "Marks the company"},
        {"Poslovna godina", "PROMENA POSLOVNE GODINE"},
        {" System ", "System:"},
        {" kalendar [F2]", "CALENDAR.EXE"},
        {"[F3]", "REMINDER.EXE"},
        {"[F4]", "CALCULATOR.EXE"},
        {"[F5]", "BELESKE.EXE"},
        {"[F6]", "FIRMA-01-2024.rtf"},
        {"[F7]", "WAB.EXE"},
        {"[F8]", "RADNA BAZA PODATAKA"},
        {"(broj hard diska)", "Broj Ra"},
    };
    const QStringList closing = {u" Exit - Kraj"_s, u"Exit"_s, u"Change the appearance"_s, u"Change language"_s};
    const PrintedReports printed;
    appendGiven(session.data.folder, database::APS,
                {{database::ROBS_, u"00001"}, {database::ROBN_, u"Amulet"}, {database::JMBR_, u"07554321"}});

    size_t compared = 0;
    WindowSteps steps({}, std::chrono::seconds(30)); // one step works them all
    steps.in(mainTitle, [&](QWidget& window) {
        Closing boxes(window);
        const auto cameBy = [&](const auto& press) {
            boxes.shown.clear();
            started.starts.clear();
            const size_t before = printed.all().size();
            press();
            QStringList came = boxes.shown;
            for (const programs::Start& start : started.starts)
                came += start.program + start.arguments.join(u' ');
            for (size_t i = before; i < printed.all().size(); ++i)
                came += printed.all()[i].text().left(100);
            return came.isEmpty() ? QString() : u"> "_s + came.join(u" > ").simplified();
        };
        for (QAction* entry : menuEntries(window)) {
            const std::string name = entry->text().toStdString();
            if (!entry->isEnabled()) {
                EXPECT_TRUE(entry->toolTip().contains(u".EXE"_s) || entry->text().contains(u"ADS Server ON"_s)) << name;
                continue;
            }
            if (std::ranges::any_of(closing, [&](const QString& caption) { return entry->text().contains(caption); }))
                continue;
            const bool checked = entry->isChecked();
            const QString came = cameBy([&] { entry->trigger(); });
            emit qobject_cast<QMenu*>(entry->parent())->aboutToShow();
            EXPECT_TRUE(!came.isEmpty() || entry->isChecked() != checked) << name;
            for (const auto& [caption, own] : entries)
                if (entry->text().contains(QString::fromUtf8(caption))) {
                    EXPECT_TRUE(came.contains(QString::fromUtf8(own))) << name << " leads to " << came.toStdString();
                    ++compared;
                }
        }
        for (const auto& [tooltip, own] : buttons) {
            const QString came = cameBy([&] { buttonOf(window, QString::fromUtf8(tooltip))->click(); });
            EXPECT_TRUE(came.contains(QString::fromUtf8(own))) << tooltip << " leads to " << came.toStdString();
        }
        entryOf(window, u" Exit - Kraj"_s)->trigger();
    });
    const Ended ended = C_GLAVNI_MENU(session);
    EXPECT_FALSE(ended.restart || ended.rebuild);
    EXPECT_GE(compared, std::size(entries));
}

TEST_F(MainWindow, LooksRightAndShowsWhatIsChosen)
{
    started.missing = {u"CALCULATOR.EXE"_s};
    ScriptedBoxes boxes;
    session.data = session::newYear(session.data, 2025).data;
    ASSERT_TRUE(settings::nameMissingHelper.set(1));
    boxes.expect(u"Nema programa\nKALKULATOR\nEXTRA\\TOOLBAR\\CALCULATOR.EXE"_s);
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
        // As on a screen with a title bar
        {.window = mainTitle, .look = [](QWidget& window) { window.showNormal(); }, .keys = u"{F4}"_s},
        {.window = mainTitle, .picture = u"main-window"_s, .look = shows(u"01  Kazino Šabac"_s), .keys = u"{Esc}"_s},
        {.window = mainTitle, .look = shows(u"2025"_s), .keys = u"{Tab}"_s},
        {.window = mainTitle, .look = shows(u"2024"_s), .keys = u"{Enter}"_s}, // the focus is on the firm now
        {.window = mainTitle, .look = shows(u"01  Kazino Čačak"_s), .click = u"Report for Full period"_s},
        {.window = mainTitle, .picture = u"main-window-period"_s, .keys = u"{Enter}"_s},
        {.window = u"Stanje za:"_s, .keys = u"3{Enter}2024{Tab}"_s},
        {.window = mainTitle, .look = shows(u"Report for Bill period  ( 03 )  2024"_s)},
    };
    steps.in(mainTitle, [](QWidget& window) {
        EXPECT_FALSE(window.findChild<QMenuBar*>()->actions().last()->menu()) << "Exit acts at once";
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
        EXPECT_TRUE(boxes.last().text.contains(files::shown(folder.path())));
        EXPECT_EQ(boxes.last().text.contains(files::shown(server / u"FIRME"_s)), elsewhere);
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
