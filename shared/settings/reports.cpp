#include "shared/settings/reports.h"

#include "platform/boxes/boxes.h"
#include "platform/files/ini.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"

namespace settings {
namespace {

const QString section = u"PROTOCOL_FOR_OBJECT"_s;
const QString file = u"SOLVAR.INI"_s;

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
    return {.protocolbroj = isOn("protocolbroj"),
            .protocolperiod = isOn("protocolperiod"),
            .protocolreport = isOn("protocolreport"),
            .protocolXML = isOn("protocolXML")};
}

bool PROTOCOLBROJ()
{
    const QString text = u"Manually enter number of protocol for object is "_s;
    return turnOver({u"protocolbroj"_s, text + "OFF", u"OFF"_s, text + "ON", u"ON"_s});
}

bool PROTOCOLPERIOD()
{
    boxes::tone(4000);
    const QString text = u"Manually enter period of protocol for object is "_s;
    return turnOver({u"protocolperiod"_s, text + "OFF", u"OFF"_s, text + "ON", u"ON"_s});
}

bool PROTOCOLREPORT()
{
    boxes::tone(4000);
    return turnOver({u"protocolreport"_s, u"Printing forms for Reports is ON"_s, u"Reports"_s,
                     u"Printing forms for Protokols is ON"_s, u"Protocols"_s});
}

bool PROTOCOLXML()
{
    boxes::tone(4000);
    const QString folder = "\rin folder: " + files::GDE_EXE() + "\\ZIP";
    const QString title = u"Protocols XML"_s;
    return turnOver({u"protocolXML"_s, "Printing forms for Reports in XML format is OFF" + folder, title,
                     "Printing forms for Protokols in XML format is ON" + folder, title});
}

ReportOrder reportOrder()
{
    const qint64 stored = files::iniNumber(section, u"sortspisak"_s, file);
    return stored >= 1 && stored <= 8 ? ReportOrder(stored) : ReportOrder::Code;
}

} // namespace settings
