#include "apps/vodevad/entry/item_help.h"

#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"

namespace entry {

using namespace database;

namespace {

constexpr QStringView historyHelp = uR"(Ova stavka poslata je u istoriju i zaključana je za promene &ddd
Od tog momenta pa na dalje ova arhivska stavka se ne može editovati

&ctxt1
__________________________________________________________

This item is sent to the history and locked for further changes &ddd
From that moment onwards, this archival item can not be edited

&ctxt2
)";

constexpr QStringView generalHelp = uR"(
ENTRY COUNTER VALUES IN ACCOUNT UNIT

Registration of the counter in the Account mashine is made from the keyboard.
Entered only in and out and BET and WIN counters electronically and mechanically.
Enter the counter GAME. Enter the counter MYSTERY.
Other values are calculated in the program. Data is entered only for the date: &ddd

To clear the memory must be as A. Description of Operation enter CM (Clear Memory)
then you must enter the date of erasing the memory. the program will after the entry
date erasing the memory: E. Date of clear memory, set all electronic or mechanical
counters to zero

Date on Clear memory can be deleted only when the A. Description is different from CM
and when you click on the button: E. Date of clear memory.

If after clear memory for test mashine, then counters increase and this new state of
the counter is entered as a separate item with:  A. Description of operation -> TEST.
Profit calculated for Operation TEST collected in a a special sum.


UPIS VREDNOSTI BROJAČA U RAČUN APARATA

Upis stanja brojača u Račun aparata vrši se sa tastature. Upisuju se samo IN i OUT
i BET i WIN brojači elektronski i mehanički.
Upisuje se brojač GAME. Upisuje se brojač MISTERY. Ostale vrednosti se izračunavaju
u programu. Podaci se upisuju samo za datum: &ddd

Za brisanje memorije mora se kao A. Description of Operation upisati CM (Clear Memory)
a zatim se mora upisati datum brisanja memorije. Program će posle upisa datuma brisanja
memorije: E. Date of clear memory, postaviti elektronske ili mehaničke brojače na nulu.

Datum brisanja memorije se može obrisati samo kada je A. Opis različit od CM i kada se
klikne na dugme: E. Date of clear memory.

Ako se posle brisanja memorije radi test aparata, tada se brojači povećaju i to novo
stanje brojača upiše se kao posebna stavka sa:  A. Opis operacije -> TEST.
Profit izračunat za operaciju TEST sakuplja se u poseban zbir.


)";

struct CompanyNotice {
    QString serbian, english; // both empty when the machine still works for the company of the item
};

CompanyNotice companyNotice(const tables::Row& item, const tables::Row& machine)
{
    const QString company = item.text(VEZA_).trimmed();
    const QString number = machine.text(JMBR_).trimmed();
    if (number.isEmpty() || accounts::companyOfItems(company) == accounts::companyOfItems(machine.text(JMBR_)))
        return {};
    const QString name = machine.text(FIRMA_).trimmed();
    return {u"Matični broj firme iz ove stavke: "_s + company
                + u";pripada prethodnoj firmi koja je koristila aparat"
                  ";a ne pripada firmi koja sada koristi ovaj aparat:;"_s
                + name + u";a čiji Matični broj je: "_s + number + u";   ;STOGA, KOREKCIJA STAVKE NIJE DOZVOLJENA "_s,
            u"ID number firms from these items: "_s + company
                + u";belongs to the previous firm that used machine"
                  ";and not to the firm that are now using this machine:;"_s
                + name + u";and ID number which is: "_s + number + u";  ;THEREFORE, CORRECTION ITEMS NOT ALLOWED"_s};
}

} // namespace

ItemHelp HELP_ZA_UPIS_U_STAVKU(const tables::Row& item, const tables::Row& machine)
{
    const QDate history = item.date(DAT3_);
    const QString day = text::dateText(history.isValid() ? history : item.date(DAT1_));
    if (!history.isValid())
        return {
            u"ITEM ON THE ACCOUNT | STAVKA NA RAČUNU"_s, generalHelp.toString().replace(u"&ddd"_s, day), {}, u"B"_s};
    const CompanyNotice notice = companyNotice(item, machine);
    const QString text = historyHelp.toString()
                             .replace(u"&ddd"_s, day)
                             .replace(u"&ctxt1"_s, notice.serbian)
                             .replace(u"&ctxt2"_s, notice.english);
    return {u"H I S T O R Y Item can not be edited"_s, text, boxes::icons::stop, u"R"_s};
}

} // namespace entry
