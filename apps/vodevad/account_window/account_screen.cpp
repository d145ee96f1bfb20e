#include "apps/vodevad/account_window/account_screen.h"

#include "apps/vodevad/account_window/account_work.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/windows/commands.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/refusal.h"
#include "shared/session/later_year.h"
#include "shared/settings/language.h"

namespace account_window {

using namespace windows;

namespace {

constexpr double barWidth = 112, listHigh = 18.6;

const Command<AccountWork> upperRow[] = {
    {.caption = u"CALCULATION",
     .picture = "xCALCULATION",
     .tooltip =
         u" RECALCULATION OF COMPLETE ACCOUNT ; --------------------------------- ; PRERAČUNAVANJE KOMPLETNOG RAČUNA  ",
     .keys = "Alt+C",
     .run = &AccountWork::calculate,
     .enabled = &AccountWork::mayChange},
    {.caption = u"EDIT",
     .picture = "xEDIT",
     .tooltip =
         u" REGISTRATION OF COUNTER ; [Tab], [Enter] ; entry of data into account items ; upis podataka u stavku računa     ",
     .keys = {"Tab", "Enter"},
     .run = &AccountWork::edit,
     .enabled = &AccountWork::mayChange},
    {.caption = u"NEW",
     .picture = "xNEW",
     .tooltip = u" Add new items in the account ; [Insert] Dodaj novu stavku u račun",
     .keys = "Insert",
     .run = &AccountWork::DODAJ_STAVKU,
     .enabled = &AccountWork::mayChange},
    {.caption = u"DELETE",
     .picture = "xDELETE",
     .tooltip = u" Deletes an item from account ; [Delete] Briši stavku iz računa ",
     .keys = "Delete",
     .run = &AccountWork::BRISI_STAVKU,
     .enabled = &AccountWork::mayChange},
    {.caption = u"EMPTY",
     .picture = "xEMPTY",
     .tooltip = u" Empty card - account ; Pražnjenje finansijske kartice - računa ",
     .keys = "Alt+E",
     .run = &AccountWork::BRISI_SVE_STAVKE,
     .enabled = &AccountWork::mayChange},
    {.caption = u"ACCOUNT",
     .picture = "xACCOUNT",
     .tooltip = u" Account balance or FKA cards ; since the start of work until this moment ;"
                " Stanje Računa odnosno FKA Kartice ; od početka rada do ovog momenta ",
     .keys = "Alt+A",
     .run = &AccountWork::UNIT_RACUN_SALDO},
    {.caption = u"FOTO",
     .picture = "xFOTO",
     .tooltip = u" Image counters ; fotografija brojača ",
     .keys = "Alt+F",
     .run = &AccountWork::FOTO_COUNTER},
};

const Command<AccountWork> lowerRow[] = {
    {.caption = u"ACCOUNT",
     .picture = "xPRINT1",
     .tooltip = u" Print all items from account unit ; Štampaj sve stavke iz računa aparata ",
     .keys = "Alt+P",
     .run = &AccountWork::STAMPAJ1},
    {.caption = u"PERIOD",
     .picture = "xPRINT2",
     .tooltip = u" Print specify period of account unit ; Štampaj zadati period iz računa aparata ",
     .keys = "Alt+O",
     .run = &AccountWork::STAMPAJ2},
    {.caption = u"BILLING",
     .picture = "xPRINT3",
     .tooltip = u" Print specify billing month of account unit ; Štampaj zadati obračunski mesec iz računa ",
     .keys = "Alt+B",
     .run = &AccountWork::STAMPAJ4},
    {.caption = u"DOSSIER",
     .picture = "xDOSSIER",
     .tooltip = u" DOSSIER UNIT ; DOSIJE APARATA ",
     .keys = "Alt+D",
     .run = &AccountWork::showDossier},
    {.caption = u"SERVICE CARD",
     .picture = "xSERVICECARD",
     .tooltip = u" SERVICE CARD UNIT ; SERVISNA KARTICA APARATA ",
     .keys = "Alt+S",
     .run = &AccountWork::SERVISNA_KNJIZICA},
    {.caption = u"REGISTER CARD",
     .picture = "xREGISTERCARD",
     .tooltip = u" REGISTER CARD UNIT ; REGISTAR KARTICA APARATA ",
     .keys = "Alt+R",
     .run = &AccountWork::showRegisterCard},
    {.caption = u"Help",
     .picture = "xINFO",
     .tooltip = u"Help [F1]",
     .keys = "F1",
     .share = 0.5,
     .run = &AccountWork::showHelp},
    {.caption = u"Exit", .picture = "xEXIT", .tooltip = u"Exit [Esc]", .keys = "Esc", .share = 0.5, .closes = true},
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
                 .opensAt = 1.4})
    {
        const Item box = form_.add(Frame{.at = cells(3.5, 2, barWidth, listHigh)});
        Place list = cells(0.1, 0.5, 111, listHigh - 0.2);
        list.inside = box;
        Commands commands(form_, work_);
        commands.addList(list, work_.browse());
        addTitle();
        addNotice();
        commands.addToolbar({.at = cells(24, 2, barWidth, 2.1)}, upperRow);
        commands.addToolbar({.at = cells(26.1, 2, barWidth, 2.1)}, lowerRow);
        work_.refreshWindow = [this] { form_.refresh(); };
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
               + QString::number(items_.order().count()) + u" | "_s + prohibited;
    }

