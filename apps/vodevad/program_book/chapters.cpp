#include "apps/vodevad/program_book/chapters.h"

namespace program_book {

const QStringView serbianChapters = uR"(  K N J I G A  P R O G R A M A
  ============================
  PROGRAM ZA VOĐENJE REGISTRA ELEKTRONSKIH APARATA ZA IGRE NA SREĆU
  (The English text follows the Serbian one.)


  REGISTAR JEDINICA

  JEDINICE su APARAT ZA IGRU, KUĆIŠTE APARATA, MATIČNA PLOČA APARATA.
  Aparat čine kućište sa monitorom, u koje je ugrađen mehanički brojač, i matična ploča
  (elektronika), koja ima digitalni brojač. Posebna matična ploča, SERVER, povezana je sa
  više aparata i upravlja njima; postavlja se spolja, na jedno od kućišta u sali.
  U programu se aparat zove UNIT, a objekat u kome radi OBJECT.

  Za svaki aparat, kućište, ploču i server vodi se REGISTAR KARTICA (RK). Sve kartice čine
  registar: UNIT ACCOUNTS -> Unit Registry - Registar Aparata. Na kartici su:

    - šifra ili inventarski broj jedinice, od 00001 do 99999
    - šifra grupe:
        01 - APARAT
        02 - KUĆIŠTE
        03 - MATIČNA PLOČA
        04 - SERVER
    - serijski broj kućišta (za samo kućište, i za aparat u koji je ugrađeno)
    - serijski broj matične ploče (isto tako)
    - firma i objekat u kome jedinica radi, i ostali podaci za praćenje poslovanja

  Po šifri grupe izveštaji 7.1 i 7.2 u meniju VKP REPORTS odvajaju aparate od kućišta i
  ploča. Ostali izveštaji ne gledaju grupu: jedinica bez čitanja u njima nema iznose.

  Samo za aparate vodi se i FINANSIJSKA KARTICA APARATA (FKA), ili RAČUN APARATA. U njemu su
  čitanja brojača od dana puštanja aparata u rad do dana povlačenja iz rada. Prva stavka je
  datum puštanja u rad sa stanjima brojača IN (ulaz) i OUT (izlaz). Svako sledeće čitanje oba
  brojača upisuje se pod datumom kada je obavljeno. Program iz toga računa DOBITAK ili
  GUBITAK aparata. IN sabira, od početnog stanja, bodove koji uđu u aparat, a OUT bodove
  koji iz njega izađu. BODOVI su dinari ili desetice dinara, najčešće dinari.

  Prvi račun, korak po korak:

    1. Companies -> REGISTER COMPANIES: dugme New traži broj firme, a Edit otvara njenu
       karticu. Tu odmah upišite naziv: kada firma dobije objekte, više se ne menja.
       Dugme Objects vodi do objekata, koji se upisuju isto tako, sa nazivom i mestom.
    2. U registru aparata pritisnite [Insert]. Program prvo traži KONTROLNU ŠIFRU (vidi dalje),
       pa šifru aparata. Na kartici ([Enter]) upišite naziv, a dugmetom Izmeni podatke firme i
       objekta (Changing data company and object) izaberite objekat. Sa njim dobija i firmu.
    3. U registru [Tab] otvara račun aparata. Tamo [Insert] dodaje stavku, a [Enter] je otvara.
       U prvu upišite datum puštanja u rad (red C) i početna stanja brojača IN i OUT, pa
       pritisnite red A i izaberite ZERO. Ako ostane Play, cela početna stanja su zarada.
       Inkasanti nastavljaju sa procentima koje tu upišete dugmetom COMMISSION.
    4. Za svako čitanje dodajte stavku. Upišite datum, a u malo polje desno od njega OBRAČUNSKI
       MESEC: program ga ne popunjava sam, a bez njega čitanja nema u izveštaju za mesec.
       Upišite stanja kako stoje na brojaču, bez tačke između hiljada, a ne razlike.
       Dugme COMMISSION traži dva procenta: porez, i zakup od onoga što posle poreza ostane.
    5. [Esc] zatvara stavku i čuva je. Sledeći [Esc] zatvara račun.

