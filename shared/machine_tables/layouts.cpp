#include "shared/machine_tables/layouts.h"

#include "shared/accounts/reading/counters.h"

#include <algorithm>
#include <array>

namespace database {

using enum tables::FieldType;
using accounts::CounterPair;
using tables::FieldSpec;

namespace {

// The machine, its two cards, and the dates of its account.
constexpr FieldSpec firstFields[] = {
    {ROBS_, Text, 5},     {ROBN_, Text, 40},    {ROBK_, Text, 40},     {GRUP_, Text, 2},     {DATOTP_, Date, 8},
    {SIFRA1_, Text, 5},   {TIP1_, Text, 15},    {SERBR1_, Text, 15},   {OPIS1_, Text, 15},   {SIFRA11_, Text, 5},
    {TIP11_, Text, 15},   {SERBR11_, Text, 30}, {SIFRA12_, Text, 5},   {TIP12_, Text, 15},   {SERBR12_, Text, 30},
    {SIFRA13_, Text, 5},  {TIP13_, Text, 15},   {SERBR13_, Text, 15},  {SIFRA14_, Text, 5},  {TIP14_, Text, 15},
    {SERBR14_, Text, 15}, {SIFRA15_, Text, 5},  {TIP15_, Text, 15},    {SERBR15_, Text, 15}, {SIFRA16_, Text, 5},
    {TIP16_, Text, 15},   {SERBR16_, Text, 15}, {SIFRA2_, Text, 5},    {TIP2_, Text, 15},    {SERBR2_, Text, 15},
    {OPIS2_, Text, 15},   {SIFRA3_, Text, 5},   {TIP3_, Text, 15},     {SERBR3_, Text, 15},  {OPIS3_, Text, 15},
    {FIRMA_, Text, 30},   {JMBR_, Text, 30},    {MESTO_, Text, 30},    {ADRESA_, Text, 30},  {OBJEKAT_, Text, 30},
    {IDBR_, Text, 15},    {ODNOS_, Number, 4},  {DENOMIN_, Number, 2}, {MAXBET_, Text, 30},  {DATNAB_, Date, 8},
    {DAT3_, Date, 8},     {DAT2_, Date, 8},     {DAT1_, Date, 8},      {DAT0_, Date, 8},     {DAYS_, Number, 8, 2},
};

constexpr FieldSpec totalsFields[] = {
    {ULAZ1d_, Number, 20, 2}, {IZLA1d_, Number, 20, 2}, {ZARA1_, Number, 20, 2},  {PROCX_, Number, 6, 2},
    {PROC0_, Number, 6, 2},   {PROV0_, Number, 20, 2},  {PROC1_, Number, 6, 2},   {PROV1_, Number, 20, 2},
    {ULAZ3d_, Number, 20, 2}, {IZLA3d_, Number, 20, 2}, {ZARA3_, Number, 20, 2},  {PROC3_, Number, 6, 2},
    {ULAZ2d_, Number, 20},    {IZLA2d_, Number, 20},    {ZARA2_, Number, 20, 2},  {PROC2_, Number, 6, 2},
    {ULAZ4d_, Number, 20},    {IZLA4d_, Number, 20},    {ZARA4_, Number, 20, 2},  {PROC4_, Number, 6, 2},
    {GAMED_, Number, 20, 2},  {MISD_, Number, 20, 2},   {MIS_, Number, 4},        {GAME1D_, Number, 20, 2},
    {MIS1D_, Number, 20, 2},  {MIS1_, Number, 4},       {LICE_, Text, 2},         {OPIS_, Text, 15},
    {VEZA_, Text, 13},        {ZNAK_, Text, 1},         {FLAG_, Text, 1},         {STAT_, Text, 1},
    {SAT1_, Text, 5},         {MESEC_, Number, 2},      {INITP_, Number, 20, 2},  {TESTP_, Number, 20, 2},
    {INITC0_, Number, 20, 2}, {TESTC0_, Number, 20, 2}, {INITC1_, Number, 20, 2}, {TESTC1_, Number, 20, 2},
    {MERVO_, Number, 7},
};
static_assert(accounts::holdsEachPair(totalsFields, &FieldSpec::field,
                                      {&CounterPair::inPeriod, &CounterPair::outPeriod, &CounterPair::profit,
                                       &CounterPair::payout}));

constexpr FieldSpec lastItemFields[] = {
    {ULAZ1_, Number, 20, 2},  {IZLA1_, Number, 20, 2},    {ZARA1_, Number, 20, 2},   {PROC0_, Number, 6, 2},
    {PROV0_, Number, 20, 2},  {PROC1_, Number, 6, 2},     {PROV1_, Number, 20, 2},   {ULAZ3_, Number, 20, 2},
    {IZLA3_, Number, 20, 2},  {ULAZ2_, Number, 20},       {IZLA2_, Number, 20},      {ULAZ4_, Number, 20},
    {IZLA4_, Number, 20},     {GAME_, Number, 20, 2},     {MISTERY_, Number, 20, 2}, {MIS_, Number, 4},
    {GAME1_, Number, 20, 2},  {MISTERY1_, Number, 20, 2}, {MIS1_, Number, 4},        {LICE_, Text, 2},
    {OPIS_, Text, 15},        {VEZA_, Text, 13},          {ZNAK_, Text, 1},          {FLAG_, Text, 1},
    {STAT_, Text, 1},         {SAT1_, Text, 5},           {MESEC_, Number, 2},       {PROCX_, Number, 6, 2},
    {PROC2_, Number, 6, 2},   {PROC3_, Number, 6, 2},     {PROC4_, Number, 6, 2},    {ULAZ1d_, Number, 20, 2},
    {IZLA1d_, Number, 20, 2}, {ULAZ2d_, Number, 20, 2},   {IZLA2d_, Number, 20, 2},  {ULAZ3d_, Number, 20, 2},
    {IZLA3d_, Number, 20, 2}, {ULAZ4d_, Number, 20, 2},   {IZLA4d_, Number, 20, 2},  {ZARA2_, Number, 20, 2},
    {ZARA3_, Number, 20, 2},  {ZARA4_, Number, 20, 2},    {GAMED_, Number, 20, 2},   {MISD_, Number, 20, 2},
    {GAME1D_, Number, 20, 2}, {MIS1D_, Number, 20, 2},    {MERVO_, Number, 7},
};
static_assert(accounts::holdsEachPair(lastItemFields, &FieldSpec::field,
                                      {&CounterPair::in, &CounterPair::out, &CounterPair::inPeriod,
                                       &CounterPair::outPeriod, &CounterPair::profit, &CounterPair::payout}));

template <size_t Count>
constexpr auto afterFirstFields(const FieldSpec (&further)[Count])
{
    std::array<FieldSpec, std::size(firstFields) + Count> all{};
    std::ranges::copy(further, std::ranges::copy(firstFields, all.begin()).out);
    return all;
}

constexpr auto controlFields = afterFirstFields(totalsFields);
constexpr auto collectorFields = afterFirstFields(lastItemFields);

} // namespace

const TableLayout VODEVAD_A{"VODEVAD_A.DBF", controlFields};
const TableLayout VODEVAD_P{"VODEVAD_P.DBF", controlFields};
const TableLayout VODEVAD_B{"VODEVAD_B.DBF", controlFields};
const TableLayout UNITS_A{"UNITS_A.DBF", controlFields};
const TableLayout UNITS_P{"UNITS_P.DBF", controlFields};
const TableLayout UNITS_B{"UNITS_B.DBF", controlFields};
const TableLayout ZUDUVEZE{"ZUDUVEZE.DBF", collectorFields};

TableLayout ZUDUVEZE_DBF(const char* file)
{
    return {file, collectorFields};
}

} // namespace database
