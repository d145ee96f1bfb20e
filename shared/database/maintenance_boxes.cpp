#include "shared/database/maintenance_boxes.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/tables/lacking_fields.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/database/refusal.h"

#include <QDateTime>
#include <QDir>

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

void reportOldTables(const QString& folder)
{
    QString old;
    for (const DatabaseTable& each : databaseTables)
        if (const tables::Table table(folder, each.layout, tables::Access::Reading); table)
            if (const Result complete = tables::hasAllFields(table, each.layout); !complete)
                old += complete.detail().chopped(tables::howToAddFields.size());
    if (!old.isEmpty())
        boxes::C_GRESKA(old + tables::howToAddFields.toString(), u"Stara struktura - Old structure"_s);

    QStringList twice;
    const QFileInfoList files = QDir(folder).entryInfoList({u"*.dbf"_s}, QDir::Files, QDir::Name);
    for (const DatabaseTable& each : databaseTables) {
        const QString name = QString::fromLatin1(each.layout.file);
        QStringList found;
        for (const QFileInfo& file : files)
            if (file.fileName().compare(name, Qt::CaseInsensitive) == 0)
                found += u"%1   %2   %3 KB%4"_s.arg(file.fileName(), text::dateText(file.lastModified().date()))
                             .arg((file.size() + 1023) / 1024)
                             .arg(file.fileName() == name ? u"   (u upotrebi - in use)"_s : QString());
        if (found.size() > 1)
            twice += found;
    }
    if (!twice.isEmpty())
        boxes::C_GRESKA(folder + u"\r\r"_s + twice.join(u'\r')
                            + u"\r\rZatvorite program i sklonite tabelu koja nije prava, a pravoj dajte veliki naziv."
                              "\rClose the program, take the wrong table away, and name the right one in capitals."_s,
                        u"Dve tabele istog imena - Two tables of one name"_s);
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
