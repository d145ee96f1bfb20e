// The rows of one machine: in the register, on its counter card and on its stock card.
#pragma once

#include "platform/tables/table.h"
#include "shared/database/layouts.h"

namespace machines {

// `known` is the machine's row as a screen holds it, read from the register, the history or a table derived from them.
// The register row that it stands for; 0 = the machine is no longer there.
tables::RecordNumber machineRow(const tables::Table& machines, const tables::Row& known, database::Records records);

// The counter or stock card of the machine, in the history that of its history date; of several cards the one that was
// made first; 0 = none.
tables::RecordNumber cardRow(const tables::Table& cards, const tables::Row& machine, database::Records records);

// The card that a machine without one gets, for the caller to fill and append.
tables::Row newCard(const tables::Table& cards, const tables::Row& machine);

// How many electronic units make one mechanical step; 1 without a card, and on one where nobody has entered it.
qint64 counterRatio(const tables::Row& counterCard);

// A row that one screen works on: locked for every other station until this value ends.
struct HeldRow {
    tables::Table table = {};        // not open: its result tells why
    tables::RecordNumber record = 0; // 0 = there is no such row
    tables::RowLock lock = {};       // none = it is being worked on elsewhere

    explicit operator bool() const { return bool(lock); }
};

HeldRow holdMachine(const QString& folder, const tables::Row& known, database::Records records);

HeldRow holdCard(const QString& folder, const tables::TableLayout& cards, const tables::Row& machine,
                 database::Records records);

} // namespace machines
