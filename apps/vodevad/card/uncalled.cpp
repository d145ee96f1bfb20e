#include "apps/vodevad/card/uncalled.h"

#include "apps/vodevad/card/card_help.h"
#include "platform/boxes/boxes.h"

namespace card {

namespace {

const QString inGeneral = uR"(The register card holds the registration data
of the machine and of its parts.

Before the company or the venue of a machine is changed, the machine is sent to
history, so that its register card and its account stay as they were until then.
So a machine has one history card for every company in which it worked, and one
present card.

The card shown for an item of the account is that of the company whose number the
item carries. A card taken from history has HISTORY and the date of the transfer
in its title.

----------

Registar kartica sadrži registarske podatke o aparatu i njegovim delovima.

Pre izmene firme ili objekta aparat se šalje u istoriju, da bi njegova registar
kartica i njegov račun ostali onakvi kakvi su bili do izmene. Zato aparat ima po
jednu karticu u istoriji za svaku firmu u kojoj je radio i jednu važeću karticu.

Za stavku računa prikazuje se kartica firme čiji broj stavka nosi. Kartica uzeta
iz istorije u naslovu ima oznaku HISTORY i datum slanja u istoriju.)"_s;

} // namespace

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
