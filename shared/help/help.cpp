#include "shared/help/help.h"

#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/windows/form.h"
#include "shared/help/texts.h"
#include "shared/settings/language.h"

#include <QCoreApplication>
#include <QFileInfo>

namespace help {

void GENERALNI_HELP(const QString& program)
{
    const settings::Language language = settings::LANGUAGE_READ();
    boxes::C__PROCITAJ(language.text(generalEnglish, generalSerbian).toString(),
                       program + language.text(QStringLiteral(" - General help"), QStringLiteral(" - Pomoć")), {},
                       QStringLiteral("C"), QStringLiteral("B"));
}

void XC_PROGRAM1(const QString& program)
{
    const QStringList lines = {
        program + " " + programVersion(),
        {},
        QStringLiteral("Register and accounts of gaming machines"),
        QStringLiteral("Registar i računi aparata za igre"),
    };
    boxes::ALERTBOX({.text = lines.join(u';'),
                     .buttons = QStringList{QStringLiteral("  OK  ")},
                     .title = QStringLiteral("About the program - O programu"),
                     .font = QStringLiteral("H"),
                     .colour = QStringLiteral("B"),
                     .picture = 1});
}

void XC_AUTOR1()
{
    boxes::C_PORUKA(QStringLiteral("Made and maintained by the authors of this program.;"
                                   "Program prave i održavaju njegovi autori."),
                    QStringLiteral("About the Author - O autoru"));
}

void UPUTSTVO111()
{
    windows::Form form({.title = QStringLiteral("SOLVAR INTERNET FTP TRANSFER"), .width = 760, .height = 430});
    form.add(windows::Image{.at = windows::pixels(0, 0, 760, 430), .name = QStringLiteral("BMP\\SOLVAR_FTP.GIF")});
    form.run();
}

QString programVersion()
{
    const QFileInfo program(QCoreApplication::applicationFilePath());
    return "verzija " + text::dateText(program.lastModified().date());
}

} // namespace help
