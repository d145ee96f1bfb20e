#include "shared/database/refusal.h"

#include "platform/boxes/boxes.h"

namespace database {

bool told(const tables::Result& result, const QString& table)
{
    if (result == tables::Outcome::Held)
        boxes::S_NET(table);
    else if (!result)
        boxes::C_GRESKA(result.detail());
    return bool(result);
}

} // namespace database
