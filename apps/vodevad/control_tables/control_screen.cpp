#include "apps/vodevad/control_tables/control_screen.h"

#include "apps/vodevad/control_tables/control_help.h"
#include "apps/vodevad/control_tables/control_work.h"
#include "apps/vodevad/register/column_settings.h"
#include "platform/boxes/boxes.h"
#include "platform/windows/commands.h"

namespace control_tables {

using namespace windows;

namespace {

constexpr double barWidth = 98;

void backInList()
{
    boxes::tone(2000);
}

const Command<ControlWork> upperRow[] = {
    {.caption = u"UREDI PO APARATU",
     .picture = "xUNIT_REGISTER_CARD",
     .tooltip = u" [ENTER]  REGK registar kartica aparata ; [ENTER]  REGK register card machines  ",
     .keys = "Enter",
     .run = &ControlWork::IZMENI_SLOG,
     .onRow = true},
    {.caption = u"UNIT IN-OUT COUNTERS",
     .picture = "xUNIT_INOUT_COUNTERS",
     .tooltip = u" [Tab]  Račun aparata ; [Tab]  Mashine account ",
     .keys = "Tab",
     .run = &ControlWork::RACUN_APARATA},
    {.caption = u"SERVISNA KNJIŽICA",
     .picture = "xSERVICECARD1",
     .tooltip = u" [F2]  SERVICE CARD UNIT  ; SERVISNA KARTICA APARATA ",
     .keys = "F2",
     .run = &ControlWork::SERVISNA_KNJIZICA},
};

const Command<ControlWork> lowerRow[] = {
    {.caption = u"VIEW SUM",
     .picture = "x001",
     .tooltip = u" [1] SUM ; ZBIR ",
     .keys = "1",
     .run = &ControlWork::viewSums},
    {.caption = u"PRINT SUM",
     .picture = "x002",
     .tooltip = u" [2] Percent commission ; Procenat provizije ",
     .keys = "2",
     .run = &ControlWork::printSums},
    {.caption = u"UNIT LIST",
     .picture = "x003",
     .tooltip = u" [3] Percent WIN:BET ; Procenat WIN:BET ",
     .keys = "3",
     .run = &ControlWork::listUnits},
    {.caption = u"Name",
     .picture = "xNAME",
     .tooltip = u" [N]  Nađi po Nazivu ; Find by Name - Find a word in Name",
     .keys = "n",
     .run = &ControlWork::NADJI_NAZIV},
    {.caption = u"Code",
     .picture = "xCODE",
     .tooltip = u" [C]  Nađi po Šifri ; Find by Code",
     .keys = "c",
     .run = &ControlWork::NADJI_SIFRU},
    {.caption = u"Help",
     .picture = "xINFO",
     .tooltip = u" [F1]  Help ",
     .keys = "F1",
     .share = 0.5,
     .run = [](ControlWork&) { VIDI_HELP(); }},
    {.caption = u"Exit", .picture = "xEXIT", .tooltip = u" [Esc]  Exit ", .keys = "Esc", .share = 0.5, .closes = true},
};

const Command<ControlWork> bareKeys[] = {
    {.keys = "Space",
     .run =
         [](ControlWork& work) {
             work.compareCounters();
             backInList();
         }},
    {.keys = ".", .run = [](ControlWork&) { backInList(); }},
};

const Command<ControlWork> modeMenu[] = {
    {.caption = u" Rad sa ADS serverom",
     .picture = "58",
     .run = &ControlWork::showMode,
     .enabled = &ControlWork::isServerMode},
    {.caption = u" Rad bez ADS servera",
     .picture = "59",
     .run = &ControlWork::showMode,
     .enabled = &ControlWork::isLocalMode},
    {},
    {.caption = u" Kraj", .picture = "205", .closes = true},
};

const Command<ControlWork> checksMenu[] = {
    {.caption = u" Stacking counters (Space)", .picture = "55", .run = &ControlWork::compareCounters},
};

class Screen {
public:
    explicit Screen(ControlWork& work)
        : work_(work), form_({.title = work.B_TITLE(),
                              .cellsWide = barWidth + 4,
                              .cellsHigh = 22,
                              .maximized = true,
                              .menu = [this](QPoint at) { STARTUJ_POPUPMENI1(at); }})
    {
        form_.add(Label{.at = cells(0, 2, barWidth, 1),
                        .text = work_.REGISTAR(),
                        .font = u"14.Verdana Bold"_s,
                        .colour = Colours{darkRed, windowGround}});
        Place list = cells(0.1, 0.5, barWidth - 1, 15.3);
        list.inside = form_.add(Frame{.at = cells(1, 2, barWidth, 15.5)});
        Commands commands(form_, work_);
        list_ = commands.addList(list, work_.browse());
        work_.browse().onMenu = [this](QPoint at) { STARTUJ_POPUPMENI1(at); };
        form_.add(Label{.at = cells(16.6, 2, barWidth, 0.9),
                        .text = [this] { return work_.orderCaption(); },
                        .font = u"10.Helv Bold"_s,
                        .colour = Colours{darkGreen, white}});
        commands.addToolbar({.at = cells(17.6, 2, barWidth, 2), .font = u"10.Arial Bold"_s}, upperRow);
        commands.addToolbar({.at = cells(19.7, 2, barWidth, 2), .font = u"8.Arial Bold"_s}, lowerRow);
        commands.addKeys(bareKeys);

        std::vector<MenuEntry> bar = {
            {.caption = work_.isServerMode() ? u"ADS"_s : u"LOC"_s, .entries = commands.menu(modeMenu)},
            {.caption = u"Kontrole stanja"_s, .entries = commands.menu(checksMenu)}};
        for (const SortOrder& order : AISPIS_KOLONA_1) {
            if (const QString menu = QString::fromLatin1(order.menu); bar.back().caption() != menu)
                bar.push_back({.caption = menu});
            bar.back().entries.push_back(entryOf(order));
        }
        fillMenuBar(*form_.menuBar(), bar);
    }

