#include "platform/boxes/pdf_file.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/file_dialogs.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"

#include <QBuffer>
#include <QDir>
#include <QFileInfo>
#include <QPdfWriter>
#include <QStandardPaths>

namespace boxes {
namespace {

const QString ending = u".pdf"_s;
const QString otherName = u"Ime PDF fajla se završava sa .pdf;The name of a PDF file ends in .pdf"_s;

} // namespace

bool isPdfName(const QString& file)
{
    const QFileInfo link(file);
    for (const QString& target : {link.symLinkTarget(), link.canonicalFilePath()})
        if (!target.isEmpty() && !target.endsWith(ending, Qt::CaseInsensitive))
            return false;
    return file.endsWith(ending, Qt::CaseInsensitive);
}

void refusePdfName(const QString& file)
{
    C_GRESKA(otherName + u';' + file, u"PDF"_s);
}

QString pdfOf(const QString& heading)
{
    const QString documents = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
    const QString folder = QDir(documents).exists() ? documents : QDir::homePath();
    const QString name = heading.simplified().left(100) + u' ' + text::dateText(text::today());
    return folder + u'/' + files::readableName(name) + ending;
}

QString choosePdf(const QString& title, const QString& start)
{
    QString file = start;
    for (;;) {
        file = chooseFileToSave(title, file, u"PDF (*.pdf)"_s, u"pdf"_s);
        if (file.isEmpty() || isPdfName(file))
            return file;
        refusePdfName(file);
        if (!file.endsWith(ending, Qt::CaseInsensitive)) // "Report 5.12" has an ending already, in Qt's eyes
            file += ending;
    }
}

bool writePdf(const QString& file, const PdfPaper& paper, const std::function<bool(QPagedPaintDevice&)>& paint,
              QString& reason)
{
    if (!isPdfName(file)) {
        reason = file + u'\r' + QString(otherName).replace(u';', u'\r');
        return false;
    }
    // QPdfWriter does not notice a full disk, so it never sees the file.
    QBuffer pdf;
    pdf.open(QIODevice::WriteOnly);
    QPdfWriter writer(&pdf);
    writer.setTitle(paper.title);
    writer.setResolution(paper.resolution);
    writer.setPageLayout(paper.layout);
    QString why;
    if (paint(writer) && files::exact::writeWhole(file, pdf.data(), &why))
        return true;
    reason = file + u'\r' + why;
    return false;
}

} // namespace boxes
