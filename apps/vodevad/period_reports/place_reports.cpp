#include "apps/vodevad/period_reports/place_reports.h"

#include "apps/vodevad/period_reports/account_files.h"
#include "apps/vodevad/period_reports/machine_totals.h"
#include "shared/machine_tables/later_readings.h"
#include "shared/protocol/protocol.h"
#include "shared/session/firm_marks.h"
#include "shared/settings/settings.h"

namespace period_reports {

using protocol::Heading;
using protocol::Scope;
using tables::Table;

namespace {

Table inReportOrder(std::vector<protocol::WorkRow> rows)
{
    protocol::REPORT_PROTOCOL_INDEX(rows);
    return protocol::RADNADBF(rows);
}

void show(const QString& form, const QString& folder, const Table& rows, const Place& place, Heading heading,
          const Period& period)
{
    heading.issuer = session::issuerOf(folder);
    protocol::show(form, rows, place, heading, period.text);
}

void reportNumberedByClock(Scope scope, MachineTotals (*totalsOf)(const QString&, const Period&, const Place&),
                           const QString& folder, const Period& asked, const Place& place)
{
    const QString form = protocol::templateFor(scope);
    if (!reports::canRun(form)) // before any question or long work
        return;
    const Period period = machine_tables::periodToReport(folder, asked);
    const Heading heading = protocol::askHeading(protocol::numberOfThisMinute(), {period.from, period.to});
    if (MachineTotals totals = totalsOf(folder, period, place))
        show(form, folder, inReportOrder(std::move(*totals)), place, heading, period);
}

// Nothing = not wanted, or a box has said why there are none.
std::optional<Table> machinesOfAllCompanies(const QString& folder, const Period& period, const QString& title,
                                            const QString& question)
{
    if (boxes::ALERTBOX({.text = question + u"; ;"_s + period.text + u"; "_s,
                         .buttons = QStringList{u"View"_s, u"Cancel"_s},
                         .icon = boxes::icons::question,
                         .title = title,
                         .font = u"H"_s,
                         .colour = u"B"_s})
        != 1)
        return {};
    if (const MachineTotals totals = SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(folder, period))
        return protocol::RADNADBF(*totals);
    boxes::C_GRESKA(u"Unit List does not exist"_s, u"Stop"_s);
    return {};
}

} // namespace

void REPORT_UNIT_IN_OBJECT(const QString& folder, const Period& asked, const Place& venue)
{
    const QString form = protocol::templateFor(Scope::Venue);
    if (!reports::canRun(form))
        return;
    const Period period = machine_tables::periodToReport(folder, asked);
    MachineTotals totals = SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(folder, period, venue);
    if (!totals)
        return;
    const Table rows = inReportOrder(std::move(*totals));
    const Heading heading =
        protocol::askHeading(protocol::venueNumber(venue, period.month, period.year), {period.from, period.to});
    if (settings::writeProtocolXml.get()) {
        const VenueAccount account{rows, venue, heading, period};
        XML_RACUN(account);
        TXT_RACUN(account);
    }
    show(form, folder, rows, venue, heading, period);
}

void REPORT_UNIT_IN_CITY(const QString& folder, const Period& period, const Place& city)
{
    reportNumberedByClock(Scope::City, SVI_VODEVAD_U_MESTU_ZA_PERIOD, folder, period,
                          {.JMBR = city.JMBR, .FIRMA = city.FIRMA, .MESTO = city.MESTO});
}

void REPORT_UNIT_IN_COMPANY(const QString& folder, const Period& period, const Place& company)
{
    reportNumberedByClock(Scope::Company, SVI_VODEVAD_U_FIRMI_ZA_PERIOD, folder, period,
                          {.JMBR = company.JMBR, .FIRMA = company.FIRMA});
}

void REPORT_UNIT_IN_COMPANY_LIST(const QString& folder, const Period& asked)
{
    const QString form = protocol::templateFor(Scope::AllCompanies);
    if (!reports::canRun(form))
        return;
    const Period period = machine_tables::periodToReport(folder, asked);
    const std::optional<Table> rows =
        machinesOfAllCompanies(folder, period, u"Full list units"_s,
                               u"View a full list for units in companies;Pregled punog popisa aparata po firmama"_s);
    if (!rows)
        return;
    show(form, folder, *rows, {}, {.number = protocol::numberOfThisMinute()}, period);
}

void REPORT_COMPANY_RANGLIST(const QString& folder, const Period& asked)
{
    const QString form = u"Report_company_ranglist.FR3"_s;
    if (!reports::canRun(form))
        return;
    const Period period = machine_tables::periodToReport(folder, asked);
    const QString title = u"Ranking companies by profit"_s;
    const std::optional<Table> rows =
        machinesOfAllCompanies(folder, period, title, title + u";Rangiranje firmi po profitu"_s);
    if (!rows)
        return;
    const Table companies = companyTotals(*rows);
    const tables::Order ranks = companies.orderBy("PNETO1_", true);
    const Place leader = Place::of(companies.row(ranks.first()));
    reports::run({.name = form,
                  .table = companies,
                  .order = ranks,
                  .values = {{u"cPERIOD"_s, period.text}, {u"FIRMA"_s, leader.FIRMA}, {u"JMBR"_s, leader.JMBR}}});
}

} // namespace period_reports
