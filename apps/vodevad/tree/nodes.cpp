#include "apps/vodevad/tree/nodes.h"

#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/database/widths.h"

#include <algorithm>
#include <array>
#include <unordered_map>

namespace tree {

using namespace database;
using tables::Row;

namespace {

struct Listed {
    Listed(const Row& machine, bool isThere) : card(machine), isMachine(isThere)
    {
        order = text::upperBytes(card.stored(JMBR_));
        order += isMachine ? ' ' : '~'; // machines name their company
        for (const Field field : {MESTO_, OBJCODE_, GRUP_, ROBS_})
            order += text::upperBytes(card.stored(field));
    }

    Row card;
    bool isMachine; // else it has left, and its card only names the place
    QByteArray order;
    std::array<size_t, 3> groups = {}; // its company, city and venue, numbered as they first appear
};

// The blank lines that end the groups from the venue up to this level.
void endGroups(files::TextReport& list, Level highest)
{
    constexpr int blankLines[] = {5, 3, 1, 0}; // by Level
    for (int i = 0; i < blankLines[int(highest)]; ++i)
        list.line(u" ");
}

} // namespace

std::vector<Node> nodesOf(const tables::Table& machines, const tables::Table& history, QDate since)
{
    std::vector<Listed> all;
    machines.forEach([&](const Row& machine) {
        all.emplace_back(machine, true);
        return true;
    });
    history.forEach([&](const Row& card) {
        if (!isDeadRow(card) && (!since.isValid() || card.date(DATOTP_) >= since))
            all.emplace_back(card, false);
        return true;
    });
    std::ranges::stable_sort(all, {}, &Listed::order);

    std::unordered_map<QString, size_t> known;
    const auto groupOf = [&](const QString& key) { return known.try_emplace(key, known.size()).first->second; };
    for (Listed& each : all) {
        const QString company = each.card.text(JMBR_);
        // The city has a line end more: a venue without a name has its key.
        each.groups = {groupOf(companyKey(company)), groupOf(venueKey(company, each.card.text(MESTO_), {}) + u'\n'),
                       groupOf(venueKey(each.card))};
    }
    std::ranges::stable_sort(all, {}, &Listed::groups);

    std::vector<Node> nodes;
    Node node;
    const auto add = [&](Level level, const QString& caption) {
        node.level = level;
        node.caption = caption;
        nodes.push_back(node);
    };
    const Listed* before = nullptr;
    for (const Listed& each : all) {
        const Row& row = each.card;
        const Level begins = before
                                 ? Level(std::ranges::mismatch(each.groups, before->groups).in1 - each.groups.begin())
                                 : Level::Company;
        if (begins == Level::Company) {
            node = {.place = protocol::Place::of(row), .code = row.wholeText(ROBS_), .name = row.wholeText(ROBN_)};
            add(Level::Company, node.place.FIRMA + node.place.JMBR);
        }
        if (begins <= Level::City) {
            node.place.MESTO = row.wholeText(MESTO_);
            add(Level::City, node.place.MESTO);
        }
        if (begins <= Level::Venue) {
            node.place.OBJEKAT = row.wholeText(OBJEKAT_);
            node.place.ADRESA = row.wholeText(ADRESA_);
            add(Level::Venue, node.place.OBJEKAT);
        }
        if (each.isMachine) {
            node.code = row.wholeText(ROBS_);
            add(Level::Machine, u"[ "_s + node.code + u" ]  "_s + row.wholeText(ROBN_));
            nodes.back().name = node.caption;
            nodes.back().serialNumber = row.wholeText(SERBR2_);
        }
        before = &each;
    }
    return nodes;
}

files::TextReport textList(const std::vector<Node>& nodes, const QString& period)
{
    files::TextReport list(0);
    const auto write = [&list](const QStringList& lines) {
        for (const QString& line : lines)
            list.line(line);
    };
    const QString blank = u" "_s, rule(41, u'-');
    write(
        {u"UNITS IN OBJECTS COMPANY"_s, u"LISTA RASPOREDA APARATA "_s + text::dateText(text::today()), period, blank});
    Level before = Level::Company;
    for (const Node& node : nodes) {
        if (&node != nodes.data() && node.level <= before)
            endGroups(list, node.level);
        switch (node.level) {
        case Level::Company: write({rule, u"  COMPANY: "_s + node.place.FIRMA, rule, blank}); break;
        case Level::City: write({u"   CITY: "_s + node.caption, blank}); break;
        case Level::Venue: write({u"      OBJECT: "_s + node.caption, blank}); break;
        case Level::Machine:
            write({u"        APPARAT: "_s + node.code + u" - "_s + node.caption + u' ' + node.serialNumber});
        }
        before = node.level;
    }
    if (!nodes.empty())
        endGroups(list, Level::Company);
    write({blank, blank, {}});
    return list;
}

} // namespace tree
