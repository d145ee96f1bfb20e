#include "apps/vodevad/control_tables/control_columns.h"

#include "apps/vodevad/control_tables/row_values.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/accounts/reading/percentages.h"
#include "shared/machine_tables/layouts.h"

namespace control_tables {

using namespace database;
using namespace windows;
using tables::Row;

namespace {

using ValueRule = decltype(ControlColumn::value);
using ColourRule = decltype(ControlColumn::colour);

constexpr int moneyWidth = 20; // as the fields
constexpr int percentWidth = 8;

constexpr Colours periodSum{darkRed, grey};
constexpr Colours startsAndTests{darkBlue, white};
constexpr Colours netSum{darkBlue, cyan};
constexpr Colours commission{pink, windowGround};
constexpr Colours netCommission{pink, cyan};
constexpr Colours ratio{readableText, darkRed};

ColourRule always(Colours colours)
{
    return [colours](const Row&, OrderName) { return colours; };
}

ColourRule litBy(OrderName order, Colours otherwise = {})
{
    return [=](const Row&, OrderName uredjenje) { return uredjenje == order ? sortedBy : otherwise; };
}

ColourRule check(bool (*agrees)(const Row&))
{
    return [agrees](const Row& row, OrderName) { return agrees(row) ? Colours{} : mismatch; };
}

// A stripe that opens a section.
ControlColumn section(QStringView header, QStringView tooltip)
{
    return {.header = header, .tooltip = tooltip, .colour = always({darkRed, windowGround})};
}

ValueRule money(const std::function<qint64(const Row&)>& hundredths)
{
    return [hundredths](const Row& row, OrderName) { return text::numberText(hundredths(row), 2, moneyWidth); };
}

ValueRule sum(Field one, Field other)
{
    return money([=](const Row& row) { return text::add(row.hundredths(one), row.hundredths(other)); });
}

QString percentText(qint64 value, int decimals)
{
    return text::numberText(value, decimals, 6).left(6) + " %";
}

ValueRule percent(Field field, int decimals = 2)
{
    return [=](const Row& row, OrderName) { return percentText(row.scaled(field, decimals), decimals); };
}

QString grossPercent(qint64 part, qint64 base)
{
    const qint64 tenths = accounts::PROCENAT_A_KROZ_B(part, base, 1);
    return percentText(tenths, tenths == 0 ? 0 : 1);
}

QString percentOfProfit(const Row& row, OrderName)
{
    return grossPercent(row.hundredths(PROV0_), row.hundredths(ZARA1_));
}

// The company's commission is taken from what the state leaves.
QString percentOfRest(const Row& row, OrderName)
{
    return grossPercent(row.hundredths(PROV1_),
                        accounts::secondCommissionBase(row.hundredths(ZARA1_), row.hundredths(PROV0_)));
}

} // namespace

const ControlColumn controlColumns[] = {
    section(u"  1  ;;;1.",
            u" SECTION 1. DATA OF REGISTAR UNIT FOR UNIT ;  DEO 1. PODACI IZ REGISTRA APARATA ZA APARAT "),
    {.header = u"GROUP;GRUPA;;1.1.",
     .tooltip = u" Unit group  ;  Grupa aparata ",
     .value = field(GRUP_),
     .colour = litBy(UNIT_GROUP)},
    {.header = u"CODE ;ŠIFRA;;1.2.",
     .tooltip = u" Internal Code of unit         ;  Interna šifra uređaja         ;"
                "                                ;  Color Red:                    ;"
                "  transfer mashine in history   ;  aparat poslat u istoriju        ",
     .value = field(ROBS_),
     .colour = litBy(UNIT_CODE)},
    {.header = u"UNIT NAME     ;NAZIV APARATA ;;1.3.",
     .tooltip = u" Naziv aparata ;  Unit Name       ",
     .value = field(ROBN_),
     .colour = litBy(UNIT_NAME)},
    {.header = u"UNIT DESCRIPTION - MANUFACTURER;OPIS APARATA - NAZIV PROIZVOĐAČA;;1.4.",
     .tooltip = u" Unit Description   ;  Opis aparata         ",
     .value = field(ROBK_),
     .colour = litBy(UNIT_DESCRIPTION)},
    {.header = u"PRODUCED DATE  ;PROIZVEDENO    ;;1.5.",
     .tooltip = u" Date of produced (manufacture) or purchase ;  Datum proizvodnje ili kupovine ili nabavke   ",
     .value = field(DATNAB_),
     .colour = litBy(UNIT_PRODUCED)},
    {.header = u"ID UNIT        ;ID BROJ APARATA;;1.6.",
     .tooltip = u" Identification number of Unit in the tax books  ;"
                "  Identifikacioni broj aparata u poreskim knjigama ",
     .value = field(IDBR_),
     .colour = litBy(UNIT_ID)},
    {.header = u"M:E;Relation:Mechanic:Electronic;;1.7.",
     .tooltip = u" Relationship beetwen mechanical and electronic counters ;"
                "  Odnos obrtaja između mehaničkog i elektronskog brojača    ",
     .value = field(ODNOS_),
     .colour = litBy(UNIT_RELATIONSHIP)},
    {.header = u"DENO;MINATION;;1.8.",
     .tooltip = u" Denomination for unit ;  Denominacija aparata    ",
     .value = field(DENOMIN_)},
    {.header = u"MAX BET    ;FOR UNIT;;1.9.",
     .tooltip = u" Maximum Bet for unit ;  Maksimalni ulog za aparat ",
     .value = field(MAXBET_)},
    {.header = u"OBJECT NAME AND DESCRIPTION;OBJEKAT (SALA) NAZIV I OPIS;;1.10.",
     .tooltip = u" Object Name and Description   ;  Objekat naziv i opis ili oznaka ",
     .value = field(OBJEKAT_),
     .colour = litBy(UNIT_OBJECT)},
    {.header = u"CITY OF OBJECT;MESTO OBJEKTA;;1.11.",
     .tooltip = u" City of Object (House)    ;  Mesto objekta (mesto sale)  ",
     .value = field(MESTO_),
     .colour = litBy(UNIT_CITY)},
    {.header = u"ADRESS OF OBJECT;ADRESA OBJEKTA;;1.12.",
     .tooltip = u" Adress of Object (House)   ;  Adresa objekta (adresa sale) ",
     .value = field(ADRESA_),
     .colour = litBy(UNIT_ADDRESS)},
    {.header = u"COMPANY NAME OVNER OBJECT;NAZIV FIRME VLASNIKA OBJEKTA;;1.13.",
     .tooltip = u" Company Name ovner Object (house) ;  Naziv Firme vlasnika objekta (sale) ",
     .value = field(FIRMA_),
     .colour = litBy(UNIT_FIRMNAME)},
    {.header = u"COMPANY ID;FIRMA JMBR;;1.14.",
     .tooltip = u"Company Identification number ; Matični broj firme APR registra ",
     .value = field(JMBR_),
     .colour = litBy(UNIT_FIRMID)},

    section(u"  2  ;;;2.",
            u" SECTION 2. DATA OF REGISTAR UNIT FOR COMPONENTS ;  DEO 2. PODACI IZ REGISTRA APARATA ZA KOMPONENTE   "),
    {.header = u"HOUSING SN     ;KUĆIŠTE SER.BR;;2.1.",
     .tooltip = u" Factory serial nubmber Unit housing   ;  Fabrički Serijski broj kućišta aparata  ",
     .value = field(SERBR1_),
     .colour = litBy(HOUSING_SERIALNUMBER)},
    {.header = u"HOUSING TYPE   ;KUĆIŠTE TIP;;2.2.",
     .tooltip = u" Mark Type Housing ;  Oznaka tipa kućišta ",
     .value = field(TIP1_),
     .colour = litBy(HOUSING_TYPE)},
    {.header = u"HOUSING DESCR. ;KUĆIŠTE OPIS;;2.3.",
     .tooltip = u" Description of Housing ;  Opis kućišta aparata  ",
     .value = field(OPIS1_),
     .colour = litBy(HOUSING_DESCRIPTION)},
    {.header = u"COMPUTER SN    ;COMPUTER SER.BR ;;2.4.",
     .tooltip = u" Factory serial number of computer ; Fabrički serijski broj kompjutera  ",
     .value = field(SERBR2_),
     .colour = litBy(COMPUTER_SERIALNUMBER)},
    {.header = u"COMPUTER TYPE   ;COMPUTER TIP;;2.5.",
     .tooltip = u" Mark type of computer ; Oznaka tipa kompjutera  ",
     .value = field(TIP2_),
     .colour = litBy(COMPUTER_TYPE)},
    {.header = u"COMPUTER DESCR.;COMPUTER OPIS;;2.6.",
     .tooltip = u" Description of Computer ;  Opis kompjutera aparata  ",
     .value = field(OPIS2_),
     .colour = litBy(COMPUTER_DESCRIPTION)},
    {.header = u"SOFTWAREVERSION;SOFTVER VERZIJA;;2.7.",
     .tooltip = u" Factory version of software ; Fabrička verzija softvera    ",
     .value = field(SERBR3_),
     .colour = litBy(SOFTWARE_SERIALNUMBER)},
    {.header = u"SOFTWARE TYPE  ;SOFTVER TIP;;2.8.",
     .tooltip = u" Mark type of software ; Oznaka tipa softvera   ",
     .value = field(TIP3_),
     .colour = litBy(SOFTWARE_TYPE)},
    {.header = u"SOFTWARE DESCR.;SOFTVER OPIS;;2.9.",
     .tooltip = u" Description of Software (game) ;  Opis softvera (igre) u aparatu   ",
     .value = field(OPIS3_),
     .colour = litBy(SOFTWARE_DESCRIPTION)},

    section(u"  3  ;;;3.",
            u" SECTION 3. DATA OF REGISTAR UNIT FOR DEVICES ;  DEO 3. PODACI IZ REGISTRA APARATA ZA UREĐAJE "),
    {.header = u"MONITOR1 SN    ;MONITOR1 SER.BR ;;3.1.",
     .tooltip = u" Factory serial nubmber monitors ;  Fabrički Serijski broj monitora   ",
     .value = field(SERBR11_),
     .colour = litBy(MONITOR1_SERIALNUMBER)},
    {.header = u"MONITOR1 TYPE  ;MONITOR1 TIP ;;3.2.",
     .tooltip = u" Mark Type monitors ;  Oznaka tipa monitora ",
     .value = field(TIP11_),
     .colour = litBy(MONITOR1_TYPE)},
    {.header = u"MONITOR2 SN    ;MONITOR2 SER.BR ;;3.3.",
     .tooltip = u" Factory serial nubmber monitors ;  Fabrički Serijski broj monitora   ",
     .value = field(SERBR12_),
     .colour = litBy(MONITOR2_SERIALNUMBER)},
    {.header = u"MONITOR2 TYPE  ;MONITOR2 TIP ;;3.4.",
     .tooltip = u" Mark Type monitors ;  Oznaka tipa monitora ",
     .value = field(TIP12_),
     .colour = litBy(MONITOR2_TYPE)},
    {.header = u"ACCEPTOR SN    ;ACCEPTOR SER.BR ;;3.5.",
     .tooltip = u" Factory serial nubmber Bill Acceptor ;  Fabrički serijski broj Primaoca uplate ",
     .value = field(SERBR13_),
     .colour = litBy(ACCEPTOR_SERIALNUMBER)},
    {.header = u"ACCEPTOR TYPE  ;ACCEPTOR TIP ;;3.6.",
     .tooltip = u" Mark Type Bill Acceptor ;  Oznaka tipa Primaoca uplate ",
     .value = field(TIP13_),
     .colour = litBy(ACCEPTOR_TYPE)},
    {.header = u"PRINTER SN     ;PRINTER SER.BR ;;3.7.",
     .tooltip = u" Factory serial nubmber Ticket Printer ;  Fabrički serijski broj Štampač tiketa ",
     .value = field(SERBR14_),
     .colour = litBy(PRINTER_SERIALNUMBER)},
    {.header = u"PRINTER TYPE   ;PRINTER TIP ;;3.8.",
     .tooltip = u" Mark Type Ticket Printer ;  Oznaka tipa Štampača tiketa ",
     .value = field(TIP14_),
     .colour = litBy(PRINTER_TYPE)},
    {.header = u"HOPPER SN      ;HOPPER SER.BR ;;3.9.",
     .tooltip = u" Factory serial nubmber for Hooper ;  Fabrički serijski broj za Skakača   ",
     .value = field(SERBR15_),
     .colour = litBy(HOPPER_SERIALNUMBER)},
    {.header = u"HOPPER TYPE    ;HOPPER TIP ;;3.10.",
     .tooltip = u" Mark Type of Hopper ;  Oznaka tipa za Skakača ",
     .value = field(TIP15_),
     .colour = litBy(HOPPER_TYPE)},
    {.header = u"READER SN      ;READER SER.BR ;;3.11.",
     .tooltip = u" Factory serial nubmber Card Reader ;  Fabrički serijski broj Čitača kartice ",
     .value = field(SERBR16_),
     .colour = litBy(READER_SERIALNUMBER)},
    {.header = u"READER TYPE    ;READER TIP ;;3.12.",
     .tooltip = u" Mark Type of Card Reader ;  Oznaka tipa za Čitača kartice ",
     .value = field(TIP16_),
     .colour = litBy(READER_TYPE)},

    section(u"  4  ;;;4.", u" SECTION 4. DATE AND PERIOD ;  DEO 4. DATUMI I PERIODI    "),
    {.header = u"History;date ;;4.1.",
     .tooltip = u" Date of last transfer in History ;  Datum zadnjeg slanja u Istoriju    ",
     .value = field(DAT3_),
     .colour = litBy(DATE_HISTORY)},
    {.header = u"Clear;date ;;4.2.",
     .tooltip = u" Date of last clear memory counters ;  Datum zadnjeg nuliranja brojača ",
     .value = field(DAT2_),
     .colour = litBy(DATE_CLEAR)},
    {.header = u"Month;bill ;;4.3.", .tooltip = u" Billing month ;  Obračunski mesec ", .value = field(MESEC_)},
    {.header = u"Days ;bill ;;4.4.", .tooltip = u" Billing days ;  Obračunski dani ", .value = field(DAYS_)},
    {.header = u"First date;for period;;4.5.",
     .tooltip = u" First date for period - Date of first read counters ;"
                "  Prvi datum perioda - Datum prvog čitanja brojača      ",
     .value = field(DAT0_)},
    {.header = u"Last date ;for period;;4.6.",
     .tooltip = u" Last date for period - Date of last read counters    ;"
                "  Zadnji datum perioda - Datum zadnjeg čitanja brojača   ",
     .value = field(DAT1_),
     .colour = litBy(DATE_READ)},

    section(u"  5  ;;;5.",
            u" SECTION 5. DATA OF ACCOUNT UNIT FOR PERIOD ;  DEO 5. PODACI IZ RAČUNA APARATA ZA PERIOD    "),
    {.header = u"IN PROFIT      ;ELECTRONIC IN;;5.1.",
     .tooltip = u" Total profit for period for elektronic IN ;  Ukupan profit za period za elektronski IN   ",
     .value = field(ULAZ1d_),
     .colour = always(periodSum)},
    {.header = u"OUT PROFIT     ;ELECTRONIC OUT;;5.2.",
     .tooltip = u" Total profit for period for elektronic OUT ;  Ukupan profit za period za elektronski OUT   ",
     .value = field(IZLA1d_),
     .colour = always(periodSum)},
    {.header = u"  (%)  ;OUT:IN;;5.3.",
     .tooltip = u" Percentage loss profit for period ;  Procenat gubitka profita za period  ",
     .value = percent(PROCX_),
     .characters = percentWidth,
     .colour = always(periodSum)},
    {.header = u"PROFIT FOR PERIOD ;ELECTRONIC IN-OUT;;5.4.",
     .tooltip = u" Total profit for period for elektronic IN-OUT counter ;"
                "  Ukupan profit za period za elektronski IN-OUT brojač    ",
     .value = field(ZARA1_),
     .colour = litBy(E_INOUT_BRUTO_PROFIT, periodSum)},
    {.header = u"  (%)  ;STATE;;5.5.",
     .tooltip = u" Percent commission for state ;  Procenat provizije za za državu ",
     .value = percentOfProfit,
     .characters = percentWidth},
    {.header = u"COMMISSION;FOR STATE;;5.6.",
     .tooltip = u" Commission for period on amount PROFIT FOR PERIOD ;"
                "  Provizija za period na iznos PROFIT FOR PERIOD     ",
     .value = field(PROV0_),
     .colour = always(commission)},
    {.header = u"  (%)  ;COMPANY;;5.7.",
     .tooltip = u" Percent commission for company ;  Procenat provizije za za firmu ",
     .value = percentOfRest,
     .characters = percentWidth},
    {.header = u"COMMISSION;FOR COMPANY;;5.8.",
     .tooltip = u" Commission for period on amount PROFIT FOR PERIOD ;"
                "  Provizija za period na iznos PROFIT FOR PERIOD     ",
     .value = field(PROV1_),
     .colour = litBy(COMMISSION_BRUTO_PROFIT, commission)},
    {.header = u"Profit Reduced   ;for INIT + TEST;;5.9.",
     .tooltip = u" Profit for INIT (initial state)  + TEST state ;"
                "  Profit za  INIT (početno stanje) + TEST stanje  ",
     .value = sum(INITP_, TESTP_),
     .characters = moneyWidth,
     .colour = litBy(E_INOUT_INITTEST_PROFIT, startsAndTests)},
    {.header = u"CommissionReduced;for INIT + TEST;;5.10.",
     .tooltip = u" Commission (1) for State for INIT (initial state) + TEST state ;"
                "  Provizija (1) za državu za  INIT (početno stanje) + TEST stanje  ",
     .value = sum(INITC0_, TESTC0_),
     .characters = moneyWidth,
     .colour = always(startsAndTests)},
    {.header = u"CommissionReduced;for INIT + TEST;;5.11.",
     .tooltip = u" Commission (2) for Company for INIT (initial state) + TEST state ;"
                "  Provizija (2) za firmu za  INIT (početno stanje) + TEST stanje  ",
     .value = sum(INITC1_, TESTC1_),
     .characters = moneyWidth,
     .colour = litBy(COMMISSION_INITTEST_PROFIT, startsAndTests)},
    {.header = u"NETO PROFIT       ;REAL FOR PERIOD;;5.12.",
     .tooltip = u" Real clean profit (real gainings) for period for elektronic IN-OUT counter ;"
                "  Stvarni čist profit (stvarna zarada) za period za elektronski IN-OUT brojač  ",
     .value = money(netProfit),
     .characters = moneyWidth,
     .colour = litBy(E_INOUT_NETO_PROFIT, netSum)},
    {.header = u"  (%)  ;STATE;;5.13.",
     .tooltip = u" Percent for commission (1) for State ; Procenat za proviziju (1) za državu   ",
     .value = percent(PROC0_, 1),
     .characters = percentWidth,
     .colour = always(netSum)},
    {.header = u"NETO COMMISSION;FOR STATE;;5.14.",
     .tooltip = u" Real clean commission (1) for State, for period ;"
                "  Stvarna čista provizija (1) za državu, za period  ",
     .value = money(netStateCommission),
     .characters = moneyWidth,
     .colour = always(netSum)},
    {.header = u"  (%)  ;COMPANY;;5.15.",
     .tooltip = u" Percent for commission (2) for Company ; Procenat za proviziju (2) za firmu      ",
     .value = percent(PROC1_, 1),
     .characters = percentWidth,
     .colour = always(netSum)},
    {.header = u"NETO COMMISSION;FOR COMPANY;;5.16.",
     .tooltip = u" Real clean commission (2) for Company, for period ;"
                "  Stvarna čista provizija (2) za firmu, za period  ",
     .value = money(netCompanyCommission),
     .characters = moneyWidth,
     .colour = litBy(COMMISSION_NETO_PROFIT, netCommission)},

    section(u"  6  ;;;6.", u" SECTION 6. CONTROL DATA ;  DEO 6. KONTROLA PODATAKA  "),
    {.header = u"E.GAME   ;COUNTER;;6.1. ", .value = field(GAMED_), .colour = litBy(GAME_COUNTER)},
    {.header = u"E.MISTERY;COUNTER;;6.2. ", .value = field(MISD_), .colour = litBy(MISTERY_COUNTER)},
    {.header = u"MIST;NUMB;;6.3. ",
     .tooltip = u" number of mistery winnings ",
     .value = field(MIS_),
     .colour = litBy(MISTERY_COUNTER)},
    {.header = u"M.GAME   ;COUNTER;;6.4. ", .value = field(GAME1D_)},
    {.header = u"M.MISTERY;COUNTER;;6.5. ", .value = field(MIS1D_)},
    {.header = u"JPOT;NUMB;;6.6. ", .tooltip = u" number of jackpot winnings ", .value = field(MIS1_)},
    {.header = u"CO;NTROL;;6.7.",
     .tooltip = u" Control stacking mechanical and electronic counters ;"
                "  (Red color means mismatch)                          ;"
                "  Kontrola slaganja mehaničkog i elektronskog brojača ;"
                "  (Crvena boja znači neslaganje)                        ",
     .colour = check(KONTROLA_ME_EL_INOUT)},
    {.header = u"PROFIT FOR PERIOD ;MECHANICAL IN-OUT;;6.8.",
     .tooltip = u" Total profit for period for mechanical IN-OUT counter ;"
                "  Ukupan profit za period za mehanički IN-OUT brojač    ",
     .value = field(ZARA2_),
     .colour = litBy(M_INOUT_PROFIT, periodSum)},
    {.header = u"  (%)  ;OUT:IN;;6.9.",
     .tooltip = u" Percentage loss profit for mechanical OUT:IN ;  Procenat gubitka profita za mehanički OUT:IN ",
     .value = percent(PROC2_),
     .characters = percentWidth},
    {.header = u"PROFIT FOR PERIOD ;MECHANICAL BET-WIN;;6.10.",
     .tooltip = u" Total profit for period for mevhanical BET-WIN counter ;"
                "  Ukupan profit za period za mehanički BET-WIN brojač    ",
     .value = field(ZARA4_),
     .colour = litBy(M_SOLVAR_PROFIT, periodSum)},
    {.header = u"  (%)  ;WIN:BET;;6.11.",
     .tooltip = u" Percentage loss profit for mechanical WIN:BET ;"
                "  Procenat gubitka profita za mehanički WIN:BET  ",
     .value = percent(PROC4_),
     .characters = percentWidth},
    {.header = u" M:E ;Relation:Mechanic:Electronic;;6.12.",
     .tooltip = u" Relationship beetwen mechanical and electronic counters ;"
                "  Odnos obrtaja između mehaničkog i elektronskog brojača    ",
     .value = field(ODNOS_),
     .colour = litBy(UNIT_RELATIONSHIP, ratio)},
    {.header = u"PROFIT FOR PERIOD ;ELECTRONIC IN-OUT;;6.13.",
     .tooltip = u" Total profit for period for elektronic IN-OUT counter ;"
                "  Ukupan profit za period za elektronski IN-OUT brojač    ",
     .value = field(ZARA1_),
     .colour = litBy(E_INOUT_BRUTO_PROFIT, periodSum)},
    {.header = u"  (%)  ;OUT:IN;;6.14.",
     .tooltip = u" Percentage loss profit for electronic OUT:IN ;"
                "  Procenat gubitka profita za elektronski OUT:IN ",
     .value = percent(PROCX_),
     .characters = percentWidth},
    {.header = u"PROFIT FOR PERIOD ;ELECTRONIC BET-WIN;;6.15.",
     .tooltip = u" Total profit for period for elektronic BET-WIN counter ;"
                "  Ukupan profit za period za elektronski BET-WIN brojač    ",
     .value = field(ZARA3_),
     .colour = litBy(E_SOLVAR_PROFIT, periodSum)},
    {.header = u"  (%)  ;WIN:BET;;6.16.",
     .tooltip = u" Percentage loss profit for electronic WIN:BET ;"
                "  Procenat gubitka profita za elektronski WIN:BET  ",
     .value = percent(PROC3_),
     .characters = percentWidth},
    {.header = u"CO;NTROL;;6.17.",
     .tooltip = u" Control stacking IN-OUT and BET-WIN electronic counters ;"
                "  (Red color means mismatch)                          ;"
                "  Kontrola slaganja IN-OUT i BET-WIN elektronskog brojača ;"
                "  (Crvena boja znači neslaganje)                        ",
     .colour = check(KONTROLA_INOUT_SOLVAR)},

    section(u"  7  ;END;;7. ", u" SECTION 7. SPECIAL INFORMATION ;  DEO 7. SPECIJALNE INFORMACIJE    "),
};

} // namespace control_tables
