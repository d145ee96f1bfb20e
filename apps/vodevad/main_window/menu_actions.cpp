#include "apps/vodevad/main_window/menu_actions.h"

#include "apps/vodevad/main_window/texts.h"
#include "platform/boxes/boxes.h"
#include "platform/boxes/text_printer.h"
#include "platform/files/paths.h"
#include "shared/database/maintenance_boxes.h"
#include "shared/settings/choice_window.h"
#include "shared/settings/language.h"

#include <QPrinterInfo>

namespace main_window {
namespace {

const QString onRequest = QStringLiteral("Ugrađuje se po posebnom zahtevu\rInstalled on special request");

} // namespace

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

void tellServerMode(Desk& desk)
{
    const QString mode = isServerMode(desk)
        ? QStringLiteral("Program radi sa ADS serverom\rThe program works with the ADS server")
        : QStringLiteral("Program radi bez ADS servera\rThe program works without the ADS server");
    boxes::C_PORUKA(mode + "\r\rPromena načina rada: program DBTOGGLE\rTo change it: program DBTOGGLE",
                    QStringLiteral("ADS Server"));
}

void REKONSTRUKCIJA_PODATAKA(Desk& desk)
{
    const QString title = QStringLiteral("Rekonstrukcija ®");
    if (!boxes::F_ND(QStringLiteral("Rekonstrukcija podataka\rData reconstruction"), {}, QStringLiteral("?"), title))
        return;
    QStringList busy;
    {
        const boxes::EC_P wait;
        busy = database::NTX_NAPRAVI(desk.session.data.folder);
    }
    if (busy.isEmpty())
        boxes::C_PORUKA(QStringLiteral("Rekonstrukcija podataka izvršena\rData reconstruction completed"), title);
    else
        boxes::C_GRESKA("Zauzete tabele nisu rekonstruisane:\rBusy tables are not reconstructed:\r\r" + busy.join(u'\r'),
                        title);
}

void ODRZAVANJE_PODATAKA(Desk&)
{
    boxes::C_PORUKA(onRequest, QStringLiteral("Data maintenance"));
}

void ARHIVIRANJE_PODATAKA(Desk&)
{
    boxes::C_PORUKA(onRequest, QStringLiteral("Data archiving"));
}

void tellUnitReports(Desk&)
{
    boxes::C_PORUKA(onRequest, QStringLiteral("Unit reports"));
}

void XPMANIFEST(Desk& desk)
{
    boxes::C_PORUKA(QStringLiteral("Program ima savremen izgled i ponovo se pokreće.\r"
                                   "The program has its modern appearance and starts again."),
                    QStringLiteral("Appearance - Izgled"));
    desk.restart();
}

void changeLanguage(Desk& desk)
{
    settings::LANGUAGE_CHANGE();
    desk.restart();
}

void CFG_ZIPDRAJV_CHECKBOX(Desk&)
{
    const QString folder = files::native(QStringLiteral("ZIP"));
    boxes::C_PORUKA("Arhivirani podaci su u folderu:\rThe archived data are in the folder:\r\r" + folder,
                    QStringLiteral("Where the archived data - Gde se arhiviraju podaci"));
}

void CFG_EDITOR_CHECKBOX(Desk&)
{
    boxes::C_PORUKA(QStringLiteral("Podaci se pregledaju u prozoru ovog programa.\r"
                                   "The data are viewed in a window of this program."),
                    QStringLiteral("With which to view data - Čime se pregledaju podaci"));
}

void CFG_PRINTER_CHECKBOX(Desk&)
{
    settings::ChoiceWindow window{.title = QStringLiteral("Printer - Štampač"),
                                  .choices = {{{}, QStringLiteral("Printer of the computer - Štampač računara")}},
                                  .help = [] {
                                      boxes::C_PORUKA(QStringLiteral("Izabrani štampač se predlaže pri svakom štampanju.\r"
                                                                     "The chosen printer is proposed at every print."),
                                                      QStringLiteral("Printer - Štampač"));
                                  }};
    for (const QString& printer : QPrinterInfo::availablePrinterNames())
        window.choices.push_back({printer, printer});
    const QString chosen = settings::choose(window, boxes::preferredPrinter());
    if (!boxes::preferPrinter(chosen))
        boxes::notWritten();
}

void VKP1(Desk&)
{
    boxes::C__PROCITAJ(reportRules.toString(), QStringLiteral("VKP Report and Protocols"), 11014, QStringLiteral("H"),
                       QStringLiteral("B"));
}

void NIL1(Desk&)
{
    boxes::C__PROCITAJ(madeOnRequest.toString(), QStringLiteral("The program is not defined"), 3333, QStringLiteral("H"),
                       QStringLiteral("R"));
}

} // namespace main_window
