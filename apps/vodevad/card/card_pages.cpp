#include "apps/vodevad/card/card_pages.h"

#include "shared/accounts/reading/counters.h"

namespace card {

using namespace database;
using enum machines::Source;
using accounts::CounterPair;

using namespace windows;

namespace {

constexpr CardField code{ROBS_, u"1. Code Unit", u"1. Šifra aparata", {.shownOnly = true, .font = "14.Verdana Bold"}};

constexpr CardField identityFields[] = {
    code,
    {ROBN_, u"2. Name Unit", u"2. Naziv aparata"},
    {ROBK_, u"3. Description Unit", u"3. Opis aparata"},
    {MESTO_, u"4. City of Object", u"4. Mesto objekta", {.shownOnly = true}},
    {ADRESA_, u"5. Adress of Object", u"5. Adresa objekta", {.shownOnly = true}},
    {OBJEKAT_, u"6. Name of Object", u"6. Naziv objekta", {.shownOnly = true}},
    {FIRMA_, u"7. Name of Company", u"7. Naziv firme", {.shownOnly = true}},
    {JMBR_, u"8. ID of Company", u"8. Matični broj firme", {.shownOnly = true}},
    {GRUP_, u"9. Group code", u"9. Šifra vrste aparata", {.width = 13.8}},
};

constexpr CardField componentFields[] = {
    code,
    {SIFRA1_, u"10. CASING code", u"10. Kabinet Šifra"},
    {SERBR1_, u"11. Casing serial number", u"11. Kabinet Serijski br"},
    {TIP1_, u"12. Casing type", u"12. Kabinet Tip"},
    {OPIS1_, u"13. Casing description", u"13. Kabinet Opis"},
    {SIFRA2_, u"14. COMPUTER code", u"14. Kompjuter šifra"},
    {SERBR2_, u"15. Computer serial number", u"15. Kompjuter Serijski br"},
    {TIP2_, u"16. Computer type", u"16. Kompjuter Tip"},
    {OPIS2_, u"17. Computer description", u"17. Kompjuter Opis"},
    {SIFRA3_, u"18. SOFTWARE code", u"18. Softver Šifra"},
    {SERBR3_, u"19. Software version", u"19. Softver Verzija"},
    {TIP3_, u"20. Software type", u"20. Softver Tip"},
    {OPIS3_, u"21. Software description", u"21. Softver Opis"},
};

constexpr CardField monitorFields[] = {
    code,
    {SIFRA11_, u"22. MONITOR code", u"22. Monitor Šifra", {.gap = 1}},
    {SERBR11_, u"23. MONITOR serial", u"23. Monitor Serija"},
    {TIP11_, u"24. MONITOR type", u"24. Monitor Tip"},
    {SIFRA12_, u"25. MONITOR code", u"25. Monitor Šifra", {.gap = 1}},
    {SERBR12_, u"26. MONITOR serial", u"26. Monitor Serija"},
    {TIP12_, u"27. MONITOR type", u"27. Monitor Tip"},
};

constexpr CardField deviceFields[] = {
    code,
    {SIFRA13_, u"28. BILL ACCEPTOR code", u"28. ACCEPTOR šifra"},
    {SERBR13_, u"29. BILL ACCEPTOR serial", u"29. ACCEPTOR serija"},
    {TIP13_, u"30. BILL ACCEPTOR type", u"30. ACCEPTOR Tip"},
    {SIFRA14_, u"31. TICKET PRINTER code", u"31. PRINTER šifra"},
    {SERBR14_, u"32. TICKET PRINTER serial", u"32. PRINTER serija"},
    {TIP14_, u"33. TICKET PRINTER type", u"33. PRINTER Tip"},
    {SIFRA15_, u"34. HOPPER code", u"34. HOPPER šifra"},
    {SERBR15_, u"35. HOPPER serial", u"35. HOPPER serija"},
    {TIP15_, u"36. HOPPER type", u"36. HOPPER Tip"},
    {SIFRA16_, u"37. CARD READERS code", u"37. CARD READERS šifra"},
    {SERBR16_, u"38. CARD READERS serial", u"38. CARD READERS serija"},
    {TIP16_, u"39. CARD READERS Type", u"39. CARD READERS Tip"},
};

constexpr CardField sealFields[] = {
    code,
    {DENOMIN_, u"40a. Denomination", u"40a. Denominacija", {.gap = 1}},
    {MAXBET_, u"40b. Max Bet", u"40b. Max Bet - max.ulog"},
    {CMDATE_, u"40. Clear Memory date", u"40. Brisanje memorije Datum"},
    {CMNOTE_, u"41. Clear Memory note", u"41. Brisanje memorije Note"},
    {PLOMBAF_, u"42. Fiscal seal mechanichal;    device counter date", u"42. Fiskalna plomba datum", {.gap = 1}},
    {PLOMBAS_, u"43. Service seal mechanichal;    and electronic device date", u"43. Servisna plomba datum"},
    {PLOMBAP_, u"44. Software seal date", u"44. Softverska plomba datum"},
    {IDBR_, u"45. Fiscal ID number aparat", u"45. Fiskalni ID broj aparata", {.gap = 1}},
};

constexpr CardField counterFields[] = {
    code,
    {ULAZ1_, u"46. IN e.counter", u"46. Ulaz e.brojač", {.gap = 0.5}},
    {IZLA1_, u"47. OUT e.counter", u"47. Izlaz e.brojač"},
    {ULAZ2_, u"48. IN m.counter", u"48. Ulaz m.brojač"},
    {IZLA2_, u"49. OUT m.counter", u"49. Izlaz m.brojač"},
    {ULAZ3_, u"50. BET e.counter", u"50. BET e.brojač"},
    {IZLA3_, u"51. WIN e.counter", u"51. WIN e.brojač"},
    {ULAZ4_, u"52. BET m.counter", u"52. BET m.brojač"},
    {IZLA4_, u"53. WIN m.counter", u"53. WIN m.brojač"},
    {GAME_, u"54. Game counter", u"54. Brojač igri", {.gap = 0.5}},
    {MISTERY_, u"55. Mistery counter", u"55. Brojač misterija"},
    {ODNOS_, u"56. Relationship m-e", u"56. Odnos m-e", {.gap = 0.5, .colour = pink, .font = "14.Verdana Bold"}},
};
static_assert(accounts::holdsEachPair(counterFields, &CardField::field, {&CounterPair::in, &CounterPair::out}));

constexpr CardField stockFields[] = {
    code,
    {MAGS_, u"57. Code of stock", u"57. Šifra magacina"},
    {MAGN_, u"58. Name of stock", u"58. Naziv magacina"},
    {STANJE_, u"59. Status of the Unit", u"59. Stanje aparata", {.gap = 0.5}},
    {DATNAB_, u"60. Date of purchasee", u"60. Datum nabavke"},
    {DATOTP_, u"61. Write-of date", u"61. Datum otpisa"},
    {MERA_, u"62. Unit of issue", u"62. jedinica mere", {.gap = 0.5}},
    {ZALI_, u"63. Quantities of stock", u"63. zalihe"},
    {CENA_, u"64. Price per Unit", u"64. cena po jedinici mere"},
    {DAT0_, u"65. Date changes", u"65. Datum promene", {.gap = 0.5}},
};

// The card of the account shows each group in a colour of its own.
constexpr const char* bold = "8.Helv Bold";

constexpr CardField viewedIdentity[] = {
    {ROBS_, {.shownOnly = true, .colour = pink, .font = bold}},
    {ROBN_, {.shownOnly = true}},
    {ROBK_, {.shownOnly = true}},
    {MESTO_, {.shownOnly = true}},
    {ADRESA_, {.shownOnly = true}},
    {OBJEKAT_, {.shownOnly = true}},
    {FIRMA_, {.shownOnly = true}},
    {JMBR_, {.shownOnly = true, .colour = pink, .font = bold}},
    {GRUP_, {.shownOnly = true}},
    {SIFRA1_, {.gap = 1, .colour = darkGreen}},
    {SERBR1_, {.colour = darkGreen}},
    {TIP1_, {.colour = darkGreen}},
    {OPIS1_, {.colour = darkGreen}},
    {SIFRA2_, {.gap = 1, .colour = brown}},
    {SERBR2_, {.colour = brown}},
    {TIP2_, {.colour = brown}},
    {OPIS2_, {.colour = brown}},
    {SIFRA3_, {.gap = 1, .colour = darkRed}},
    {SERBR3_, {.colour = darkRed}},
    {TIP3_, {.colour = darkRed}},
    {OPIS3_, {.colour = darkRed}},
};

constexpr CardField viewedDevices[] = {
    {SIFRA11_, {.colour = darkGreen}},
    {SERBR11_, {.colour = darkGreen}},
    {TIP11_, {.colour = darkGreen}},
    {SIFRA12_, {.gap = 1, .colour = darkGreen}},
    {SERBR12_, {.colour = darkGreen}},
    {TIP12_, {.colour = darkGreen}},
    {SIFRA13_, {.gap = 1, .colour = darkBlue, .font = bold}},
    {SERBR13_, {.colour = darkBlue, .font = bold}},
    {TIP13_, {.colour = darkBlue, .font = bold}},
    {SIFRA14_, {.gap = 1, .colour = green, .font = bold}},
    {SERBR14_, {.colour = green, .font = bold}},
    {TIP14_, {.colour = green, .font = bold}},
    {SIFRA15_, {.gap = 1, .colour = darkBlue, .font = bold}},
    {SERBR15_, {.colour = darkBlue, .font = bold}},
    {TIP15_, {.colour = darkBlue, .font = bold}},
    {SIFRA16_, {.gap = 1, .colour = green, .font = bold}},
    {SERBR16_, {.colour = green, .font = bold}},
    {TIP16_, {.colour = green, .font = bold}},
};

constexpr CardField viewedCounters[] = {
    {DENOMIN_, {.colour = green}},
    {MAXBET_, {.colour = green}},
    {CMDATE_, {.colour = green}},
    {CMNOTE_, {.colour = green}},
    {PLOMBAF_, {.colour = darkGreen}},
    {PLOMBAS_, {.colour = darkBlue}},
    {PLOMBAP_, {.colour = darkRed}},
    {IDBR_, {.colour = brown}},
    {ULAZ1_, {.gap = 1, .colour = darkRed}},
    {IZLA1_, {.colour = darkRed}},
    {ULAZ2_, {.colour = brown}},
    {IZLA2_, {.colour = brown}},
    {ULAZ3_, {.gap = 1, .colour = darkRed}},
    {IZLA3_, {.colour = darkRed}},
    {ULAZ4_, {.colour = brown}},
    {IZLA4_, {.colour = brown}},
    {GAME_, {.gap = 1, .colour = darkGreen}},
    {MISTERY_, {.colour = darkBlue}},
    {ODNOS_, {.gap = 1, .colour = green}},
};
static_assert(accounts::holdsEachPair(viewedCounters, &CardField::field, {&CounterPair::in, &CounterPair::out}));

} // namespace

const CardPage identity{.title = u"Unit, Apparatus ", .source = Register, .fields = identityFields, .firstRow = 13.4};
const CardPage RK_COMPONENTS{
    .title = u"C O M P O N E N T S | ", .source = Register, .fields = componentFields, .firstRow = 10.4};
const CardPage RK_MONITORS{
    .title = u"M O N I T O R S | ", .source = Register, .fields = monitorFields, .firstRow = 13.4};
const CardPage RK_DEVICES{.title = u"D E V I C E S | ", .source = Register, .fields = deviceFields, .firstRow = 10.4};
const CardPage RK_EXTRAS{.title = u"E X T R A S | ",
                         .source = Counters,
                         .fields = sealFields,
                         .firstRow = 13.4,
                         .busy = u"Stop in network - APC Register Card Seals",
                         .busyHistory = u"Stop in network - HISTORY: APCI Register Card Seals"};
const CardPage RK_COUNTERS{.title = u"C O U N T E R S | ",
                           .source = Counters,
                           .fields = counterFields,
                           .firstRow = 10.4,
                           .busy = u"Stop in network - APC Register Card Counters",
                           .busyHistory = u"Stop in network - HISTORY: APCI Register Card Counters"};
const CardPage RK_STOCK{.title = u"S T O C K S | ",
                        .source = Stock,
                        .fields = stockFields,
                        .firstRow = 13.4,
                        .busy = u"Stop in network - APR Registar Kartica Stock",
                        .busyHistory = u"Stop in network - HISTORY: APRI Registar Kartica Stock"};

const CardPage REGISTER_CARD11{.title = u"COMPONENTS - KOMPONENTE",
                               .source = Register,
                               .fields = viewedIdentity,
                               .firstRow = 1,
                               .changedElsewhere = u" Changes is only possible from the Unit registry ; "
                                                   "Izmena je moguća samo iz registra aparata "};
const CardPage REGISTER_CARD12{
    .title = u"DEVICES - UREĐAJI", .source = Register, .fields = viewedDevices, .firstRow = 1};
const CardPage REGISTER_CARD13{.title = u"COUNTERS - BROJACI",
                               .source = Counters,
                               .fields = viewedCounters,
                               .firstRow = 1,
                               .busy = u"Stop network - APC Register Card Seals",
                               .busyHistory = u"Stop network - HISTORY: APCI Register Card Seals",
                               .locked = u"Stop network"};

} // namespace card
