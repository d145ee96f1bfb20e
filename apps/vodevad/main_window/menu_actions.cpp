#include "apps/vodevad/main_window/menu_actions.h"

#include "apps/vodevad/main_window/texts.h"
#include "platform/boxes/boxes.h"
#include "platform/boxes/text_printer.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "shared/database/maintenance_boxes.h"
#include "shared/session/database_address.h"
#include "shared/session/database_status.h"
#include "shared/settings/choice_window.h"
#include "shared/settings/language.h"

#include <QDir>
#include <QFileInfo>
#include <QPrinterInfo>

namespace main_window {

void leave(Desk& desk)
{
    desk.close();
}

bool isServerMode(const Desk& desk)
{
    return desk.session.mode == session::Mode::Server;
}

bool isLocalMode(const Desk& desk)
{
    return !isServerMode(desk);
}

void showServerMode(Desk& desk)
{
    session::showMode(desk.session.mode);
}

void REKONSTRUKCIJA_PODATAKA(Desk& desk)
{
    const QString title = u"Rekonstrukcija ®"_s;
    if (!boxes::F_ND(u"Rekonstrukcija podataka\rData reconstruction"_s, {}, u"?"_s, title))
        return;
    QStringList skipped;
    {
        const boxes::EC_P wait;
        skipped = database::NTX_NAPRAVI(desk.session.data.folder);
    }
    if (skipped.isEmpty())
        boxes::C_PORUKA(u"Rekonstrukcija podataka izvršena\rData reconstruction completed"_s, title);
    else
        database::reportNotRebuilt(skipped, title);
}

void ODRZAVANJE_PODATAKA(Desk&)
{
    boxes::C_PORUKA(onRequest, u"Data maintenance"_s);
}

void showUnitReportsHint(Desk&)
{
    boxes::C_PORUKA(onRequest, u"Unit reports"_s);
}

void XPMANIFEST(Desk& desk)
{
    boxes::C_PORUKA(u"Program ima savremen izgled i ponovo se pokreće.\r"
                    "The program has its modern appearance and starts again."_s,
                    u"Appearance - Izgled"_s);
    desk.restart();
}

void changeLanguage(Desk& desk)
{
    settings::LANGUAGE_CHANGE();
    desk.restart();
}

void CFG_ZIPDRAJV_CHECKBOX(Desk& desk)
{
    const QString program = QFileInfo(files::GDE_EXE()).canonicalFilePath();
    const session::DatabaseAddress data(desk.session.data.folder);
    QString text = "Program sam ne pravi arhive. Kopirajte ceo folder programa na drugi disk.\r"
                   "The program makes no archives itself. Copy the whole program folder to another disk.\r\r"
                   + QDir::toNativeSeparators(program);
    if (!files::exact::liesWithin(data.text(), program))
        text += "\r\rPodaci nisu u njemu. Kopirajte i ovaj folder:\r"
                "The data do not lie in it. Copy this folder too:\r\r"
                + QDir::toNativeSeparators(QFileInfo(data.firmsFolder()).canonicalFilePath());
    boxes::C_PORUKA(text, u"Where the archived data - Gde se arhiviraju podaci"_s);
}

void CFG_EDITOR_CHECKBOX(Desk&)
{
    boxes::C_PORUKA(u"Podaci se pregledaju u prozoru ovog programa.\r"
                    "The data are viewed in a window of this program."_s,
                    u"With which to view data - Čime se pregledaju podaci"_s);
}

void CFG_PRINTER_CHECKBOX(Desk&)
{
    settings::ChoiceWindow window{.title = u"Printer - Štampač"_s,
                                  .choices = {{{}, u"Printer of the computer - Štampač računara"_s}},
                                  .help = [] {
                                      boxes::C_PORUKA(u"Izabrani štampač se predlaže pri svakom štampanju.\r"
                                                      "The chosen printer is proposed at every print."_s,
                                                      u"Printer - Štampač"_s);
                                  }};
    for (const QString& printer : QPrinterInfo::availablePrinterNames())
        window.choices.push_back({printer, printer});
    const auto chosen = settings::choose(window, boxes::preferredPrinter());
    if (chosen && !boxes::preferPrinter(*chosen))
        boxes::notWritten();
}

void VKP1(Desk&)
{
    boxes::C__PROCITAJ(reportRules.toString(), u"VKP Report and Protocols"_s, boxes::icons::instructions, u"H"_s,
                       u"B"_s);
}

} // namespace main_window
