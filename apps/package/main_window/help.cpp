#include "apps/package/main_window/help.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/help/help.h"

namespace package {

namespace {

// The box begins a new line at every ";".
constexpr QStringView generalHelp = uR"(COLLECTOR AND TECHNICIAN

1. Download [Company package]: brings the machines with their last readings. It
   replaces the package that you work in, so send first what you have entered. The box
   shows the day on which the office formed the package.
2. Use [Company package] for data entry: choose the red line of a machine, press New
   date and then Edit date, and enter the counters. A new reading keeps the PERIOD of
   the one before. This is the billing month: change it when a new one begins.
   A reading without counters is not sent, and New date leads back to it. Where a counter
   of 0 is right, pick the operation: PLAY, or CMC when the memory was cleared. Then press
   New date once more, and enter what the machine shows now. "Manji - Lower" stands beside
   a counter that is lower than before.
   Bill for object holds what is not sent of the latest PERIOD: print it before you send.
   The technician presses Enter data in the service book.
3. Send [Roduzuve package] to Company, or Send [Service package] to Company. Readings
   and service book are sent one after the other. A red box with NO NEW DATA is no
   failure: one of the two had nothing to send.
   When a transfer is broken off, do it again: what arrives twice is added once.

OFFICE

1. Forming [Company package], then Send [Company package] to Roduzuves.
2. Download list of [Roduzuve package], when the workers have sent theirs.
3. Add into database [Roduzuve package]: tick the packages and press Add into database.
   Read the answer, which names machines that need a look. A red box after it only says
   that no package is left.
   Open the account of each in the main program, and compare its readings with the papers.
   "Recounted" readings have another profit than the paper, as the account had a reading
   that the worker did not know.
   A worker who brings a file, such as 01_261227093000.INC: put it into the folder
   RODUZUVE of this program. It then stands in the list like a package that was sent.
   When your data came back from a backup, do the same with the packages that were added
   since then: the folder ARHIVA in RODUZUVE has a copy of each.
4. Form and send the next company package.

The thumb (F1) opens help. The cross (Esc) closes a window and keeps what was entered;
where there is Cancel, Esc drops it. In a list it leaves the cell first, as that was.
A dark red field shows what was refused, and is not stored: correct it.
Ctrl+Z brings the old value of a field back, as long as you are in that field.

----------

INKASANT I SERVISER

1. Download [Company package]: donosi aparate sa zadnjim čitanjima. Zamenjuje paket u
   kome radite, pa prvo pošaljite ono što ste upisali. Prozor pokazuje dan kada je firma
   formirala paket.
2. Use [Company package] for data entry: izaberite crvenu stavku aparata, pritisnite New
   date, pa Edit date, i upišite brojače. Novo čitanje zadržava PERIOD prethodnog. To je
   obračunski mesec: promenite ga kada počne novi.
   Čitanje bez brojača se ne šalje, a New date vraća na njega. Gde je brojač 0 tačan,
   izaberite operaciju: PLAY, ili CMC kada je memorija nulirana. Zatim još jednom
   pritisnite New date i upišite ono što aparat sada pokazuje. "Manji - Lower" stoji pored
   brojača koji je manji od prethodnog.
   Bill for object sadrži ono što nije poslato iz poslednjeg PERIODa: štampajte ga pre
   slanja.
   Serviser pritiska Enter data in the service book.
3. Send [Roduzuve package] to Company, ili Send [Service package] to Company. Čitanja i
   servisna knjižica šalju se jedno za drugim. Crveni prozor sa NO NEW DATA nije greška:
   jedno od to dvoje nije imalo podataka.
   Kada se prenos prekine, ponovite ga: što stigne dva puta dodaje se jednom.

FIRMA

1. Forming [Company package], pa Send [Company package] to Roduzuves.
2. Download list of [Roduzuve package], kada inkasanti i serviseri pošalju svoje pakete.
3. Add into database [Roduzuve package]: označite pakete i pritisnite Add into database.
   Pročitajte odgovor: on navodi aparate koje treba pogledati. Crveni prozor posle toga
   kaže samo da više nema paketa.
   Otvorite račun svakog u glavnom programu i uporedite čitanja sa papirima. "Ponovo
   obračunato" čitanje ima drugi profit nego papir, jer je račun imao čitanje za koje
   inkasant nije znao.
   Ako inkasant donese fajl, na primer 01_261227093000.INC: stavite ga u folder
   RODUZUVE ovog programa. Tada stoji na spisku kao paket koji je poslat.
   Kada su vaši podaci vraćeni iz rezervne kopije, uradite isto sa paketima koji su od
   tada dodati: folder ARHIVA u RODUZUVE ima kopiju svakog.
4. Formirajte i pošaljite sledeći firmin paket.

Palac (F1) otvara pomoć. Krstić (Esc) zatvara prozor i čuva ono što je upisano;
gde postoji Cancel, Esc to odbacuje. U listi prvo napušta polje, koje ostaje kakvo je bilo.
Tamnocrveno polje pokazuje šta je odbijeno i nije upisano: ispravite ga.
Ctrl+Z vraća staru vrednost polja, dok ste još u tom polju.)";

} // namespace

void GENERALNI_HELP()
{
    boxes::C__PROCITAJ(generalHelp.toString(), u"SOLVAR - General help"_s, {}, u"C"_s, u"B"_s);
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
