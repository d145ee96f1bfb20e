#include "apps/vodevad/card/uncalled.h"

#include "apps/vodevad/card/card_help.h"
#include "platform/boxes/boxes.h"

namespace card {

bool ZABRANAUPISA(const tables::Row& row, tables::Field field)
{
    const tables::Structure::Column* column = row.structure() ? row.structure()->find(field) : nullptr;
    const bool isZero = column && column->type == tables::FieldType::Number && row.scaled(field, column->decimals) == 0;
    return !isZero && !row.isBlank(field);
}

void DOZVOLAUPISA(tables::Row& row, tables::Field field)
{
    row.set(field, u"");
    boxes::tone(1000);
}

void __HELP_ZA_UPIS_U_KARTICU()
{
    HELP_ZA_UPIS_U_KARTICU(inGeneral);
}

} // namespace card
