// The fields of all tables of a firm/year folder, by name. The same name means the same thing in every table.
#pragma once

#include "platform/tables/layout.h"

namespace database {

using tables::Field;

// machine register
inline constexpr Field ROBS_{"ROBS_"};
inline constexpr Field ROBN_{"ROBN_"};
inline constexpr Field ROBK_{"ROBK_"};
inline constexpr Field GRUP_{"GRUP_"};
inline constexpr Field DATOTP_{"DATOTP_"};
inline constexpr Field VEZA_{"VEZA_"};
inline constexpr Field SIFRA1_{"SIFRA1_"};
inline constexpr Field TIP1_{"TIP1_"};
inline constexpr Field SERBR1_{"SERBR1_"};
inline constexpr Field OPIS1_{"OPIS1_"};
inline constexpr Field SIFRA11_{"SIFRA11_"};
inline constexpr Field TIP11_{"TIP11_"};
inline constexpr Field SERBR11_{"SERBR11_"};
inline constexpr Field SIFRA12_{"SIFRA12_"};
inline constexpr Field TIP12_{"TIP12_"};
inline constexpr Field SERBR12_{"SERBR12_"};
inline constexpr Field SIFRA13_{"SIFRA13_"};
inline constexpr Field TIP13_{"TIP13_"};
inline constexpr Field SERBR13_{"SERBR13_"};
inline constexpr Field SIFRA14_{"SIFRA14_"};
inline constexpr Field TIP14_{"TIP14_"};
inline constexpr Field SERBR14_{"SERBR14_"};
inline constexpr Field SIFRA15_{"SIFRA15_"};
inline constexpr Field TIP15_{"TIP15_"};
inline constexpr Field SERBR15_{"SERBR15_"};
inline constexpr Field SIFRA16_{"SIFRA16_"};
inline constexpr Field TIP16_{"TIP16_"};
inline constexpr Field SERBR16_{"SERBR16_"};
inline constexpr Field SIFRA2_{"SIFRA2_"};
inline constexpr Field TIP2_{"TIP2_"};
inline constexpr Field SERBR2_{"SERBR2_"};
inline constexpr Field OPIS2_{"OPIS2_"};
inline constexpr Field SIFRA3_{"SIFRA3_"};
inline constexpr Field TIP3_{"TIP3_"};
inline constexpr Field SERBR3_{"SERBR3_"};
inline constexpr Field OPIS3_{"OPIS3_"};
inline constexpr Field FIRMA_{"FIRMA_"};
inline constexpr Field JMBR_{"JMBR_"};
inline constexpr Field MESTO_{"MESTO_"};
inline constexpr Field ADRESA_{"ADRESA_"};
inline constexpr Field OBJEKAT_{"OBJEKAT_"};
inline constexpr Field ZNAK_{"ZNAK_"};
inline constexpr Field FLAG_{"FLAG_"};
inline constexpr Field STAT_{"STAT_"};
inline constexpr Field OBJCODE_{"OBJCODE_"};

// counter card
inline constexpr Field IDBR_{"IDBR_"};
inline constexpr Field DAT3_{"DAT3_"};
inline constexpr Field CMDATE_{"CMDATE_"};
inline constexpr Field CMNOTE_{"CMNOTE_"};
inline constexpr Field PLOMBAF_{"PLOMBAF_"};
inline constexpr Field PLOMBAS_{"PLOMBAS_"};
inline constexpr Field PLOMBAP_{"PLOMBAP_"};
inline constexpr Field GAME_{"GAME_"};
inline constexpr Field MISTERY_{"MISTERY_"};
inline constexpr Field ULAZ2_{"ULAZ2_"};
inline constexpr Field IZLA2_{"IZLA2_"};
inline constexpr Field ULAZ4_{"ULAZ4_"};
inline constexpr Field IZLA4_{"IZLA4_"};
inline constexpr Field ULAZ1_{"ULAZ1_"};
inline constexpr Field IZLA1_{"IZLA1_"};
inline constexpr Field ULAZ3_{"ULAZ3_"};
inline constexpr Field IZLA3_{"IZLA3_"};
inline constexpr Field ULAZ_{"ULAZ_"};
inline constexpr Field IZLA_{"IZLA_"};
inline constexpr Field ODNOS_{"ODNOS_"};
inline constexpr Field DENOMIN_{"DENOMIN_"};
inline constexpr Field MAXBET_{"MAXBET_"};

// stock card
inline constexpr Field MAGS_{"MAGS_"};
inline constexpr Field MAGN_{"MAGN_"};
inline constexpr Field STANJE_{"STANJE_"};
inline constexpr Field DATNAB_{"DATNAB_"};
inline constexpr Field MERA_{"MERA_"};
inline constexpr Field ZALI_{"ZALI_"};
inline constexpr Field CENA_{"CENA_"};
inline constexpr Field DAT0_{"DAT0_"};

// service book
inline constexpr Field TEXT_{"TEXT_"};

// account item
inline constexpr Field DAT2_{"DAT2_"};
inline constexpr Field DAT1_{"DAT1_"};
inline constexpr Field DAYS_{"DAYS_"};
inline constexpr Field ULAZ1d_{"ULAZ1D_"};
inline constexpr Field IZLA1d_{"IZLA1D_"};
inline constexpr Field ZARA1_{"ZARA1_"};
inline constexpr Field PROCX_{"PROCX_"};
inline constexpr Field PROC0_{"PROC0_"};
inline constexpr Field PROV0_{"PROV0_"};
inline constexpr Field PROC1_{"PROC1_"};
inline constexpr Field PROV1_{"PROV1_"};
inline constexpr Field ULAZ3d_{"ULAZ3D_"};
inline constexpr Field IZLA3d_{"IZLA3D_"};
inline constexpr Field ZARA3_{"ZARA3_"};
inline constexpr Field PROC3_{"PROC3_"};
inline constexpr Field ULAZ2d_{"ULAZ2D_"};
inline constexpr Field IZLA2d_{"IZLA2D_"};
inline constexpr Field ZARA2_{"ZARA2_"};
inline constexpr Field PROC2_{"PROC2_"};
inline constexpr Field ULAZ4d_{"ULAZ4D_"};
inline constexpr Field IZLA4d_{"IZLA4D_"};
inline constexpr Field ZARA4_{"ZARA4_"};
inline constexpr Field PROC4_{"PROC4_"};
inline constexpr Field GAMED_{"GAMED_"};
inline constexpr Field MISD_{"MISD_"};
inline constexpr Field MIS_{"MIS_"};
inline constexpr Field GAME1_{"GAME1_"};
inline constexpr Field GAME1D_{"GAME1D_"};
inline constexpr Field MISTERY1_{"MISTERY1_"};
inline constexpr Field MIS1D_{"MIS1D_"};
inline constexpr Field MIS1_{"MIS1_"};
inline constexpr Field LICE_{"LICE_"};
inline constexpr Field OPIS_{"OPIS_"};
inline constexpr Field SAT1_{"SAT1_"};
inline constexpr Field MESEC_{"MESEC_"};
inline constexpr Field MERVO_{"MERVO_"};

// company and venue
inline constexpr Field FMBR_{"FMBR_"};
inline constexpr Field FPIB_{"FPIB_"};
inline constexpr Field FNAME_{"FNAME_"};
inline constexpr Field FNOTE_{"FNOTE_"};
inline constexpr Field FCITY_{"FCITY_"};
inline constexpr Field FZIPC_{"FZIPC_"};
inline constexpr Field FADDR_{"FADDR_"};
inline constexpr Field FFACE_{"FFACE_"};
inline constexpr Field FMEIL_{"FMEIL_"};
inline constexpr Field FSITE_{"FSITE_"};
inline constexpr Field FTEL_{"FTEL_"};
inline constexpr Field FMOB_{"FMOB_"};
inline constexpr Field FTRN_{"FTRN_"};
inline constexpr Field FDRN_{"FDRN_"};
inline constexpr Field FEUR_{"FEUR_"};

} // namespace database
