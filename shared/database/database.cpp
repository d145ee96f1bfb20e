#include "shared/database/database.h"

#include "shared/database/fields.h"

namespace database {

using tables::Access;
using tables::Outcome;
using tables::Result;
using tables::Table;

Result XX__INIT(const QString& folder)
{
    for (const DatabaseTable& table : databaseTables) {
        if (!tables::tableExists(folder, table.layout)) {
            if (const Result made = tables::createTable(folder, table.layout); !made)
                return made;
            continue;
        }
        // Opening mends a missing index; a table that is held or damaged is reported by the screen that wants it.
        const Table open(folder, table.layout);
        if (open.result() == Outcome::Failed)
            return open.result();
    }
    return Outcome::Ok;
}

bool isDeadRow(const tables::Row& row)
{
    const QByteArrayView code = row.stored(ROBS_);
    return code == "*****" || row.isBlank(ROBS_);
}

Result rebuild(const QString& folder, const DatabaseTable& table)
{
    Table open(folder, table.layout, Access::Exclusive);
    if (!open)
        return open.result();
    const tables::RecordNumber rows = open.count();
    Result done = table.hasDeadRows ? tables::pack(open, isDeadRow) : Result();
    if (done && open.count() == rows) // a pack that removes nothing builds no index
        done = tables::rebuildIndexes(open);
    return done ? open.close() : done;
}

QStringList rebuildAll(const QString& folder, const std::function<void(const DatabaseTable&, const Result&)>& refused)
{
    QStringList skipped;
    for (const DatabaseTable& table : databaseTables) {
        const Result done = rebuild(folder, table);
        if (done || done == Outcome::Missing)
            continue;
        skipped += QString::fromLatin1(table.layout.file);
        if (refused)
            refused(table, done);
    }
    return skipped;
}

} // namespace database
