#include "apps/vodevad/register/machine_set.h"

#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/machines/machine_rows.h"

#include <QFileInfo>

#include <algorithm>
#include <list>

namespace register_list {

using namespace database;
using tables::Access;
using tables::Outcome;
using tables::RecordNumber;
using tables::Result;
using tables::Row;
using tables::Table;

namespace {

constexpr qint64 highestCode = 99999;

struct CardTable {
    const TableLayout& (*layout)(Records);
    QStringView busyText;
};
constexpr CardTable cardTables[] = {{counterTable, u"REGISTAR-ŠIFARNIK-C"}, {stockTable, u"REGISTAR-ŠIFARNIK-R"}};

Result named(const Result& result, const CardTable& kind, Records records)
{
    return result.named((records == Records::History ? u"HISTORY-"_s : QString()) + kind.busyText.toString());
}

qint64 highestCodeIn(const Table& machines)
{
    qint64 highest = 0;
    machines.forEach([&](const Row& machine) {
        bool isNumber = false;
        const qint64 code = machine.text(ROBS_).trimmed().toLongLong(&isNumber);
        if (isNumber)
            highest = std::max(highest, code);
        return true;
    });
    return highest;
}

// `make` gets the table, and writes the card of the new machine.
void makeCards(MachineChange& change, const Table& machines, const std::function<Result(Table&)>& make)
{
    const QString folder = QFileInfo(machines.file()).path();
    for (const CardTable& kind : cardTables) {
        Table table(folder, kind.layout(Records::Live));
        const Result made = table ? make(table) : table.result();
        if (!made)
            change.refusedCards.push_back(named(made, kind, Records::Live));
    }
}

} // namespace

QString codeText(qint64 number)
{
    return u"%1"_s.arg(number, 5, 10, QLatin1Char('0'));
}

MachineChange addMachine(Table& machines, const QString& code)
{
    Row machine = machines.blank();
    MachineChange change{machines.append(machine, [&](Row& row) {
        if (machines.orderBy(byCode).seek({code}) != 0)
            return false;
        row.set(ROBS_, code);
        row.set(ROBN_, u"= NOVA STAVKA - UPIŠI NAZIV =");
        return true;
    })};
    if (!change)
        return change;
    change.machine = machine.record();
    makeCards(change, machines, [&](Table& table) -> Result {
        Row card = machines::newCard(table, machine);
        const Result made =
            table.append(card, [&](Row&) { return machines::cardRow(table, machine, Records::Live) == 0; });
        return made == Outcome::Changed ? Result() : made;
    });
    return change;
}

MachineChange duplicateMachine(Table& machines, const Row& machine, QString& code)
{
    bool isFull = false;
    Row copy = machines.blank();
    MachineChange change{machines.append(copy, [&](Row& row) {
        const qint64 next = highestCodeIn(machines) + 1;
        isFull = next > highestCode;
        code = codeText(next);
        if (machine.exists())
            row.copyFrom(machine);
        row.set(ROBS_, code);
        row.set(ZNAK_, u"D");
        return !isFull;
    })};
    if (isFull)
        change.result = Outcome::Missing;
    if (!change)
        return change;
    change.machine = copy.record();
    makeCards(change, machines, [&](Table& table) -> Result {
        // A card that an earlier machine with this code has left would count before a new one.
        const RecordNumber left = machines::cardRow(table, copy, Records::Live);
        const RecordNumber copied = machine.exists() ? machines::cardRow(table, machine, Records::Live) : 0;
        Row card = left != 0 ? table.row(left) : table.blank();
        card.copyFrom(copied != 0 ? table.row(copied) : machines::newCard(table, copy));
        card.set(ROBS_, code);
        return left != 0 ? table.store(card) : table.append(card);
    });
    return change;
}

bool hasReadings(const Table& items, const Row& machine, Records records)
{
    bool found = false;
    items.forEach(items.orderBy(byCodeAndReading).range({machine.wholeText(ROBS_)}), [&](const Row& item) {
        found = records == Records::Live || item.date(DAT3_) == machine.date(DATOTP_);
        return !found;
    });
    return found;
}

MachineChange removeMachine(const QString& folder, const Row& machine, Records records)
{
    const auto without = [](RecordNumber gone) {
        return [gone](const Row& row) { return row.record() != gone && !row.markedDeleted(); };
    };
    Table machines(folder, machineTable(records), Access::Exclusive);
    if (!machines)
        return {machines.result()};
    const RecordNumber place = machines::machineRow(machines, machine, records);
    if (place == 0 || machines.row(place).text(ROBN_) != machine.text(ROBN_))
        return {Outcome::Missing};

    MachineChange change;
    std::vector<tables::Rewriting> rewritten{{machines, without(place)}};
    std::list<Table> open;
    for (const CardTable& kind : cardTables) {
        Table& table = open.emplace_back(folder, kind.layout(records), Access::Exclusive);
        if (!table) {
            if (!(table.result() == Outcome::Missing))
                change.refusedCards.push_back(named(table.result(), kind, records));
            continue;
        }
        if (const RecordNumber card = machines::cardRow(table, machine, records); card != 0)
            rewritten.push_back({table, without(card)});
    }
    change.result = tables::rewrite(rewritten);
    return change;
}

} // namespace register_list
