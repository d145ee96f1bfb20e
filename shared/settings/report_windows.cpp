#include "shared/settings/report_windows.h"

#include "platform/boxes/boxes.h"
#include "platform/files/ini.h"
#include "shared/settings/choice_window.h"
#include "shared/settings/reports.h"

namespace settings {
namespace {

const QString section = QStringLiteral("PROTOCOL_FOR_OBJECT");
const QString file = QStringLiteral("SOLVAR.INI");

void HELPPRIKAZ1()
{
    boxes::C__PROCITAJ(QStringLiteral("\r\n"), QStringLiteral("Help"), {}, QStringLiteral("H"), QStringLiteral("B"));
}

void HELPPRIKAZ2()
{
    const QStringList lines = {
        QStringLiteral("From operations:"),
        QStringLiteral("UNITS COMPANY is obtained REPORT or PROTOCOL"),
        QStringLiteral("for the OBJECT (sala), the CITY and the COMPANY"),
        QStringLiteral("This document can be sorted by 8 different data."),
        QStringLiteral("This program sets the data at which the sorting will be done."),
        {},
        QStringLiteral("Iz operacije:"),
        QStringLiteral("UNITS COMPANY dobija se REPORT ili PROTOCOL"),
        QStringLiteral("za OBJEKAT (sala), MESTO i FIRMU"),
        QStringLiteral("Ova dokumenta mogu biti sortirana po 8 različitih podataka."),
        QStringLiteral("Ovaj program postavlja podatak po kome će se vršiti sortiranje."),
    };
    boxes::C__PROCITAJ(lines.join("\r\n") + "\r\n", QStringLiteral("Sort Report and Protocol list"), {},
                       QStringLiteral("H"), QStringLiteral("B"));
}

void tellIfNot(bool stored)
{
    if (!stored)
        boxes::notWritten(file);
}

} // namespace

void SORTSPISAK()
{
    const QString key = QStringLiteral("sortspisak");
    const QString chosen = choose({.title = QStringLiteral("Sort Report and Protocol"),
                                   .choices = {{"1", QStringLiteral("Sort the list by :   TYPE OF CABINET")},
                                               {"2", QStringLiteral("Sort the list by :   TYPE OF COMPUTER")},
                                               {"3", QStringLiteral("Sort the list by :   TYPE OF SOFTWARE")},
                                               {"4", QStringLiteral("Sort the list by :   OBJECTS (sala)")},
                                               {"5", QStringLiteral("Sort the list by :   ID COMPANY")},
                                               {"6", QStringLiteral("Sort the list by :   MANUFACTURER")},
                                               {"7", QStringLiteral("Sort the list by :   GROUP UNIT")},
                                               {"8", QStringLiteral("Sort the list by :   CODE UNIT")}},
                                   .help = HELPPRIKAZ2},
                                  QString::number(files::iniNumber(section, key, file)));
    tellIfNot(files::writeIniNumber(section, key, chosen.toLongLong(), file));
}

void PROTOCOLBROJ_()
{
    const QString text = QStringLiteral("Manually enter number of protocol for object ");
    const QString chosen = choose({.title = QStringLiteral("Protocol for object"),
                                   .choices = {{"1", text + "ON"}, {"0", text + "OFF"}},
                                   .help = HELPPRIKAZ1},
                                  reportSwitches().protocolbroj ? QStringLiteral("1") : QStringLiteral("0"));
    tellIfNot(files::writeIniSwitch(section, QStringLiteral("protocolbroj"), chosen == u"1", file));
}

} // namespace settings
