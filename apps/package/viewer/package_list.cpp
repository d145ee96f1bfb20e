#include "apps/package/viewer/package_list.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/readings/reading.h"
#include "platform/boxes/boxes.h"
#include "platform/text/numbers.h"
#include "shared/database/fields.h"

namespace package {

using namespace database;
using namespace windows;
using tables::Row;

namespace {

template <int text, int ground>
Colours always(const Row&)
{
    return {text, ground};
}

constexpr int nn = 8; // characters of a counter or an amount; longer ones are written smaller

constexpr auto readingDate = always<darkRed, windowGround>;
constexpr auto unit = always<darkRed, white>;
constexpr auto registerData = always<blue, grey>;
constexpr auto electronic = always<readableText, darkRed>;
constexpr auto mechanical = always<readableText, darkGreen>;
constexpr auto calculation = always<readableText, paleGrey>;

Colours BBBOJA(const Row& row)
{
    return isCompanyRow(row) ? Colours{readableText, pink} : Colours{blue, white};
}

auto amount(qint64 (*hundredths)(const Row&))
{
    return [hundredths](const Row& row) { return text::numberText(hundredths(row), 2); };
}

QString wholeDays(const Row& row)
{
    return text::numberText(row.whole(DAYS_), 0, 5);
}

const Column<> allColumns[] = {
    {.header = u"PER", .value = field(MESEC_)},
    {.header = u"DATE", .value = field(DAT0_)},
    {.header = u"DATE", .value = field(DAT1_), .colour = readingDate},
    {.header = u"DAYS", .value = wholeDays},
    {.header = u"OBJECT NAME", .value = field(OBJEKAT_)},
    {.header = u"CITY OF OBJECT", .value = field(MESTO_)},
    {.header = u"COMPANY NAME", .value = field(FIRMA_)},
    {.header = u"CODE", .value = field(ROBS_), .colour = unit},
    {.header = u"UNIT NAME", .value = field(ROBN_), .colour = unit},
    {.header = u"DENOMIN", .value = field(DENOMIN_), .colour = registerData},
    {.header = u"MAX BET", .value = field(MAXBET_), .colour = registerData},
    {.header = u"DATE", .value = field(DAT1_), .colour = readingDate},
    {.header = u"(E) IN COUNTER", .value = field(ULAZ1_), .characters = nn, .colour = electronic},
    {.header = u"(E) OUT COUNTER", .value = field(IZLA1_), .characters = nn, .colour = electronic},
    {.header = u"(E) BET COUNTER", .value = field(ULAZ3_), .characters = nn, .colour = electronic},
    {.header = u"(E) WIN COUNTER", .value = field(IZLA3_), .characters = nn, .colour = electronic},
    {.header = u"(E) GAME COUNT", .value = field(GAME_), .characters = nn, .colour = electronic},
    {.header = u"(E) MIST.COUNT", .value = field(MISTERY_), .characters = nn, .colour = electronic},
    {.header = u"(E) MIST.NUMBER", .value = field(MIS_), .characters = nn, .colour = electronic},
    {.header = u"(M) IN COUNTER", .value = field(ULAZ2_), .characters = nn, .colour = mechanical},
    {.header = u"(M) OUT COUNTER", .value = field(IZLA2_), .characters = nn, .colour = mechanical},
    {.header = u"(M) BET COUNTER", .value = field(ULAZ4_), .characters = nn, .colour = mechanical},
    {.header = u"(M) WIN COUNTER", .value = field(IZLA4_), .characters = nn, .colour = mechanical},
    {.header = u"(M) GAME COUNT", .value = field(GAME1_), .characters = nn, .colour = mechanical},
    {.header = u"(M) MIST.COUNT", .value = field(MISTERY1_), .characters = nn, .colour = mechanical},
    {.header = u"(M) MIST.NUMBER", .value = field(MIS1_), .characters = nn, .colour = mechanical},
    {.header = u"ADRESS OF OBJECT", .value = field(ADRESA_)},
    {.header = u"COMPANY ID", .value = field(JMBR_)},
    {.header = u"MANUFACTURER", .value = field(ROBK_), .colour = registerData},
    {.header = u"ID UNIT", .value = field(IDBR_), .colour = registerData},
    {.header = u"M:E", .value = field(ODNOS_), .colour = registerData},
    {.header = u"CABINET TYPE", .value = field(TIP1_), .colour = registerData},
    {.header = u"CABINET SN", .value = field(SERBR1_), .colour = registerData},
    {.header = u"COMPUTER TYPE", .value = field(TIP2_), .colour = registerData},
    {.header = u"COMPUTER SN", .value = field(SERBR2_), .colour = registerData},
    {.header = u"SOFTWARE TYPE", .value = field(TIP3_), .colour = registerData},
    {.header = u"SOFTWARE SN", .value = field(SERBR3_), .colour = registerData},
    {.header = u"TAX  %   ", .value = field(PROC0_)},
    {.header = u"RENT %   ", .value = field(PROC1_)},
    {.header = u"Operation", .value = field(OPIS_), .characters = nn, .colour = calculation},
    {.header = u"Profit", .value = field(ZARA1_), .characters = nn, .colour = calculation},
    {.header = u"Tax %", .value = field(PROC0_), .colour = calculation},
    {.header = u"Tax amount", .value = field(PROV0_), .characters = nn, .colour = calculation},
    {.header = u"Profit-Tax", .value = amount(profitLessTax), .characters = nn, .colour = calculation},
    {.header = u"Rent %", .value = field(PROC1_), .colour = calculation},
    {.header = u"Rent amount", .value = field(PROV1_), .characters = nn, .colour = calculation},
    {.header = u"Profit-Tax-Rent", .value = amount(netProfit), .characters = nn, .colour = calculation},
};

constexpr QStringView helpText =
    u"COMPANY PACKAGE FOR RODUZUVE\r\n"
    "The program is used to periodically record the counter to units for calculating profit per unit.\r\n"
    "\r\n"
    "The list includes red items that are last recorded reading counters of all units.\r\n"
    "Choose one of the units (one red item) and click New date button.\r\n"
    "With the New date button automatically form a new item (white item) for the selected unit.\r\n"
    "With the Edit date button entered data obtained by reading the counters on the unit in new item.\r\n"
    "\r\n"
    "FIRMIN PAKET ZA ZUDUVEZEA\r\n"
    "Program služi za periodično evidentiranje stanja brojača na vodevadma zbog obračuna zarade po aparatu.\r\n"
    "\r\n"
    "Na spisku se nalaze crvene stavke koje predstavljaju zadnja registrovana čitanja brojača svih aparata.\r\n"
    "Izaberite jedan od aparata (jednu crvenu stavku) i pritisnite New date dugme.\r\n"
    "Sa dugmetom New date Automatski se formira nova stavka (bela stavka) za izabrani aparat.\r\n"
    "Sa dugmetom Edit date upisuju se podaci dobijeni čitanjem brojača na aparatu u novu stavku.\r\n";

} // namespace

std::vector<BrowseColumn> packageColumns(CompanyRows companyRows)
{
    std::vector<BrowseColumn> bound = columns(allColumns);
    if (companyRows == CompanyRows::Marked)
        bound.front().colour = BBBOJA;
    return bound;
}

QString countText(qint64 rows)
{
    return u" ( %1 ) "_s.arg(rows);
}

void HELP1()
{
    boxes::C__PROCITAJ(helpText.toString(), u"COMPANY PACKAGE FOR RODUZUVE"_s, {}, u"H"_s, u"B"_s);
}

} // namespace package
