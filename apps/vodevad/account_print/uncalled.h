// The print of an account with the machine's register data; no screen leads to it.
#pragma once

#include "apps/vodevad/account_print/print_data.h"
#include "platform/text/literals.h"

namespace account_print {

// Actions as in reports::Report.
void FASTREPORT_START_REGZ(const OpenAccount& account, const QString& templateName = u"VODEVADRZ.FR3"_s,
                           const QString& action = u"PREGLED"_s);
void UNIT_RACUN_SALDO_STAMPA(const OpenAccount& account);

} // namespace account_print
