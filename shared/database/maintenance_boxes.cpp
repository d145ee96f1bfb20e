#include "shared/database/maintenance_boxes.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/database/refusal.h"

#include <algorithm>

namespace database {

using tables::Outcome;
using tables::Result;

namespace {

void report(const DatabaseTable& table, const Result& result)
{
    reportRefusalBriefly(result.named(table.busyText), table.busyTitle);
}

} // namespace

QStringList NTX_NAPRAVI(const QString& folder)
{
    // A table that is missing has nothing to rebuild; when all are, the drive or the share is gone.
    const auto isThere = [&](const DatabaseTable& table) { return tables::tableExists(folder, table.layout); };
    if (std::ranges::none_of(databaseTables, isThere)) {
        reportRefusal({Outcome::Missing, folder + '/' + QLatin1String(databaseTables[0].layout.file)});
        return {u"Baza podataka nije nađena - Database not found: "_s + folder};
    }
    QStringList skipped;
    rebuildAll(folder, [&](const DatabaseTable& table, const Result& result) {
        report(table, result);
        skipped += u"%1 (%2): %3"_s.arg(table.busyText, QLatin1String(table.layout.file),
                                        result == Outcome::Held      ? u"zauzeta - busy"
                                        : result == Outcome::Damaged ? u"oštećena - damaged"
                                                                     : u"greška diska - disk error");
    });
    return skipped;
}

void reportNotRebuilt(const QStringList& skipped, const QString& title)
{
    boxes::C_GRESKA(u"Nije rekonstruisano - Not reconstructed:\r\r"_s + skipped.join(u'\r'), title);
}

bool rebuildOrReport(const QString& folder, const TableLayout& layout)
{
    const auto table =
        std::ranges::find(databaseTables, &layout, [](const DatabaseTable& each) { return &each.layout; });
    const Result done = rebuild(folder, *table);
    if (!done && !(done == Outcome::Missing))
        report(*table, done);
    return bool(done);
}

} // namespace database
