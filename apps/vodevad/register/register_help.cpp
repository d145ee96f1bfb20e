#include "apps/vodevad/register/register_help.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"

#include <QStringList>

namespace register_list {

namespace {

constexpr QStringView englishHelp = uR"(In this codebook-registry shall be forming, filling and storage
Register Card apparatus which contains all the basic information
about the apparatus.

Card apparatus are requested by name, as part of the name, or by
code apparatus. From the selected Card apparatus enters the
IN-OUT Account apparatus.

[ Insert ]  - A new apparatus is added to the Register-Codebook
[ Enter ]   - the data entry in the Register Card apparatus
[ Delete ]  - Delete from the codebook Register Cards apparatus
[ Space ]   - View / Print the Registry Card
[ Tab ]     - Enter Account apparatus
[ Alt + D ] - Duplicate Registry Card apparatus
[ Alt + X ] - In history put on top of the latest dates
[ F4 ]      - Setting the Codebook-Register
[ F5 ]      - Reconstruction of the database
[ F1 ]      - Help
[ Esc ]     - Exit

)";

constexpr QStringView serbianHelp = uR"(U ovom Šifarniku-Registru vrši se formiranje, popunjavanje i čuvanje
Registar Kartica Aparata koje sadrže sve osnovne podatke o aparatu.

Kartica aparata traži se po nazivu, po delu naziva, ili po šifri
aparata. Iz izabrane kartice aparata ulazi se u IN-OUT Račun aparata.

[ Insert ]  - Novi aparat se dodaje u Šifarnik-Registar
[ Enter ]   - Upis podataka u Registar karticu aparata
[ Delete ]  - Brisanje iz Šifarnika Registar kartice aparata
[ Space ]   - Pregled / Štampa Registar kartice aparata
[ Tab ]     - Ulaz u Račun aparata
[ Alt + D ] - Dupliciranje Registar kartice aparata
[ Alt + X ] - U History stavlja na vrh najnovije datume
[ F4 ]      - Podešavanje Šifarnika-Registra
[ F5 ]      - Rekonstrukcija baze podataka
[ F1 ]      - Help
[ Esc ]     - Exit

)";

constexpr QStringView historyHelp =
    uR"(Unit History je registar aparata koji su iz jednog objekta (iz jedne firme) prebačeni u drugi objekat
(u drugu firmu) i aparata koji su servisirani na svom mestu i kojima su brojači vraćeni na nulu.

U oba slučaja registar kartica aparata i čitanja sa njegovog računa, sa stanjem brojača i prihoda
do tog dana, kopiraju se u registar Unit History i tamo ostaju onakvi kakvi su bili.

U novoj firmi aparat zadržava svoju šifru, a ostali njegovi podaci mogu se promeniti.
Njegov račun se nastavlja. Ako tamo počinje sa drugim brojačima, u račun se upisuje stavka tipa ZERO.

Isto važi i za aparat u koji je ugrađena nova elektronika. Za aparat kome su brojači vraćeni na nulu
upisuje se nuliranje memorije (CMC).

Stavljanje aparata u Unit History vrši se operacijom [Unit History],
koja se pokreće iz registra aparata [Unit Registry].

_______________________________________________________________________________________

History Unit's register of apparatus that are from a single object (of a company) transferred to another 
object (another company), and of apparatus serviced in place whose counters were reset to zero.

In both cases the registry card of the apparatus and the readings of its account, with the counters and the
income until that day, are copied into the register Unit History, and stay there as they were.

In the new company the apparatus keeps its code, and its other data may be changed.
Its account goes on. When it starts there with other counters, a line of type ZERO is entered in the account.

The same applies to an apparatus which was given new electronics. For one whose counters were reset to zero
a clear memory (CMC) is entered.

Putting the apparatus in the History Unit carried out the operation [Unit History], which is activated from the
 registry apparatus [Unit Registry] 
)";

QString lines(QStringView text, const QString& end)
{
    return text.toString().replace(u'\n', end);
}

} // namespace

void VIDI_HELP(bool history)
{
    const QString lineEnd = u"\r\n"_s;
    const QString font = u"C"_s; // the keys stand in columns
    boxes::C__PROCITAJ(lines(englishHelp, lineEnd), u"Codebook-Register-List"_s, {}, font);
    boxes::C__PROCITAJ(lines(serbianHelp, lineEnd), u"ŠIFARNIK-REGISTAR-SPISAK"_s, {}, font);
    if (history)
        boxes::C__PROCITAJ(lines(historyHelp, u";"_s), u"Unit History"_s, {}, u"8.Consolas"_s);
}

QString transferExplanation()
{
    struct Line {
        QStringView text;
        int width = 0; // so that the box sets the lines of a paragraph under each other
    };
    constexpr int serbian = 93, english = 104;
    static constexpr Line text[] = {
        {u"Kopira registar karticu i deo računa aparata u arhivu aparata koja nosi naziv: Unit History."},
        {u"Registar kartica i deo računa aparata u Unit History se ne mogu više menjati ili brisati."},
        {u"Deo računa koji ide u History su samo one stavke računa koje do tada nisu kopirane u History."},
        {u"Aparat se šalje u History uvek PRE promene podataka upisanih u registar karticu aparata kako", serbian},
        {u"bi se ti podaci trajno sačuvali. Transfer u istoriju vrši se:", serbian},
        {u" "},
        {u"- kod promene firme ili objekta firme,", serbian},
        {u"- kod promene komponenti i uređaja aparata,", serbian},
        {u"- kod promene kućišta, hardvera i softvera,", serbian},
        {u"- kod brisanja memorije brojača - nuliranja brojača.", serbian},
        {u"", serbian},
        {u"Copies registry card and part of the account unit archive unit that bears the name: Unit History.", english},
        {u"Registry cards and part account appliances in Unit History can no longer be changed or deleted.", english},
        {u"Part account that goes into History only items into account that have not been copied in History.", english},
        {u"The unit sends in History always before the changes of the data entered in the register card unit to",
         english},
        {u"that the data permanently preserved. Transfer in History is made:", english},
        {u" "},
        {u"- Changes in the company or object (room) in company,", english},
        {u"- Changes in components and equipment unit,", english},
        {u"- Changes in housing, hardware and software,", english},
        {u"- When the clear memory counter - Zeroing counter.", english},
        {u""},
    };
    QStringList all;
    for (const Line& line : text)
        all += line.text.toString().leftJustified(line.width);
    return all.join(u';');
}

} // namespace register_list
