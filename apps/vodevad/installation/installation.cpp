#include "apps/vodevad/installation/installation.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/file_boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "platform/windows/form.h"
#include "shared/settings/reports.h"

#include <QRegularExpression>

namespace installation {

namespace {

constexpr int choices = 4;

void showHelp(const QString& title, const QString& picture, const QString& kind, const QString& files)
{
    const QStringList lines{picture, u"može se promeniti oz ove operacije pod uslovom da se u folderu programa a u "_s,
                            kind, files, u"Dimenzije ovih fajlova su (najoptimalnije): 120 x 80 pixela"_s};
    boxes::C_PROCITAJ(lines.join(u'\r'), title);
}

void HELPLOG()
{
    showHelp(u"Promena Logo slike: "_s,
             u"Logo slika Bitmapa LOG.BMP koja se prikazuje kao Logo na štampanom dokumentu"_s,
             u"podfolderu DBF nalaze bitmape za logo, fajlovi:"_s,
             u"              1.BMP ili 2.BMP ili 3.BMP, ili sva tri fajla "_s);
}

void HELPSIG()
{
    showHelp(u"Promena Potpisa/Signature/Faksimila: "_s,
             u"Potpis slika Bitmapa POTPIS.BMP koja se prikazuje na štampanom dokumentu"_s,
             u"podfolderu DBF nalaze bitmape za potpis, fajlovi:"_s,
             u"    potpis1.BMP ili potpis2.BMP ili potpis3.BMP, ili sva tri fajla "_s);
}

struct Kind {
    QStringView title;
    QStringView caption;
    QStringView sample; // in the program folder
    QStringView choiceFile;
    QStringView installedFile;
    QStringView installed;
    QStringView removed;
    void (*help)();
};

constexpr Kind logo{
    u"Logo firme",         u"Logo %1",         u"DBF\\%1.BMP", u"C:\\SOLVAR\\log.cfg", settings::logoFile,
    u"Logo je postavljen", u"Logo je obrisan", HELPLOG};
constexpr Kind signature{u"Potpis:",
                         u"Potpis/Signature %1",
                         u"DBF\\potpis%1.BMP",
                         u"C:\\SOLVAR\\sig.cfg",
                         settings::signatureFile,
                         u"Potpis je postavljen",
                         u"Potpis je obrisan",
                         HELPSIG};

// 1 to 3 install the sample of that number, where the user has laid one; 0 removes what is installed.
void install(const Kind& kind, int choice)
{
    const QString target = kind.installedFile.toString(), sample = kind.sample.toString().arg(choice);
    if (choice == 0) {
        if (boxes::removeOrReport(target))
            boxes::C_GRESKA(kind.removed.toString(), u"Obrisano"_s);
    } else if (choice > 0 && choice < choices && files::exists(sample) && boxes::copyOrReport(sample, target)) {
        boxes::C_PORUKA(kind.installed.toString(), u"Postavljeno"_s);
    }
}

void choose(const Kind& kind)
{
    using namespace windows;
    files::makeFolder(settings::letterheadFolder.toString());
    const QString choiceFile = kind.choiceFile.toString();
    const QString stored = QString::fromLatin1(files::readWhole(choiceFile).value_or("")).trimmed();
    int marked = QRegularExpression(u"^[-+]?\\d+"_s).match(stored).captured().toInt();

    Form form({.title = kind.title.toString(), .cellsWide = 32, .cellsHigh = 24.4, .resizable = false});
    for (int choice = 0; choice < choices; ++choice) {
        const double row = 0.6 + 5.3 * choice;
        form.add(Choice{.at = cells(row, 4),
                        .caption = kind.caption.toString().arg(choice),
                        .value = QString::number(choice),
                        .read = [&marked] { return QString::number(marked); },
                        .store = [&marked, choice](const QString&) { marked = choice; },
                        .chosen = [&kind, choice] { install(kind, choice); }});
        form.add(Image{.at = cells(row + 1.1, 7, 16, 4), .name = kind.sample.toString().arg(choice)});
    }
    form.add(Button{.at = cells(22.3, 4, 11, 1.5), .caption = u"Help"_s, .keys = "F1", .action = kind.help});
    form.add(Button{
        .at = cells(22.3, 17, 11, 1.5), .caption = u"OK"_s, .keys = {"Esc", "Enter"}, .action = [&] { form.close(); }});
    form.run();
    if (!files::writeWhole(choiceFile, QByteArray::number(marked)))
        boxes::notWritten(choiceFile);
}

} // namespace

void INSTALLOGO()
{
    choose(logo);
}

void INSTALPOTPIS()
{
    choose(signature);
}

void LOGO(int choice)
{
    install(logo, choice);
}

void SIG(int choice)
{
    install(signature, choice);
}

void PAGEKIT()
{
    const QString installer = files::GDE_EXE() + u"\\PAGEKIT.EXE"_s;
    if (!programs::isPresent(installer))
        boxes::C_GRESKA(installer, u"Nije nađen fajl"_s);
    else if (const programs::Outcome outcome = programs::startAndWait(installer); !outcome)
        boxes::C_GRESKA(installer + u';' + outcome.reason);
}

} // namespace installation
