#include "apps/package/main_window/main_window.h"

#include "apps/package/exchange/ftp_settings.h"
#include "apps/package/exchange/ftp_window.h"
#include "apps/package/main_window/help.h"
#include "apps/package/main_window/operations.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/programs/starter.h"
#include "platform/windows/form.h"
#include "platform/windows/menu.h"
#include "shared/help/help.h"
#include "shared/session/database_status.h"
#include "shared/session/year_change.h"
#include "shared/viewer/viewer_choice.h"

namespace package {

using namespace windows;

namespace {

constexpr double left = 2;
constexpr double Dduzina = 44; // width of the column
constexpr double Dsirina = 2;  // height of a button
constexpr double Drazmak = Dsirina + 0.2;
constexpr double groupGap = 1;
constexpr double firstButtonRow = 9.2;
constexpr int shownCharacters = 35;
constexpr QStringView cProgramName = u"SOLVAR";

// Runs a program of the program folder and waits for its end.
void TOOLBAR_EXE(const QString& name)
{
    const QString program = files::GDE_EXE() + u'\\' + name;
    if (!programs::isPresent(program))
        boxes::confirmation(u"NEMA PROGRAMA:\r\n%1\r\n  "_s.arg(program), u"STOP"_s);
    else if (const programs::Outcome outcome = programs::startAndWait(program); !outcome)
        boxes::C_GRESKA(program + u';' + outcome.reason);
}

void EXE_PASSWORD()
{
    TOOLBAR_EXE(u"KEYWARDEN.EXE"_s);
}

class MainWindow {
public:
    MainWindow(const Edition& edition, session::Session& session) : edition_(edition), session_(session)
    {
        fillMenuBar(*form_.menuBar(), {modeMenu(), transferMenu(), helpMenu(), {u"Exit"_s, close()}});
        addPanel();
        addOperations();
        addTools();
    }

    void run() { form_.run(); }

private:
    QString cTitls() const { return u"%1 %2 [%3]"_s.arg(cProgramName, edition_.cProgram, edition_.workerCode); }
    bool lads() const { return session_.mode == session::Mode::Server; }
    QString APLIKACIJA() const { return lads() ? u"ADS"_s : u"LOC"_s; }

    double toolRow() const
    {
        const auto gaps = std::ranges::count_if(look_.operations, &Operation::beginsGroup);
        return firstButtonRow + Drazmak * double(look_.operations.size()) + groupGap * double(gaps) + 0.4;
    }

    Action close()
    {
        return [this] { form_.close(); };
    }

    Action refreshing(const Action& action)
    {
        return [this, action] {
            action();
            form_.refresh();
        };
    }

    Action actionOf(const Operation& operation, From from) const
    {
        return [this, &operation, from] { operation.run({edition_, session_.data.folder, from}); };
    }

    MenuEntry modeMenu()
    {
        const Action showMode = [this] { session::showMode(session_.mode); };
        const Action ftpSettings = refreshing([this] {
            FTP_SERVER(edition_, session_.data.folder);
            boxes::confirmation(ftpServerName(), u"FTP server:"_s);
        });
        return {.caption = APLIKACIJA(),
                .entries = {
                    {.caption = u" ADS Server ON - Rad sa ADS serverom"_s,
                     .action = showMode,
                     .enabled = lads(),
                     .picture = u"58"_s},
                    {.caption = u" ADS Server OFF - Rad bez ADS servera"_s,
                     .action = showMode,
                     .enabled = !lads(),
                     .picture = u"59"_s},
                    {},
                    {.caption = u" FTP Server connect OFF/ONN"_s, .action = ftpSettings, .picture = u"58"_s},
                    {},
                    {.caption = u" Exit - Kraj"_s, .action = close(), .picture = u"205"_s},
                }};
    }

    MenuEntry transferMenu() const
    {
        MenuEntry menu{.caption = u"INTERNET FTP TRANSFER"_s};
        for (const Operation& operation : look_.operations) {
            const QStringView caption = operation.menuCaption.isEmpty() ? operation.caption : operation.menuCaption;
            menu.entries.emplace_back();
            menu.entries.push_back({.caption = u" %1"_s.arg(caption),
                                    .action = actionOf(operation, From::Menu),
                                    .picture = QString::fromLatin1(operation.icon)});
        }
        return menu;
    }

