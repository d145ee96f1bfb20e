#include "apps/vodevad/control_tables/control_help.h"

#include "platform/boxes/boxes.h"

namespace control_tables {

namespace {

constexpr QStringView aboutTables = uR"(The Control Tables of Units
----------------------------------------------------
provide a view of all unit and all registration information of unit and billing information of unit
Tables can make with the data for the accounting period, for the period from date to date, and for
the full period of the unit - for a full account of the unit
Tables can be sorted by any data given, which is located in the table for comparison between the data
and control data accuracy

Radne kontrolne tabele aparata
----------------------------------------------------
daju prikaz svih aparata i svih registarskih podataka o vodevadma i obračunskih podataka o vodevadma
Tabele se mogu praviti sa podacima za obračunski period, za period od datuma do datuma, i za pun
period rada aparata - za pun račun aparata
Tabele se mogu sortirati po bilo kom zadatom podatku koji se nalazi u tabeli, radi upoređenja podataka
i kontrole ispravnosti podataka
)";

constexpr QStringView aboutScreen = uR"(U N I T S  C O N T R O L

UPUTSTVO ZA RAD SA KONTROLOM APARATA I KONTROLNOM TABELOM APARATA

(1)
Kontrolna tabela služi za brzu kontrolu rada i prihoda svakog aparata u zadatom periodu posmatranja odnosno u
zadatom periodu analize rada aparata.
Kontrolna tabela ne služi za kontrolu i analizu rada pojedinih objekata (sala) ili firmi sa vodevadma. Analiza
rada firmi i njihovih objekata sa vodevadma vrši se i dobija se iz posebne opcije rada ovog programa:
U N I T S  C O M P A N Y

Za zadati period:
- FULL PERIOD    (sve postojeće stavke knjiženja na računu svakog aparata)
- PERIOD              (stavke na računu aparata sa datumom knjiženja od datuma1 do datuma2)
- BILL PERIOD     (stavke na računu aparata sa brojem mesečnog obračuna od 1 do 12)
formira se kontrolna tabela koja sadrži spisak svih aparata koji na svojim računima imaju stavke knjiženja koje
odgovaraju zadatom periodu.
Ova Tabela za svaki aparat ima jedan red.

(2)
Kontrolna tabela uvek sadrži za svaki aparat samo zbirove za zadati period, i to zbir profita i zbir provizije,
a procenat provizije i procenat WIN:BET uvek su dati kao prosečni procenti za zadati period. Ukupan broj
dobijenih elektronskih MISTERY dat je za zadati period.

(3)
Kontrolna tabela ne sadrži stanje elektronskih i mehaničkih IN-OUT/BET-WIN brojača

(4)
Kontrolna tabela sadži stanje GAME i MISTERY elektronskih i mehaničkih brojača kao i stanje za ukupan broj
dobijenih mehaničkih MISTERY koje nije zbirno za period već je preuzeto iz zadnje stavke sa računa aparata
formiranog za zadati period.

(5)
Kontrolna tabela sadrži podatke o objektu u kome je aparat, mestu i adresi objekta i o firmi čiji je to objekat
(naziv firme i matični broj firme) uvek i samo za firmu u kojoj se trenutno nalazi taj aparat. Ako se formira
kontrolna tabela za period u kome se aparat nalazio u nekoj drugoj firmi neće biti prikazani podaci te druge
firme već podaci trenutne firme, odnosno podaci upisani u radnu registar karticu aparata.

(6)
Pregled registar kartice aparata UNIT REGISTER CARD daće podatke o trenutnoj lokaciji aparata i trenutnom stanju
i komponentama aparata
Pregled računa aparata UNIT IN-OUT COUNTERS daće sve FULL podatke - sve postojeće stavke knjiženja na računu
aparata bez obzira na zadati period
Pregled servisne knjižice aparata SERVICE daće sve FULL podatke - sve postojeće stavke upisane u servisnu
knjižicu aparata bez obzira na zadati period.
)";

void show(QStringView text, const QString& title)
{
    boxes::C__PROCITAJ(text.toString().replace(u'\n', u"\r\n"_s), title, {}, u"H"_s, u"B"_s);
}

} // namespace

void TXT_UPUTSTVO_ZA_RAD()
{
    show(aboutTables, u"The Control Tables of Units"_s);
}

void VIDI_HELP()
{
    show(aboutScreen, u"UNITS CONTROL"_s);
}

} // namespace control_tables
