#include "apps/vodevad/main_window/texts.h"

namespace main_window {

const QStringView reportRules = uR"(The documentation is received from the database is used to control
the operations of the company and is made up of books, lists and
statistics. Documentation is produced by the application and the
project beneficiaries (the buyer). Here, an example of possible
documentation. Buyer must to create the form and content of their
documents on paper and that the document submitted developer.
Based on documents obtained by the developer the right program.

Dokumentacija koja se dobija iz baze podataka programa služi za
kontrolu poslovanja firme i sastoji se od knjiga, spiskova i statistike.
Dokumentacija se proizvodi prema zahtevu i prema projektu korisnika
(kupca). Ovde je dat primer moguće dokumentacije. Kupac mora da kreira
formu i sadržaj svojih dokumenata na papiru i da taj dokument dostavi
programeru. Na osnovu dobijenog dokumenta programer pravi program.
 
U ovom programu morate se držati sledećih pravila:
REGULATIONS: 
- Name Unit = Casing type - Casing serial - Software type
              Casing=Cabinet (kabinet), Software = Games (igre)
- Description Unit = Manufacturer name
- Group Unit = 01 (slot), 02 (roulette), 03 (black-jack)... 
- Casing description = Group description = slot, roulette, black-jack...
 )";

const QStringView madeOnRequest = uR"(The program is made at the request of the customer under a special contract
The program is made through basis of a given project by the customer
 
Program se pravi po zahtevu kupca po posebnom ugovoru
Program se pravi na osnovu datog projekta od strane kupca)";

} // namespace main_window
