// The five tables that hold a machine, each with its twin in the history, and what goes there.
#pragma once

#include "platform/tables/table.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <array>

namespace register_list {

struct HistoryTable {
    const database::TableLayout& live;
    const database::TableLayout& history;
    database::Field date; // of the transfer; a machine's rows with one date are a period of it
    const char* order;    // in which a machine's rows stand together
    bool once;            // rows with a date have gone there already; the others go with every transfer
};
extern const std::array<HistoryTable, 5> historyTables; // the register first

// All ten of them open, or none.
class OpenHistory {
public:
    struct Pair {
        const HistoryTable& of;
        tables::Table live;
        tables::Table history;

        std::vector<tables::Row> rows(const tables::Table& from, const QString& code) const; // of one machine
    };

    OpenHistory(const QString& folder, tables::Access access);

    explicit operator bool() const { return bool(result_); }
    const tables::Result& result() const { return result_; } // names the table that refused

    std::vector<Pair>& pairs() { return pairs_; }

private:
    std::vector<Pair> pairs_;
    tables::Result result_;
};

QString titleOf(const database::TableLayout& layout); // "APS", "HISTORY APSI"

} // namespace register_list
