#include "apps/vodevad/account_print/uncalled.h"

#include "shared/reports/runner.h"

namespace account_print {

void FASTREPORT_START_REGZ(const OpenAccount& account, const QString& templateName, const QString& action)
{
    if (!account.readAgain())
        return;
    reports::run({.name = templateName,
                  .table = account.account.items(),
                  .order = account.account.order(),
                  .values = machineValues(account),
                  .action = action,
                  .named = reports::Named::ByName,
                  .alias = u"RACUN"_s});
}

void UNIT_RACUN_SALDO_STAMPA(const OpenAccount& account)
{
    FASTREPORT_START_REGZ(account);
}

} // namespace account_print
