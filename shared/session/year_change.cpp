#include "shared/session/year_change.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/service.h"
#include "platform/text/literals.h"
#include "shared/database/database.h"
#include "shared/session/database_address.h"
#include "shared/session/firms.h"
#include "shared/session/session_row.h"

#include <QFileInfo>

#include <algorithm>

namespace session {
namespace {

QString FI_GODINA_DIALOGBOX(const QString& presentYear)
{
    const auto typed = boxes::service().ask({.title = "PROMENA POSLOVNE GODINE " + presentYear,
                                             .fields = {{.label = u"U GODINU:"_s, .width = 10}},
                                             .buttons = {u"Potvrdi"_s}});
    return typed ? typed->value(0).trimmed() : QString();
}

// "2014a" is a year too: folders may be named so.
bool isYear(const QString& text)
{
    const auto digit = [](QChar c) { return c >= u'0' && c <= u'9'; };
    const auto end = std::find_if_not(text.begin(), text.end(), digit);
    const int year = QStringView(text.begin(), end).toInt();
    const bool leadsElsewhere =
        std::ranges::any_of(text, [](QChar c) { return QStringView(u"\\/:").contains(c); }) || text.contains(u".."_s);
    return year > 2000 && year < 2100 && !leadsElsewhere;
}

void showYear(const DataFolder& firm, const QString& line, int icon, const QString& title, const QString& colour)
{
    boxes::ALERTBOX({.text = QStringList{"Firma: " + firm.firm, firm.firmName, line}.join(u';'),
                     .buttons = QStringList{u"Nastavi"_s},
                     .icon = icon,
                     .title = title,
                     .font = u"H"_s,
                     .colour = colour});
}

} // namespace

bool SREDI_SERVER(Session& session, const DataFolder& next)
{
    const bool makesTables = session.program == Program::Main;
    if (const tables::Result ready = makesTables ? database::XX__INIT(next.folder) : tables::Result(); !ready) {
        boxes::C_GRESKA(next.folder + '\r' + ready.detail(), u"Baza podataka ne može da se otvori:"_s);
        return false;
    }
    if (!FI_SERVER_UPIS(next))
        return false;
    session.data = next;
    return true;
}

bool FI_GODINU_PROMENI(Session& session)
{
    const DatabaseAddress present(session.data.folder);
    if (!isYear(present.year())) {
        boxes::TON_GRESKE();
        boxes::C_GRESKA(QStringList{u"Nedozvoljena lokacija baze podataka:"_s, session.data.folder, u" "_s,
                                    u"Treba instalirati Program i Bazu Podataka"_s,
                                    u"korektno a prema uputstvu za instalaciju."_s}
                            .join(u'\r'),
                        u"STOP"_s);
        return false;
    }
    boxes::tone(100);
    const QString year = FI_GODINA_DIALOGBOX(session.data.year);
    if (year.isEmpty())
        return false;
    if (!isYear(year)) {
        boxes::C_GRESKA(u"Dozvoljene su godine od 2001 do 2099"_s, u"Stop"_s);
        return false;
    }

    DataFolder next = inYear(session.data, year);
    next.firm = present.firm();
    if (!QFileInfo(next.folder).isDir()) {
        boxes::tone(4000, 2);
        showYear(session.data, "nema poslovnu godinu " + year, boxes::icons::error, u"Godina nije promenjena"_s,
                 u"R"_s);
        return false;
    }
    if (!SREDI_SERVER(session, next))
        return false;
    (void)listFirm(next, Listed::Year); // the list only helps people to choose
    boxes::tone(2000);
    showYear(next, "Uključen rad sa godinom " + year, boxes::icons::notice, "Uključena " + year, {});
    return true;
}

} // namespace session
