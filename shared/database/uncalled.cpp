#include "shared/database/uncalled.h"

#include "shared/database/maintenance_boxes.h"

namespace database {

bool XX__APSINDEX(const QString& folder, Records records)
{
    return rebuildOrReport(folder, machineTable(records));
}

bool XX__APCINDEX(const QString& folder, Records records)
{
    return rebuildOrReport(folder, counterTable(records));
}

bool XX__APRINDEX(const QString& folder, Records records)
{
    return rebuildOrReport(folder, stockTable(records));
}

bool XX__APXINDEX(const QString& folder, Records records)
{
    return rebuildOrReport(folder, serviceTable(records));
}

bool XX__APTINDEX(const QString& folder, Records records)
{
    return rebuildOrReport(folder, itemTable(records));
}

bool APFIR_INDEX(const QString& folder)
{
    return rebuildOrReport(folder, APFIR);
}

bool APOBJ_INDEX(const QString& folder)
{
    return rebuildOrReport(folder, APOBJ);
}

} // namespace database
