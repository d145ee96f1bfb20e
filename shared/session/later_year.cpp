#include "shared/session/later_year.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "shared/session/database_address.h"
#include "shared/session/firms.h"
#include "shared/session/year_change.h"

namespace session {
namespace {

// True for the second button; the box opens on the first.
bool choosesSecond(const QString& dataFolder, const QString& later, const QString& advice, QStringView title,
                   const QString& first)
{
    const QString year = DatabaseAddress(dataFolder).year();
    const QString text = u"%1:;the year %2 has begun already. - Godina %2 je već počela.; ;"
                         "Who goes on in the old year bills money twice.;"
                         "Ko nastavlja u staroj godini, isti novac obračunava dva puta."_s;
    return boxes::ALERTBOX({.text = text.arg(firmAndYear(dataFolder), later) + advice,
                            .buttons = QStringList{first, u"Go on in "_s + year},
                            .icon = boxes::icons::warning,
                            .title = title.toString(),
                            .font = u"HB"_s,
                            .colour = u"R"_s})
           == 2;
}

} // namespace

QString laterYear(const QString& dataFolder)
{
    const DatabaseAddress address(dataFolder);
    if (address.year().toInt() == 0) // a folder that was named by hand
        return {};
    const QStringList years = yearsIn(address.firmFolder());
    for (auto year = years.crbegin(); year != years.crend() && *year > address.year(); ++year)
        if (!isUnusedYear(files::native(address.withYear(*year).text())))
            return *year;
    return {};
}

QString firmAndYear(const QString& dataFolder)
{
    const Firm firm = firmOf(dataFolder);
    return u"FIRM %1, YEAR %2"_s.arg(QString(firm.number + u' ' + firm.name).trimmed(),
                                     DatabaseAddress(dataFolder).year());
}

bool isYearToWorkIn(const QString& dataFolder, QStringView title)
{
    const QString later = laterYear(dataFolder);
    return later.isEmpty()
           || choosesSecond(dataFolder, later,
                            u"; ;Change the year in the main window first.;Prvo promenite godinu u glavnom prozoru."_s,
                            title, u"Cancel"_s);
}

void offerLaterYear(Session& session)
{
    const QString later = laterYear(session.data.folder);
    if (later.isEmpty()
        || choosesSecond(session.data.folder, later, {}, u"New year - Nova godina"_s, u"Change to "_s + later))
        return;
    DataFolder next = session.data;
    next.folder = files::native(DatabaseAddress(next.folder).withYear(later).text());
    next.year = later;
    (void)SREDI_SERVER(session, next); // a refusal has been shown, and the old year stays open
}

} // namespace session
