#include "apps/vodevad/register/history_transfer.h"

#include "apps/vodevad/register/history_tables.h"
#include "platform/tables/batch.h"
#include "platform/tables/lacking_fields.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/database/widths.h"

#include <algorithm>
#include <map>

namespace register_list {

using namespace database;
using tables::Access;
using tables::Outcome;
using tables::Result;
using tables::Row;
using tables::Table;

namespace {

TransferAnswer refused(const Result& result)
{
    return {.kind = TransferAnswer::Refused, .refusal = result};
}

struct Stored {
    Table& table;
    QString title;
    Row row;
};

// Somebody may have let go of the row meanwhile: then it is worth another attempt.
QString heldTable(std::vector<Stored>& rows)
{
    const auto held = std::ranges::find_if(rows, [](Stored& one) { return !one.table.lock(one.row.record()); });
    return held == rows.end() ? QString() : held->title;
}

// The live tables and those of the history change their structure apart, so either may be an old one.
Result hasRoom(const OpenHistory::Pair& pair, const Row& row, QDate date)
{
    Row values(tables::Structure::of(pair.of.history));
    values.set(pair.of.date, date);
    if (const Result dated = tables::hasFieldsFor(pair.live, values); !dated)
        return dated;
    values.copyFrom(row);
    values.set(pair.of.date, date);
    return tables::hasFieldsFor(pair.history, values);
}

// Whether the last item must stay of its kind: the account is counted by it, also at the next CALCULATION.
bool keepsKind(const std::vector<Row>& readings)
{
    const std::vector<size_t> unfilled = accounts::unfilledReadings(readings);
    return accounts::kindOf(readings.back().text(OPIS_)) != accounts::ReadingKind::Play
           || (!unfilled.empty() && unfilled.back() == readings.size() - 1);
}

// A move may be recorded late: what the next company has behind the last reading of the machine's own was read after
// it. Where its own has none, the machine changed hands without a transfer, and all of them go.
void leaveToNextCompany(std::vector<Row>& readings, const Row& machine)
{
    const QString company = accounts::companyOfItems(machine.text(JMBR_));
    const auto last = std::find_if(readings.rbegin(), readings.rend(), [&](const Row& reading) {
        return !reading.isBlank(DAT3_) || reading.isBlank(VEZA_)
               || accounts::companyOfItems(reading.text(VEZA_)) == company;
    });
    if (last != readings.rend())
        readings.erase(last.base(), readings.end());
}

} // namespace

TransferAnswer lookAtTransfer(const QString& folder, const QString& code)
{
    const Table items(folder, APT, Access::Reading);
    if (!items)
        return refused(items.result().named(u"Unit Account"));
    std::vector<Row> readings = accounts::readingsOf(items, code);
    if (readings.empty())
        return {TransferAnswer::NoReadings};
    const Table machines(folder, APS, Access::Reading);
    if (!machines)
        return refused(machines.result().named(titleOf(APS)));
    const Row machine = machines.row(machines.orderBy(byCode).seek({code}));
    leaveToNextCompany(readings, machine);
    const QDate date = readings.back().date(DAT1_);
    if (!date.isValid())
        return {TransferAnswer::NoDate};
    const Table history(folder, APSI, Access::Reading);
    if (!history)
        return refused(history.result().named(u"History Unit Register"));
    std::map<QDate, Row> stays;
    history.forEach(history.orderBy(byCode).range({code}), [&](const Row& card) {
        stays.emplace(card.date(DATOTP_), card);
        return true;
    });
    // Each stay has a day of its own, by which its card and its readings are known.
    TransferAnswer answer{.date = date};
    for (; stays.contains(answer.date); answer.date = answer.date.addDays(1))
        if (venueKey(stays[answer.date]) == venueKey(machine))
            return {TransferAnswer::Repeated, date};
    answer.readings = std::move(readings);
    return answer;
}

TransferAnswer transferMachine(const QString& folder, const Row& machine, QDate date)
{
    const QString code = machine.wholeText(ROBS_);
    constexpr int attempts = 5;
    for (int attempt = 1;; ++attempt) {
        const TransferAnswer answer = lookAtTransfer(folder, code);
        if (answer.kind != TransferAnswer::Ready || answer.date != date)
            return answer;
        OpenHistory open(folder, Access::Shared);
        if (!open)
            return refused(open.result());

        const auto pairOf = [&](const TableLayout& live) -> const OpenHistory::Pair& {
            return *std::ranges::find(open.pairs(), &live, [](const OpenHistory::Pair& pair) { return &pair.of.live; });
        };
        const accounts::MachineCards cards(pairOf(APS).live, pairOf(APS).history);
        tables::Batch batch(folder);
        std::vector<Stored> stored;
        for (OpenHistory::Pair& pair : open.pairs()) {
            const bool areReadings = &pair.of.live == &APT;
            std::vector<Row> rows = areReadings ? answer.readings : pair.rows(pair.live, code);
            if (areReadings && !keepsKind(rows))
                rows.back().set(OPIS_, accounts::endOfWork);
            for (Row& row : rows) {
                if (pair.of.once && !row.isBlank(pair.of.date))
                    continue;
                const accounts::MachineCard* card = areReadings ? cards.of(row) : nullptr;
                const QDate last =
                    card && card->last.isValid() ? card->last : date; // a late reading of an earlier stay
                if (const Result room = hasRoom(pair, row, last); !room)
                    return refused(room);
                Row copy = pair.history.blank();
                if (!copy.copyFrom(row))
                    return refused({Outcome::DoesNotFit, pair.history.file()});
                copy.set(pair.of.date, last);
                batch.append(pair.history, copy);
                row.set(pair.of.date, last);
                if (&pair.of.live == &APS)
                    row.set(ZNAK_, u"+");
                stored.push_back({pair.live, titleOf(pair.of.live), row});
            }
        }
        for (const Stored& one : stored)
            batch.store(one.table, one.row, true);
        const Result result = batch.commit();
        if (result)
            return {TransferAnswer::Done, date};
        if (!(result == Outcome::Held || result == Outcome::Changed))
            return refused(result.named(titleOf(APS)));
        const QString held = result == Outcome::Held ? heldTable(stored) : QString();
        if (!held.isEmpty() || attempt == attempts)
            return refused(Result(Outcome::Held).named(held.isEmpty() ? titleOf(APS) : held));
    }
}

} // namespace register_list
