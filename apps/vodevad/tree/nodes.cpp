#include "apps/vodevad/tree/nodes.h"

#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "shared/database/fields.h"
#include "shared/database/widths.h"

#include <algorithm>
#include <array>
#include <unordered_map>

namespace tree {

using namespace database;
using tables::Row;

namespace {

// A machine, or a venue without any.
struct Listed {
    Listed(const Row& machine, bool has) : row(machine), isMachine(has)
    {
        for (const Field field : {JMBR_, MESTO_, OBJCODE_}) // old data have blanks before some numbers
            order += text::upperBytes(row.stored(field).trimmed()).leftJustified(row.stored(field).size());
        order += isMachine ? ' ' : '~'; // a venue without machines stands behind those of its code
        for (const Field field : {GRUP_, ROBS_})
            order += text::upperBytes(row.stored(field));
    }

    Row row;
    bool isMachine;
    QByteArray order = {};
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

std::vector<Node> nodesOf(const tables::Table& machines, const std::vector<Row>& formerPlaces)
{
    std::vector<Listed> all;
    machines.forEach([&](const Row& machine) {
        all.emplace_back(machine, true);
        return true;
    });
    for (const Row& place : formerPlaces)
        all.emplace_back(place, false);
    std::ranges::stable_sort(all, {}, &Listed::order);

    std::unordered_map<QString, size_t> known;
    const auto groupOf = [&](const QString& key) { return known.try_emplace(key, known.size()).first->second; };
    for (Listed& each : all) {
        const QString company = each.row.text(JMBR_);
        // The city has a line end more: a venue without a name has its key.
        each.groups = {groupOf(companyKey(company)), groupOf(venueKey(company, each.row.text(MESTO_), {}) + u'\n'),
                       groupOf(venueKey(each.row))};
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
        const Row& row = each.row;
        const Level begins = before
                                 ? Level(std::ranges::mismatch(each.groups, before->groups).in1 - each.groups.begin())
                                 : Level::Company;
        if (begins == Level::Company) {
            node = {.place = protocol::Place::of(row), .code = row.wholeText(ROBS_), .name = row.wholeText(ROBN_)};
            add(Level::Company, node.place.FIRMA + node.place.JMBR);
        }
        node.place.FIRMA = row.wholeText(FIRMA_); // old data have companies of one number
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
