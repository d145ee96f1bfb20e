#include "apps/vodevad/register/register_list.h"

#include "apps/vodevad/register/register_help.h"
#include "apps/vodevad/register/register_work.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "shared/database/database.h"

namespace register_list {

using namespace windows;
using database::Records;

namespace {

constexpr double barWidth = 98;

struct Command {
    QStringView caption;
    const char* picture;
    QStringView tooltip;
    Keys keys;
    double width;
    void (RegisterWork::*run)();
    bool (RegisterWork::*enabled)() const = nullptr;
};

const Command upperRow[] = {
    {u"UNIT REGISTER CARD", "xUNIT_REGISTER_CARD",
     u" [ENTER]  Upis podataka u registar karticu aparata ; [ENTER]  Data entry in the register card machines  ",
     "Enter", barWidth / 3, &RegisterWork::IZMENI_SLOG},
    {u"UNIT IN-OUT COUNTERS", "xUNIT_INOUT_COUNTERS",
     u" [Tab]  Upis podataka čitanja brojača IN-OUT u račun aparata ;"
     " [Tab]  Data entry on counter IN-OUT in the mashine account ",
     "Tab", barWidth / 3, &RegisterWork::RACUN_APARATA},
    {u"UNIT TRANSFER IN HISTORY", "xUNIT_TRANSFER_HISTORY",
     u" Close the account mashines and transmits it in history. ;"
     " Zatvara countere i račun aparata i prenosi ga u History. ;"
     " Aparat se prebacuje u drugu firmu ili ostaje na svom mestu ;"
     " ali se elektronski counteri resetuju na nulu: Clear memory. ; [Alt+H] ",
     "Alt+H", barWidth / 3, &RegisterWork::UNITHISTORY, &RegisterWork::mayChange},
};

const Command lowerRow[] = {
    {u"New", "xNEW", u" [INSERT] Dodaj u spisak; New item ", "Insert", barWidth / 6, &RegisterWork::DODAJ_SLOG,
     &RegisterWork::mayChange},
    {u"Delete", "xDELETE", u" [DELETE]  Brisanje iz spiska ; Delete item ", "Delete", barWidth / 6,
     &RegisterWork::BRISI_SLOG, &RegisterWork::mayDelete},
    {u"Name", "xNAME", u" [N]  Nađi po Nazivu ; Find by Name - Find a word in Name", "n", barWidth / 6,
     &RegisterWork::NADJI_NAZIV},
    {u"Code", "xCODE", u" [C]  Nađi po Šifri ; Find by Code", "c", barWidth / 6, &RegisterWork::NADJI_SIFRU},
    {u"Servis", "xSERVICE", u" [F2]  SERVICE CARD UNIT  ; SERVISNA KARTICA APARATA ", "F2", barWidth / 12,
     &RegisterWork::SERVISNA_KNJIZICA},
    {u"Dbase", "xNTX", u" [F5]  Rekonstrukcija ® podataka ; Reconstruction of the data", "F5", barWidth / 12,
     &RegisterWork::REKONSTRUKCIJABROWSERA},
    {u"Help", "xINFO", u" [F1]  Help ", "F1", barWidth / 12, &RegisterWork::showHelp},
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
                        .colour = Colours{work_.isHistory() ? 3 : 10, windowGround}});
        const Item frame = form_.add(Frame{.at = cells(1, 2, barWidth, 15.5)});
        Place list = cells(0.1, 0.4, barWidth - 0.8, 15.3);
        list.inside = frame;
        browse_ = form_.add(list, work_.browse());
        form_.focus(browse_);
        addEditState();
        addToolbars();
        addKeys();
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
                        .colour = Colours{protect_ ? 3 : 12, 15}});
    }

    Action action(void (RegisterWork::*run)())
    {
        return [this, run] {
            (work_.*run)();
            form_.refresh();
            form_.focus(browse_);
        };
    }

    Button button(const Command& command)
    {
        return {.at = {.width = command.width},
                .caption = command.caption.toString(),
                .picture = QString::fromLatin1(command.picture),
                .keys = command.keys,
                .enabled = [this, &command] { return !command.enabled || (work_.*command.enabled)(); },
                .action = action(command.run),
                .tooltip = command.tooltip.toString()};
    }

    void addToolbars()
    {
        Toolbar upper{.at = cells(17.6, 2, barWidth, 2),
                      .ground = {toolbarRed, toolbarRed},
                      .font = u"10.Arial Bold"_s,
                      .buttons = {}};
        for (const Command& command : upperRow)
            upper.buttons.push_back(button(command));
        Toolbar lower{
            .at = cells(19.7, 2, barWidth, 2), .ground = upper.ground, .font = u"8.Arial Bold"_s, .buttons = {}};
        for (const Command& command : lowerRow)
            lower.buttons.push_back(button(command));
        lower.buttons.push_back({.at = {.width = barWidth / 12},
                                 .caption = u"Exit"_s,
                                 .picture = u"xEXIT"_s,
                                 .keys = "Esc",
                                 .action = [this] { form_.close(); },
                                 .tooltip = u" [Esc]  Exit "_s});
        const Item card = form_.add(upper) + 1;
        form_.add(lower);
        work_.browse().onEnter = [this, card] { form_.press(card); };
    }

    void addKeys()
    {
        form_.add(Button{.keys = "Alt+D",
                         .enabled = work_.isHistory() || work_.mayChange(), // the history says why it refuses
                         .action = action(&RegisterWork::DUPLICATE)});
        form_.add(Button{.keys = "F4", .action = action(&RegisterWork::chooseColumns)});
        if (work_.isHistory())
            form_.add(Button{.keys = "Alt+X", .action = action(&RegisterWork::LAST_IN_HISTORY)});
    }

    RegisterWork& work_;
    const bool protect_;
    const settings::Language language_;
    Form form_;
    Item browse_ = 0;
};

} // namespace

bool UNIT_SPISAK(const session::Session& session, bool protect, Records records)
{
    if (const tables::Result made = database::XX__INIT(session.data.folder); !made)
        boxes::C_GRESKA(made.detail());
    tables::Table machines = START_DBF_NTX(session.data.folder, records);
    if (!machines) {
        if (machines.result() == tables::Outcome::Held)
            boxes::S_NET();
        return false;
    }
    RegisterWork work(session, protect, records, machines);
    Screen(work, protect, settings::LANGUAGE_READ()).run();
    return true;
}

} // namespace register_list
