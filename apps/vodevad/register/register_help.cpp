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

MOVING A UNIT TO ANOTHER COMPANY OR OBJECT

1. Add all packages. Read the counters on the day of the move and enter
   the reading in the account [ Tab ]: the old object pays up to here.
   Its bills and those of its company stay as they are, whenever you
   print them.
2. Transfer in history [ Alt + H ] keeps the card as it is now.
3. Unit register card [ Enter ], Changing data company and object
   [ Shift + F12 ]: choose the new object. It must stand in Companies,
   REGISTER COMPANIES.
4. When it goes to another company, or starts with other counters, enter
   a line of type ZERO in the account: the counters of the Unit, and in
   COMMISSION [ Alt + P ] the percentages of the new place. Collectors
   go on with them: without that line their bills have no tax or rent.
5. The next readings belong to the new object and go on from that line.

When you record the move later, first enter the number of the new
company in each reading that it pays: [ Alt + B ] and [ Alt + M ] there.
The ZERO line gets the date of the move. Within one company, or when the
Unit is back already, delete the readings that are later than the move,
do steps 2 and 3, and enter them again.

A UNIT THAT LEAVES FOR GOOD

The same steps, with an object of your own that stands for your store.
Neither delete the Unit nor empty its account: closed months need both.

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

SELIDBA APARATA U DRUGU FIRMU ILI OBJEKAT

1. Dodajte sve pakete. Na dan selidbe pročitajte brojače i upišite to
   čitanje u račun [ Tab ]: dotle plaća stari objekat. Njegovi računi i
   računi njegove firme ostaju isti, kad god ih štampate.
2. Transfer in history [ Alt + H ] čuva karticu kakva je sada.
3. Registar kartica [ Enter ], Izmeni podatke firme i objekta
   [ Shift + F12 ]: izaberite novi objekat. On mora biti upisan u
   Companies, REGISTER COMPANIES.
4. Kada ide u drugu firmu, ili počinje sa drugim brojačima, upišite u
   račun stavku tipa ZERO: brojače aparata, a u COMMISSION [ Alt + P ]
   procente novog mesta. Inkasanti nastavljaju sa njima: bez te stavke
   njihovi računi nemaju porez ni zakup.
5. Sledeća čitanja pripadaju novom objektu i nastavljaju od te stavke.

Kada selidbu upisujete kasnije, prvo svakom čitanju koje plaća nova
firma upišite njen broj: [ Alt + B ] i [ Alt + M ] u tom čitanju.
Stavka ZERO dobija datum selidbe. U istoj firmi, ili kada se aparat već
vratio, obrišite čitanja posle selidbe, uradite korake 2 i 3, pa ih
ponovo upišite.

APARAT KOJI ODLAZI ZAUVEK

Isti koraci, sa vašim objektom koji označava magacin. Aparat ne brišite
i račun ne praznite: potrebni su zatvorenim mesecima.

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
