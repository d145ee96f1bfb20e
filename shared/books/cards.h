// What the printed card of a machine is made of.
#pragma once

#include "platform/tables/table.h"
#include "shared/database/layouts.h"
#include "shared/machines/card_items.h"

namespace books {

// A register card shows every item; at the head of a service book only those that are filled in.
enum class CardKind { Register, Service };

struct Card {
    tables::Row machine;       // of the register, or any row with its fields
    tables::Row counters = {}; // where these two do not exist, their items are left out
    tables::Row stock = {};

    const tables::Row& holding(const machines::CardItem& item) const;
};

// The counter cards and stock cards of a firm, for one print. One that cannot be opened has no rows.
class CardTables {
public:
    enum class Wanted { Counters, CountersAndStock };
    enum class For { OneMachine, AllMachines };
    CardTables(const QString& folder, database::Records records, Wanted wanted, For machines = For::OneMachine);

    tables::Result result() const { return result_; } // of the first one that could not be opened
    Card cardOf(const tables::Row& machine) const;

private:
    tables::Table open(const QString& folder, const tables::TableLayout& layout);

    For machines_;
    database::Records records_;
    tables::Result result_;
    tables::Table counters_;
    tables::Table stock_;
};

// The service lines of one machine, the oldest first, or the machines of one venue.
using Rows = std::vector<tables::Row>;
Rows rowsOf(const tables::Table& table, const tables::Order& order);

} // namespace books
