// The register as a tree of companies, cities, venues and machines, and the same as a text list.
#pragma once

#include "platform/files/text_report.h"
#include "platform/tables/table.h"
#include "shared/protocol/heading.h"

#include <optional>
#include <vector>

namespace tree {

enum class Level { Company, City, Venue, Machine };

// What belongs to a level below the node's own is that of some machine near it, and only the help shows it.
struct Node {
    Level level = Level::Company;
    QString caption = {};
    protocol::Place place = {};
    QString code = {}, name = {}, serialNumber = {}; // of the machine; the serial number of its computer
    // As its own row spells it: of a machine, unless its row is cancelled, and of a venue without machines.
    std::optional<protocol::Place> registered = {};

    friend bool operator==(const Node&, const Node&) = default;
};

// Each node is followed by those below it. Companies go by number and venues by code, whatever their names; letter case
// does not count. Every row of the register is one node of the lowest level. `formerPlaces` holds a card for each venue
// that has no machine any more: see period_reports::Earnings.
std::vector<Node> nodesOf(const tables::Table& machines, std::vector<tables::Row> formerPlaces = {});

// The machines, and venues without any, below a company, city or venue node that its report does not take, since their
// rows name another place.
std::vector<Node> missingFromReport(const std::vector<Node>& nodes, size_t index);
// The machines below other venues that the report of a venue takes too: the cards of both hold the same name.
std::vector<Node> othersInReport(const std::vector<Node>& nodes, size_t index);

files::TextReport textList(const std::vector<Node>& nodes, const QString& period);

} // namespace tree
