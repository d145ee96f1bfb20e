#include "apps/vodevad/register/register_list.h"

#include "apps/vodevad/register/register_work.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/windows/commands.h"
#include "shared/database/database.h"
#include "shared/database/refusal.h"

namespace register_list {

using namespace windows;
using database::Records;

namespace {

constexpr double barWidth = 98;

const Command<RegisterWork> upperRow[] = {
    {.caption = u"UNIT REGISTER CARD",
     .picture = "xUNIT_REGISTER_CARD",
     .tooltip =
         u" [ENTER]  Upis podataka u registar karticu aparata ; [ENTER]  Data entry in the register card machines  ",
     .keys = "Enter",
     .run = &RegisterWork::IZMENI_SLOG,
     .onRow = true},
    {.caption = u"UNIT IN-OUT COUNTERS",
     .picture = "xUNIT_INOUT_COUNTERS",
     .tooltip = u" [Tab]  Upis podataka čitanja brojača IN-OUT u račun aparata ;"
                " [Tab]  Data entry on counter IN-OUT in the mashine account ",
     .keys = "Tab",
     .run = &RegisterWork::RACUN_APARATA},
    {.caption = u"UNIT TRANSFER IN HISTORY",
     .picture = "xUNIT_TRANSFER_HISTORY",
     .tooltip = u" Close the account mashines and transmits it in history. ;"
                " Zatvara countere i račun aparata i prenosi ga u History. ;"
                " Aparat se prebacuje u drugu firmu ili ostaje na svom mestu ;"
                " ali se elektronski counteri resetuju na nulu: Clear memory. ",
     .keys = "Alt+H",
     .run = &RegisterWork::UNITHISTORY,
     .enabled = &RegisterWork::mayChange},
};

const Command<RegisterWork> lowerRow[] = {
    {.caption = u"New",
     .picture = "xNEW",
     .tooltip = u" [INSERT] Dodaj u spisak; New item ",
     .keys = "Insert",
     .run = &RegisterWork::DODAJ_SLOG,
     .enabled = &RegisterWork::mayChange},
    {.caption = u"Delete",
     .picture = "xDELETE",
     .tooltip = u" [DELETE]  Brisanje iz spiska ; Delete item ",
     .keys = "Delete",
     .run = &RegisterWork::BRISI_SLOG,
     .enabled = &RegisterWork::mayDelete},
    {.caption = u"Name",
     .picture = "xNAME",
     .tooltip = u" [N]  Nađi po Nazivu ; Find by Name - Find a word in Name",
     .keys = "n",
     .run = &RegisterWork::NADJI_NAZIV},
    {.caption = u"Code",
     .picture = "xCODE",
     .tooltip = u" [C]  Nađi po Šifri ; Find by Code",
     .keys = "c",
     .run = &RegisterWork::NADJI_SIFRU},
    {.caption = u"Servis",
     .picture = "xSERVICE",
     .tooltip = u" [F2]  SERVICE CARD UNIT  ; SERVISNA KARTICA APARATA ",
     .keys = "F2",
     .share = 0.5,
     .run = &RegisterWork::SERVISNA_KNJIZICA},
    {.caption = u"Dbase",
     .picture = "xNTX",
     .tooltip = u" [F5]  Rekonstrukcija ® podataka ; Reconstruction of the data",
     .keys = "F5",
     .share = 0.5,
     .run = &RegisterWork::REKONSTRUKCIJABROWSERA},
    {.caption = u"Help",
     .picture = "xINFO",
     .tooltip = u" [F1]  Help ",
     .keys = "F1",
     .share = 0.5,
     .run = &RegisterWork::showHelp},
    {.caption = u"Exit", .picture = "xEXIT", .tooltip = u" [Esc]  Exit ", .keys = "Esc", .share = 0.5, .closes = true},
};

const Command<RegisterWork> bareKeys[] = {
    {.keys = "Alt+D",
     .run = &RegisterWork::DUPLICATE, // the history says why it refuses
     .enabled = [](const RegisterWork& work) { return work.isHistory() || work.mayChange(); }},
    {.keys = "Space", .run = &RegisterWork::printCard},
    {.keys = "F4", .run = &RegisterWork::chooseColumns},
    {.keys = "Alt+X", .run = &RegisterWork::LAST_IN_HISTORY, .present = &RegisterWork::isHistory},
};

class Screen {
public:
    Screen(RegisterWork& work, bool protect, settings::Language language)
        : work_(work), protect_(protect), language_(language),
          form_({.title = [this] { return work_.B_TITLE(zabrana()); },
                 .cellsWide = barWidth + 4,
                 .cellsHigh = 22,
                 .opensAt = 1.42})
    {
        work_.onLost = [this] { form_.close(); };
        form_.add(Label{.at = cells(0, 2),
                        .text = work_.isHistory()
                                    ? language_.text(u"UNIT HISTORY"_s, u"UNIT HISTORY : ISTORIJA APARATA"_s)
                                    : language_.text(u"UNIT REGISTRY"_s, u"UNIT REGISTRY : REGISTAR APARATA"_s),
                        .font = u"14.Verdana Bold"_s,
                        .colour = Colours{work_.isHistory() ? pink : darkRed, windowGround}});
        const Item frame = form_.add(Frame{.at = cells(1, 2, barWidth, 15)});
        Place list = cells(0.1, 0.5, 97, 14.6);
        list.inside = frame;
        Commands commands(form_, work_);
        commands.addList(list, work_.browse());
        addEditState();
        commands.addToolbar({.at = cells(17.6, 2, barWidth, 2), .font = u"10.Arial Bold"_s}, upperRow);
        commands.addToolbar({.at = cells(19.7, 2, barWidth, 2), .font = u"8.Arial Bold"_s}, lowerRow);
        commands.addKeys(bareKeys);
    }

    void run() { form_.run(); }

private:
    QString zabrana() const
    {
        return protect_ ? language_.text(u"[ C H A N G E  P R O H I B I T E D ]"_s, u"[ Z A B R A N J E N  U P I S ]"_s)
                        : language_.text(u"(CHANGE ALLOWED)"_s, u"(DOZVOLJEN UPIS)"_s);
    }

    void addEditState()
    {
        const QString text =
            protect_ ? language_.text(u" (EDIT PROHIBITED) "_s, u" IZMENA JE ZABRANJENA (EDIT PROHIBITED) "_s)
                     : language_.text(u" (EDIT PERMITTED) "_s, u" IZMENA JE DOZVOLJENA (EDIT PERMITTED) "_s);
        form_.add(Label{.at = cells(16.6, 2),
                        .text = text,
                        .font = u"13.Verdana Bold"_s,
                        .colour = Colours{protect_ ? pink : darkGreen, paleGrey}});
    }

    RegisterWork& work_;
    const bool protect_;
    const settings::Language language_;
    Form form_;
};

} // namespace

bool UNIT_SPISAK(const session::Session& session, bool protect, Records records)
{
    const tables::Result made = database::XX__INIT(session.data.folder);
    tables::Table machines = START_DBF_NTX(session.data.folder, records);
    if (!machines) {
        if (machines.result() == tables::Outcome::Held)
            boxes::S_NET();
        return false;
    }
    database::reportRefusal(made); // of another table
    RegisterWork work(session, protect, records, machines);
    Screen(work, protect, settings::LANGUAGE_READ()).run();
    return true;
}

} // namespace register_list
