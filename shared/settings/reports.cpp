#include "shared/settings/reports.h"

#include "platform/boxes/boxes.h"
#include "platform/files/ini.h"
#include "platform/files/paths.h"

namespace settings {
namespace {

const QString section = QStringLiteral("PROTOCOL_FOR_OBJECT");
const QString file = QStringLiteral("SOLVAR.INI");

struct SwitchTexts {
    QString key;
    QString off, offTitle;
    QString on, onTitle;
};

bool isOn(const char* key)
{
    return files::iniSwitch(section, QString(key), file);
}

bool turnOver(const SwitchTexts& texts)
{
    const bool before = files::iniSwitch(section, texts.key, file);
    files::writeIniSwitch(section, texts.key, !before, file);
    const bool now = files::iniSwitch(section, texts.key, file);
    if (now == before)
        boxes::notWritten(file);
    else
        boxes::C_PORUKA(now ? texts.on : texts.off, now ? texts.onTitle : texts.offTitle);
    return now;
}

} // namespace

ReportSwitches reportSwitches()
{
    return {.protocolbroj = isOn("protocolbroj"), .protocolperiod = isOn("protocolperiod"),
            .protocolreport = isOn("protocolreport"), .protocolXML = isOn("protocolXML")};
}

bool PROTOCOLBROJ()
{
    const QString text = QStringLiteral("Manually enter number of protocol for object is ");
    return turnOver({QStringLiteral("protocolbroj"), text + "OFF", QStringLiteral("OFF"), text + "ON", QStringLiteral("ON")});
}

bool PROTOCOLPERIOD()
{
    boxes::tone(4000);
    const QString text = QStringLiteral("Manually enter period of protocol for object is ");
    return turnOver({QStringLiteral("protocolperiod"), text + "OFF", QStringLiteral("OFF"), text + "ON", QStringLiteral("ON")});
}

bool PROTOCOLREPORT()
{
    boxes::tone(4000);
    return turnOver({QStringLiteral("protocolreport"), QStringLiteral("Printing forms for Reports is ON"),
                     QStringLiteral("Reports"), QStringLiteral("Printing forms for Protokols is ON"),
                     QStringLiteral("Protocols")});
}

bool PROTOCOLXML()
{
    boxes::tone(4000);
    const QString folder = "\rin folder: " + files::GDE_EXE() + "\\ZIP";
    const QString title = QStringLiteral("Protocols XML");
    return turnOver({QStringLiteral("protocolXML"), "Printing forms for Reports in XML format is OFF" + folder, title,
                     "Printing forms for Protokols in XML format is ON" + folder, title});
}

ReportOrder reportOrder()
{
    const qint64 stored = files::iniNumber(section, QStringLiteral("sortspisak"), file);
    return stored >= 1 && stored <= 8 ? ReportOrder(stored) : ReportOrder::Code;
}

} // namespace settings