  Kada se čitanje ispravi, umetne između drugih ili obriše, u računu treba pritisnuti
  CALCULATION, pa [Esc]. Do tada sledeće čitanje zadržava stari dobitak.

  Primer: početno stanje IN 10000 i OUT 6000, prvo čitanje IN 30000 i OUT 14000.
  Dobitak je (30000 - 10000) - (14000 - 6000) = 12000. Porez od 10 % je 1200,
  a zakup od 50 % je polovina od 10800, dakle 5400.


  IZVEŠTAJI

  Svi izveštaji i informacije dobijaju se iz registar kartica i finansijskih kartica.
  Najpre izaberite period: ispisan je ispod slike glavnog prozora, i tu se pritiskom menja.

    - UNITS IN COMPANY: stablo firma > mesto > objekat > aparat. Dugme REPORT daje izveštaj
      za označenu firmu, mesto ili objekat. On je protokol za potpis dok je uključeno
      SETUP REPORTS -> Printing forms for Protocols (or for Reports).
    - UNITS ANALYSES: kontrolne tabele, sa svim aparatima jednim ispod drugog. Tabela se prvo
      pravi (Make Table), za period koji se tu bira, i ne menja se dok se ne napravi ponovo.
    - VKP REPORTS: spiskovi i zbirovi po firmi, objektu, kućištu, igri, ploči i grupi. Pre njih,
      i posle novih čitanja, izaberite tamo Create current and present data source.
    - račun jednog aparata štampa se iz samog računa

  Izveštaj se čuva kao PDF, ili štampa u fajl, pod imenom koje se završava na .pdf.

  Obrasci izveštaja su u folderu REPORT, podfolder ORIGINAL, i mogu se prilagoditi zahtevima
  korisnika: kopirajte obrazac u sam folder REPORT i menjajte tu kopiju.
  Protokol nosi naziv vaše firme iz "Marks the company". Na svaki papir dolazi logo izabran u
  meniju Company, i red koji upišete ispod <part> u takvoj kopiji fajla letterhead.part.


  SERVISNA KNJIŽICA APARATA I SERVISNA KARTICA APARATA

  Iz registar kartice aparata ulazi se direktno u njegovu servisnu knjižicu. Iz finansijske
  kartice ulazi se u registar karticu i odatle u servisnu knjižicu, ili odmah dugmetom
  SERVICE CARD. Svaki aparat ima svoju servisnu knjižicu sa proizvoljnim brojem upisa
  (servisnih kartica). Upis ima datum, opis i šifru posla koji je serviser obavio na aparatu,
  pa svaki servis ostaje zabeležen po datumu, opisu i/ili šifri.


  ŠIFRE I DOZVOLE ZA RAD SA PROGRAMOM

  Pre brisanja aparata, čitanja, firme ili objekta program traži unos KONTROLNE ŠIFRE. Ona
  još jednom upozorava da će podaci biti obrisani, pa se od brisanja započetog greškom može
  odustati. To je tajna lozinka, a ne šifra aparata. Postoji pet nivoa, i svi mogu da imaju
  istu lozinku. Određuje je onaj ko je prvi upitan, a kada postoje korisnici samo administrator.
  Kasnije se menja u meniju Options -> Password systems, gde se upisuju i korisnici.

  SPECIJALNA ŠIFRA
  ----------------
  Registar kartica je lična karta aparata. Šifra se traži za dodavanje i dupliranje aparata
  i za promenu njegove firme ili objekta. Ostala polja kartice može da menja svako ko radi u
  glavnom programu.
  Inkasanti i serviseri na terenu rade u svojim programima, sa paketom koji dobiju od firme.
  Tamo ne mogu da menjaju registar karticu: mogu samo da upisuju stanja brojača, da štampaju
  izveštaje i kartice i da pišu u servisnu knjižicu aparata. Novo čitanje tamo preuzima
  procente i obračunski mesec od prethodnog: mesec (PERIOD) treba ispraviti kada počne novi.


