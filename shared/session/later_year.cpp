#include "shared/session/later_year.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "shared/session/database_address.h"
#include "shared/session/firms.h"
#include "shared/session/year_change.h"

#include <QSet>

namespace session {
namespace {

// The old years in which the user goes on, until the program ends.
QSet<QString>& agreed()
{
    static QSet<QString> folders;
    return folders;
}

// "FIRM 01 Solvar, YEAR 2026"
QString firmAndYear(const QString& dataFolder)
{
    const Firm firm = firmOf(dataFolder);
    return u"FIRM %1, YEAR %2"_s.arg(QString(firm.number + u' ' + firm.name).trimmed(),
                                     DatabaseAddress(dataFolder).year());
}

constexpr int goOn = 2; // the box opens on the other button

int ask(const QString& dataFolder, const QString& first)
{
    const QString text = u"%1:;the year %2 has begun already. - Godina %2 je već počela.; ;"
                         "What you change only here is missing there, and money is billed twice.;"
                         "Change the year, or make the same change in the year %2 too.; ;"
                         "Što promenite samo ovde, tamo nedostaje, i novac se obračunava dva puta.;"
                         "Promenite godinu, ili istu promenu unesite i u godinu %2."_s;
    const int answer =
        boxes::ALERTBOX({.text = text.arg(firmAndYear(dataFolder), laterYear(dataFolder)),
                         .buttons = QStringList{first, u"Go on in "_s + DatabaseAddress(dataFolder).year()},
                         .icon = boxes::icons::warning,
                         .title = u"Old year - Stara godina"_s,
                         .font = u"HB"_s,
                         .colour = u"R"_s});
    if (answer == goOn)
        agreed().insert(dataFolder);
    return answer;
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

bool mayChange(const QString& dataFolder)
{
    return agreed().contains(dataFolder) || laterYear(dataFolder).isEmpty() || ask(dataFolder, u"Cancel"_s) == goOn;
}

void offerLaterYear(Session& session)
{
    const QString later = laterYear(session.data.folder);
    if (!later.isEmpty() && ask(session.data.folder, u"Change to "_s + later) == 1)
        (void)SREDI_SERVER(session,
                           inYear(session.data, later)); // a refusal has been shown, and the old year stays open
}

} // namespace session
