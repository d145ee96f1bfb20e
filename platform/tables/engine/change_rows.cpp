#include "platform/tables/change_rows.h"

#include "platform/tables/batch.h"
#include "platform/tables/engine/new_table.h"
#include "platform/tables/lacking_fields.h"
#include "platform/tables/maintenance.h"

#include <QFileInfo>

#include <list>

namespace tables {

namespace {

constexpr int MostInBatch = 20'000;

// False = the row leaves the table.
bool edit(const RowsToChange& wanted, Row& row)
{
    if (wanted.leaves && wanted.leaves(row))
        return false;
    if (wanted.change)
        wanted.change(row);
    return true;
}

Result openAll(const QString& folder, const std::vector<RowsToChange>& wanted, Access access, std::vector<Table>& open)
{
    for (const RowsToChange& each : wanted) {
        open.emplace_back(folder, each.layout, each.leaves ? Access::Exclusive : access);
        if (!open.back())
            return open.back().result();
    }
    return Outcome::Ok;
}

// Tries the change on rows that have all fields, where the file is an old one.
Result hasRoom(const RowsToChange& wanted, const Table& table)
{
    Result result;
    if (!wanted.change || hasAllFields(table, wanted.layout))
        return result;
    const auto structure = Structure::of(wanted.layout);
    table.forEach([&](const Row& row) {
        Row whole(structure, row.record());
        whole.copyFrom(row);
        wanted.change(whole);
        result = hasFieldsFor(table, whole);
        return bool(result);
    });
    return result;
}

Result closeAll(std::vector<Table>& open)
{
    Result result;
    for (Table& table : open)
        if (const Result closed = table.close(); !closed)
            result = closed;
    return result;
}

// The new file is on the disk, by name too, before the journal counts on it.
Result withoutLeaving(const RowsToChange& wanted, const Table& table, NewTable& next)
{
    table.forEach([&](const Row& row) {
        Row edited = row;
        if (edit(wanted, edited))
            next.add(edited);
        return true;
    });
    const Result done = next.finish();
    const QString folder = QFileInfo(next.path()).path();
    return !done || usedStorage().flushFolder(folder) ? done : Result(Outcome::Failed, folder);
}

} // namespace

Result changeRows(const QString& folder, const std::vector<RowsToChange>& wanted)
{
    {
        std::vector<Table> open;
        open.reserve(wanted.size());
        if (const Result result = openAll(folder, wanted, Access::Shared, open); !result)
            return result;
        for (size_t i = 0; i < wanted.size(); ++i)
            if (const Result result = hasRoom(wanted[i], open[i]); !result)
                return result;
        Batch batch(folder);
        std::list<NewTable> shorter;
        int changed = 0;
        std::vector<RecordNumber> seen(wanted.size());
        const auto see = [&](size_t i, const Row& row) {
            seen[i] = row.record();
            Row edited = row;
            wanted[i].change(edited);
            if (edited.bytes() != row.bytes()) {
                batch.store(open[i], edited);
                ++changed;
            }
            return changed <= MostInBatch;
        };
        for (size_t i = 0; i < wanted.size() && changed <= MostInBatch; ++i) {
            if (wanted[i].leaves) {
                if (const Result result = withoutLeaving(
                        wanted[i], open[i], shorter.emplace_back(usedStorage(), open[i].file(), open[i].structure()));
                    !result)
                    return result;
                batch.replaceFile(open[i], shorter.back().path());
                continue;
            }
            open[i].forEach([&](const Row& row) { return see(i, row); });
        }
        if (changed <= MostInBatch) {
            const Result done = batch.commit([&] { // others may have appended rows while the next tables were read
                for (size_t i = 0; i < wanted.size(); ++i)
                    while (!wanted[i].leaves && seen[i] < open[i].count())
                        see(i, open[i].row(seen[i] + 1));
            });
            if (done || done == Outcome::Failed) // the journal may still need the new files
                for (NewTable& each : shorter)
                    each.keep();
            return done ? closeAll(open) : done;
        }
    }
    std::vector<Table> open;
    open.reserve(wanted.size());
    if (const Result result = openAll(folder, wanted, Access::Exclusive, open); !result)
        return result;
    std::vector<Rewriting> rewritings;
    for (size_t i = 0; i < wanted.size(); ++i)
        rewritings.push_back({open[i], [&each = wanted[i]](Row& row) { return edit(each, row); }});
    const Result done = rewrite(rewritings);
    return done ? closeAll(open) : done;
}

} // namespace tables
