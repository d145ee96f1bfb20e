// Adding, duplicating and removing machines: the row in the register together with its counter card and stock card.
#pragma once

#include "platform/tables/table.h"
#include "shared/database/layouts.h"

#include <vector>

namespace register_list {

QString codeText(qint64 number); // 12 is 00012

// What has been done to the register, and the cards that could not follow because their table refused.
struct MachineChange {
    tables::Result result;
    std::vector<tables::Result> refusedCards = {};
    tables::RecordNumber machine = 0;

    explicit operator bool() const { return bool(result); }
};

// Changed = the code is taken. A card that is left of an earlier machine with this code stays.
MachineChange addMachine(tables::Table& machines, const QString& code);

// Under the code after the highest one; `code` tells which. Missing = there is none
// above 99999.
MachineChange duplicateMachine(tables::Table& machines, const tables::Row& machine, QString& code);

// Whether its account holds readings; in a history, those of the period that it went there with last.
bool hasReadings(const tables::Table& items, const tables::Row& machine, database::Records records);

// Needs the register alone: Held = somebody has it open. Missing = the machine is no longer there, or no longer the
// same.
MachineChange removeMachine(const QString& folder, const tables::Row& machine, database::Records records);

} // namespace register_list
