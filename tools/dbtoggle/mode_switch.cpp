#include "tools/dbtoggle/mode_switch.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "tools/dbtoggle/client_version.h"

#include <QFile>
#include <QSysInfo>

namespace dbtoggle {
namespace {

// The programs of the suite look for it in their folder when they start; nobody reads what is in it.
const QString marker = QStringLiteral("ADS");

QString today()
{
    return text::dateText(QDate::currentDate());
}

bool confirmed(const QStringList& lines, const QString& button, int icon, const QString& title, const QString& colour)
{
    const QString version = AX_VERSION(3).replace(QStringLiteral("\r\n"), QStringLiteral(";"));
    return boxes::ALERTBOX({.text = version + ';' + lines.join(u';'),
                            .buttons = QStringList{button, QStringLiteral("Odustani")},
                            .icon = icon,
                            .title = title,
                            .colour = colour})
        == 1;
}

bool askToSwitchOff()
{
    const QString here = "   ComputerName " + NETNAME();
    return confirmed({QStringLiteral(" "),
                      QStringLiteral("Rad aplikacije sa Advantage Database Serverom je uključen"),
                      QStringLiteral("  "),
                      QStringLiteral("Isključivanje rada aplikacije sa ADS ili sa ALS serverom"),
                      QStringLiteral(" "),
                      QStringLiteral("Baza podataka aplikacije je u računaru:"),
                      QStringLiteral("   ComputerName SERVER"),
                      QStringLiteral("Aplikacija je u drugom udaljenom mrežnom računaru klijentu:"),
                      here,
                      QStringLiteral("U računaru SERVER instaliran je softver za ADS server"),
                      QStringLiteral("U računaru klijent instaliran je softver za ALS i Klijenta"),
                      QStringLiteral(" "),
                      QStringLiteral("Ako postoji situacija:"),
                      QStringLiteral("Baza podataka aplikacije je u lokalnom računaru - klijentu"),
                      QStringLiteral("Aplikacija je u istom lokalnom mrežnom računaru - klijentu:"),
                      here,
                      QStringLiteral("Tada može da se isključi ADS i uključi LOC rad: ")},
                     QStringLiteral("Isključi ADS rad"), 33001,
                     QStringLiteral("ADS mod je uključen LOC mod je isključen"), QStringLiteral("B"));
}

bool askToSwitchOn()
{
    return confirmed({QStringLiteral(" "),
                      QStringLiteral("Rad aplikacije sa Advantage Database Serverom je isključen"),
                      QStringLiteral("  "),
                      QStringLiteral("Uključivanje rada aplikacije sa ADS ili sa ALS serverom"),
                      QStringLiteral(" "),
                      QStringLiteral("Baza podataka aplikacije je u lokalnom računaru - klijentu"),
                      QStringLiteral("Aplikacija je u istom lokalnom mrežnom računaru - klijentu:"),
                      "   ComputerName " + NETNAME(),
                      QStringLiteral(" "),
                      QStringLiteral("Ako postoji situacija:"),
                      QStringLiteral("Baza podataka aplikacije je u računaru: "),
                      QStringLiteral("   ComputerName SERVER"),
                      QStringLiteral("U računaru SERVER instaliran je softver za ADS server"),
                      QStringLiteral("U računaru klijent instaliran je softver za ALS i Klijenta"),
                      QStringLiteral("tada može da se isključi LOC rad i uključi ADS rad:")},
                     QStringLiteral("Uključi ADS rad"), 33002,
                     QStringLiteral("ADS mod je isključen LOC mod je uključen"), QStringLiteral("R"));
}

void switchOff()
{
    if (!QFile::remove(files::native(marker)))
        return boxes::C__GRESKA(files::native(marker), QStringLiteral("Fajl nije obrisan, ADS je i dalje uključen:"));
    boxes::C__GRESKA("KALDERIX™ Aplikacija NE radi sa Advantage Database Serverom " + today(),
                     QStringLiteral("ADS isključen - LOC uključen"));
}

void switchOn()
{
    const QString text = "KALDERIX™ Aplikacija radi sa Advantage Database Serverom " + today();
    if (!files::writeWhole(files::native(marker), text::encode(text)))
        return boxes::C__GRESKA(files::native(marker), QStringLiteral("Fajl nije upisan, ADS je i dalje isključen:"));
    boxes::C__PORUKA(text, QStringLiteral("ADS uključen - LOC isključen"));
}

} // namespace

void ADS_KALDERIX()
{
    const bool isOn = files::exists(marker);
    if (isOn ? askToSwitchOff() : askToSwitchOn())
        isOn ? switchOff() : switchOn();
    else
        boxes::C__PORUKA(QStringLiteral("Nije bilo nikakvih izmena"), QStringLiteral("OK"));
}

QString NETNAME()
{
    return QSysInfo::machineHostName();
}

} // namespace dbtoggle
