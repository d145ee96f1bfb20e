#include "apps/vodevad/tree/nodes.h"

#include "apps/vodevad/period_reports/machine_totals.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"

#include <algorithm>

namespace tree {

using namespace database;
using tables::Row;

namespace {

// The highest level on which a machine stands apart from the one before it.
Level firstDifference(const Row& before, const Row& machine)
{
    const auto differ = [&](Field field) {
        return text::upperBytes(before.stored(field)) != text::upperBytes(machine.stored(field));
    };
    if (!before.exists() || differ(JMBR_))
        return Level::Company;
    return differ(MESTO_) ? Level::City : differ(OBJCODE_) ? Level::Venue : Level::Machine;
}

QByteArray venueKey(const Row& machine) // as the tree is ordered
{
    return text::upperBytes(machine.stored(JMBR_)) + text::upperBytes(machine.stored(MESTO_))
           + text::upperBytes(machine.stored(OBJCODE_));
}

// The blank lines that end the groups from the venue up to this level.
void endGroups(files::TextReport& list, Level highest)
{
    constexpr int blankLines[] = {5, 3, 1, 0}; // by Level
    for (int i = 0; i < blankLines[int(highest)]; ++i)
        list.line(u" ");
}

} // namespace

std::vector<Node> nodesOf(const tables::Table& machines, std::vector<Row> formerPlaces)
{
    std::vector<Node> nodes;
    Node node;
    const auto add = [&](Level level, const QString& caption) {
        node.level = level;
        node.caption = caption;
        nodes.push_back(node);
    };
    Row before;
    const auto addPlace = [&](const Row& machine, Level begins) {
        if (begins == Level::Company) {
            node = {.place = protocol::Place::of(machine),
                    .code = machine.wholeText(ROBS_),
                    .name = machine.wholeText(ROBN_)};
            add(Level::Company, node.place.FIRMA + node.place.JMBR);
        }
        // Reports and accounts mind the letter case, so every node spells number and city as its own first row does.
        node.place.JMBR = machine.wholeText(JMBR_);
        node.place.MESTO = machine.wholeText(MESTO_);
        if (begins <= Level::City)
            add(Level::City, node.place.MESTO);
        if (begins <= Level::Venue) {
            node.place.OBJEKAT = machine.wholeText(OBJEKAT_);
            node.place.ADRESA = machine.wholeText(ADRESA_);
            add(Level::Venue, node.place.OBJEKAT);
        }
        before = machine;
    };
    // A venue without machines stands behind those of its code.
    std::ranges::sort(formerPlaces, {}, venueKey);
    auto former = formerPlaces.cbegin();
    const auto addFormerBefore = [&](const QByteArray& key) {
        for (; former != formerPlaces.cend() && (key.isEmpty() || venueKey(*former) < key); ++former) {
            addPlace(*former, std::min(firstDifference(before, *former), Level::Venue));
            nodes.back().registered = protocol::Place::of(*former);
        }
    };
    const char* const order = "UPPER(JMBR_)+UPPER(MESTO_)+UPPER(OBJCODE_)+UPPER(GRUP_)+UPPER(ROBS_)";
    machines.forEach(machines.orderBy(order), [&](const Row& machine) {
        if (former != formerPlaces.cend())
            addFormerBefore(venueKey(machine));
        addPlace(machine, firstDifference(before, machine));
        node.code = machine.wholeText(ROBS_);
        add(Level::Machine, u"[ "_s + node.code + u" ]  "_s + machine.wholeText(ROBN_));
        nodes.back().name = node.caption;
        nodes.back().serialNumber = machine.wholeText(SERBR2_);
        if (!isDeadRow(machine))
            nodes.back().registered = protocol::Place::of(machine);
        return true;
    });
    addFormerBefore({});
    return nodes;
}

std::vector<Node> missingFromReport(const std::vector<Node>& nodes, size_t index)
{
    using period_reports::Common;
    const Node& group = nodes[index];
    const Common common = group.level == Level::Company ? Common::Company
                          : group.level == Level::City  ? Common::City
                                                        : Common::Venue;
    std::vector<Node> missing;
    while (++index < nodes.size() && nodes[index].level > group.level) {
        const Node& below = nodes[index];
        if (below.registered && !period_reports::standsIn(*below.registered, group.place, common))
            missing.push_back(below);
    }
    return missing;
}

std::vector<Node> othersInReport(const std::vector<Node>& nodes, size_t index)
{
    std::vector<Node> others;
    if (nodes[index].level != Level::Venue)
        return others;
    size_t venue = 0;
    for (size_t i = 0; i < nodes.size(); ++i) {
        if (nodes[i].level != Level::Machine)
            venue = i;
        else if (venue != index && nodes[i].registered
                 && period_reports::standsIn(*nodes[i].registered, nodes[index].place, period_reports::Common::Venue))
            others.push_back(nodes[i]);
    }
    return others;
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