  FOTOGRAFIJE BROJAČA IN I OUT
  ============================
  Serviseri na terenu fotografišu brojače IN i OUT. Fotografija dokumentuje i potvrđuje
  čitanje koje je upisano u ACCOUNT karticu (račun) aparata.


  KAKO SE RADI SA FOTOGRAFIJAMA U PROGRAMU VODEVAD.EXE
  ====================================================
  1. Fotografije se iz fotoaparata, preko USB kabla, kopiraju u folder C:\FOTO. Na Linuxu je
     to SOLVAR/FOTO u vašem ličnom folderu. Ako ga nema, napravite ga.

  2. Fotografije se smanjuju na 800x600 piksela, najčešće ispod 200 KB: tako što se fotoaparat
     podesi na najmanje slike, ili naknadno, programom Galvina.exe iz foldera programa. Njegova
     pomoć (F1) opisuje svaki korak.

  3. Umesto imena iz fotoaparata, na primer DSCN0789.JPG, fotografija dobija novo ime: šifra
     aparata, minus, pa godina, mesec i dan čitanja.

       00123-20121107.JPG      aparat 00123, dana 7. novembra 2012.

     Ime se menja kao i svakom drugom fajlu, ili programom Galvina.exe.

  4. Kada se brojač nulira, kada se menja ploča i kada se aparat seli u drugi objekat, aparat
     se istog dana fotografiše dva puta:

       00123-20121107-1.JPG    staro stanje brojača
       00123-20121107-2.JPG    novo stanje brojača

     Galvina.exe prvoj daje ime bez broja, a drugoj -1.

  5. Smanjene i preimenovane fotografije program kopira u svoju bazu podataka kada izaberete
     UNIT SERVICING -> Download photos - preuzmi fotografije. Kada izveštaj pokaže da je
     sve u redu, obrišite ih iz foldera C:\FOTO: inače ona koju posle preimenujete stoji u
     računu dva puta, a preuzima ih i druga firma.

  6. Od tada se fotografija vidi u računu aparata: izaberite čitanje i pritisnite dugme FOTO.
     Ako za taj aparat i datum nema fotografije, program to saopštava.


  RAD PROGRAMA SA USB DRAJVA
  ==========================
  VODEVAD.EXE može da radi sa USB drajva. Ceo folder programa (na Windowsu obično KALDERIX na
  disku C:) kopira se na USB drajv, i VODEVAD.EXE se startuje u tom folderu. Prečica na korenu
  USB drajva (E:, F:) ili na disku C: ne radi čim drajv dobije drugo slovo.

  Kopija radi sa podacima koji su u njoj, a ne sa podacima originala. Podaci van foldera
  programa ostaju zajednički. Znak programa u donjem desnom uglu glavnog prozora pokazuje, kada
  se pritisne, sa kojim se podacima radi. Druga lokacija bira se u meniju Company -> Location
  Database.


  RTF DOKUMENTA
  =============
  Komandno dugme Editor [6], ili taster [F6], otvara dokument firme za poslovnu godinu.
  Program ga prvi put sam formira, kao RTF fajl u folderu TEKST te firme. Čita se i menja u
  programu za obradu teksta: na Windowsu je to WORDPAD.EXE, na Linuxu onaj koji otvara RTF.

  Dokument može da sadrži logo firme i druge slike. Program stavlja logo u novi dokument
  kada u folderu RTF, ispod foldera programa, postoji fajl LOGORTF.RTF. U tom fajlu sme da
  bude samo slika loga. Gledan u programu NOTEPAD.EXE, mora da se završava znacima }\par
  (poslednja zatvorena zagrada, koju upiše program za obradu teksta, briše se).

  08-07-2024)";

