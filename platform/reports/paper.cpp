#include "platform/reports/paper.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/text_printer.h"
#include "platform/files/write_whole.h"

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>
#include <QPrinter>

#include <algorithm>

namespace reports {
namespace {

const QString noPages = u"The report has no such pages - Izveštaj nema te strane"_s;

QPageLayout layoutOf(const Pages& pages)
{
    const bool across = pages.paper().width() > pages.paper().height();
    return {QPageSize(QPageSize::A4), across ? QPageLayout::Landscape : QPageLayout::Portrait, {}};
}

std::vector<int> pagesIn(const QPageRanges& ranges, const Pages& pages)
{
    std::vector<int> chosen;
    for (int page = 0; page < pages.count(); ++page) {
        if (ranges.isEmpty() || ranges.contains(page + 1))
            chosen.push_back(page);
    }
    return chosen;
}

// On other paper than A4 the page is made to fit.
bool paintPages(const Pages& pages, const std::vector<int>& chosen, QPagedPaintDevice& device)
{
    QPainter painter;
    if (!painter.begin(&device))
        return false;
    const double scale =
        std::min(double(device.width()) / pages.paper().width(), double(device.height()) / pages.paper().height());
    painter.scale(scale, scale);
    boxes::Progress progress(qint64(chosen.size()));
    for (size_t i = 0; i < chosen.size(); ++i) {
        if (i && !device.newPage())
            return false;
        pages.paint(painter, chosen[i]);
        progress.step();
    }
    return painter.end();
}

} // namespace

bool writePdf(const Pages& pages, const QString& file, QString& reason, const QPageRanges& ranges)
{
    const std::vector<int> chosen = pagesIn(ranges, pages);
    if (chosen.empty()) {
        reason = noPages;
        return false;
    }
    // QPdfWriter does not notice a full disk, so it never sees the file.
    QBuffer pdf;
    pdf.open(QIODevice::WriteOnly);
    QPdfWriter writer(&pdf);
    writer.setTitle(pages.title());
    writer.setResolution(254);
    writer.setPageLayout(layoutOf(pages));
    QString why;
    if (paintPages(pages, chosen, writer) && files::exact::writeWhole(file, pdf.data(), &why))
        return true;
    reason = file + u'\r' + why;
    return false;
}

bool printWithDialog(const Pages& pages, QString& reason)
{
    QPrinter printer(QPrinter::HighResolution);
    printer.setFullPage(true); // the report has its own margins
    printer.setPageLayout(layoutOf(pages));
    printer.setDocName(pages.title());
    return boxes::choosePrinter(printer, pages.count()) && print(pages, printer, reason);
}

bool print(const Pages& pages, QPrinter& printer, QString& reason)
{
    const QPageRanges ranges = printer.printRange() == QPrinter::PageRange ? printer.pageRanges() : QPageRanges();
    if (printer.outputFormat() == QPrinter::PdfFormat && !printer.outputFileName().isEmpty())
        return writePdf(pages, printer.outputFileName(), reason, ranges);

    std::vector<int> chosen = pagesIn(ranges, pages);
    if (chosen.empty()) {
        reason = noPages;
        return false;
    }
    if (printer.pageOrder() == QPrinter::LastPageFirst)
        std::ranges::reverse(chosen);
    const std::vector<int> once = chosen;
    for (int copy = 1; copy < printer.copyCount() && !printer.supportsMultipleCopies(); ++copy)
        chosen.insert(chosen.end(), once.begin(), once.end());
    if (paintPages(pages, chosen, printer) && printer.printerState() != QPrinter::Error)
        return true;
    reason = printer.printerName() + u"\rThe printer did not take the pages - Štampač nije primio strane"_s;
    return false;
}

} // namespace reports
