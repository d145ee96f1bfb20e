#include "apps/vodevad/maintenance/texts.h"

#include "platform/text/literals.h"

namespace maintenance {

const QStringView structureWarning = u"Change of structure database:;"
                                     u" ;"
                                     u"The database program will be changed from the old format to the new format;"
                                     u"to be able to operate the new version of the program, which requires a new;"
                                     u"database format.;"
                                     u" ;"
                                     u"This has to be done as first operation in new version of program as follows:;"
                                     u"- Always after the change of the old version to the new version.;"
                                     u" ;"
                                     u"In course of performing this operation program may not be used in network;"
                                     u"---------- ;"
                                     u"Baza podataka programa biće promenjena iz starog formata u novi format;"
                                     u"kako bi mogla da funkcioniše nova verzija programa koja zahteva i novi;"
                                     u"format baze podataka.;"
                                     u" ;"
                                     u"Ovo se mora uraditi kao prva operacija u novoj verziji programa i to:;"
                                     u"- uvek posle promene stare verzije programa u novu verziju programa.;"
                                     u" ;"
                                     u"U toku izvođenja ove operacije program se ne sme koristiti u mreži! ;";

namespace {

const QStringView companyNumberRules = uR"(
MATIČNI BROJ I NAZIV FIRME I NAZIV OBJEKTA (SALE)

sva statistika brojača i prihoda po firmama i objektima - salama u firmi
zasniva se na ispravno upisanim brojevima firmi - matičnim brojevima firmi.
Jedna ista firma upisuje se uz svaki aparat koji u njoj radi, uvek sa:

IDENTIČNIM MATIČNIM BROJEM FIRME
IDENTIČNIM NAZIVOM FIRME
IDENTIČNIM NAZIVOM OBJEKTA

Ako jedan isti naziv firme ima uz sebe upisane različite matične brojeve,
)";

} // namespace

QString companyNumberCheckText()
{
    return companyNumberRules.toString()
           + uR"(ili ako su uz jedan isti matični broj firme upisivani različiti nazivi firme,
PODACI SU NEISPRAVNI i statistika neće biti tačna.

Ovaj program vrši proveru ispravnosti matičnih brojeva i naziva firmi i
prijavljuje njihovu ispravnost ili neispravnost.

)"_s;
}

QString companyNumberRepairText()
{
    return companyNumberRules.toString() + uR"(ili ako su uz jedan isti matični broj firme upisivani različiti nazivi
firme, PODACI SU NEISPRAVNI i statistika neće biti tačna.

Ovaj program vrši korekciju (kompletnu izmenu) matičnih brojeva firme
u radnom registru aparata i radnim računima aparata i u history registru
aparata i history računima aparata vezujući se za upisane nazive firmi
na kartici svakog aparata. Ako ovi nazivi nisu upisivani tako da je jedna
firma uvek i svuda upisivana sa identičnim nazivom ovaj program će svaki
drugačiji upis tretirati kao novu firmu.

)"_s;
}

} // namespace maintenance