const QStringView englishChapters = uR"( B O O K  P R O G R A M
  PROGRAM FOR THE MANAGEMENT OF REGISTER OF ELECTRONIC APPARATUS FOR GAMES OF CHANCE


  REGISTRY UNIT

  UNITS are the gaming machine, its housing and its main board.
  A machine consists of a housing with a monitor, which has a mechanical counter built in,
  and a main board (the electronics), which has a digital counter. A special main board, the
  SERVER, is connected to several machines and controls them; it is mounted outside on one of
  the housings in the room. The program calls a machine a UNIT, and its venue an OBJECT.

  Every machine, housing, board and server has a REGISTER CARD (RK). All cards together are
  the register: UNIT ACCOUNTS -> Unit Registry. A card holds:

    - the code or inventory number of the unit, from 00001 to 99999
    - the group code:
        01 - APPARATUS
        02 - HOUSING
        03 - Motherboards
        04 - SERVER
    - the serial number of the housing (for a housing alone, and for the machine built in it)
    - the serial number of the main board (likewise)
    - the company and the venue where it works, and the other data that the business needs

  Reports 7.1 and 7.2 of the menu VKP REPORTS keep machines, housings and boards apart by the
  group code. The other reports ignore the group: a unit without readings has no amounts there.

  Only machines also have a FINANCIAL CARD (FKA), the ACCOUNT of the machine. It holds the
  counter readings from the day the machine is put into operation to the day it is taken out.
  Its first item is that first day with the states of the counters IN (input) and OUT (output).
  Every later reading of both counters is entered under the date on which it was made. From
  these the program computes the machine's GAIN or LOSS. IN adds up, from its initial state on,
  the points that go into the machine, OUT the points that go out of it. POINTS are dinars or
  tens of dinars, mostly dinars.

  The first account, step by step:

    1. Companies -> REGISTER COMPANIES: New asks for the number of a company, Edit opens its
       card. Enter the name there at once: when the company has venues, it cannot be changed.
       Objects leads to the venues, which are entered in the same way, with name and city.
    2. In the register press [Insert]. The program asks first for the CONTROL CODE (see below),
       then for the code of the machine. On its card ([Enter]) enter the name, and choose the
       venue with the button Changing data company and object. The company comes with it.
    3. In the register [Tab] opens the account. There [Insert] adds an item, [Enter] opens it.
       Into the first one enter the first day of work (line C) and the initial states of IN and
       OUT, then press line A and choose ZERO. Left as Play, the whole states count as profit.
       Collectors go on with the percentages that you enter there with the button COMMISSION.
    4. Add an item for every reading. Enter the date, and in the small field to its right the
       BILLING MONTH: the program does not fill it in, and without it the reading is missing
       from the month's report. Enter the counters as they stand, without a point between
       thousands, not differences. The button COMMISSION asks for two percentages: the tax,
       and the rent, which is taken from what the tax leaves.
    5. [Esc] closes the item and stores it. The next [Esc] closes the account.

  After a reading was corrected, inserted between others or deleted, press CALCULATION in the
  account, then [Esc]. Until then the reading that follows keeps its old gain.

  Example: initial states IN 10000 and OUT 6000, first reading IN 30000 and OUT 14000.
  The gain is (30000 - 10000) - (14000 - 6000) = 12000. A tax of 10 % is 1200,
  and a rent of 50 % is half of 10800, that is 5400.


  REPORTS

  Every report and every piece of information comes from the register cards and the accounts.
  Choose the period first: it stands below the picture of the main window; press it to change it.

    - UNITS IN COMPANY: the tree company > city > venue > machine. The button REPORT gives the
      report of the marked company, city or venue. It is a protocol to sign while
      SETUP REPORTS -> Printing forms for Protocols (or for Reports) is switched on.
    - UNITS ANALYSES: the control tables, with a row for each machine. A table is first made
      (Make Table), for a period chosen there, and stays as it is until it is made again.
    - VKP REPORTS: lists and sums by company, venue, cabinet, game, board and group. Before
      them, and after new readings, choose there Create current and present data source.
    - the account of one machine is printed from the account itself

  A report is saved as PDF, or printed into a file, under a name that ends in .pdf.

  The forms of the reports lie in the folder REPORT, subfolder ORIGINAL, and can be fitted to
  the user's needs: copy a form into the folder REPORT itself, and change that copy.
  A protocol names your firm as "Marks the company" does. Each paper shows the logo chosen in
  the menu Company, and a line that you write below <part> in such a copy of the file
  letterhead.part.


  SERVICE BOOK APPARATUS AND APPARATUS SERVICE CARD

  From the register card of a machine you go straight into its service book. From its account
  you go into the register card and from there into the service book, or at once with the
  button SERVICE CARD. Every machine has a service book of its own with any number of entries
  (service cards). Each has the date, the description and the code of the job that the servicer
  did on the machine, so that every job stays on record by date, description and/or code.


  PERMITS CODES (passwords) AND TO WORK WITH THE PROGRAM

  Before it deletes a machine, a reading, a company or a venue, the program asks for a CONTROL
  CODE. This warns once more that data will be deleted, and lets you give up a deletion that
  you began by accident. It is a secret password, not the code of a machine. There are five
  levels, which may all have the same password. Who is asked first sets it; once there are users,
  only an administrator. It is changed under Options -> Password systems, as are the users.

  SPECIAL CODE
  ------------
  The register card is the identity card of a machine. A code is asked for adding and
  duplicating a machine and for changing its company or venue. The other fields of the card can
  be changed by everybody who works in the main program.
  Collectors and servicers in the field work in programs of their own, on a package from the
  office. There they cannot change the register card: they can only enter counter states, print
  reports and cards, and write in the service book of a machine. A new reading there takes the
  percentages and the billing month from the one before: put the month (PERIOD) right when a
  new one begins.


  PHOTOS COUNTER IN AND OUT
  ============================
  Servicers in the field photograph the counters IN and OUT. The photo documents and confirms
  the reading that is written on the ACCOUNT card of the machine.


  HOW TO USE PHOTOS IN VODEVAD.EXE
  ================================
  1. Copy the photos from the camera, over the USB cable, into the folder C:\FOTO. On Linux it
     is SOLVAR/FOTO in your home folder. Make it if it is not there.

  2. Reduce the photos to 800x600 pixels, mostly less than 200 KB each: set the camera to its
     smallest pictures, or do it afterwards with Galvina.exe from the program folder. Its help
     (F1) tells every step.

  3. In place of the camera's name, such as DSCN0789.JPG, each photo gets a new one: the code of
     the machine, a minus, and the year, month and day of the reading.

       00123-20121107.JPG      machine 00123 on 7 November 2012

     Rename it like any other file, or with Galvina.exe.

  4. When a counter is set to zero, a board is replaced or a machine moves to another venue,
     the machine is photographed twice on one day:

       00123-20121107-1.JPG    old state of the counter
       00123-20121107-2.JPG    new state of the counter

     Galvina.exe names the first one without a number, and the second one -1.

  5. The program copies the reduced and renamed photos into its database when you choose
     UNIT SERVICING -> Download photos. Once the report shows that all is well, delete them
     from C:\FOTO: else one that you rename afterwards is in the account twice, and another
     firm takes them too.

  6. From then on the account of the machine shows the photo: choose the reading and press the
     button FOTO. When there is no photo for that machine and date, a message says so.


  WORK PROGRAM WITH USB Drive
  ===========================
  VODEVAD.EXE can run from a USB drive. Copy the whole program folder (on Windows usually
  KALDERIX on drive C:) to the USB drive, and start VODEVAD.EXE inside that folder. A shortcut
  on the root of the USB drive (E:, F:) or on drive C: fails once the drive gets another letter.

  The copy works on the data that lie in it, not on those of the original. Data outside the
  program folder stay common to both. Press the sign of the program in the lower right corner of
  the main window to see which data are in use. Another location is chosen under Company ->
  Location Database.)";

} // namespace program_book
