#include "shared/machines/card_items.h"

#include "shared/accounts/reading/counters.h"

#include <algorithm>

namespace machines {

using namespace database;

namespace {

using enum Source;

constexpr CardItem items[] = {
    {u"1. Code Unit : Šifra aparata", Register, ROBS_},
    {u"2. Name Unit : Naziv aparata", Register, ROBN_},
    {u"3. Description Unit : Opis aparata", Register, ROBK_},
    {u"4. City of Object : Mesto objekta", Register, MESTO_},
    {u"5. Adress of Object : Adresa objekta", Register, ADRESA_},
    {u"6. Name of Object : Naziv objekta", Register, OBJEKAT_},
    {u"7. Name of Company : Naziv firme", Register, FIRMA_},
    {u"8. ID of Company : Matični broj firme", Register, JMBR_},
    {u"9. Group code : Šifra vrste aparata", Register, GRUP_},
    {u"10. CASING code : Kabinet Šifra", Register, SIFRA1_},
    {u"11. Casing serial nr : Kabinet Serijski br", Register, SERBR1_},
    {u"12. Casing type : Kabinet Tip", Register, TIP1_},
    {u"13. Casing description : Kabinet Opis", Register, OPIS1_},
    {u"14. COMPUTER code : Kompjuter šifra", Register, SIFRA2_},
    {u"15. Computer serial nr : Kompjuter Serijski br", Register, SERBR2_},
    {u"16. Computer type : Kompjuter Tip", Register, TIP2_},
    {u"17. Computer description : Kompjuter Opis", Register, OPIS2_},
    {u"18. SOFTWARE code : Softver Šifra", Register, SIFRA3_},
    {u"19. Software version : Softver Verzija", Register, SERBR3_},
    {u"20. Software type : Softver Tip", Register, TIP3_},
    {u"21. Software description : Softver Opis", Register, OPIS3_},
    {u"22. MONITOR code : Monitor Šifra", Register, SIFRA11_},
    {u"23. MONITOR serial nr : Monitor Serijski br", Register, SERBR11_},
    {u"24. MONITOR type : Monitor Tip", Register, TIP11_},
    {u"25. MONITOR code : Monitor Šifra", Register, SIFRA12_},
    {u"26. MONITOR serial nr : Monitor Serijski br", Register, SERBR12_},
    {u"27. MONITOR type : Monitor Tip", Register, TIP12_},
    {u"28. BILL ACCEPTOR code : šifra", Register, SIFRA13_},
    {u"29. BILL ACCEPTOR serial nr : serijski br", Register, SERBR13_},
    {u"30. BILL ACCEPTOR type : Tip", Register, TIP13_},
    {u"31. TICKET PRINTER code : šifra", Register, SIFRA14_},
    {u"32. TICKET PRINTER serial nr : serijski br", Register, SERBR14_},
    {u"33. TICKET PRINTER type : Tip", Register, TIP14_},
    {u"34. HOPPER code : šifra", Register, SIFRA15_},
    {u"35. HOPPER serial nr : serijski br", Register, SERBR15_},
    {u"36. HOPPER type : Tip", Register, TIP15_},
    {u"37. CARD READERS code : šifra", Register, SIFRA16_},
    {u"38. CARD READERS serial nr : serijski br", Register, SERBR16_},
    {u"39. CARD READERS : Tip", Register, TIP16_},
    {u"40a. Denomination : Denominacija ", Counters, DENOMIN_, u" Denomination for unit ; Denominacija za aparat "},
    {u"40b. Max Bet : Maksimalni ulog ", Counters, MAXBET_, u" Maximum bet for unit ; Maksimalni ulog za aparat "},
    {u"40. Clear Memory date : Brisanje memorije na Datum ", Counters, CMDATE_,
     u" Datum postavljanja na nulu elektronskih brojača ; (Nuliranje) Datum stavljanja aparata u istoriju. "},
    {u"41. Clear Memory note : Brisanje memorije beleška", Counters, CMNOTE_,
     u" Beleška i opis razloga za postavljanje ; elektronskih brojača na nulu (Nuliranje) "},
    {u"42. Fiscal seal m.counter : Fiskalna plomba datum", Counters, PLOMBAF_,
     u" Fiscal seal the mechanical counter ; Fiskalna plomba na mehaničkim brojačima "},
    {u"43. Service seal m.e.device : Servisna plomba datum", Counters, PLOMBAS_,
     u" Service seal the mechanical and electronic device ; servisna plomba na mehaničkom i elektronskom uređaju "},
    {u"44. Software seal : Softverska plomba datum", Counters, PLOMBAP_,
     u" Seal the program memory - Software seal, seal the game ; Plomba na programskoj memoriji - softverska plomba "},
    {u"45. Fiscal ID number : Fiskalni ID broj aparata ", Counters, IDBR_,
     u" Fiscal ID number of machines issued by Tax Administration ; "
     "Fiskalni ID broj aparata - Fiskalni ID broj izdaje poreska uprava "},
    {u"46. IN e.counter : Ulaz e.brojač", Counters, ULAZ1_, u" IN electronic counter ; Ulaz elektronski brojač "},
    {u"47. OUT e.counter : Izlaz e.brojač", Counters, IZLA1_, u" OUT electronic counter ; Izlaz elektronski brojač "},
    {u"48. IN m.counter : Ulaz m.brojač", Counters, ULAZ2_, u" IN mechanic counter ; Ulaz mehanički brojač "},
    {u"49. OUT m.counter : Izlaz m.brojač", Counters, IZLA2_, u" OUT mechanic counter ; Izlaz mehanički brojač "},
    {u"50. BET e.counter : BET e.brojač", Counters, ULAZ3_, u" BET electronic counter ; BET elektronski brojač "},
    {u"51. WIN e.counter : WIN e.brojač", Counters, IZLA3_, u" WIN electronic counter ; WIN elektronski brojač "},
    {u"52. BET m.counter : BET m.brojač", Counters, ULAZ4_, u" BET mechanic counter ; BET mehanički brojač "},
    {u"53. WIN m.counter : WIN m.brojač", Counters, IZLA4_, u" WIN mechanic counter ; WIN mechanic brojač "},
    {u"54. Game counter : Brojač igri", Counters, GAME_, u" Game counter ; Igre - brojač "},
    {u"55. Mistery counter: Brojač misterija", Counters, MISTERY_,
     u" Mistery counter (bonus counter) ; Brojač misterija (brojač bonusa) "},
    {u"56. Relationship m-e : Odnos m-e", Counters, ODNOS_,
     u" Relationship mechanichal and electronical counter ; Odnos između mehaničkog i elektronskog brojača "},
    {u"57. Code of stock : Šifra magacina", Stock, MAGS_},
    {u"58. Name of stock : Naziv magacina", Stock, MAGN_},
    {u"59. Status of the Unit : Stanje aparata", Stock, STANJE_},
    {u"60. Date of purchase : Datum nabavke ", Stock, DATNAB_},
    {u"61. Write-of date : Datum otpisa", Stock, DATOTP_},
    {u"62. Unit of issue : jedinica mere", Stock, MERA_},
    {u"63. Quantities of stock : zalihe", Stock, ZALI_},
    {u"64. Price per Unit : cena po jedinici mere", Stock, CENA_},
    {u"65. Date changes : Datum promene", Stock, DAT0_},
};
static_assert(accounts::holdsEachPair(items, &CardItem::field,
                                      {&accounts::CounterPair::in, &accounts::CounterPair::out}));

} // namespace

std::span<const CardItem> cardItems()
{
    return items;
}

const CardItem& cardItem(tables::Field field)
{
    const auto has = [&](const CardItem& item) { return qstrcmp(item.field.name, field.name) == 0; };
    const auto* item = std::ranges::find_if(items, has);
    Q_ASSERT_X(item != std::end(items), "cardItem", field.name);
    return *item;
}

} // namespace machines
