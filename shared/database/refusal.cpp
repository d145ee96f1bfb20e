#include "shared/database/refusal.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"

#include <QFileInfo>

namespace database {

QStringList databaseNotFound(const QString& folder)
{
    return {u"Database not found - Baza podataka nije nađena:"_s, folder, QString(),
            u"Connect the drive or the network and try again."_s, u"Priključite disk ili mrežu i pokušajte ponovo."_s};
}

namespace {

void reportMissing(const QString& file)
{
    if (const QString folder = QFileInfo(file).path(); !QFileInfo(folder).isDir())
        boxes::C_GRESKA(databaseNotFound(folder).join(u'\r'), u"Database - Baza podataka"_s);
    else
        boxes::C_GRESKA(file, u"Nije nađen fajl - File not found:"_s);
}

} // namespace

void reportRefusal(const tables::Result& result, const QString& title)
{
    const QString table = result.title().isEmpty() ? title : result.title();
    if (result == tables::Outcome::Held)
        boxes::S_NET(table);
    else if (result == tables::Outcome::Missing && !result.detail().isEmpty())
        reportMissing(result.detail());
    else if (result == tables::Outcome::Damaged)
        boxes::C_GRESKA(
            u"Fajl je oštećen - The file is damaged:;%1; ;Treba ispravna kopija, na primer rezervna.;"
            u"A good copy is needed, such as a backup."_s.arg(result.detail().isEmpty() ? table : result.detail()));
    else if (!result)
        boxes::C_GRESKA(result.detail().isEmpty() ? table : result.detail());
}

bool okOrReport(const tables::Result& result, const QString& title)
{
    reportRefusal(result, title);
    return bool(result);
}

void reportRefusalBriefly(const tables::Result& result, QStringView boxTitle)
{
    if (result == tables::Outcome::Held)
        boxes::confirmation(result.title(), boxTitle.toString(), true);
    else
        reportRefusal(result);
}

} // namespace database
