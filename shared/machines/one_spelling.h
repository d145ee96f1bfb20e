// A list that is made from the register spells the number of a company, a city and the name of a venue in one way,
// whatever the machines' cards say: else an order would part its machines, and a sum would end between them.
#pragma once

#include "platform/tables/row.h"

#include <unordered_map>

namespace machines {

class OneSpelling {
public:
    void apply(tables::Row& machine); // as the first row that was given

private:
    std::unordered_map<QString, QByteArray> first_; // by the keys of companies, cities and venues
};

} // namespace machines