    MenuEntry helpMenu() const
    {
        const Action aboutAuthor = [] {
            help::XC_AUTOR1();
            boxes::C_SOUND(files::GDE_EXE() + u"\\AUDIO\\CITAR.WAV"_s);
        };
        return {.caption = u"Help"_s,
                .entries = {
                    {.caption = u" General help"_s, .action = [this] { GENERALNI_HELP(edition_); }, .picture = u"53"_s},
                    {},
                    {.caption = u" About the program"_s,
                     .action = [] { help::XC_PROGRAM1(cProgramName.toString()); },
                     .picture = u"201"_s},
                    {.caption = u" About the Author"_s, .action = aboutAuthor, .picture = u"202"_s},
                    {},
                    {.caption = u" License ©"_s, .action = XC_LICENCA1, .picture = u"99"_s},
                }};
    }

    void addPanel()
    {
        const QString captionFont = u"8.Consolas Bold"_s;
        const auto addGroup = [&](double row, const Live<QString>& caption, const std::function<QString()>& value) {
            form_.add(Frame{.at = cells(row, left, Dduzina, 2.1), .caption = caption, .font = captionFont});
            form_.add(Label{.at = cells(row + 0.9, left + 1.2, Dduzina - 2.4, 1),
                            .text = [value] { return value().left(shownCharacters); },
                            .font = u"10.Courier"_s,
                            .colour = Colours{darkRed}});
        };
        form_.add(Frame{.at = cells(0.3, left, Dduzina, 3.9), .caption = cTitls(), .font = captionFont});
        form_.add(Image{.at = cells(1.3, left + 1, Dduzina - 2, 2.6), .name = QString::fromLatin1(look_.banner)});
        addGroup(
            4.4, [this] { return u"Company - Firma: "_s + FIRMA_OZNAKE(); }, [this] { return session_.data.firmName; });
        addGroup(6.7, u"FTP server:"_s, ftpServerName);
    }

    QString FIRMA_OZNAKE() const { return session_.data.firm; }

    Item addButton(Button button)
    {
        button.font = u"10.Arial"_s;
        button.focusedFont = u"10.Arial Bold"_s;
        return form_.add(std::move(button));
    }

    void addOperations()
    {
        double row = firstButtonRow;
        for (const Operation& operation : look_.operations) {
            row += operation.beginsGroup ? groupGap : 0;
            const Item button = addButton({.at = cells(row, left, Dduzina, Dsirina),
                                           .caption = operation.caption.toString(),
                                           .action = actionOf(operation, From::Button)});
            if (&operation == &look_.operations.front())
                form_.focus(button);
            row += Drazmak;
        }
    }

    void addTools()
    {
        const auto at = [this](int place) {
            constexpr double gap = 0.6, width = (Dduzina - 3 * gap) / 4;
            return cells(toolRow(), left + place * (width + gap), width, Dsirina);
        };
        addButton({.at = at(0),
                   .caption = u"Pasword"_s,
                   .keys = "p",
                   .action = refreshing(EXE_PASSWORD),
                   .tooltip = u" [P] Pasword system for program "_s});
        addButton({.at = at(1),
                   .caption = u"HTML"_s,
                   .keys = "h",
                   .action = viewer::RODUZUVE_READ_WRITE_PRINT_HTML,
                   .tooltip = u" [H] Set HTML viewer/printer "_s});
        addButton({.at = at(2),
                   .caption = [this] { return session_.data.year; },
                   .keys = "F1",
                   .action = refreshing([this] { session::FI_GODINU_PROMENI(session_); }),
                   .tooltip = u" Poslovna godina Firme [Tab] "_s});
        addButton({.at = at(3), .picture = u"b_end"_s, .keys = "Esc", .action = close(), .tooltip = u" [Esc] Exit "_s});
        form_.add(Button{.keys = ".", .action = [this] {
                             VELICINA_PROZORA();
                             boxes::tone(2000);
                         }});
    }

    void VELICINA_PROZORA() const
    {
        const QSize size = form_.window()->size();
        boxes::confirmation(u"%1\r%2\r"_s.arg(size.width()).arg(size.height()), u"Size"_s);
    }

    const Edition edition_;
    session::Session& session_;
    const EditionLook look_ = lookOf(edition_);
    Form form_{{.title = APLIKACIJA() + u'|' + cTitls(),
                .cellsWide = Dduzina + 2 * left,
                .cellsHigh = toolRow() + Dsirina + 0.6}};
};

} // namespace

void MAIN_MENI(const Edition& edition, session::Session& session)
{
    MainWindow(edition, session).run();
}

} // namespace package
