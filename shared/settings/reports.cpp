#include "shared/settings/reports.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "shared/settings/settings.h"

namespace settings {
namespace {

struct SwitchTexts {
    QString off, offTitle;
    QString on, onTitle;
};

bool turnOver(const Switch& setting, const SwitchTexts& texts)
{
    const bool on = !setting.get();
    if (!setOrReport(setting, on))
        return !on;
    boxes::C_PORUKA(on ? texts.on : texts.off, on ? texts.onTitle : texts.offTitle);
    return on;
}

} // namespace

bool PROTOCOLBROJ()
{
    const QString text = u"Manually enter number of protocol for object is "_s;
    return turnOver(askProtocolNumber, {text + "OFF", u"OFF"_s, text + "ON", u"ON"_s});
}

bool PROTOCOLPERIOD()
{
    boxes::tone(4000);
    const QString text = u"Manually enter period of protocol for object is "_s;
    return turnOver(askProtocolPeriod, {text + "OFF", u"OFF"_s, text + "ON", u"ON"_s});
}

bool PROTOCOLREPORT()
{
    boxes::tone(4000);
    return turnOver(printProtocolForms, {u"Printing forms for Reports is ON"_s, u"Reports"_s,
                                         u"Printing forms for Protokols is ON"_s, u"Protocols"_s});
}

bool PROTOCOLXML()
{
    boxes::tone(4000);
    const QString folder = "\rin folder: " + files::GDE_EXE() + "\\ZIP";
    const QString title = u"Protocols XML"_s;
    return turnOver(writeProtocolXml, {"Printing forms for Reports in XML format is OFF" + folder, title,
                                       "Printing forms for Protokols in XML format is ON" + folder, title});
}

ReportOrder reportOrder()
{
    const qint64 stored = reportSorting.get();
    return stored >= 1 && stored <= 8 ? ReportOrder(stored) : ReportOrder::Code;
}

} // namespace settings
