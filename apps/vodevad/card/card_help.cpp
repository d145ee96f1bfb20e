#include "apps/vodevad/card/card_help.h"

#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/help/help_text.h"

namespace card {

using namespace database;

namespace {

constexpr QStringView english = uR"(REGISTER CARD UNIT

Includes registration information appliance, device, unit, article, system board,
housing and other material that is recorded in the registry - the codebook.

It is recommended to enter all required information except for those that do not exist.

It is obligatory registration codes apparatus, called the appliance, the appliance
serial number, name, facility in which the apparatus is called a place where the
facility is located and the name company which belongs to the object.

[SHIFT][F12] change object)";

constexpr QStringView serbian = uR"(REGISTAR KARTICA APARATA

Sadrži registarske podatke o aparatu, uređaju, jedinici, artiklu, matičnoj ploči,
kućištu i drugom materijalu koji se evidentira u ovom registru - šifarniku.

Preporučuje se upisivanje svih traženih podataka osim onih koji ne postoje.

Obavezan je upis šifre aparata, naziva aparata, serijskog broja aparata, naziva
objekta u kome se aparat nalazi, naziva mesta u kome se objekat nalazi i naziva
kompanije kojoj objekat pripada.

[SHIFT][F12] promena objekta)";

// %1 = date of the reading, %2 = number of the company, %3 = date on which the machine left it
const QString former = uR"(The selected item posted on the Account apparatus with date:  %1
belongs to history when the Unit is worked in the company of: %2
Unit is not in the company starting from the date: %3

Registry card Unit in the title is marked for history: HISTORY
has entered date of sending devices in history - in the archive: %3

----------

Ova izabrana stavka knjiženja na Računu aparata sa datumom: %1
pripada istoriji kada se aparat nalazio i radio u firmi broj: %2
Aparat nije u toj firmi počevši od datuma: %3

Registar kartica aparata u naslovu ima oznaku za istoriju: HISTORY
i u naslovu ima upisan datum slanja aparata u istoriju - u arhivu: %3)"_s;

const QString present = uR"(The selected item posted on the Account apparatus with date: %1
belongs to the period in which the unit working in the company: %2

----------

Ova izabrana stavka knjiženja na Računu aparata sa datumom: %1
pripada periodu u kome se aparat nalazi i radi u firmi broj: %2)"_s;

} // namespace

const QString inGeneral = uR"(The register card holds the registration data
of the machine and of its parts.

Before the company or the venue of a machine is changed, the machine is sent to
history, so that its register card and its account stay as they were until then.
So a machine has one history card for every place in which it worked, and one
present card.

The card shown for an item of the account is that of the place where the machine
was read. A card taken from history has HISTORY and the date of the transfer in its
title.

----------

Registar kartica sadrži registarske podatke o aparatu i njegovim delovima.

Pre izmene firme ili objekta aparat se šalje u istoriju, da bi njegova registar
kartica i njegov račun ostali onakvi kakvi su bili do izmene. Zato aparat ima po
jednu karticu u istoriji za svako mesto u kome je radio i jednu važeću karticu.

Za stavku računa prikazuje se kartica mesta u kome je aparat pročitan. Kartica uzeta
iz istorije u naslovu ima oznaku HISTORY i datum slanja u istoriju.)"_s;

QString presentCardHelp(const tables::Row& item)
{
    if (!item.exists())
        return inGeneral;
    return present.arg(text::dateText(item.date(DAT1_)), item.text(VEZA_).trimmed());
}

QString formerCardHelp(const tables::Row& item)
{
    if (!item.exists())
        return inGeneral;
    return former.arg(text::dateText(item.date(DAT1_)), item.text(VEZA_).trimmed(), text::dateText(item.date(DAT3_)));
}

void HELP_ZA_UPIS_U_KARTICU(const QString& explanation)
{
    boxes::C__PROCITAJ(explanation, u"UNIT REGISTER CARD"_s, {}, u"H"_s, u"B"_s);
}

void HELP_ZA_UPIS_U_KARTICU(const settings::Language& language)
{
    const QStringView text = language.text(english, serbian);
    help::show(text, text.first(text.indexOf(u'\n')).toString());
}

} // namespace card
