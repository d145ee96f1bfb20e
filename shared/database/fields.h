// The fields of all tables of a firm/year folder, by name. A field that several tables have stands
// under the first of them. Types and widths: layouts.cpp.
#pragma once

#include "platform/tables/layout.h"

namespace database {

using tables::Field;

// -- Machine register: APS, APSI

// Machine code, "00012", in every table; "*****" or blank = a dead row.
inline constexpr Field ROBS_{"ROBS_"};
inline constexpr Field ROBN_{"ROBN_"}; // name of the machine, or of a part kept in stock
inline constexpr Field ROBK_{"ROBK_"}; // description
inline constexpr Field GRUP_{"GRUP_"}; // group: the kind of machine; copied into its items
// Day of the transfer into the history; in the stock card: of the write-off.
inline constexpr Field DATOTP_{"DATOTP_"};
// Items, service lines: first 13 characters of JMBR_ at that time; register: unused.
inline constexpr Field VEZA_{"VEZA_"};
inline constexpr Field SIFRA1_{"SIFRA1_"};   // cabinet: code
inline constexpr Field TIP1_{"TIP1_"};       // cabinet: type
inline constexpr Field SERBR1_{"SERBR1_"};   // cabinet: serial number
inline constexpr Field OPIS1_{"OPIS1_"};     // cabinet: description
inline constexpr Field SIFRA11_{"SIFRA11_"}; // monitor 1: code
inline constexpr Field TIP11_{"TIP11_"};     // monitor 1: type
inline constexpr Field SERBR11_{"SERBR11_"}; // monitor 1: serial number
inline constexpr Field SIFRA12_{"SIFRA12_"}; // monitor 2: code
inline constexpr Field TIP12_{"TIP12_"};     // monitor 2: type
inline constexpr Field SERBR12_{"SERBR12_"}; // monitor 2: serial number
inline constexpr Field SIFRA13_{"SIFRA13_"}; // bill acceptor: code
inline constexpr Field TIP13_{"TIP13_"};     // bill acceptor: type
inline constexpr Field SERBR13_{"SERBR13_"}; // bill acceptor: serial number
inline constexpr Field SIFRA14_{"SIFRA14_"}; // ticket printer: code
inline constexpr Field TIP14_{"TIP14_"};     // ticket printer: type
inline constexpr Field SERBR14_{"SERBR14_"}; // ticket printer: serial number
inline constexpr Field SIFRA15_{"SIFRA15_"}; // hopper: code
inline constexpr Field TIP15_{"TIP15_"};     // hopper: type
inline constexpr Field SERBR15_{"SERBR15_"}; // hopper: serial number
inline constexpr Field SIFRA16_{"SIFRA16_"}; // card reader: code
inline constexpr Field TIP16_{"TIP16_"};     // card reader: type
inline constexpr Field SERBR16_{"SERBR16_"}; // card reader: serial number
inline constexpr Field SIFRA2_{"SIFRA2_"};   // computer board: code
inline constexpr Field TIP2_{"TIP2_"};       // computer board: type
inline constexpr Field SERBR2_{"SERBR2_"};   // computer board: serial number
inline constexpr Field OPIS2_{"OPIS2_"};     // computer board: description
inline constexpr Field SIFRA3_{"SIFRA3_"};   // software: code
inline constexpr Field TIP3_{"TIP3_"};       // software: type
inline constexpr Field SERBR3_{"SERBR3_"};   // software: version
inline constexpr Field OPIS3_{"OPIS3_"};     // software: description
inline constexpr Field FIRMA_{"FIRMA_"};     // name of the company that runs the machine
inline constexpr Field JMBR_{"JMBR_"};       // that company's number: FMBR_ of APFIR
inline constexpr Field MESTO_{"MESTO_"};     // city of the venue
inline constexpr Field ADRESA_{"ADRESA_"};   // address of the venue
inline constexpr Field OBJEKAT_{"OBJEKAT_"}; // name of the venue
// Machine: "+" transferred, "D" duplicate; item: "F" has a photo; else a free mark.
inline constexpr Field ZNAK_{"ZNAK_"};
inline constexpr Field FLAG_{"FLAG_"};       // item: "X" cancelled; service line: job code; else only copied
inline constexpr Field STAT_{"STAT_"};       // status mark; only copied
inline constexpr Field OBJCODE_{"OBJCODE_"}; // code of the venue: FPIB_ of APOBJ

// -- Counter card: APC, APCI. Its counters are the machine's first states; in an item they are those of the reading.

inline constexpr Field IDBR_{"IDBR_"};       // fiscal number, issued by the tax office
inline constexpr Field DAT3_{"DAT3_"};       // day of the transfer into the history; empty = never transferred
inline constexpr Field CMDATE_{"CMDATE_"};   // day on which the electronic counters were cleared
inline constexpr Field CMNOTE_{"CMNOTE_"};   // why they were cleared
inline constexpr Field PLOMBAF_{"PLOMBAF_"}; // fiscal seal on the mechanical counters
inline constexpr Field PLOMBAS_{"PLOMBAS_"}; // service seal
inline constexpr Field PLOMBAP_{"PLOMBAP_"}; // seal on the program memory
inline constexpr Field GAME_{"GAME_"};       // game counter; in an item the electronic one
inline constexpr Field MISTERY_{"MISTERY_"}; // mystery (bonus) counter; in an item the electronic one
inline constexpr Field ULAZ2_{"ULAZ2_"};     // mechanical IN counter
inline constexpr Field IZLA2_{"IZLA2_"};     // mechanical OUT counter
inline constexpr Field ULAZ4_{"ULAZ4_"};     // mechanical BET counter
inline constexpr Field IZLA4_{"IZLA4_"};     // mechanical WIN counter
inline constexpr Field ULAZ1_{"ULAZ1_"};     // electronic IN counter
inline constexpr Field IZLA1_{"IZLA1_"};     // electronic OUT counter
inline constexpr Field ULAZ3_{"ULAZ3_"};     // electronic BET counter
inline constexpr Field IZLA3_{"IZLA3_"};     // electronic WIN counter
inline constexpr Field ULAZ_{"ULAZ_"};       // spare counter, unused
inline constexpr Field IZLA_{"IZLA_"};       // spare counter, unused
inline constexpr Field ODNOS_{"ODNOS_"};     // ratio: electronic units for one mechanical step
inline constexpr Field DENOMIN_{"DENOMIN_"}; // denomination
inline constexpr Field MAXBET_{"MAXBET_"};   // highest bet, as text

// -- Stock card: APR, APRI

inline constexpr Field MAGS_{"MAGS_"};     // warehouse code
inline constexpr Field MAGN_{"MAGN_"};     // warehouse name
inline constexpr Field STANJE_{"STANJE_"}; // status of the machine
inline constexpr Field DATNAB_{"DATNAB_"}; // day of purchase
inline constexpr Field MERA_{"MERA_"};     // unit of measure
inline constexpr Field ZALI_{"ZALI_"};     // quantity in stock
inline constexpr Field CENA_{"CENA_"};     // price of one unit
// Day of the last change; service line: of the work; item: of the reading before.
inline constexpr Field DAT0_{"DAT0_"};

// -- Service book: APX, APXI

inline constexpr Field TEXT_{"TEXT_"}; // the work that was done

// -- Account item, one reading: APT, APTI. "The period" is the time since the reading before.

inline constexpr Field DAT2_{"DAT2_"};         // day on which the counters were cleared
inline constexpr Field DAT1_{"DAT1_"};         // day of the reading
inline constexpr Field DAYS_{"DAYS_"};         // days since the reading before
inline constexpr Field ULAZ1d_{"ULAZ1D_"};     // electronic IN in the period
inline constexpr Field IZLA1d_{"IZLA1D_"};     // electronic OUT in the period
inline constexpr Field ZARA1_{"ZARA1_"};       // electronic profit: IN - OUT
inline constexpr Field PROCX_{"PROCX_"};       // electronic payout: OUT in percent of IN
inline constexpr Field PROC0_{"PROC0_"};       // rate of commission 1, the state's, in percent
inline constexpr Field PROV0_{"PROV0_"};       // amount of commission 1
inline constexpr Field PROC1_{"PROC1_"};       // rate of commission 2, the company's, in percent
inline constexpr Field PROV1_{"PROV1_"};       // amount of commission 2
inline constexpr Field ULAZ3d_{"ULAZ3D_"};     // electronic BET in the period
inline constexpr Field IZLA3d_{"IZLA3D_"};     // electronic WIN in the period
inline constexpr Field ZARA3_{"ZARA3_"};       // electronic profit: BET - WIN
inline constexpr Field PROC3_{"PROC3_"};       // electronic payout: WIN in percent of BET
inline constexpr Field ULAZ2d_{"ULAZ2D_"};     // mechanical IN in the period
inline constexpr Field IZLA2d_{"IZLA2D_"};     // mechanical OUT in the period
inline constexpr Field ZARA2_{"ZARA2_"};       // mechanical profit: IN - OUT
inline constexpr Field PROC2_{"PROC2_"};       // mechanical payout: OUT in percent of IN
inline constexpr Field ULAZ4d_{"ULAZ4D_"};     // mechanical BET in the period
inline constexpr Field IZLA4d_{"IZLA4D_"};     // mechanical WIN in the period
inline constexpr Field ZARA4_{"ZARA4_"};       // mechanical profit: BET - WIN
inline constexpr Field PROC4_{"PROC4_"};       // mechanical payout: WIN in percent of BET
inline constexpr Field GAMED_{"GAMED_"};       // GAME_ in the period
inline constexpr Field MISD_{"MISD_"};         // MISTERY_ in the period
inline constexpr Field MIS_{"MIS_"};           // number of mysteries, as typed
inline constexpr Field GAME1_{"GAME1_"};       // mechanical game counter
inline constexpr Field GAME1D_{"GAME1D_"};     // GAME1_ in the period
inline constexpr Field MISTERY1_{"MISTERY1_"}; // mechanical mystery counter
inline constexpr Field MIS1D_{"MIS1D_"};       // MISTERY1_ in the period
inline constexpr Field MIS1_{"MIS1_"};         // number of jackpots, as typed
inline constexpr Field LICE_{"LICE_"};         // who read the counters: the user number, "07"
inline constexpr Field OPIS_{"OPIS_"};         // operation type: PLAY, ZERO, INIT, TEST, "====", CM...
inline constexpr Field SAT1_{"SAT1_"};         // time of the reading, "09:05"
inline constexpr Field MESEC_{"MESEC_"};       // billing month that the item counts in
inline constexpr Field MERVO_{"MERVO_"};       // record number that the item had when it was last changed here; 0 = new

// -- Company and venue: APFIR, APOBJ

inline constexpr Field FMBR_{"FMBR_"};   // company number; of a venue: that of its company
inline constexpr Field FPIB_{"FPIB_"};   // company: tax number; venue: its code
inline constexpr Field FNAME_{"FNAME_"}; // name
inline constexpr Field FNOTE_{"FNOTE_"}; // description
inline constexpr Field FCITY_{"FCITY_"}; // city
inline constexpr Field FZIPC_{"FZIPC_"}; // postcode
inline constexpr Field FADDR_{"FADDR_"}; // address
inline constexpr Field FFACE_{"FFACE_"}; // contact person
inline constexpr Field FMEIL_{"FMEIL_"}; // e-mail address
inline constexpr Field FSITE_{"FSITE_"}; // web site
inline constexpr Field FTEL_{"FTEL_"};   // telephone
inline constexpr Field FMOB_{"FMOB_"};   // mobile telephone
inline constexpr Field FTRN_{"FTRN_"};   // bank account
inline constexpr Field FDRN_{"FDRN_"};   // BIC of the bank
inline constexpr Field FEUR_{"FEUR_"};   // amount of tax

} // namespace database
