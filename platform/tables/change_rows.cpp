#include "platform/tables/change_rows.h"

#include "platform/tables/batch.h"
#include "platform/tables/maintenance.h"

namespace tables {

namespace {

constexpr int MostInBatch = 20'000;

Result openAll(const QString& folder, const std::vector<RowsToChange>& wanted, Access access, std::vector<Table>& open)
{
    for (const RowsToChange& each : wanted) {
        open.emplace_back(folder, each.layout, access);
        if (!open.back())
            return open.back().result();
    }
    return Outcome::Ok;
}

Result closeAll(std::vector<Table>& open)
{
    Result result;
    for (Table& table : open)
        if (const Result closed = table.close(); !closed)
            result = closed;
    return result;
}

} // namespace

Result changeRows(const QString& folder, const std::vector<RowsToChange>& wanted)
{
    {
        std::vector<Table> open;
        open.reserve(wanted.size());
        if (const Result result = openAll(folder, wanted, Access::Shared, open); !result)
            return result;
        Batch batch(folder);
        int changed = 0;
        for (size_t i = 0; i < wanted.size() && changed <= MostInBatch; ++i)
            open[i].forEach([&](const Row& row) {
                Row edited = row;
                wanted[i].change(edited);
                if (edited.bytes() != row.bytes()) {
                    batch.store(open[i], edited);
                    ++changed;
                }
                return changed <= MostInBatch;
            });
        if (changed <= MostInBatch) {
            const Result done = batch.commit();
            return done ? closeAll(open) : done;
        }
    }
    std::vector<Table> open;
    open.reserve(wanted.size());
    if (const Result result = openAll(folder, wanted, Access::Exclusive, open); !result)
        return result;
    std::vector<Rewriting> rewritings;
    for (size_t i = 0; i < wanted.size(); ++i)
        rewritings.push_back({open[i], [change = wanted[i].change](Row& row) {
                                  change(row);
                                  return true;
                              }});
    const Result done = rewrite(rewritings);
    return done ? closeAll(open) : done;
}

} // namespace tables
