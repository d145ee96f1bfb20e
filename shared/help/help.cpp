#include "shared/help/help.h"

#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "shared/help/version.h"

namespace help {

void XC_PROGRAM1(const QString& program)
{
    const QStringList lines = {
        program + " " + programVersion() + "  " + commit,
        {},
        u"Register and accounts of gaming machines"_s,
        u"Registar i računi aparata za igre"_s,
    };
    boxes::ALERTBOX({.text = lines.join(u';'),
                     .buttons = QStringList{u"  OK  "_s},
                     .title = u"About the program - O programu"_s,
                     .font = u"H"_s,
                     .colour = u"B"_s,
                     .picture = boxes::icons::program});
}

void XC_AUTOR1()
{
    boxes::C_PORUKA(u"Made and maintained by the authors of this program.;"
                    "Program prave i održavaju njegovi autori."_s,
                    u"About the Author - O autoru"_s);
}

void UPUTSTVO111()
{
    windows::Form form({.title = u"SOLVAR INTERNET FTP TRANSFER"_s, .width = 760, .height = 430});
    form.add(windows::Image{.at = windows::pixels(0, 0, 760, 430), .name = u"BMP\\SOLVAR_FTP.GIF"_s});
    form.run();
}

QString programVersion()
{
    return "verzija " + GDE_VER();
}

QString GDE_VER()
{
    return text::dateText(QDate::fromString(QString::fromLatin1(commitDay), Qt::ISODate));
}

} // namespace help
