#include "apps/package/main_window/help.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/help/help.h"

namespace package {

namespace {

// In a box of two languages. It begins a new line at every ";".
struct Help {
    QStringView english, serbian;
};

constexpr Help office{uR"(OFFICE

Before the first time the first user enters your server, under LOC > FTP Server connect. If
there are no users yet, press Pasword and make one, start the program again, and log in.

1. Forming [Company package], then Send [Company package] to Roduzuves.
2. When the workers have sent theirs: Download list of [Roduzuve package].
3. Add into database [Roduzuve package]: tick the packages (Tab) and press Add into
   database. The answer names each machine that needs a look: open its account in the main
   program, and compare its readings with the papers.
4. Form and send the next company package.

When your data came back from a backup, copy the packages that were added since then from the
folder ARHIVA in RODUZUVE of this program into RODUZUVE itself, and add them again.)",
                      uR"(FIRMA

Pre prvog puta prvi korisnik upisuje vaš server: LOC > FTP Server connect. Ako korisnika još
nema, pritisnite Pasword i napravite jednog, ponovo pokrenite program i prijavite se.

1. Forming [Company package], pa Send [Company package] to Roduzuves.
2. Kada inkasanti i serviseri pošalju svoje pakete: Download list of [Roduzuve package].
3. Add into database [Roduzuve package]: označite pakete (Tab) i pritisnite Add into
   database. Odgovor navodi svaki aparat koji treba pogledati: otvorite njegov račun u
   glavnom programu i uporedite čitanja sa papirima.
4. Formirajte i pošaljite sledeći firmin paket.

Kada su vaši podaci vraćeni iz rezervne kopije, pakete koji su od tada dodati kopirajte iz
foldera ARHIVA u RODUZUVE ovog programa u sam RODUZUVE, i dodajte ih ponovo.)"};

constexpr Help worker{uR"(COLLECTOR AND TECHNICIAN

Before the first time: press Pasword and make your user, as those of the office don't count
here. Start the program again, log in, and enter the office's server under LOC > FTP Server
connect.

1. Download [Company package] brings the machines with their last readings. It replaces the
   package that you work in, so send first what you have entered.
2. Use [Company package] for data entry lists the machines.
   The collector chooses one, presses New date, then Edit date, and enters the counters. The
   PERIOD, which is the billing month, and TAX AND RENT stay those of the reading before:
   change them when new ones begin. Where all counters are rightly 0, pick the operation:
   PLAY, or CMC when the memory was cleared. A reading without counters is not sent.
   The technician presses Enter data in the service book.
3. Bill for object holds the listed readings of the latest PERIOD that you have not sent:
   print it before you send.
4. Send [Roduzuve package] to Company, or Send [Service package] to Company, sends the
   readings, then the service book. NO NEW DATA is no failure: one of the two was empty.

When a transfer is broken off, or not executed because another program of this computer is
sending or fetching, do it again: what arrives twice is added once.)",
                      uR"(INKASANT I SERVISER

Pre prvog puta: pritisnite Pasword i napravite svog korisnika, jer korisnici firme ovde ne
važe. Ponovo pokrenite program, prijavite se i upišite server firme: LOC > FTP Server
connect.

1. Download [Company package] donosi aparate sa zadnjim čitanjima. Zamenjuje paket u kome
   radite, pa prvo pošaljite ono što ste upisali.
2. Use [Company package] for data entry daje spisak aparata.
   Inkasant izabere jedan, pritisne New date, pa Edit date, i upiše brojače. PERIOD, to
   jest obračunski mesec, i TAX AND RENT ostaju kao u prethodnom čitanju: promenite ih kada
   počnu novi. Gde su svi brojači zaista 0, izaberite operaciju: PLAY, ili CMC kada je
   memorija nulirana. Čitanje bez brojača se ne šalje.
   Serviser pritisne Enter data in the service book.
3. Bill for object sadrži čitanja sa spiska iz poslednjeg PERIODa koja niste poslali:
   štampajte ga pre slanja.
4. Send [Roduzuve package] to Company, ili Send [Service package] to Company, šalje čitanja,
   pa servisnu knjižicu. NO NEW DATA nije greška: jedno od to dvoje je bilo prazno.

Kada se prenos prekine, ili se ne izvrši jer drugi program ovog računara upravo šalje ili
preuzima, ponovite ga: što stigne dva puta, dodaje se jednom.)"};

constexpr Help keys{uR"(

Esc closes a window and keeps what was typed. Where there is Cancel, Esc drops it, and in a
list it first leaves the cell as that was.
A dark red field shows what was refused, and is not stored: correct it.
Ctrl+Z brings the old value of a field back, as long as you are in that field.

----------

)",
                    uR"(

Esc zatvara prozor i čuva ono što je upisano. Gde postoji Cancel, Esc to odbacuje, a u listi
prvo napušta polje, koje ostaje kakvo je bilo.
Tamnocrveno polje pokazuje šta je odbijeno i nije upisano: ispravite ga.
Ctrl+Z vraća staru vrednost polja, dok ste još u tom polju.)"};

} // namespace

void GENERALNI_HELP(const Edition& edition)
{
    const Help& own = edition == companyEdition ? office : worker;
    boxes::C__PROCITAJ(u"%1%2%3%4"_s.arg(own.english, keys.english, own.serbian, keys.serbian),
                       u"SOLVAR - General help"_s, {}, u"C"_s, u"B"_s);
}

void HELP1(const Edition& edition)
{
    const QStringView programs =
        edition == companyEdition
            ? u".   SOLVAR_COMPANY.EXE\n.     SOLVAR_RODUZUVE_xx.EXE\n.     SOLVAR_SERVICE_xx.EXE\n.         (xx=01,02,03...)"
        : edition == collectorEdition ? u".   SOLVAR_RODUZUVE_xx.EXE\n.      (xx=01,02,03...)"
                                      : u".   SOLVAR_SERVICE_xx.EXE\n.        (xx=01,02,03...)";
    QString text = uR"(Da bi ovaj program radio moraju biti postavljeni programi

%1
.   KEYWARDEN.EXE

.   FTP\SKYLIFT1.EXE
.   FTP\SKYDROP1.EXE
.   FTP\SKYLIST1.EXE

.   BMP\*.*
.   REPORT\*.*
.   DBF\*.*
.   TMP\*.*
.   FIRME\FIRMA-01\2001\*.*

.   RODUZUVE\*.*
.   SERVICE\*.*

.   C:\RODUZUVE


)"_s.arg(programs);
    boxes::C__PROCITAJ(text.replace(u'\n', u"\r\n"_s), u"Help"_s);
}

void XC_LICENCA1()
{
    boxes::C__PROCITAJ(u"SOLVAR %1; ;The program uses these libraries - Program koristi ove biblioteke:;"
                       u"Qt 6: GNU Lesser General Public License, version 3;libsodium: ISC license;"
                       u"libcurl: curl license"_s.arg(help::programVersion()),
                       u"License ©"_s, {}, u"H"_s, u"B"_s);
}

} // namespace package
