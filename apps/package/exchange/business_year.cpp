#include "apps/package/exchange/business_year.h"

#include "apps/package/exchange/messages.h"
#include "shared/session/database_address.h"
#include "shared/session/firms.h"

namespace package {

QString firmAndYear(const QString& dataFolder)
{
    const session::Firm firm = session::firmOf(dataFolder);
    return u"FIRM %1, YEAR %2"_s.arg(QString(firm.number + u' ' + firm.name).trimmed(),
                                     session::DatabaseAddress(dataFolder).year());
}

bool isYearToWorkIn(const QString& dataFolder, QStringView title)
{
    const QString year = session::DatabaseAddress(dataFolder).year();
    const session::Firm firm = session::firmOf(dataFolder);
    QStringList years = firm.years;
    years.removeIf([&](const QString& each) { return firm.emptyYears.contains(each); });
    return years.isEmpty() || years.last() <= year
           || confirmRisk(u"%1:;the year %2 has begun already.; ;Who goes on in the old year bills money twice.;"
                          u"Change the year in the main window first."_s.arg(firmAndYear(dataFolder), years.last()),
                          title, u"Go on in "_s + year);
}

} // namespace package
