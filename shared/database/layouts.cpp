#include "shared/database/layouts.h"

#include "shared/database/fields.h"

#include <iterator>

namespace database {

using enum tables::FieldType;
using tables::FieldSpec;
using tables::IndexSpec;

namespace {

constexpr FieldSpec machineFields[] = {
    {ROBS_, Text, 5},     {ROBN_, Text, 40},    {ROBK_, Text, 40},    {GRUP_, Text, 2},     {DATOTP_, Date, 8},
    {VEZA_, Text, 13},    {SIFRA1_, Text, 5},   {TIP1_, Text, 15},    {SERBR1_, Text, 15},  {OPIS1_, Text, 15},
    {SIFRA11_, Text, 5},  {TIP11_, Text, 15},   {SERBR11_, Text, 30}, {SIFRA12_, Text, 5},  {TIP12_, Text, 15},
    {SERBR12_, Text, 30}, {SIFRA13_, Text, 5},  {TIP13_, Text, 15},   {SERBR13_, Text, 15}, {SIFRA14_, Text, 5},
    {TIP14_, Text, 15},   {SERBR14_, Text, 15}, {SIFRA15_, Text, 5},  {TIP15_, Text, 15},   {SERBR15_, Text, 15},
    {SIFRA16_, Text, 5},  {TIP16_, Text, 15},   {SERBR16_, Text, 15}, {SIFRA2_, Text, 5},   {TIP2_, Text, 15},
    {SERBR2_, Text, 15},  {OPIS2_, Text, 15},   {SIFRA3_, Text, 5},   {TIP3_, Text, 15},    {SERBR3_, Text, 15},
    {OPIS3_, Text, 15},   {FIRMA_, Text, 30},   {JMBR_, Text, 30},    {MESTO_, Text, 30},   {ADRESA_, Text, 30},
    {OBJEKAT_, Text, 30}, {ZNAK_, Text, 1},     {FLAG_, Text, 1},     {STAT_, Text, 1},     {OBJCODE_, Text, 10},
};

constexpr FieldSpec counterFields[] = {
    {ROBS_, Text, 5},        {IDBR_, Text, 15},       {DAT3_, Date, 8},        {CMDATE_, Date, 8},
    {CMNOTE_, Text, 30},     {PLOMBAF_, Text, 30},    {PLOMBAS_, Text, 30},    {PLOMBAP_, Text, 30},
    {GAME_, Number, 17},     {MISTERY_, Number, 17},  {ULAZ2_, Number, 17},    {IZLA2_, Number, 17},
    {ULAZ4_, Number, 17},    {IZLA4_, Number, 17},    {ULAZ1_, Number, 17, 2}, {IZLA1_, Number, 17, 2},
    {ULAZ3_, Number, 17, 2}, {IZLA3_, Number, 17, 2}, {ULAZ_, Number, 17},     {IZLA_, Number, 17},
    {ODNOS_, Number, 4},     {DENOMIN_, Number, 2},   {MAXBET_, Text, 30},
};

constexpr FieldSpec stockFields[] = {
    {ROBS_, Text, 5},    {DAT3_, Date, 8},       {MAGS_, Text, 2},   {MAGN_, Text, 15},
    {STANJE_, Text, 15}, {DATNAB_, Date, 8},     {DATOTP_, Date, 8}, {MERA_, Text, 3},
    {ZALI_, Number, 15}, {CENA_, Number, 13, 2}, {DAT0_, Date, 8},
};

constexpr FieldSpec serviceFields[] = {
    {ROBS_, Text, 5}, {DAT0_, Date, 8}, {DAT3_, Date, 8}, {TEXT_, Text, 80}, {VEZA_, Text, 13}, {FLAG_, Text, 5},
};

constexpr FieldSpec itemFields[] = {
    {ROBS_, Text, 5},         {GRUP_, Text, 2},          {DAT3_, Date, 8},           {DAT2_, Date, 8},
    {DAT1_, Date, 8},         {DAT0_, Date, 8},          {DAYS_, Number, 4},         {ULAZ1_, Number, 17, 2},
    {ULAZ1d_, Number, 17, 2}, {IZLA1_, Number, 17, 2},   {IZLA1d_, Number, 17, 2},   {ZARA1_, Number, 17, 2},
    {PROCX_, Number, 6, 2},   {PROC0_, Number, 6, 2},    {PROV0_, Number, 17, 2},    {PROC1_, Number, 6, 2},
    {PROV1_, Number, 17, 2},  {ULAZ3_, Number, 17, 2},   {ULAZ3d_, Number, 17, 2},   {IZLA3_, Number, 17, 2},
    {IZLA3d_, Number, 17, 2}, {ZARA3_, Number, 17, 2},   {PROC3_, Number, 6, 2},     {ULAZ2_, Number, 17},
    {ULAZ2d_, Number, 17},    {IZLA2_, Number, 17},      {IZLA2d_, Number, 17},      {ZARA2_, Number, 17, 2},
    {PROC2_, Number, 6, 2},   {ULAZ4_, Number, 17},      {ULAZ4d_, Number, 17},      {IZLA4_, Number, 17},
    {IZLA4d_, Number, 17},    {ZARA4_, Number, 17, 2},   {PROC4_, Number, 6, 2},     {GAME_, Number, 17, 2},
    {GAMED_, Number, 17, 2},  {MISTERY_, Number, 17, 2}, {MISD_, Number, 17, 2},     {MIS_, Number, 4},
    {GAME1_, Number, 17, 2},  {GAME1D_, Number, 17, 2},  {MISTERY1_, Number, 17, 2}, {MIS1D_, Number, 17, 2},
    {MIS1_, Number, 4},       {LICE_, Text, 2},          {OPIS_, Text, 15},          {VEZA_, Text, 13},
    {ZNAK_, Text, 1},         {FLAG_, Text, 1},          {STAT_, Text, 1},           {SAT1_, Text, 5},
    {MESEC_, Number, 2},      {MERVO_, Number, 7},
};

constexpr FieldSpec companyFields[] = {
    {FMBR_, Text, 20},   {FPIB_, Text, 20},   {FNAME_, Text, 100}, {FNOTE_, Text, 100}, {FCITY_, Text, 100},
    {FZIPC_, Text, 20},  {FADDR_, Text, 100}, {FFACE_, Text, 100}, {FMEIL_, Text, 100}, {FSITE_, Text, 100},
    {FTEL_, Text, 100},  {FMOB_, Text, 100},  {FTRN_, Text, 100},  {FDRN_, Text, 100},  {FEUR_, Number, 18, 2},
    {MERVO_, Number, 7}, {ZNAK_, Text, 1},    {FLAG_, Text, 1},
};
constexpr IndexSpec machineIndexes[] = {{"APSS.NTX", "ROBS_"}, {"APSN.NTX", "ROBN_"}};
constexpr IndexSpec machineHistoryIndexes[] = {{"APSIS.NTX", "ROBS_"}, {"APSIN.NTX", "ROBN_"}};
constexpr IndexSpec counterIndexes[] = {{"APC.NTX", "ROBS_"}};
constexpr IndexSpec counterHistoryIndexes[] = {{"APCI.NTX", "ROBS_"}};
constexpr IndexSpec stockIndexes[] = {{"APR.NTX", "ROBS_"}};
constexpr IndexSpec stockHistoryIndexes[] = {{"APRI.NTX", "ROBS_"}};
constexpr IndexSpec serviceIndexes[] = {{"APX.NTX", "ROBS_+DTOS(DAT0_)"}};
constexpr IndexSpec serviceHistoryIndexes[] = {{"APXI.NTX", "ROBS_+DTOS(DAT0_)"}};
constexpr IndexSpec itemIndexes[] = {{"APT.NTX", "ROBS_+DTOS(DAT1_)"}};
constexpr IndexSpec itemHistoryIndexes[] = {{"APTI.NTX", "ROBS_+DTOS(DAT1_)"}};
constexpr IndexSpec companyIndexes[] = {{"APFIR.NTX", "FMBR_"}};
constexpr IndexSpec venueIndexes[] = {{"APOBJ.NTX", "FMBR_"}};

} // namespace

const TableLayout APS{"APS.DBF", machineFields, machineIndexes};
const TableLayout APSI{"APSI.DBF", machineFields, machineHistoryIndexes};
const TableLayout APC{"APC.DBF", counterFields, counterIndexes};
const TableLayout APCI{"APCI.DBF", counterFields, counterHistoryIndexes};
const TableLayout APR{"APR.DBF", stockFields, stockIndexes};
const TableLayout APRI{"APRI.DBF", stockFields, stockHistoryIndexes};
const TableLayout APX{"APX.DBF", serviceFields, serviceIndexes};
const TableLayout APXI{"APXI.DBF", serviceFields, serviceHistoryIndexes};
const TableLayout APT{"APT.DBF", itemFields, itemIndexes};
const TableLayout APTI{"APTI.DBF", itemFields, itemHistoryIndexes};
const TableLayout APFIR{"APFIR.DBF", companyFields, companyIndexes};
const TableLayout APOBJ{"APOBJ.DBF", companyFields, venueIndexes};

const std::array<DatabaseTable, 12> databaseTables = {{
    {APS, u"1. REGISTAR-ŠIFARNIK", u"Zauzet u mreži::", true},
    {APC, u"2. REGISTAR-ŠIFARNIK", u"Zauzet u mreži::", true},
    {APR, u"3. REGISTAR-ŠIFARNIK", u"Zauzet u mreži::", true},
    {APX, u"SERVISNA KNJIŽICA", u"Zauzeta u mreži::", true},
    {APT, u"4. RAČUN APARATA", u"Zauzet u mreži::", true},
    {APSI, u"1. REGISTAR-ŠIFARNIK", u"Zauzet u mreži::", true},
    {APCI, u"2. REGISTAR-ŠIFARNIK", u"Zauzet u mreži::", true},
    {APRI, u"3. REGISTAR-ŠIFARNIK", u"Zauzet u mreži::", true},
    {APXI, u"SERVISNA KNJIŽICA", u"Zauzeta u mreži::", true},
    {APTI, u"4. RAČUN APARATA", u"Zauzet u mreži::", true},
    {APFIR, u"Register Companies :: networking", u"", false},
    {APOBJ, u"Register Objects :: networking", u"", false},
}};

const TableLayout& machineTable(Records records)
{
    return records == Records::Live ? APS : APSI;
}
const TableLayout& counterTable(Records records)
{
    return records == Records::Live ? APC : APCI;
}
const TableLayout& stockTable(Records records)
{
    return records == Records::Live ? APR : APRI;
}
const TableLayout& serviceTable(Records records)
{
    return records == Records::Live ? APX : APXI;
}
const TableLayout& itemTable(Records records)
{
    return records == Records::Live ? APT : APTI;
}

} // namespace database
