#include "shared/cards/card_items.h"

#include <algorithm>

namespace cards {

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
    {u"40a. Denomination : Denominacija ", Counters, DENOMIN_},
    {u"40b. Max Bet : Maksimalni ulog ", Counters, MAXBET_},
    {u"40. Clear Memory date : Brisanje memorije na Datum ", Counters, CMDATE_},
    {u"41. Clear Memory note : Brisanje memorije beleška", Counters, CMNOTE_},
    {u"42. Fiscal seal m.counter : Fiskalna plomba datum", Counters, PLOMBAF_},
    {u"43. Service seal m.e.device : Servisna plomba datum", Counters, PLOMBAS_},
    {u"44. Software seal : Softverska plomba datum", Counters, PLOMBAP_},
    {u"45. Fiscal ID number : Fiskalni ID broj aparata ", Counters, IDBR_},
    {u"46. IN e.counter : Ulaz e.brojač", Counters, ULAZ1_},
    {u"47. OUT e.counter : Izlaz e.brojač", Counters, IZLA1_},
    {u"48. IN m.counter : Ulaz m.brojač", Counters, ULAZ2_},
    {u"49. OUT m.counter : Izlaz m.brojač", Counters, IZLA2_},
    {u"50. BET e.counter : BET e.brojač", Counters, ULAZ3_},
    {u"51. WIN e.counter : WIN e.brojač", Counters, IZLA3_},
    {u"52. BET m.counter : BET m.brojač", Counters, ULAZ4_},
    {u"53. WIN m.counter : WIN m.brojač", Counters, IZLA4_},
    {u"54. Game counter : Brojač igri", Counters, GAME_},
    {u"55. Mistery counter: Brojač misterija", Counters, MISTERY_},
    {u"56. Relationship m-e : Odnos m-e", Counters, ODNOS_},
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

} // namespace

std::span<const CardItem> cardItems()
{
    return items;
}

QStringView itemName(tables::Field field)
{
    const auto* item = std::ranges::find_if(items, [&](const CardItem& of) { return qstrcmp(of.field.name, field.name) == 0; });
    return item == std::end(items) ? QStringView() : item->name;
}

} // namespace cards
