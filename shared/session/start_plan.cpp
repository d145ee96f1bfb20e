#include "shared/session/start_plan.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "shared/session/database_address.h"

#include <algorithm>

namespace session {
namespace {

DataFolder folderOf(const QString& programFolder, const QString& firm, const QString& year, const QString& name)
{
    return {.folder = files::native(DatabaseAddress::under(programFolder, firm, year).text()),
            .firm = firm,
            .year = year,
            .firmName = name,
            .venue = {}};
}

} // namespace

StartPlan planStart(const FolderFacts& facts)
{
    return {.mode = facts.ADS ? Mode::Server : Mode::Local,
            .makeUsersFile = facts.neverUsed,
            .missingFiles = facts.ADSNO ? QStringList() : facts.missingClientFiles};
}

DataPlan planData(const StoredSession& stored, const std::vector<Firm>& firms, const QString& programFolder,
                  QDate today)
{
    if (stored.result && !stored.address.isEmpty())
        return {.data = stored.data};
    if (!stored.result && !(stored.result == tables::Outcome::Missing))
        return {.data = {}}; // the table is there but cannot be read: somewhere there are data

    for (const Firm& firm : firms)
        for (auto year = firm.years.crbegin(); year != firm.years.crend(); ++year)
            if (!firm.emptyYears.contains(*year))
                return {.data = folderOf(programFolder, firm.number, *year, firm.name)};

    const int year = std::clamp(today.year(), 2001, 2099);
    return {.data = folderOf(programFolder, u"01"_s, QString::number(year), {}), .mayMake = true};
}

} // namespace session
