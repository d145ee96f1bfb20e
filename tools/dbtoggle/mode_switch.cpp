#include "tools/dbtoggle/mode_switch.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/remove_file.h"
#include "platform/files/write_whole.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "tools/dbtoggle/client_version.h"

namespace dbtoggle {
namespace {

// The programs of the suite look for it in their folder when they start; nobody reads what is in it.
const QString marker = u"ADS"_s;

constexpr int serverOnIcon = 33001, serverOffIcon = 33002; // in drawing_list.cpp

QString today()
{
    return text::dateText(text::today());
}

bool confirmed(const QStringList& lines, const QString& button, int icon, const QString& title, const QString& colour)
{
    const QString version = AX_VERSION(3).replace(u"\r\n"_s, u";"_s);
    return boxes::ALERTBOX({.text = version + ';' + lines.join(u';'),
                            .buttons = QStringList{button, u"Odustani"_s},
                            .icon = icon,
                            .title = title,
                            .colour = colour})
           == 1;
}

bool askToSwitchOff()
{
    const QString here = "   ComputerName " + NETNAME();
    return confirmed({u" "_s, u"Rad aplikacije sa Advantage Database Serverom je uključen"_s, u"  "_s,
                      u"Isključivanje rada aplikacije sa ADS ili sa ALS serverom"_s, u" "_s,
                      u"Baza podataka aplikacije je u računaru:"_s, u"   ComputerName SERVER"_s,
                      u"Aplikacija je u drugom udaljenom mrežnom računaru klijentu:"_s, here,
                      u"U računaru SERVER instaliran je softver za ADS server"_s,
                      u"U računaru klijent instaliran je softver za ALS i Klijenta"_s, u" "_s,
                      u"Ako postoji situacija:"_s, u"Baza podataka aplikacije je u lokalnom računaru - klijentu"_s,
                      u"Aplikacija je u istom lokalnom mrežnom računaru - klijentu:"_s, here,
                      u"Tada može da se isključi ADS i uključi LOC rad: "_s},
                     u"Isključi ADS rad"_s, serverOnIcon, u"ADS mod je uključen LOC mod je isključen"_s, u"B"_s);
}

bool askToSwitchOn()
{
    return confirmed({u" "_s, u"Rad aplikacije sa Advantage Database Serverom je isključen"_s, u"  "_s,
                      u"Uključivanje rada aplikacije sa ADS ili sa ALS serverom"_s, u" "_s,
                      u"Baza podataka aplikacije je u lokalnom računaru - klijentu"_s,
                      u"Aplikacija je u istom lokalnom mrežnom računaru - klijentu:"_s, "   ComputerName " + NETNAME(),
                      u" "_s, u"Ako postoji situacija:"_s, u"Baza podataka aplikacije je u računaru: "_s,
                      u"   ComputerName SERVER"_s, u"U računaru SERVER instaliran je softver za ADS server"_s,
                      u"U računaru klijent instaliran je softver za ALS i Klijenta"_s,
                      u"tada može da se isključi LOC rad i uključi ADS rad:"_s},
                     u"Uključi ADS rad"_s, serverOffIcon, u"ADS mod je isključen LOC mod je uključen"_s, u"R"_s);
}

void switchOff()
{
    if (!files::removeFile(marker))
        return boxes::C__GRESKA(files::native(marker), u"Fajl nije obrisan, ADS je i dalje uključen:"_s);
    boxes::C__GRESKA("KALDERIX™ Aplikacija NE radi sa Advantage Database Serverom " + today(),
                     u"ADS isključen - LOC uključen"_s);
}

void switchOn()
{
    const QString text = "KALDERIX™ Aplikacija radi sa Advantage Database Serverom " + today();
    if (!files::writeWhole(files::native(marker), text::encode(text)))
        return boxes::C__GRESKA(files::native(marker), u"Fajl nije upisan, ADS je i dalje isključen:"_s);
    boxes::C__PORUKA(text, u"ADS uključen - LOC isključen"_s);
}

} // namespace

void ADS_KALDERIX()
{
    const bool isOn = files::exists(marker);
    if (isOn ? askToSwitchOff() : askToSwitchOn())
        isOn ? switchOff() : switchOn();
    else
        boxes::C__PORUKA(u"Nije bilo nikakvih izmena"_s, u"OK"_s);
}

} // namespace dbtoggle
