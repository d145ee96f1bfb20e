#include "apps/vodevad/clients/client_list.h"

#include "platform/boxes/boxes.h"
#include "platform/tables/maintenance.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/database/refusal.h"

#include <QHash>

#include <algorithm>
#include <set>

namespace clients {

using namespace windows;
using tables::Row;
using tables::Table;

namespace {

// Another station may have removed others meanwhile, so they are known by what they hold.
tables::Result removeFrom(const ListedTable& listed, const std::vector<Row>& rows)
{
    Table alone(listed.folder, listed.layout, tables::Access::Exclusive);
    if (!alone)
        return alone.result();
    QHash<QByteArray, int> wanted;
    for (const Row& row : rows)
        ++wanted[row.bytes()];
    std::set<tables::RecordNumber> found;
    alone.forEach([&](const Row& row) {
        if (const auto same = wanted.find(row.bytes()); same != wanted.end() && (*same)-- > 0)
            found.insert(row.record());
        return true;
    });
    if (found.size() != rows.size())
        return {tables::Outcome::Changed, u"Podatak je promenjen ili više nije u spisku\r"
                                          "The entry was changed or is no longer in the list"_s};
    const tables::Result done = tables::pack(alone, [&](const Row& row) { return found.contains(row.record()); });
    return done ? alone.close() : done;
}

} // namespace

void TRAZIDEONAZIVA(BrowseView& list, const tables::Table& table, const tables::Order& order, const SearchIn& in,
                    QString& searchText)
{
    const tables::RecordNumber start = list.current();
    tables::Cursor found(table, order);
    bool goesOn = false;
    bool amongCodes = false;
    for (;;) {
        const QString typed = boxes::EUPIS0(searchText.leftJustified(40, u' ', true), in.prompt);
        const QString part = text::upper(typed.trimmed());
        if (part.isEmpty())
            return;
        searchText = typed;
        if (!goesOn)
            amongCodes = part.front() >= u'0' && part.front() <= u'9';
        const auto matches = [&](const Row& row) {
            return text::upper(amongCodes ? in.codes(row) : in.names(row)).contains(part);
        };
        goesOn = goesOn ? found.locateNext(matches) : found.locate(matches);
        list.go(goesOn ? found.record() : start);
        if (!goesOn)
            boxes::C_GRESKA(searchText, u"Not found"_s);
    }
}

tables::Result addRow(const ListedTable& listed, Row& row, const std::function<bool(const Table&, Row&)>& fill)
{
    Table table(listed.folder, listed.layout); // the list's own one stays open
    if (!table)
        return table.result();
    row = table.blank();
    const tables::Result added = table.append(row, [&](Row& blank) { return fill(table, blank); });
    return added ? table.close() : added;
}

void removeRows(const ListedTable& listed, const std::vector<Row>& rows)
{
    const qint64 before = std::max<qint64>(listed.list.position() - 1, 0);
    tables::Result done = listed.table.close();
    if (done)
        do
            done = removeFrom(listed, rows);
        while (done == tables::Outcome::Held && listed.waits());
    if (done != tables::Outcome::Held)
        database::reportRefusal(done);
    listed.table = Table(listed.folder, listed.layout);
    if (!database::okOrReport(listed.table.result()))
        return;
    const tables::Order order = listed.order();
    listed.list.setOrder(order);
    if (!done)
        return;
    if (const std::vector<tables::RecordNumber> left = order.records(); !left.empty())
        listed.list.go(left[std::min(size_t(before), left.size() - 1)]);
    boxes::C_PORUKA(u"Deleted"_s, u"OK"_s);
}

void showList(const ClientList& window, const tables::Table& table, BrowseView& list)
{
    constexpr double width = 540, height = 500, edge = 15, bar = 35, unit = (width - 2 * edge) / 6;
    const double top = window.subject.isEmpty() ? 44 : 66;
    Form form({.title = [&] { return window.title + QString::number(list.count()); },
               .width = int(width),
               .height = int(height)});
    form.add(Label{.at = pixels(edge, 10),
                   .text = window.heading,
                   .font = u"14.Verdana Bold"_s,
                   .colour = Colours{pink, windowGround}});
    if (!window.subject.isEmpty())
        form.add(Label{.at = pixels(edge, 38),
                       .text = window.subject,
                       .font = u"10.Helv Bold"_s,
                       .colour = Colours{darkGrey, windowGround}});
    const Item browse = form.add(pixels(edge, top, width - 2 * edge, height - top - 2 * bar - 24), list);
    form.focus(browse);

    const auto andBack = [&](const Action& action) -> Action {
        return [&form, &table, browse, action] {
            action();
            if (!table.isOpen())
                return form.close();
            form.refresh();
            form.focus(browse);
        };
    };
    list.onEnter = [&] { form.refresh(); };
    Toolbar commands{.at = pixels(edge, height - 2 * bar - 12, width - 2 * edge, bar), .buttonWidth = unit};
    const struct {
        const char16_t* caption;
        const char16_t* picture;
        const char* key;
        const char16_t* tooltip;
        const Action& action;
    } first[] = {
        {u"New", u"11020", "Insert", u"Dodaj [Insert]", window.add},
        {u"Edit", u"11022", "Tab", u"Obradi [Tab]", window.edit},
        {u"Delete", u"11023", "Delete", u"Briši [Delete]", window.remove},
        {u"Print", u"11036", "Alt+P", u" Štampaj ; [Alt]+[P]", window.print},
    };
    for (const auto& each : first)
        commands.buttons.push_back({.caption = QString::fromUtf16(each.caption),
                                    .picture = QString::fromUtf16(each.picture),
                                    .keys = each.key,
                                    .action = andBack(each.action),
                                    .tooltip = QString::fromUtf16(each.tooltip)});
    commands.buttons.push_back(window.further);
    commands.buttons.back().action = andBack(window.further.action);
    commands.buttons.push_back({.at = {.width = unit / 2},
                                .picture = u"3309"_s,
                                .keys = "F1",
                                .action = andBack(window.help),
                                .tooltip = u"Help [F1]"_s});
    commands.buttons.push_back({.at = {.width = unit / 2},
                                .picture = u"3317"_s,
                                .keys = "Esc",
                                .action = [&] { form.close(); },
                                .tooltip = u"Kraj [Esc] "_s});
    form.add(std::move(commands));
    form.add(Toolbar{.at = pixels(edge, height - bar - 8, width - 2 * edge, bar),
                     .buttonWidth = unit,
                     .buttons = {{.caption = u"F2  Find"_s, .keys = "F2", .action = andBack(window.find)}}});
    form.run();
    list.onEnter = {};
}

} // namespace clients
