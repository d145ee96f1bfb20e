#include "shared/database/refusal.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"

namespace database {

void reportRefusal(const tables::Result& result, const QString& title)
{
    const QString table = result.title().isEmpty() ? title : result.title();
    if (result == tables::Outcome::Held)
        boxes::S_NET(table);
    else if (result == tables::Outcome::Missing && !result.detail().isEmpty())
        boxes::C_GRESKA(files::shown(result.detail()), u"Nije nađen fajl - File not found:"_s);
    else if (!result && result != tables::Outcome::NotWanted && result != tables::Outcome::Unanswered)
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
