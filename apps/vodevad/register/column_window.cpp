#include "apps/vodevad/register/column_window.h"

#include "apps/vodevad/register/column_settings.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"

namespace register_list {

using namespace windows;

namespace {

void VIDI_HELP()
{
    boxes::C__PROCITAJ(u"Of these operations can be set display columns in the table and list the registry card "
                       "machines\r\n"
                       "Iz ove operacije može se podesiti prikaz kolona u tabeli i u spisku registar "
                       "kartica aparata\r\n"_s,
                       u"Codebook-Register-List"_s, {}, u"H"_s);
}

} // namespace

void POSTAVI_PODESAVANJE_BROWSERA(const QString& folder)
{
    const ColumnSettings before = PROCITAJ_PODESAVANJE_BROWSERA(folder);
    ColumnSettings columns = before;
    Form form({.title = u"KOLONE TABELE"_s, .cellsWide = 42, .cellsHigh = 18.6});
    for (size_t flag = 0; flag < columnFlags.size(); ++flag)
        form.add(CheckBox{.at = cells(double(flag) + 0.5, 2),
                          .caption = columnFlags[flag].caption.toString(),
                          .read = [&columns, flag] { return columns[flag]; },
                          .store = [&columns, flag](bool shown) { columns[flag] = shown; }});
    form.add(Toolbar{.at = cells(16, 2, 30, 2),
                     .buttonWidth = 15,
                     .buttons = {{.caption = u"Help"_s,
                                  .picture = u"b_hlp"_s,
                                  .keys = "F1",
                                  .action = VIDI_HELP,
                                  .tooltip = u" [F1] Help "_s},
                                 {.caption = u"Exit"_s,
                                  .picture = u"b_end"_s,
                                  .keys = "Esc",
                                  .action = [&] { form.close(); },
                                  .tooltip = u" [Esc] Izlaz "_s}}});
    form.run();
    if (!columns.store(folder, before))
        boxes::C_GRESKA(folder + u"\\KOLONE.CFG"_s);
}

} // namespace register_list