    void addTitle()
    {
        const Colours heading{darkRed, windowGround};
        form_.add(Image{.at = pixels(16, 0, 32, 32), .name = u"11065"_s});
        form_.add(Label{.at = cells(0, 8),
                        .text = (isHistory() ? u"HISTORY UNIT ACCOUNT CARD : "_s : u"UNIT ACCOUNT CARD : "_s)
                                + machine_.sifra,
                        .font = u"14.Verdana Bold"_s,
                        .colour = isHistory() ? Colours{pink, windowGround} : heading});
        form_.add(Label{.at = cells(1, 8),
                        .text = machine_.ime1.trimmed(),
                        .font = isHistory() ? u"12.Consolas Bold"_s : u"12.Constatia Bold"_s});
        form_.add(Label{.at = cells(1.8, 8),
                        .text = u"Casing type      Casing serial    Computer type    Computer serial  "
                                "Software type    Software version"_s,
                        .font = u"9.Consolas"_s,
                        .colour = heading});
        // Not trimmed: without a casing type the other parts would move under wrong headings.
        form_.add(Label{.at = cells(2.5, 8), .text = machine_.ime2, .font = u"9.Consolas"_s, .colour = heading});
    }

    void addNotice()
    {
        const bool locked = machine_.protect || isHistory();
        form_.add(Label{.at = cells(22.5, 2),
                        .text = locked ? u"IZMENA JE ZABRANJENA (EDIT PROHIBITED)"_s
                                       : u"IZMENA JE DOZVOLJENA (EDIT PERMITTED)"_s,
                        .font = u"10.Arial Bold"_s,
                        .colour = Colours{locked ? pink : darkGreen, isHistory() ? windowGround : white}});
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
    if (!machine.protect && !session::mayChange(session.data.folder))
        return false;
    accounts::AccountWorkCopy items({.folder = session.data.folder,
                                     .machine = machine.sifra,
                                     .records = machine.records,
                                     .company = machine.filter,
                                     .historyDate = machine.datumhistory});
    if (!database::okOrReport(items.answer()))
        return false;
    items.markPhotos();
    // New year needs all tables alone: it waits until nobody has an account open, wherever that was opened from.
    const tables::Table inUse(session.data.folder, database::APS, tables::Access::Reading);
    Screen(session, machine, items).run();
    return true;
}

} // namespace account_window
