#include "apps/vodevad/main_window/menu_actions.h"
#include "platform/boxes/boxes.h"
#include "shared/settings/language.h"

namespace main_window {
namespace {

// The box begins a new line at every ";".
constexpr QStringView english = uR"(FIRST STEPS

1. Company > Marks the company: enter the name and the numbers of your firm.
2. Companies > REGISTER COMPANIES: New, then Edit, enter a company that you work with, and
   Objects its venues. Two in one city need different names, or they have one paper.
3. UNIT ACCOUNTS > Unit Registry: New asks for the control code, then for the machine's
   number. The first time you make that code up: it is a secret password. Enter opens the
   machine's card, where you type its name and choose its venue (Shift+F12).
4. Tab opens its account. The first line holds its start counters: NEW, EDIT, Alt+A, ZERO,
   the date, then Enter up to IN and OUT. Left as Play, all that they show becomes profit.
   Where collectors read the machine, enter the percentages there too: they go on with
   them. When these change, the collector enters the new ones with his next reading.
5. Every further reading: NEW, EDIT, the date (the day is enough), beside it the billing
   month, then Enter past time and collector to the counters, and under COMMISSION (Alt+P)
   the percentages of the state's tax and the venue's rent. Without its month the month's
   report lacks the reading.
6. After you correct, insert or delete a reading, press CALCULATION (Alt+C). Until then
   the reading that follows keeps its old profit.
7. UNIT ACCOUNTS > Units in Company leads to the report of a company or a venue. It is one
   to sign while SETUP REPORTS > Printing forms for Protocols is on.

Help > Book program tells all this at length.

MOVING A MACHINE

1. Enter the reading of the day on which it moves: up to here the old venue pays.
2. UNIT ACCOUNTS > Unit Registry > UNIT TRANSFER IN HISTORY keeps its card for the old bills.
3. Choose the new venue on its card (Shift+F12).
4. For another company, or with other counters, enter a ZERO line with its counters and the
   new percentages.
One that leaves for good moves to a venue of your own: closed months need its readings.

PERIOD OF THE REPORTS

Reports work on one period. It stands below the picture of the main window. Press it there,
or press the right mouse button on the picture, to choose the full period, a range of dates
or one billing month. The month and the dates are those last typed, also for the print of an
account or for a control table.
Two have a table of their own, which stays as it was made:
- the control tables, UNITS ANALYSES: Make Table, for a period that you choose there.
- the lists of VKP REPORTS: Create current and present data source, for a billing month.
Make it again after new or corrected readings.

BUSINESS YEAR

The next year begins as a copy of the present one, in December or January:
1. Add all packages of the collectors and technicians.
2. At all workplaces, close all windows but the main one.
3. At one workplace, Company > Location Database: choose the present year, press New
   year, then Use.
4. At each other one, press Tab, or the field with the year, and type the new year.
5. From now on enter and correct everything in the new year, December too. Its last
   readings come in January, so its reports and control tables are also made there.
What is changed only in the old year is missing in the new one. For collectors and
technicians nothing changes.

SEVERAL WORKPLACES

Each workplace has a program folder of its own: the chosen year, the period, the settings
and the reports lie there. All work on one folder FIRME, which all can write: in a folder
of the computer, or on a share of Windows or Samba. A Samba share needs two lines in its
part of smb.conf: "oplocks = no" and "inherit permissions = yes". Without the first one,
and over NFS or sshfs, readings get lost.
1. The workplace that has the data ends its programs and copies its folder FIRME there.
2. At each workplace, Company > Location Database > Other folder: choose that FIRME, then
   the firm and year, and Use. Until then a workplace has data of its own, also when its
   program folder was copied together with its data.
3. USERS.CFG is copied from the first program folder into the others, else each workplace
   has users and codes of its own. Change users only at the first one, and copy the file
   again after every change.
4. The folder REPORT is copied too, so that the papers of all look alike, and the logo and
   the signature that were chosen in the menu Company: LOG.BMP and POTPIS.BMP in C:\SOLVAR,
   on Linux in SOLVAR/SOLVAR of your home folder. All firms of a computer share these two.
Only one workplace exchanges packages with collectors and technicians.

USERS AND CODES

Options > Password systems: once a user is set up there, the program asks for name and
password at every start. Adding machines, deleting, and operations that change many data
also ask for a secret control code. Who is asked first sets it. Once there are users, only
an administrator does.

KEEPING DATA SAFE

The program makes no archives itself. Options > Where the archived data names the program
folder, and that of the data when they lie elsewhere. Copy what it names regularly to
another disk, while no program of the suite is running. Data > Reconstruction data
repairs the order of the tables.

KEYS

F1  help of a window          Esc  closes a window          Tab  business year
F2  calendar                  F3   reminder                 F4   calculator
F5  notes                     F6   document of the firm     F7   address book
F8  state of the database     F9   full screen, on and off
Shift+F5 in Units in Company: the list of all units, to print

Esc and Exit keep what was typed. Where a window has Cancel, Esc is Cancel and drops it. In
a list Esc first leaves the cell as that was.
A dark red field shows what was refused, and is not stored: correct it.
Ctrl+Z brings the old value of a field back, as long as you are in that field.

F4, F5 and F7 start outside programs, which the suite does not bring. Put them into
EXTRA/TOOLBAR of the program folder: CALCULATOR, BELESKE and WAB/WAB.)";

constexpr QStringView serbian = uR"(PRVI KORACI

1. Company > Oznake firme: upišite naziv i brojeve svoje firme.
2. Companies > REGISTER COMPANIES: New, pa Edit, upisuje firmu sa kojom radite, a Objects
   njene objekte. Dva u istom mestu moraju imati različite nazive, inače su na istom papiru.
3. UNIT ACCOUNTS > Registar Aparata: New traži kontrolnu šifru, pa broj aparata. Tu šifru
   prvi put sami smislite: to je tajna lozinka. Enter otvara karticu aparata, u koju
   upisujete naziv i birate objekat (Shift+F12).
4. Tab otvara njegov račun. Prva stavka je početno stanje brojača: NEW, EDIT, Alt+A, ZERO,
   datum, pa Enter do IN i OUT. Ako ostane Play, sve što oni pokazuju postaje profit. Ako
   aparat čitaju inkasanti, upišite tu i procente: oni nastavljaju sa njima. Kada se
   procenti promene, inkasant upisuje nove uz svoje sledeće čitanje.
5. Svako sledeće čitanje: NEW, EDIT, datum (dovoljan je dan), pored njega obračunski
   mesec, pa Enter preko vremena i inkasanta do brojača, i pod COMMISSION (Alt+P) procenti
   za porez državi i zakup objektu. Bez meseca čitanja nema u izveštaju za mesec.
6. Kada ispravite, umetnete ili obrišete čitanje, pritisnite CALCULATION (Alt+C). Do tada
   sledeće čitanje zadržava stari profit.
7. UNIT ACCOUNTS > Units in Company vodi do izveštaja za firmu ili objekat. On je za potpis
   dok je uključeno SETUP REPORTS > Printing forms for Protocols.

Help > Book program opisuje sve ovo opširnije.

SELIDBA APARATA

1. Upišite čitanje na dan selidbe: dotle plaća stari objekat.
2. UNIT ACCOUNTS > Registar Aparata > UNIT TRANSFER IN HISTORY čuva karticu za stare račune.
3. Na kartici aparata izaberite novi objekat (Shift+F12).
4. Za drugu firmu, ili sa drugim brojačima, upišite stavku ZERO sa brojačima i novim
   procentima.
Aparat koji odlazi zauvek seli se u vaš objekat: čitanja su potrebna zatvorenim mesecima.

PERIOD IZVEŠTAJA

Izveštaji rade sa jednim periodom. On je ispisan ispod slike glavnog prozora. Pritisnite
ga, ili pritisnite desni taster miša na slici, pa izaberite pun period, period datuma ili
jedan obračunski mesec. Važe poslednji upisani mesec i datumi, i oni za štampu računa ili za
kontrolnu tabelu.
Dva imaju svoju tabelu, koja ostaje kakva je napravljena:
- kontrolne tabele, UNITS ANALYSES: Make Table, za period koji tu izaberete.
- spiskovi VKP REPORTS: Create current and present data source, za obračunski mesec.
Posle novih ili ispravljenih čitanja napravite je ponovo.

POSLOVNA GODINA

Sledeća godina počinje kao kopija sadašnje, u decembru ili januaru:
1. Dodajte sve pakete inkasanata i servisera.
2. Na svim radnim mestima zatvorite sve prozore osim glavnog.
3. Na jednom radnom mestu, Company > Lokacija Baze podataka: izaberite sadašnju godinu,
   pritisnite Nova godina, pa Koristi.
4. Na svakom drugom pritisnite Tab, ili polje sa godinom, i upišite novu godinu.
5. Od tada sve upisujte i ispravljajte u novoj godini, i decembar. Njegova poslednja
   čitanja stižu u januaru, pa se i izveštaji i kontrolne tabele za njega prave tamo.
Što se promeni samo u staroj godini, u novoj nedostaje. Za inkasante i servisere se ništa
ne menja.

VIŠE RADNIH MESTA

Svako radno mesto ima svoj folder programa: u njemu su izabrana godina, period,
podešavanja i izveštaji. Sva rade sa jednim folderom FIRME, u koji sva mogu da upisuju: na
istom računaru, ili na deljenom folderu Windowsa ili Sambe. Folderu Sambe trebaju dva reda u
njegovom delu smb.conf: "oplocks = no" i "inherit permissions = yes". Bez prvog, kao i preko
NFS-a ili sshfs-a, čitanja se gube.
1. Radno mesto koje ima podatke završi svoje programe i tamo kopira svoj folder FIRME.
2. Na svakom radnom mestu, Company > Lokacija Baze podataka > Drugi folder: izaberite taj
   FIRME, zatim firmu i godinu, pa Koristi. Do tada radno mesto ima svoje podatke, i kada je
   njegov folder programa kopiran zajedno sa njima.
3. USERS.CFG se iz prvog foldera programa kopira u ostale. Inače svako radno mesto ima
   svoje korisnike i šifre. Korisnike menjajte samo na prvom, i fajl posle svake izmene
   kopirajte ponovo.
4. Kopira se i folder REPORT, da bi papiri sa svih mesta izgledali isto, kao i logo i potpis
   izabrani u meniju Company: LOG.BMP i POTPIS.BMP u C:\SOLVAR, a na Linuxu u SOLVAR/SOLVAR u
   vašem ličnom folderu. Sve firme na jednom računaru koriste ta dva.
Pakete sa inkasantima i serviserima razmenjuje samo jedno radno mesto.

KORISNICI I ŠIFRE

Options > Password sistem programa: kada se tamo upiše korisnik, program pri svakom
startu traži ime i lozinku. Dodavanje aparata, brisanje i operacije koje menjaju mnogo
podataka traže i tajnu kontrolnu šifru. Određuje je ko je prvi upitan, a kada postoje
korisnici samo administrator.

ČUVANJE PODATAKA

Program sam ne pravi arhive. Options > Gde se arhiviraju podaci pokazuje folder programa,
i folder podataka kada oni leže drugde. To što pokazuje redovno kopirajte na drugi disk,
dok nijedan program nije uključen. Data > Rekonstrukcija popravlja redosled u tabelama.

TASTERI

F1  pomoć u prozoru           Esc  zatvara prozor           Tab  poslovna godina
F2  kalendar                  F3   rokovnik                 F4   kalkulator
F5  podsetnik                 F6   dokument firme           F7   adresar
F8  stanje baze podataka      F9   pun ekran, uključi i isključi
Shift+F5 u Units in Company: lista svih aparata, za štampu

Esc i Exit čuvaju ono što je upisano. Gde prozor ima Cancel, Esc je Cancel i to odbacuje.
U listi Esc prvo napušta polje, koje ostaje kakvo je bilo.
Tamnocrveno polje pokazuje šta je odbijeno i nije upisano: ispravite ga.
Ctrl+Z vraća staru vrednost polja, dok ste još u tom polju.

F4, F5 i F7 pokreću spoljne programe, koji se ne isporučuju. Stavite ih u EXTRA/TOOLBAR
u folderu programa: CALCULATOR, BELESKE i WAB/WAB.)";

} // namespace

void GENERALNI_HELP(Desk&)
{
    const settings::Language language = settings::LANGUAGE_READ();
    boxes::C__PROCITAJ(language.text(english, serbian).toString(),
                       product + language.text(u" - General help"_s, u" - Pomoć"_s), {}, u"C"_s, u"B"_s);
}

} // namespace main_window
