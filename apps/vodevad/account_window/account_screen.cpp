#include "apps/vodevad/account_window/account_screen.h"

#include "apps/vodevad/account_window/account_work.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "shared/accounts/item_record.h"
#include "shared/database/refusal.h"
#include "shared/settings/language.h"

namespace account_window {

using namespace windows;

namespace {

using Run = void (AccountWork::*)();

struct Command {
    QStringView caption;
    const char* picture;
    QStringView tooltip;
    Keys keys;
    bool edits = false; // not for a protected account
    Run run = nullptr;  // none = its screen does not exist yet
};

constexpr double barWidth = 112;
constexpr double buttonWidth = barWidth / 7;

const Command upperRow[] = {
    {u"CALCULATION", "xCALCULATION",
     u" RECALCULATION OF COMPLETE ACCOUNT ; --------------------------------- ; PRERAČUNAVANJE KOMPLETNOG RAČUNA  ",
     "Alt+C", true, &AccountWork::calculate},
    {u"EDIT",
     "xEDIT",
     u" REGISTRATION OF COUNTER ; [Tab], [Enter] ; entry of data into account items ; upis podataka u stavku računa     ",
     {"Tab", "Enter"},
     true,
     &AccountWork::edit},
    {u"NEW", "xNEW", u" Add new items in the account ; [Insert] Dodaj novu stavku u račun", "Insert", true,
     &AccountWork::DODAJ_STAVKU},
    {u"DELETE", "xDELETE", u" Deletes an item from account ; [Delete] Briši stavku iz računa ", "Delete", true,
     &AccountWork::BRISI_STAVKU},
    {u"EMPTY", "xEMPTY", u" Empty card - account ; Pražnjenje finansijske kartice - računa ", "Alt+E", true,
     &AccountWork::BRISI_SVE_STAVKE},
    {u"ACCOUNT", "xACCOUNT",
     u" Account balance or FKA cards ; since the start of work until this moment ;"
     " Stanje Računa odnosno FKA Kartice ; od početka rada do ovog momenta ",
     "Alt+A", false, &AccountWork::UNIT_RACUN_SALDO},
    {u"FOTO", "xFOTO", u" Image counters ; fotografija brojača ", "Alt+F", false, &AccountWork::FOTO_COUNTER},
};

const Command lowerRow[] = {
    {u"ACCOUNT", "xPRINT1", u" Print all items from account unit ; Štampaj sve stavke iz računa aparata ", "Alt+P"},
    {u"PERIOD", "xPRINT2", u" Print specify period of account unit ; Štampaj zadati period iz računa aparata ",
     "Alt+O"},
    {u"BILLING", "xPRINT3",
     u" Print specify billing month of account unit ; Štampaj zadati obračunski mesec iz računa ", "Alt+B"},
    {u"DOSSIER", "xDOSSIER", u" DOSSIER UNIT ; DOSIJE APARATA ", "Alt+D", false, &AccountWork::showDossier},
    {u"SERVICE CARD", "xSERVICECARD", u" SERVICE CARD UNIT ; SERVISNA KARTICA APARATA ", "Alt+S", false,
     &AccountWork::SERVISNA_KNJIZICA},
    {u"REGISTER CARD", "xREGISTERCARD", u" REGISTER CARD UNIT ; REGISTAR KARTICA APARATA ", "Alt+R", false,
     &AccountWork::showRegisterCard},
};

class Screen {
public:
    Screen(const session::Session& session, const MachineAccount& machine, accounts::AccountWorkCopy& items)
        : machine_(machine), items_(items), work_(session, machine, items),
          form_({.title = [this] { return B_TITLE(); },
                 .cellsWide = barWidth + 4,
                 .cellsHigh = 28.6,
                 .labelFont = u"8.Arial"_s,
                 .buttonFont = u"8.Arial Bold"_s,
                 .opensAt = 1.4,
                 .mayClose = [this] { return work_.store(); }})
    {
        const Item box = form_.add(Frame{.at = cells(3.5, 2, barWidth, 18.6)});
        Place list = cells(0.1, 0.5, 111, 18.4);
        list.inside = box;
        const Item browse = form_.add(list, work_.browse());
        form_.focus(browse);
        addTitle();
        addNotice();
        addToolbars();
    }

    void run() { form_.run(); }

private:
    bool isHistory() const { return machine_.records == database::Records::History; }

    QString B_TITLE() const
    {
        const QString prohibited = machine_.protect ? language_.text(u"[ C H A N G E  P R O H I B I T E D ]"_s,
                                                                     u"[ Z A B R A N J E N  U P I S ]"_s)
                                                    : language_.text(u"(CHANGE ALLOWED)"_s, u"(DOZVOLJEN UPIS)"_s);
        return language_.text(u"| UNIT Registry : Account Card | "_s,
                              u"| UNIT Registry : Account Card | Registar aparata : Račun aparata | "_s)
               + QString::number(items_.items().count()) + u" | "_s + prohibited;
    }

