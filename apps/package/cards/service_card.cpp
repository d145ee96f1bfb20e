#include "apps/package/cards/service_card.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/worker_package.h"
#include "shared/books/card_prints.h"
#include "shared/database/fields.h"
#include "shared/service/service_book.h"

namespace package {

using namespace database;
using tables::Row;

namespace {

void showCard(const Row& machine, const QString& title, bool protect)
{
    const auto print = [&](const tables::Table& lines, const tables::Order& order) {
        books::XSTAMPAJ_SERVISNU_HTML(machine, books::rowsOf(lines, order));
    };
    setDamagedServiceBookAside();
    service::showBook({.folder = packageFolder(),
                       .table = SOLSER,
                       .title = title + machine.text(ROBS_),
                       .tellsBusy = !protect,
                       .print = print},
                      {.machine = machine.wholeText(ROBS_),
                       .name = dossierName(machine),
                       .company = machine.text(JMBR_),
                       .protect = protect});
}

} // namespace

void PACKAGE_SERVICE(const Row& machine)
{
    showCard(machine, u"SERVICE CARD OF UNIT "_s, true);
}

void COMPANY_PACKAGE_SERVICE(const Row& machine)
{
    showCard(machine, isCompanyRow(machine) ? u"ARCHIVE SERVICE CARD OF UNIT "_s : u"WORKING SERVICE CARD OF UNIT "_s,
             false);
}

QString dossierName(const Row& machine)
{
    return machine.wholeText(ROBS_) + u' ' + machine.text(ROBN_);
}

} // namespace package
