#include "apps/vodevad/account_window/account_columns.h"

#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/counters.h"
#include "shared/database/fields.h"

namespace account_window {

using namespace database;
using tables::Row;
using windows::Colours;
using windows::field;

namespace {

constexpr const char* bold = "10.Verdana Bold";

// Every counter pair has the same five columns, and the same hints on them.
constexpr QStringView entryDate = u" Entry points to date ; Ulaz bodova na datum ";
constexpr QStringView entryPeriod = u" Entry points for period: date minus previous date ;"
                                    " Ulaz bodova za period: datum minus prethodni datum ";
constexpr QStringView exitDate = u" Exit points to date ; Izlaz bodova na datum ";
constexpr QStringView exitPeriod = u" Exit points for period: date minus previous date ;"
                                   " Izlaz bodova za period: datum minus prethodni datum ";
constexpr QStringView profitPeriod = u" PROFIT between two dates: from previous date to date ;"
                                     " ZARADA između dva datuma: od prethodnog datuma do ovog datuma ";

template <int text, int ground>
Colours pair(const Row&, const AccountContext&)
{
    return {text, ground};
}
constexpr auto bboja1 = pair<windows::blue, windows::cyan>;         // IN and OUT at the reading
constexpr auto bboja3 = pair<windows::blue, windows::grey>;         // BET and WIN at the reading
constexpr auto braon = pair<windows::readableText, windows::brown>; // since the reading before
constexpr auto onDarkRed = pair<windows::readableText, windows::darkRed>;
constexpr auto onYellow = pair<windows::blue, windows::yellow>;
constexpr auto inPink = pair<windows::pink, windows::windowGround>;

Colours BOJA_NESLAGANJE_EM(const Row& item, const AccountContext& account)
{
    const bool agree = accounts::ME_ODNOS(account.odnos, item.hundredths(ZARA2_), item.hundredths(ZARA1_));
    return {agree ? windows::blue : windows::pink, windows::windowGround};
}

Colours BOJA_GUBITAK_PROFITA(const Row& item, const AccountContext&)
{
    return item.hundredths(ZARA1_) < 0 ? Colours{windows::readableText, windows::pink}
                                       : Colours{windows::blue, windows::windowGround};
}

template <int text, int ground>
auto dated(Field date)
{
    return [date](const Row& item, const AccountContext&) {
        return item.date(date).isNull() ? Colours{windows::blue, windows::windowGround} : Colours{text, ground};
    };
}

QString photoMark(const Row& item, const AccountContext&)
{
    return item.text(ZNAK_) == u'F' ? u"5001"_s : u"5002"_s;
}

QString profitAfterCommission1(const Row& item, const AccountContext&)
{
    return text::numberText(item.hundredths(ZARA1_) - item.hundredths(PROV0_), 2);
}

const windows::Column<AccountContext> table[] = {
    {.header = u"F;O;T;O",
     .tooltip = u" PHOTOS COUNTERS ; FOTOGRAFIJA BROJAČA ",
     .characters = 3,
     .picture = photoMark},
    {.header = u"Type;Opis;    ;    ",
     .tooltip = u" Description of the operation ; INIT, GAME, PLAY, CMC, TEST ;"
                "                                                            ;"
                " Color Red:                                                 ;"
                " counters Electronic and Mechanic disagree                  ;"
                " brojači Elektronski i Mehanicki nisu identični              ",
     .value = [](const Row& item, const AccountContext&) { return item.text(OPIS_).left(4); },
     .colour = BOJA_NESLAGANJE_EM},
    {.header = u"ID Number;Firm;Matični;br.firme",
     .tooltip = u" Firm ID number ; Matični broj firme ",
     .value = field(VEZA_)},
    {.header = u"Time ;read ;Vreme;čitanja",
     .tooltip = u" Time when the read counters  ; Vreme kada su čitani brojači ; for example: 11:61 ;"
                " 11 = Hour, 61 = code counters reader ; Color Red:                   ;"
                " Has lost profits - gubitak profita ",
     .value = field(SAT1_),
     .colour = BOJA_GUBITAK_PROFITA},
    {.header = u"DATE OF   ;READING;COUNTER; ",
     .tooltip = u" DATE OF READING COUNTER ; DATUM ČITANJA BROJAČA ",
     .value = field(DAT1_)},
    {.header = u"BILL;FOR;PER;IOD", .tooltip = u" BILLING PERIOD ; OBRAČUNSKI PERIOD ", .value = field(MESEC_)},
    {.header = u"DAYS;FOR;PER;IOD",
     .tooltip = u" DAYS IN BILLING PERIOD ; DANI U OBRAČUNSKOM PERIODU ",
     .value = field(DAYS_)},
    {.header = u"PREVIOUS;DATE OF;READING;COUNTER; ",
     .tooltip = u" PREVIOUS DATE OF READING COUNTER ; PRETHODNI DATUM ČITANJA BROJAČA ",
     .value = field(DAT0_)},

    {.header = u"ELECTRONIC;IN-OUT;COUNTERS;  "},
    {.header = u"IN for date;Elektronic count;date;1", .tooltip = entryDate, .value = field(ULAZ1_), .colour = bboja1},
    {.header = u"IN for period;Elektronic count;date - pr.date;2",
     .tooltip = entryPeriod,
     .value = field(ULAZ1d_),
     .colour = braon},
    {.header = u"OUT for date;Elektronic count;date;3", .tooltip = exitDate, .value = field(IZLA1_), .colour = bboja1},
    {.header = u"OUT for period;Elektronic count;date - pr.date;4",
     .tooltip = exitPeriod,
     .value = field(IZLA1d_),
     .colour = braon},
    {.header = u"PROFIT for period;Elektronic count;pr.date to date;5 = 2 - 4",
     .tooltip = profitPeriod,
     .value = field(ZARA1_),
     .characters = 10,
     .font = bold,
     .colour = onDarkRed},
    {.header = u"OUT:IN;%;;5a=4:2",
     .tooltip = u" OUT:IN percentage ; OUT:IN procenat ",
     .value = field(PROCX_),
     .colour = inPink},

    {.header = u"COMMISSION;IN-OUT;COUNTERS;  "},
    {.header = u"COMMIS;SION 1;  %   ;6",
     .tooltip = u" Percentage for commission (1); Procenat za proviziju (1) ",
     .value = field(PROC0_),
     .colour = inPink},
    {.header = u"COMMISSION 1   ;for period;AMOUNT;7 = 5 x 6",
     .tooltip = u" The amount of commission (1) for state ; Iznos provizije (1) za državu ",
     .value = field(PROV0_),
     .colour = inPink},
    {.header = u"PROFIT for    ;commission (2);AMOUNT;5a = 5 - 7",
     .tooltip = u" Profit - amount commission (1) for state ; Zarada - Iznos provizije (1) za državu ",
     .value = profitAfterCommission1,
     .colour = inPink},
    {.header = u"COMMIS;SION 2;  %   ;6a",
     .tooltip = u" Percentage for commission (2); Procenat za proviziju (2)",
     .value = field(PROC1_),
     .colour = inPink},
    {.header = u"COMMISSION 2   ;for period;AMOUNT;7a = (5-7) x 6a",
     .tooltip = u" The amount of commission (2) for company ; Iznos provizije (2) za firmu ",
     .value = field(PROV1_),
     .colour = inPink},

    {.header = u"ELECTRONIC;BET-WIN;COUNTERS;  "},
    {.header = u"BET for date;Elektronic count;date;8", .tooltip = entryDate, .value = field(ULAZ3_), .colour = bboja3},
    {.header = u"BET for period;Elektronic count;date - pr.date;9",
     .tooltip = entryPeriod,
     .value = field(ULAZ3d_),
     .colour = braon},
    {.header = u"WIN for date;Elektronic count;date;10", .tooltip = exitDate, .value = field(IZLA3_), .colour = bboja3},
    {.header = u"WIN for period;Elektronic count;date - pr.date;11",
     .tooltip = exitPeriod,
     .value = field(IZLA3d_),
     .colour = braon},
    {.header = u"PROFIT for period;Elektronic count;pr.date to date;12 = 9 - 11",
     .tooltip = profitPeriod,
     .value = field(ZARA3_),
     .characters = 10,
     .font = bold,
     .colour = onDarkRed},
    {.header = u"WIN:BET;%;;13=11:9",
     .tooltip = u" WIN:BET percentage ; WIN:BET procenat ",
     .value = field(PROC3_),
     .colour = inPink},

    {.header = u"MECHANICAL;IN-OUT;COUNTERS;  "},
    {.header = u"IN for date;Mechanic count;date;14", .tooltip = entryDate, .value = field(ULAZ2_), .colour = bboja1},
    {.header = u"IN for period;Mechanic count;date - pr.date;15",
     .tooltip = entryPeriod,
     .value = field(ULAZ2d_),
     .colour = braon},
    {.header = u"OUT for date;Mechanic count;date;16", .tooltip = exitDate, .value = field(IZLA2_), .colour = bboja1},
    {.header = u"OUT for period;Mechanic count;date - pr.date;17",
     .tooltip = exitPeriod,
     .value = field(IZLA2d_),
     .colour = braon},
    {.header = u"PROFIT for period;Mechanic count;pr.date to date;18 = 15 - 17",
     .tooltip = profitPeriod,
     .value = field(ZARA2_),
     .characters = 10,
     .font = bold,
     .colour = onDarkRed},

    {.header = u"MECHANICAL;BET-WIN;COUNTERS;  "},
    {.header = u"BET for date;Mechanic count;date;19", .tooltip = entryDate, .value = field(ULAZ4_), .colour = bboja3},
    {.header = u"BET for period;Mechanic count;date - pr.date;20",
     .tooltip = entryPeriod,
     .value = field(ULAZ4d_),
     .colour = braon},
    {.header = u"WIN for date;Mechanic count;date;21", .tooltip = exitDate, .value = field(IZLA4_), .colour = bboja3},
    {.header = u"WIN for period;Mechanic count;date - pr.date;22",
     .tooltip = exitPeriod,
     .value = field(IZLA4d_),
     .colour = braon},
    {.header = u"PROFIT for period;Mechanic count;pr.date to date;23 = 20 - 22",
     .tooltip = profitPeriod,
     .value = field(ZARA4_),
     .characters = 10,
     .font = bold,
     .colour = onDarkRed},

    {.header = u"ELECTRONIC;GAME-BONUS;COUNTERS;  "},
    {.header = u"E.GAME      ;COUNTER; ;25",
     .tooltip = u" Game counter: entry points ; Brojač igara: ulaz bodova",
     .value = field(GAME_),
     .colour = onYellow},
    {.header = u"E.GAME      ;for period;date-pr.date;25a",
     .tooltip = u" Game counter: for period ; Brojač igara: za period",
     .value = field(GAMED_),
     .colour = onYellow},
    {.header = u"E.MISTERY   ;COUNTER; ;26",
     .tooltip = u" Mistery counter: entry points ; Brojač bonusa: ulaz bodova ",
     .value = field(MISTERY_),
     .colour = onYellow},
    {.header = u"E.MISTERY   ;for period;date-pr.date;26a",
     .tooltip = u" Mistery counter: for period ; Brojač bonusa: for period ",
     .value = field(MISD_),
     .colour = onYellow},
    {.header = u"MISTERY;NUMBER; ;26b",
     .tooltip = u" Mistery number ; Brojač bonusa ",
     .value = field(MIS_),
     .colour = onYellow},
    {.header = u"M.GAME      ;COUNTER; ;27",
     .tooltip = u" Game counter: entry points ; Brojač igara: ulaz bodova",
     .value = field(GAME1_),
     .colour = onYellow},
    {.header = u"M.GAME      ;for period;date-pr.date;27a",
     .tooltip = u" Game counter: for period ; Brojač igara: za period",
     .value = field(GAME1D_),
     .colour = onYellow},
    {.header = u"M.MISTERY   ;COUNTER; ;28",
     .tooltip = u" Mistery counter: entry points ; Brojač bonusa: ulaz bodova ",
     .value = field(MISTERY1_),
     .colour = onYellow},
    {.header = u"M.MISTERY   ;for period;date-pr.date;28a",
     .tooltip = u" Mistery counter: for period ; Brojač bonusa: for period ",
     .value = field(MIS1D_),
     .colour = onYellow},
    {.header = u"JACKPOT;NUMBER; ;28b",
     .tooltip = u" Jack Pot number ; Brojač bonusa ",
     .value = field(MIS1_),
     .colour = onYellow},

    {.header = u"OTHER DATA;    ;     ;  "},
    {.header = u"Person;Lice; ;30",
     .tooltip = u" Code a person who reads ; Šifra lica čitača brojača ",
     .value = field(LICE_)},
    {.header = u"Date of   ;clear memory;counters;31",
     .tooltip = u" Date of clear memory counters ; Datum brisanja memorije brojača ",
     .value = field(DAT2_),
     .colour = dated<windows::readableText, windows::pink>(DAT2_)},
    {.header = u"Date of   ;transfer;in history;32",
     .tooltip = u" Date of transfer mashine in history ; Datum slanja aparata u istoriju ",
     .value = field(DAT3_),
     .colour = dated<windows::darkRed, windows::yellow>(DAT3_)},
};

} // namespace

const std::span<const windows::Column<AccountContext>> accountColumns = table;

} // namespace account_window
