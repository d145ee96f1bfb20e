#include "apps/vodevad/installation/installation.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/file_boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/look/pictures.h"
#include "platform/programs/starter.h"
#include "platform/windows/form.h"
#include "shared/settings/letterhead.h"

#include <QBuffer>
#include <QPainter>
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

constexpr Kind logo{u"Logo firme",         u"Logo %1",         u"DBF\\%1.BMP", u"log.cfg", settings::logoFile,
                    u"Logo je postavljen", u"Logo je obrisan", HELPLOG};
constexpr Kind signature{u"Potpis:",
                         u"Potpis/Signature %1",
                         u"DBF\\potpis%1.BMP",
                         u"sig.cfg",
                         settings::signatureFile,
                         u"Potpis je postavljen",
                         u"Potpis je obrisan",
                         HELPSIG};

QString onThisComputer(QStringView name)
{
    return u"%1\\%2"_s.arg(settings::letterheadFolder, name);
}

// The user's own file as it is; without one our drawing, fine enough for paper. Empty where the file is no picture.
QByteArray bitmapOf(const QString& sample)
{
    if (files::exists(sample)) {
        const QByteArray bytes = files::readWhole(sample).value_or("");
        return QImage::fromData(bytes).isNull() ? QByteArray() : bytes;
    }
    QImage image(480, 320, QImage::Format_RGB32);
    image.fill(Qt::white);
    {
        QPainter painter(&image);
        windows::picture(sample).paint(painter, image.rect());
    }
    QBuffer bitmap;
    return image.save(&bitmap, "BMP") ? bitmap.data() : QByteArray();
}

// A picture in the program folder is printed whatever is chosen here, which the box of a choice must not hide.
QString withWhatIsPrinted(const Kind& kind, QStringView done)
{
    const QString stronger = u"%1\\%2"_s.arg(files::GDE_EXE(), kind.installedFile);
    if (!files::exists(stronger) || files::native(stronger) == files::native(onThisComputer(kind.installedFile)))
        return done.toString();
    return u"%1; ;Štampa se ipak ovaj fajl, dok postoji - But this file is printed, as long as it is there:;%2"_s.arg(
        done, files::native(stronger));
}

bool install(const Kind& kind, int choice)
{
    const QString target = onThisComputer(kind.installedFile);
    if (choice < 0 || choice >= choices)
        return false;
    if (choice == 0) {
        if (!boxes::removeOrReport(target))
            return false;
        boxes::C_GRESKA(withWhatIsPrinted(kind, kind.removed), u"Obrisano"_s);
        return true;
    }
    const QString sample = kind.sample.toString().arg(choice);
    const QByteArray bitmap = bitmapOf(sample);
    if (bitmap.isEmpty()) {
        boxes::C_GRESKA(u"Slika ne može da se pročita - The picture cannot be read:;"_s + files::native(sample));
        return false;
    }
    files::makeFolder(settings::letterheadFolder.toString());
    if (!files::writeWhole(target, bitmap)) {
        boxes::notWritten(target);
        return false;
    }
    boxes::C_PORUKA(withWhatIsPrinted(kind, kind.installed), u"Postavljeno"_s);
    return true;
}

void choose(const Kind& kind)
{
    using namespace windows;
    files::makeFolder(settings::letterheadFolder.toString());
    const QString choiceFile = onThisComputer(kind.choiceFile);
    const QString stored = QString::fromLatin1(files::readWhole(choiceFile).value_or("")).trimmed();
    int inForce = QRegularExpression(u"^[-+]?\\d+"_s).match(stored).captured().toInt();
    int marked = inForce;

    Form form({.title = kind.title.toString(), .cellsWide = 32, .cellsHigh = 24.4, .resizable = false});
    for (int choice = 0; choice < choices; ++choice) {
        const double row = 0.6 + 5.3 * choice;
        form.add(Choice{.at = cells(row, 4),
                        .caption = kind.caption.toString().arg(choice),
                        .value = QString::number(choice),
                        .read = [&marked] { return QString::number(marked); },
                        .store = [&marked, choice](const QString&) { marked = choice; },
                        .chosen =
                            [&, choice] {
                                marked = inForce = install(kind, choice) ? choice : inForce;
                                form.refresh();
                            }});
        form.add(Image{.at = cells(row + 1.1, 7, 16, 4), .name = kind.sample.toString().arg(choice)});
    }
    form.add(Button{.at = cells(22.3, 4, 11, 1.5), .caption = u"Help"_s, .keys = "F1", .action = kind.help});
    form.add(Button{
        .at = cells(22.3, 17, 11, 1.5), .caption = u"OK"_s, .keys = {"Esc", "Enter"}, .action = [&] { form.close(); }});
    form.run();
    if (!files::writeWhole(choiceFile, QByteArray::number(inForce)))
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

bool LOGO(int choice)
{
    return install(logo, choice);
}

bool SIG(int choice)
{
    return install(signature, choice);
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
