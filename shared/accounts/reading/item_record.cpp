#include "shared/accounts/reading/item_record.h"

#include "platform/text/code_page.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/widths.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Row;

QString companyOfItems(const QString& number)
{
    return text::upper(keptIn(APT, VEZA_, number));
}

void ZAPISI_RMFK_U_RACUN(const Row& archived, Row& work)
{
    work.copyFrom(archived);
    (void)work.setWhole(MERVO_, archived.record());
}

void PONISTI_RMFK_STAVKU(Row& item)
{
    for (const tables::Structure::Column& column : item.structure()->columns()) {
        const Field field{column.name.constData()};
        if (column.name == MERVO_.name)
            continue;
        if (column.type == tables::FieldType::Number)
            (void)item.setWhole(field, 0);
        else
            item.set(field, QStringView());
    }
    item.set(ROBS_, cancelledCode);
    item.set(OPIS_, u"* PONISTENO *");
    item.set(FLAG_, u"X");
}

} // namespace accounts
