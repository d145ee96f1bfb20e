#include "apps/vodevad/account_print/print_data.h"

#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_totals.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/machines/machine_rows.h"

#include <algorithm>

namespace account_print {

using namespace database;
using accounts::AccountTotals;
using settings::Period;
using tables::Row;
using tables::Table;

namespace {

constexpr std::pair<QStringView, Field> machineTexts[] = {
    {u"a_naziv", ROBN_},     {u"a_katal", ROBK_},      {u"a_kuciste2", OPIS1_}, {u"a_kuciste1", TIP1_},
    {u"a_kuciste", SERBR1_}, {u"a_ploca2", OPIS2_},    {u"a_ploca1", TIP2_},    {u"a_ploca", SERBR2_},
    {u"a_igra2", OPIS3_},    {u"a_igra1", TIP3_},      {u"a_igra", SERBR3_},    {u"a_jmbr", JMBR_},
    {u"a_firma", FIRMA_},    {u"a_objekat", OBJEKAT_}, {u"a_mesto", MESTO_},    {u"a_adresa", ADRESA_},
};

constexpr std::pair<QStringView, qint64 AccountTotals::*> totalValues[] = {
    {u"zZBIR1", &AccountTotals::E_PROFIT},          {u"zINIT1", &AccountTotals::E_PROFIT_INIT},
    {u"zTEST1", &AccountTotals::E_PROFIT_TEST},     {u"zFIRM1", &AccountTotals::N_PROFIT},
    {u"zZBIR2", &AccountTotals::E_PROVIZIJA1},      {u"zINIT2", &AccountTotals::E_PROVIZIJA1_INIT},
    {u"zTEST2", &AccountTotals::E_PROVIZIJA1_TEST}, {u"zFIRM2", &AccountTotals::N_PROVIZIJA1},
    {u"zFIRM0", &AccountTotals::N_PROVIZIJA0},      {u"zPWB", &AccountTotals::proc3},
    {u"pp_bruto", &AccountTotals::proc1_bruto},     {u"pp_neto", &AccountTotals::proc1},
};

QString description(const Period& period)
{
    if (period.kind == Period::Kind::Dates)
        return u"ACCOUNT CONTAINS PERIOD OF UNIT :: RAČUN SADRŽI PERIOD RADA APARATA:  "_s + text::dateText(period.from)
               + u" - "_s + text::dateText(period.to);
    if (period.kind == Period::Kind::BillingMonth)
        return u"ACCOUNT CONTAINS PERIOD :: RAČUN SADRŽI PERIOD :  "_s
               + QString::asprintf("%02d-%04d", period.month, period.year) + period.remark;
    return u"ACCOUNT CONTAINS COMPLETE HISTORY OF PERIOD OF LIFE UNIT :: "
           "RAČUN SADRŽI KOMPLETNU ISTORIJU ZA PERIOD ŽIVOTA APARATA"_s;
}

// Who signs: that of the firm and year, else that of the program folder.
QString signatureText(const QString& folder)
{
    std::optional<QByteArray> content = files::readWhole(folder + u"\\potpis.cfg"_s);
    if (!content)
        content = files::readWhole(files::GDE_EXE() + u"\\potpis.cfg"_s);
    return text::decode(content.value_or(QByteArray())).trimmed();
}

struct Card {
    Row machine;
    Records records;
};

// A period names the place where the machine was read last in it, the whole account the present one.
Card cardOf(const OpenAccount& account, const Row& lastOfPeriod)
{
    const Table machines(account.folder(), APS, tables::Access::Reading),
        history(account.folder(), APSI, tables::Access::Reading);
    if (lastOfPeriod.exists()) {
        const accounts::MachineCards cards(machines, history);
        if (const accounts::MachineCard* card = cards.of(lastOfPeriod))
            return {cards.row(*card), card->records};
    }
    const Table& own = account.records() == Records::Live ? machines : history;
    const Row row = own ? own.row(machines::machineRow(own, account.machine, account.records())) : Row();
    return {row.exists() ? row : account.machine, account.records()};
}

Row counterCard(const OpenAccount& account, const Card& of)
{
    const Table cards(account.folder(), counterTable(of.records), tables::Access::Reading);
    return cards ? cards.row(machines::cardRow(cards, of.machine, of.records)) : Row();
}

} // namespace

reports::Values machineValues(const OpenAccount& account, const Row& lastOfPeriod)
{
    const Card its = cardOf(account, lastOfPeriod);
    const Row& machine = its.machine;
    const Row card = counterCard(account, its); // a busy table is no reason not to print
    reports::Values values{
        {u"a_sifra"_s, machine.wholeText(ROBS_)},
        {u"q_robs"_s, machine.wholeText(ROBS_)},
        {u"q_robk"_s, machine.wholeText(ROBK_)},
        {u"q_denomin"_s, card.exists() ? card.whole(DENOMIN_) : 1},
        {u"q_maxbet"_s, card.exists() ? card.wholeText(MAXBET_) : QString(30, u' ')},
        {u"q_odnos"_s, machines::counterRatio(card)},
    };
    for (const auto& [name, field] : machineTexts)
        values[name.toString()] = machine.text(field).trimmed();
    return values;
}

PrintData UNIT_RACUN_STAMPA_PRIPREMA_PODATAKA(const OpenAccount& account, const Period& period)
{
    std::vector<Row> items;
    account.account.items().forEach(account.account.order(), [&](const Row& item) {
        if (settings::itemInPeriod(period, item.date(DAT1_), int(item.whole(MESEC_))))
            items.push_back(item);
        return true;
    });
    std::ranges::stable_sort(items, {}, [](const Row& item) { return item.date(DAT1_); });

    const bool isWhole = period.kind == Period::Kind::Full || items.empty();
    PrintData data{Table::inMemory(APT), machineValues(account, isWhole ? Row() : items.back())};
    for (const Row& item : items) {
        Row copy = data.items.blank();
        if (!copy.copyFrom(item) || !data.items.append(copy))
            throw std::runtime_error("an item could not be copied for the print");
    }
    const AccountTotals totals = accounts::ZBIROVI_ZA_RACUN_APARATA(items);
    for (const auto& [name, total] : totalValues)
        data.values[name.toString()] = reports::money(totals.*total);
    data.values[u"c_BILL"_s] = settings::tableText(period);
    data.values[u"zBELESKA1"_s] = description(period);
    data.values[u"p_otpis"_s] = signatureText(account.folder());
    return data;
}

} // namespace account_print
