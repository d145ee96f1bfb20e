#include "shared/help/texts.h"

namespace help {

const QStringView generalEnglish = uR"(FIRST STEPS

1. Company > Marks the company: enter the name and the numbers of your firm.
2. Companies > REGISTER COMPANIES: enter the companies that you work with, and their
   venues.
3. UNIT ACCOUNTS > Unit Registry: enter your machines, each with its card, its company
   and its venue.
4. Open the account of a machine from the same list and enter the first reading of its
   counters. Every further reading computes the profit since the one before.

PERIOD OF THE REPORTS

All reports work on one period. It stands below the picture of the main window. Press
it there, or press the right mouse button on the picture, to choose the full period, a
range of dates or one billing month.

BUSINESS YEAR

Company > Location Database > New year makes the next business year as a copy of the
present one. Press the field with the year, or Tab, to change from one year to
another.

USERS AND CODES

Options > Password systems: once a user is set up there, the program asks for name and
password at every start. Operations that change many data also ask for an operator
code. Who is asked first sets it.

KEEPING DATA SAFE

All data lie in the folder FIRME of the program folder. Copy it regularly to another
disk, while no program of the suite is running. Data > Reconstruction data repairs the
order of the tables.

KEYS

F1  help of a window          Esc  closes a window          Tab  business year
F2  calendar                  F3   reminder                 F4   calculator
F5  notes                     F6   document of the firm     F7   address book
F8  state of the database     F9   full screen, on and off)";

const QStringView generalSerbian = uR"(PRVI KORACI

1. Company > Oznake firme: upišite naziv i brojeve svoje firme.
2. Companies > REGISTER COMPANIES: upišite firme sa kojima radite i njihove objekte.
3. UNIT ACCOUNTS > Registar Aparata: upišite aparate, svaki sa karticom, firmom i
   objektom.
4. Iz istog spiska otvorite račun aparata i upišite prvo čitanje brojača. Svako
   sledeće čitanje obračunava profit od prethodnog.

PERIOD IZVEŠTAJA

Svi izveštaji rade sa jednim periodom. On je ispisan ispod slike glavnog prozora.
Pritisnite ga, ili pritisnite desni taster miša na slici, pa izaberite pun period,
period datuma ili jedan obračunski mesec.

POSLOVNA GODINA

Company > Lokacija Baze podataka > Nova godina pravi sledeću poslovnu godinu kao
kopiju sadašnje. Pritisnite polje sa godinom, ili Tab, da pređete iz jedne godine u
drugu.

KORISNICI I ŠIFRE

Options > Password sistem programa: kada se tamo upiše korisnik, program pri svakom
startu traži ime i lozinku. Operacije koje menjaju mnogo podataka traže i šifru
operatera. Ko je prvi upitan, taj je određuje.

ČUVANJE PODATAKA

Svi podaci su u folderu FIRME u folderu programa. Redovno ga kopirajte na drugi disk,
dok nijedan program nije uključen. Data > Rekonstrukcija popravlja redosled u
tabelama.

TASTERI

F1  pomoć u prozoru           Esc  zatvara prozor           Tab  poslovna godina
F2  kalendar                  F3   rokovnik                 F4   kalkulator
F5  podsetnik                 F6   dokument firme           F7   adresar
F8  stanje baze podataka      F9   pun ekran, uključi i isključi)";

} // namespace help
