#include "apps/vodevad/card/register_card.h"

#include "apps/vodevad/card/card_help.h"
#include "apps/vodevad/card/card_window.h"
#include "apps/vodevad/card/ratio_dialog.h"
#include "apps/vodevad/card/venue_change.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/database/refusal.h"
#include "shared/service/documents.h"
#include "shared/session/later_year.h"
#include "shared/settings/fonts.h"

namespace card {

using namespace database;
using namespace windows;

namespace {

constexpr CardGrid grid{
    .caption = 1.8, .field = 33.4, .fieldWidth = 48.8, .height = 1.4, .step = 1.5, .onPicture = true};
constexpr double barWidth = 80;
constexpr double buttonWidth = barWidth / 5;

QString windowTitle(const OpenCard& card, const CardPage& page)
{
    const QStringView rights = card.protect ? card.language.text(u"[CHANGE PROHIBITED]", u"[ZABRANJEN UPIS]")
                                            : card.language.text(u"(CHANGE ALLOWED)", u"(DOZVOLJEN UPIS)");
    return u"REGISTER CARD UNIT | "_s + page.title.toString() + rights.toString();
}

// The window that all pages of the card stand in.
class CardWindow {
public:
    CardWindow(const OpenCard& card, const CardPage& page, RowEditor& row,
               const settings::Fonts& fonts = settings::FONT_READ())
        : form({.title = windowTitle(card, page),
                .width = 591,
                .height = 649,
                .picture = u"400"_s,
                .labelFont = fonts.all_font,
                .entryFont = fonts.get_font,
                .locked = card.protect})
    {
        form.edits(row);
        form.add(
            Label{.at = cells(1, 29),
                  .text = card.isHistory() ? u" REGISTER CARD UNIT - HISTORY "_s : u" REGISTER CARD UNIT - CURRENT "_s,
                  .font = u"14.Verdana Bold"_s,
                  .colour = Colours{readableText, darkRed}});
        addFields(form, page, grid, row, card.language);
    }

    Form form;

    static Toolbar toolbar(double line)
    {
        return {.at = cells(line, 2, barWidth, 2), .buttonWidth = buttonWidth, .buttons = {}};
    }
};

void openPage(const OpenCard& card, const CardPage& page)
{
    withRow(card, page, [&](RowEditor& row) {
        CardWindow window(card, page, row);
        Toolbar bar = window.toolbar(30.4);
        Button first{.at = {.width = 4 * buttonWidth}, .hidden = true};
        if (&page == &RK_COUNTERS)
            first = {.at = {.width = 4 * buttonWidth},
                     .caption = u"Relationship between mechanical and electronic counters : "
                                "Odnos između m.e. brojača "_s,
                     .picture = u"xRELATIONSHIP"_s,
                     .enabled = !card.protect,
                     .action = [&] {
                         BROJAC_PS(row);
                         window.form.refresh();
                     }};
        bar.buttons = {first, helpButton(buttonWidth / 2, [&] { HELP_ZA_UPIS_U_KARTICU(card.language); }),
                       exitButton(buttonWidth / 2, window.form)};
        window.form.add(bar);
        boxes::tone(100);
        window.form.run();
    });
}

struct PageButton {
    QStringView caption;
    const char* picture;
    QStringView tooltip;
    const CardPage& page;
    const char* key;
};

const PageButton upperRow[] = {
    {u"COMPONENTS", "xCOMPONENTS", u" UNIT COMPONENTS ; KOMPONENTE APARATA ", RK_COMPONENTS, "Alt+1"},
    {u"MONITORS", "xMONITORS", u" UNIT MONITORS ; MONITORI APARATA ", RK_MONITORS, "Alt+2"},
    {u"DEVICES", "xDEVICES", u" UNIT DEVICES ; UREĐAJI NA APARATU ", RK_DEVICES, "Alt+3"},
    {u"SEALS", "xSEALS", u" UNIT SEALS ; PLOMBE NA APARATU ", RK_EXTRAS, "Alt+4"},
    {u"COUNTERS", "xCOUNTERS", u" UNIT MECHANIC COUNTERS ; MEHANIČKI BROJAČI APARATA ", RK_COUNTERS, "Alt+5"},
};
const PageButton stock{u"STOCK", "xSTOCK", u" UNIT STOCK ; ZALIHA APARATA ; SKLADIŠTE APARATA ", RK_STOCK, "Alt+6"};

Button pageButton(const PageButton& button, const OpenCard& card)
{
    return {.caption = button.caption.toString(),
            .picture = QString::fromLatin1(button.picture),
            .keys = button.key,
            .action = [&card, &page = button.page] { openPage(card, page); },
            .tooltip = button.tooltip.toString()};
}

void runCard(const OpenCard& card)
{
    CardWindow window(card, identity, card.machine);
    Form& form = window.form;
    form.add(Image{.at = cells(25.4, 47.4, 4.6, 1.5), .name = u"11050"_s});
    form.add(Button{.at = cells(25.4, 51.8, 30.4, 1.5),
                    .caption =
                        card.language.text(u"Changing data;company and object"_s, u"Izmeni podatke;firme i objekta"_s),
                    .keys = "Shift+F12",
                    .enabled = !card.protect,
                    .action = [&] {
                        CODE___OBJECTS(card.session.data.folder, card.machine);
                        form.refresh();
                    }});

    Toolbar upper = window.toolbar(28.3);
    Toolbar lower = window.toolbar(30.4);
    for (const PageButton& button : upperRow)
        upper.buttons.push_back(pageButton(button, card));
    lower.buttons = {
        pageButton(stock, card),
        dossierButton(card),
        {.caption = u"DOCUMENTS"_s,
         .picture = u"xDOCUMENTS"_s,
         .action = [&] { service::DOCUMENTS_DOC(card.machine.row().wholeText(ROBS_)); },
         .tooltip = u" UNIT DOCUMENTS ; DOKUMENTACIJA APARATA "_s},
        serviceBookButton(card),
        helpButton(
            buttonWidth / 2, [&] { HELP_ZA_UPIS_U_KARTICU(card.language); }, u" [F1] ; Company ; Object-Sala "_s),
        exitButton(buttonWidth / 2, form)};
    form.add(upper);
    form.add(lower);
    form.run();
}

} // namespace

bool RK(const session::Session& session, const tables::Row& machine, Records records, bool xProtect)
{
    if (!xProtect && !session::mayChange(session.data.folder))
        return false;
    const QString busy = u"Stop in network"_s;
    machines::HeldRow held = machines::holdMachine(session.data.folder, machine, records);
    if (!okOrReport(held.table.result(), busy))
        return false;
    if (held.record == 0) {
        boxes::C_GRESKA(u"Not found "_s + machine.text(ROBS_), u"Nije nađeno"_s);
        return false;
    }
    if (!held) {
        boxes::S_NET(busy);
        return false;
    }
    RowEditor row(held.table, held.record);
    runCard({.session = session,
             .machine = row,
             .records = records,
             .protect = xProtect,
             .book = service::MachineBook::of(row.row(), records, xProtect)});
    if (row.row().text(ZNAK_) == u'D') // a copy is one until its card has been looked at
        (void)row.store([](tables::Row& card) { card.set(ZNAK_, u""); });
    return true;
}

} // namespace card
