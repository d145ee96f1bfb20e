#include "apps/vodevad/companies/company_lists.h"

#include "platform/boxes/boxes.h"
#include "platform/files/text_report.h"
#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"

#include <QHash>

#include <algorithm>

namespace companies {

using namespace database;
using tables::Access;
using tables::Row;
using tables::Table;

namespace {

const QString busyVenues = u"List of objects"_s;

// "12    (1234)  Name City Address"
QString entry(int number, const Row& row, tables::Field code)
{
    return QString::number(number).leftJustified(4) + "  (" + row.text(code).trimmed() + ")  "
           + row.text(FNAME_).trimmed() + u' ' + row.text(FCITY_).trimmed() + u' ' + row.text(FADDR_).trimmed();
}

} // namespace

void STAMPAJ_FIRME_OBJEKTE(const QString& folder)
{
    files::TextReport report;
    {
        const Table companies(folder, APFIR, Access::Reading);
        if (!okOrReport(companies.result(), u"List of firms"_s))
            return;
        const Table venues(folder, APOBJ, Access::Reading);
        if (!okOrReport(venues.result(), busyVenues))
            return;
        report.line(u" ");
        report.line(u"L I S T  C O M P A N I E S  F R O M  R E G I S T E R  C O M P A N I E S");
        report.line(u" ");
        QHash<QString, std::vector<Row>> ofCompany; // by companyKey()
        venues.forEach([&](const Row& venue) {
            ofCompany[companyKey(venue.text(FMBR_))].push_back(venue);
            return true;
        });
        const QString rule(80, u'-');
        int companyCount = 0, venueCount = 0;
        companies.forEach(companies.orderBy(byCompanyNumber), [&](const Row& company) {
            report.line(u" ");
            report.line(rule);
            report.line(entry(++companyCount, company, FMBR_));
            report.line(rule);
            report.line(u" ");
            int number = 0;
            for (const Row& venue : ofCompany.value(companyKey(company.text(FMBR_))))
                report.line("    " + entry(++number, venue, FPIB_));
            venueCount += number;
            return true;
        });
        report.line(u" ");
        report.line(u"--------------");
        report.line("sum firms   = " + QString::number(companyCount));
        report.line("sum objects = " + QString::number(venueCount));
    }
    boxes::LISTAJ(report, u"LIST COMPANIES FROM REGISTER COMPANIES"_s);
}

void DVA_ISTA_BROJA_OBJEKTA(const QString& folder)
{
    std::vector<Row> list;
    QHash<QString, int> withCode;
    {
        const Table venues(folder, APOBJ, Access::Reading);
        if (!okOrReport(venues.result(), busyVenues))
            return;
        venues.forEach([&](const Row& venue) {
            list.push_back(venue);
            ++withCode[venue.wholeText(FPIB_)];
            return true;
        });
    }
    std::ranges::stable_sort(list, [](const Row& one, const Row& other) { // descending, as stored
        return one.stored(FMBR_).toByteArray() > other.stored(FMBR_).toByteArray();
    });

    const QString heading = u"LIST OBJECTS FROM REGISTER COMPANIES"_s;
    files::TextReport report;
    report.line(heading);
    report.line(u" ");
    report.line(u" OBJECTCODE  COMPANY ID   OBJECT NAME - OBJECT CITY");
    report.line(u" ");
    int repeated = 0;
    for (const Row& venue : list) {
        const bool isRepeated = withCode[venue.wholeText(FPIB_)] > 1;
        repeated += isRepeated;
        report.line((isRepeated ? u'*' : u' ') + QString(" (" + venue.text(FPIB_).trimmed() + ") ").leftJustified(10)
                    + QString("  (" + venue.text(FMBR_).trimmed() + ") ").leftJustified(15)
                    + venue.text(FNAME_).trimmed() + " - " + venue.text(FCITY_).trimmed());
    }
    report.line(u" ");
    report.line(QString::number(list.size()));
    report.line("* = error: double code object " + QString::number(repeated));
    boxes::LISTAJ(report, heading);
}

} // namespace companies
