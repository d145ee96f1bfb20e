// What an Order stands on: the rows of an open table in a sequence, and the beginning that their keys must have.
#pragma once

#include "platform/tables/engine/sequence.h"
#include "platform/tables/table.h"

namespace tables {

struct Order::Source {
    std::weak_ptr<OpenTable> table;
    std::shared_ptr<Sequence> rows;
    QByteArray beginning = ""; // of keys; never null, since it is compared as memory
    bool isEmpty = false;      // a range outside of the range that it was taken from
};

} // namespace tables
