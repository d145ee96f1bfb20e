#include "apps/vodevad/account_print/account_print.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "shared/database/fields.h"
#include "shared/machine_tables/later_readings.h"
#include "shared/reports/runner.h"
#include "shared/settings/period_dialogs.h"

namespace account_print {

using database::ROBS_;
using settings::Period;

namespace {

// Two sheets, one after the other; with a file named "1" in the program folder a single one.
void FASTREPORT_START_RN_ME(const PrintData& data)
{
    const QStringList templates = files::exists(files::GDE_EXE() + u"\\1"_s)
                                      ? QStringList{u"Account_unit.FR3"_s}
                                      : QStringList{u"Account_unit1.fr3"_s, u"Account_unit2.fr3"_s};
    for (const QString& name : templates)
        reports::run({.name = name, .table = data.items, .values = data.values, .named = reports::Named::ByName});
}

void print(const OpenAccount& account, const Period& period)
{
    if (!account.readAgain())
        return;
    FASTREPORT_START_RN_ME(UNIT_RACUN_STAMPA_PRIPREMA_PODATAKA(account, period));
}

} // namespace

void STAMPAJ1(const OpenAccount& account)
{
    print(account, {});
}

bool STAMPAJ2(const OpenAccount& account)
{
    const std::optional<boxes::DateRange> dates = boxes::PERIOD_DATUMA2({});
    if (dates)
        print(account, {.kind = Period::Kind::Dates, .from = dates->from, .to = dates->to, .text = {}});
    return dates.has_value();
}

bool STAMPAJ4(const OpenAccount& account)
{
    const std::optional<settings::BillingMonth> bill = settings::MESEC_OBRACUNA();
    if (!bill)
        return false;
    print(account,
          machine_tables::periodToReport(account.folder(), settings::periodOfBill(*bill), account.machine.text(ROBS_)));
    return true;
}

} // namespace account_print
