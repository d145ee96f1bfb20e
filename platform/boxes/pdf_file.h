// The PDF files that prints and previews leave. Whoever may print could else replace a table or a key by choosing its
// name.
#pragma once

#include <QPageLayout>
#include <QString>

#include <functional>

class QPagedPaintDevice;

namespace boxes {

// Whether a PDF may be written there: the name ends in ".pdf", and where it is a link, that of the real file too.
bool isPdfName(const QString& file);
void refusePdfName(const QString& file); // the box for any other name

// Where to propose a PDF of this heading. Its name tells the day too, so that the next one takes no other's place.
QString pdfOf(const QString& heading);

// Asks until the name is one for a PDF; empty = cancelled. `start` as in file_dialogs.h.
QString choosePdf(const QString& title, const QString& start);

struct PdfPaper {
    QPageLayout layout = {};
    int resolution = 254; // dots per inch
    QString title = {};
};

// `file` is a file of the system. False = an older file of that name is as it was.
[[nodiscard]] bool writePdf(const QString& file, const PdfPaper& paper,
                            const std::function<bool(QPagedPaintDevice&)>& paint, QString& reason);

} // namespace boxes
