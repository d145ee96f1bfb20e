#include "apps/vodevad/maintenance/special_operations.h"

#include "apps/vodevad/maintenance/operations.h"
#include "apps/vodevad/maintenance/structure_change.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "shared/accounts/steps/recalculation_boxes.h"

#include <QDir>

namespace maintenance {

using namespace windows;

namespace {

const QString marker = u"___"_s; // whoever lays it into the program folder may start them

}

void TXT_UPUTSTVO_ZA_RAD(const QString& folder)
{
    const QString address = QDir::toNativeSeparators(folder);
    const QString name = address.mid(address.lastIndexOf(QDir::separator()) + 1).left(100).trimmed();
    const QString text = uR"(Bilo koju operaciju od sledećih operacija da startujete,
obavezno pre toga arhivirajte bazu podataka iz programa
na sigurno mesto. Ako dođe do oštećenja ili uništenja
baze podataka usled problema kod izvođenja ovih operacija
moći će te da vratite stare podatke, pa sve iz početka!

Arhiviranje se vrši kopiranjem celog foldera sa adrese:
:  %1
na bilo koje sigurno mesto na koje treba staviti folder:
:  %2
Za ove operacije potrebna je šifra administratora.
---------------------------------------------------------
Any operation of the following to start the operation,
mandatory before that archive database from the program
in a safe place. In the event of damage or destruction
database due to problems in performing these operations
you will be able to restore the old data, all from the
beginning!

Archiving is done by copying the entire folder from the
following address:
:  %1
at any safe place to put the folder:
:  %2
These operations need the administrator's password.
)"_s.arg(address, name);
    boxes::C__PROCITAJ(text, u"Special Operations"_s, boxes::icons::stop);
}

void MENI_DBF_SPECIAL_OPERATIONS(const QString& folder, const std::function<void()>& deleteHistory)
{
    if (!files::exists(marker)) {
        TXT_UPUTSTVO_ZA_RAD(folder);
        return;
    }
    const struct {
        QString caption;
        std::function<void()> run;
    } operations[] = {
        {u"0. Menjaj strukturu baze podataka"_s, [&] { DBF_STRUCTURE(folder); }},
        {u"2. Preračunavanje svih računa aparata"_s, [&] { accounts::PRERACUNAJ_SVE_RACUNE(folder); }},
        {u"3.1. Kontrola ispravnosti ID brojeva firmi"_s, [&] { KONTROLA_BROJEVA_FIRMI(folder); }},
        {u"3.2. Upis novih internih ID brojeva firmi"_s, [&] { ISPRAVKA_BROJEVA_FIRMI(folder); }},
        {u"4. Brisanje kompletne history"_s, deleteHistory},
        {u"5. Upis meseca u stavke na računu"_s, [&] { UPIS_MESECA(folder); }},
    };
    constexpr double width = 46, height = 1.5, left = 2;
    Form form({.title = u"Special operations"_s, .cellsWide = width + 2 * left, .cellsHigh = 14});
    double row = 1;
    for (const auto& operation : operations) {
        form.add(Button{.at = cells(row, left, width, height),
                        .caption = operation.caption,
                        .enabled = bool(operation.run),
                        .action = operation.run,
                        .left = true});
        row += height + 0.2;
    }
    row += 0.3;
    form.add(Button{.at = cells(row, left, width / 3, height), .picture = u"b_hlp"_s, .keys = "F1", .action = [&] {
                        TXT_UPUTSTVO_ZA_RAD(folder);
                    }});
    form.add(Button{
        .at = cells(row, left + 2 * width / 3, width / 3, height), .picture = u"b_end"_s, .keys = "Esc", .action = [&] {
            form.close();
        }});
    form.add(Button{.keys = ".", .action = [] { boxes::tone(100); }});
    form.run();
}

} // namespace maintenance
