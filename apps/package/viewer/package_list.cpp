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

// As wide as its header and its numbers need, not as the 20 places of the field.
auto figure(Field field)
{
    return [field](const Row& row) { return row.shown(field); };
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
    {.header = u"PER", .value = field(MESEC_), .stays = true},
    {.header = u"DATE", .value = field(DAT0_)},
    {.header = u"DATE", .value = field(DAT1_), .colour = readingDate},
    {.header = u"DAYS", .value = wholeDays},
    {.header = u"OBJECT NAME", .value = field(OBJEKAT_)},
    {.header = u"CITY OF OBJECT", .value = field(MESTO_)},
    {.header = u"COMPANY NAME", .value = field(FIRMA_), .characters = 16}, // a long one would hide OUT
    {.header = u"CODE", .value = field(ROBS_), .colour = unit, .stays = true},
    {.header = u"UNIT NAME", .value = field(ROBN_), .colour = unit},
    {.header = u"DENOMIN", .value = field(DENOMIN_), .colour = registerData},
    {.header = u"MAX BET", .value = field(MAXBET_), .colour = registerData},
    {.header = u"DATE", .value = field(DAT1_), .colour = readingDate},
    {.header = u"(E) IN COUNTER", .value = figure(ULAZ1_), .colour = electronic},
    {.header = u"(E) OUT COUNTER", .value = figure(IZLA1_), .colour = electronic},
    {.header = u"(E) BET COUNTER", .value = figure(ULAZ3_), .colour = electronic},
    {.header = u"(E) WIN COUNTER", .value = figure(IZLA3_), .colour = electronic},
    {.header = u"(E) GAME COUNT", .value = figure(GAME_), .colour = electronic},
    {.header = u"(E) MIST.COUNT", .value = figure(MISTERY_), .colour = electronic},
    {.header = u"(E) MIST.NUMBER", .value = figure(MIS_), .colour = electronic},
    {.header = u"(M) IN COUNTER", .value = figure(ULAZ2_), .colour = mechanical},
    {.header = u"(M) OUT COUNTER", .value = figure(IZLA2_), .colour = mechanical},
    {.header = u"(M) BET COUNTER", .value = figure(ULAZ4_), .colour = mechanical},
    {.header = u"(M) WIN COUNTER", .value = figure(IZLA4_), .colour = mechanical},
    {.header = u"(M) GAME COUNT", .value = figure(GAME1_), .colour = mechanical},
    {.header = u"(M) MIST.COUNT", .value = figure(MISTERY1_), .colour = mechanical},
    {.header = u"(M) MIST.NUMBER", .value = figure(MIS1_), .colour = mechanical},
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
    {.header = u"Operation", .value = field(OPIS_), .colour = calculation},
    {.header = u"Profit", .value = figure(ZARA1_), .colour = calculation},
    {.header = u"Tax %", .value = field(PROC0_), .colour = calculation},
    {.header = u"Tax amount", .value = figure(PROV0_), .colour = calculation},
    {.header = u"Profit-Tax", .value = amount(profitLessTax), .colour = calculation},
    {.header = u"Rent %", .value = field(PROC1_), .colour = calculation},
    {.header = u"Rent amount", .value = figure(PROV1_), .colour = calculation},
    {.header = u"Profit-Tax-Rent", .value = amount(netProfit), .colour = calculation},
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
