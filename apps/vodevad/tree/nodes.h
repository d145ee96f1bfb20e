// The register as a tree of companies, cities, venues and machines, and the same as a text list.
#pragma once

#include "platform/files/text_report.h"
#include "platform/tables/table.h"
#include "shared/protocol/heading.h"

#include <vector>

namespace tree {

enum class Level { Company, City, Venue, Machine };

// What belongs to a level below the node's own is that of some machine near it, and only the help shows it.
struct Node {
    Level level = Level::Company;
    QString caption = {};
    protocol::Place place = {};
    QString code = {}, name = {}, serialNumber = {}; // of the machine; the serial number of its computer

    friend bool operator==(const Node&, const Node&) = default;
};

// Each node is followed by those below it. A company, city or venue is one node, as it is one paper, at the place of
// its first machine: companies go by number, venues by code. Every row of the register is one node of the lowest level.
// A card that went to the history since that day adds the nodes of its place where no machine stands: its last bill is
// often printed after the machine has left.
std::vector<Node> nodesOf(const tables::Table& machines, const tables::Table& history, QDate since);

files::TextReport textList(const std::vector<Node>& nodes, const QString& period);

} // namespace tree