    void run() { form_.run(); }

private:
    MenuEntry entryOf(const SortOrder& order)
    {
        return {.caption = order.caption.toString(), .action = [this, name = order.name] {
                    form_.focus(list_);
                    if (!work_.UREDI(name))
                        return;
                    form_.refresh();
                    work_.GATA();
                    backInList();
                }};
    }

    // The orders by profit are in the menu bar alone.
    void STARTUJ_POPUPMENI1(QPoint at)
    {
        const std::pair<OrderName, OrderName> groups[] = {{UNIT_CODE, UNIT_PRODUCED},
                                                          {UNIT_OBJECT, UNIT_FIRMID},
                                                          {HOUSING_SERIALNUMBER, SOFTWARE_DESCRIPTION},
                                                          {MONITOR1_SERIALNUMBER, READER_TYPE},
                                                          {DATE_HISTORY, DATE_READ}};
        std::vector<MenuEntry> entries = {{.caption = u"UREĐENJE RADNOG SPISKA APARATA "_s, .isTitle = true}, {}};
        const int firstOrder = int(entries.size());
        for (const auto& [first, last] : groups) {
            for (size_t name = first; name <= size_t(last); ++name)
                entries.push_back(entryOf(AISPIS_KOLONA_1[name]));
            entries.emplace_back();
        }
        entries.push_back({.caption = u"Kraj"_s, .action = [this] { form_.close(); }});
        popupMenu(entries, at, firstOrder);
    }

    ControlWork& work_;
    Form form_;
    Item list_ = 0;
};

} // namespace

bool UNIT_ALL_SPISAK1(const session::Session& session, Kind kind)
{
    tables::Table table = START_VODEVAD_DBF(kind);
    if (!table)
        return false;
    register_list::PROCITAJ_PODESAVANJE_BROWSERA(session.data.folder); // makes its file; here every column is shown
    ControlWork work(session, table, kind);
    Screen(work).run();
    return true;
}

} // namespace control_tables