    void addTitle()
    {
        const Colours darkRed{10, windowGround};
        form_.add(Image{.at = pixels(16, 0, 32, 32), .name = u"11065"_s});
        form_.add(Label{.at = cells(0, 8),
                        .text = (isHistory() ? u"HISTORY UNIT ACCOUNT CARD : "_s : u"UNIT ACCOUNT CARD : "_s)
                                + machine_.sifra,
                        .font = u"14.Verdana Bold"_s,
                        .colour = isHistory() ? Colours{3, windowGround} : darkRed});
        form_.add(Label{.at = cells(1, 8),
                        .text = machine_.ime1.trimmed(),
                        .font = isHistory() ? u"12.Consolas Bold"_s : u"12.Constatia Bold"_s});
        form_.add(Label{.at = cells(1.8, 8),
                        .text = u"Casing type      Casing serial    Computer type    Computer serial  "
                                "Software type    Software version"_s,
                        .font = u"9.Consolas"_s,
                        .colour = darkRed});
        // Not trimmed: without a casing type the other parts would move under wrong headings.
        form_.add(Label{.at = cells(2.5, 8), .text = machine_.ime2, .font = u"9.Consolas"_s, .colour = darkRed});
    }

    void addNotice()
    {
        const bool locked = machine_.protect || isHistory();
        form_.add(Label{.at = cells(22.5, 2),
                        .text = locked ? u"IZMENA JE ZABRANJENA (EDIT PROHIBITED)"_s
                                       : u"IZMENA JE DOZVOLJENA (EDIT PERMITTED)"_s,
                        .font = u"10.Arial Bold"_s,
                        .colour = Colours{locked ? 3 : 12, isHistory() ? windowGround : white}});
        form_.add(Label{.at = cells(22.3, 63),
                        .text = u"Alt +   C Calculation   E Empty   A Account   F Foto;"
                                "P Print   O Period   B Billing   D Dossier   S Service   R Register"_s,
                        .font = u"8.Arial"_s,
                        .colour = Colours{8, windowGround}});
    }

    Button button(const Command& command)
    {
        const QString missing = u";Još nije napravljeno - Not available yet"_s;
        return {.caption = command.caption.toString(),
                .picture = QString::fromLatin1(command.picture),
                .keys = command.keys,
                .enabled = command.run && !(command.edits && machine_.protect),
                .action =
                    [this, run = command.run] {
                        (work_.*run)();
                        form_.refresh();
                    },
                .tooltip = command.tooltip.toString() + (command.run ? QString() : missing)};
    }

    void addToolbars()
    {
        Toolbar upper{.at = cells(24, 2, barWidth, 2.1),
                      .buttonWidth = buttonWidth,
                      .ground = {toolbarRed, toolbarRed},
                      .buttons = {}};
        Toolbar lower = upper;
        lower.at.row += 2.1;
        for (const Command& command : upperRow)
            upper.buttons.push_back(button(command));
        for (const Command& command : lowerRow)
            lower.buttons.push_back(button(command));
        Button help = button({u"Help", "xINFO", u"Help [F1]", "F1", false, &AccountWork::showHelp});
        help.at.width = buttonWidth / 2;
        lower.buttons.push_back(help);
        lower.buttons.push_back({.at = {.width = buttonWidth / 2},
                                 .caption = u"Exit"_s,
                                 .picture = u"xEXIT"_s,
                                 .keys = "Esc",
                                 .action = [this] { form_.close(); },
                                 .tooltip = u"Exit [Esc]"_s});
        form_.add(upper);
        form_.add(lower);
    }

    const MachineAccount& machine_;
    accounts::AccountWorkCopy& items_;
    const settings::Language language_ = settings::LANGUAGE_READ();
    AccountWork work_;
    Form form_;
};

} // namespace

bool APT_RACUN(const session::Session& session, const MachineAccount& asked)
{
    MachineAccount machine = asked;
    if (machine.odnos == 0)
        machine.odnos = 1;
    if (machine.sifra.trimmed().isEmpty() || machine.sifra == accounts::cancelledCode) {
        boxes::confirmation(u"Code and corresponding cards are removed;Šifra i pripadajuća fkartica su obrisani"_s,
                            u"DELETED|OBRISANO"_s);
        return false;
    }
    accounts::AccountWorkCopy items({.folder = session.data.folder,
                                     .machine = machine.sifra,
                                     .records = machine.records,
                                     .company = machine.filter,
                                     .historyDate = machine.datumhistory});
    if (!database::okOrReport(items.answer()))
        return false;
    items.markPhotos();
    Screen(session, machine, items).run();
    return true;
}

} // namespace account_window
