#include "shared/session/later_year.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/tables/consent.h"
#include "shared/session/database_address.h"
#include "shared/session/firms.h"
#include "shared/session/year_change.h"

namespace session {
namespace {

// Whether the user goes on in the old year; the box opens on the other button.
tables::Agreed goesOn(const QString& dataFolder, const QString& advice, QStringView title, const QString& first)
{
    const QString text = u"%1:;the year %2 has begun already. - Godina %2 je već počela.; ;"_s;
    const int answer =
        boxes::ALERTBOX({.text = text.arg(firmAndYear(dataFolder), laterYear(dataFolder)) + advice,
                         .buttons = QStringList{first, u"Go on in "_s + DatabaseAddress(dataFolder).year()},
                         .icon = boxes::icons::warning,
                         .title = title.toString(),
                         .font = u"HB"_s,
                         .colour = u"R"_s});
    return answer == 0 ? tables::Agreed() : answer == 2;
}

const QString billsTwice = u"Who goes on in the old year bills money twice.;"
                           "Ko nastavlja u staroj godini, isti novac obračunava dva puta."_s;

tables::Agreed agreesToChange(const QString& dataFolder)
{
    const QString advice = u"What you change only here is missing there, and money is billed twice.;"
                           "Make the same change in the year %1 too.; ;"
                           "Što promenite samo ovde, tamo nedostaje, i novac se obračunava dva puta.;"
                           "Istu promenu unesite i u godinu %1."_s;
    return goesOn(dataFolder, advice.arg(laterYear(dataFolder)), u"Old year - Stara godina", u"Cancel"_s);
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

void askInFinishedYears()
{
    tables::askBeforeChanges(
        {.isNeeded = [](const QString& folder) { return !laterYear(folder).isEmpty(); }, .ask = agreesToChange});
}

bool isYearForPackages(const QString& dataFolder, QStringView title)
{
    const tables::Result consent = tables::consentTo(dataFolder, [&] {
        const QString advice =
            billsTwice
            + u"; ;Change the year in the main window of this program first.;Prvo promenite godinu u glavnom prozoru ovog programa."_s;
        return goesOn(dataFolder, advice, title, u"Cancel"_s);
    });
    return bool(consent);
}

void offerLaterYear(Session& session)
{
    const QString later = laterYear(session.data.folder);
    if (later.isEmpty()
        || goesOn(session.data.folder, billsTwice, u"New year - Nova godina", u"Change to "_s + later) == true)
        return;
    (void)SREDI_SERVER(session, inYear(session.data, later)); // a refusal has been shown, and the old year stays open
}

} // namespace session
