#include "shared/accounts/uncalled.h"

#include "shared/accounts/reading/item_record.h"
#include "shared/accounts/reading/percentages.h"
#include "shared/database/fields.h"

namespace accounts {

qint64 PROCENAT_ZBIRM_KROZ_BROJM(qint64 a, qint64 b, int decimals)
{
    return PROCENAT_A_KROZ_B(a, 100 * b, decimals);
}

void ZAPISI_RMFK_U_ARHIVU(const tables::Row& work, tables::RecordNumber origin, tables::Row& archived)
{
    archived.copyFrom(work);
    (void)archived.setWhole(database::MERVO_, origin);
    if (archived.isBlank(database::DAT1_))
        archived.set(database::ROBS_, cancelledCode);
}

} // namespace accounts
