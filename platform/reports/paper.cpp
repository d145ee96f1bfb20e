#include "platform/reports/paper.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/pdf_file.h"
#include "platform/boxes/text_printer.h"

#include <QPainter>
#include <QPrinter>

#include <algorithm>

namespace reports {
namespace {

const QString noPages = u"The report has no such pages - Izveštaj nema te strane"_s;

QPageLayout::Orientation orientationOf(const Pages& pages)
{
    return pages.paper().width() > pages.paper().height() ? QPageLayout::Landscape : QPageLayout::Portrait;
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

// On other paper than A4 the page is made to fit, and stands in the middle.
bool paintPages(const Pages& pages, const std::vector<int>& chosen, QPagedPaintDevice& device)
{
    QPainter painter;
    if (!painter.begin(&device))
        return false;
    const QSizeF paper = pages.paper();
    const double scale = std::min(device.width() / paper.width(), device.height() / paper.height());
    painter.translate((device.width() - scale * paper.width()) / 2, (device.height() - scale * paper.height()) / 2);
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

bool writeOn(const QPageSize& paper, const Pages& pages, const QString& file, QString& reason,
             const QPageRanges& ranges)
{
    const std::vector<int> chosen = pagesIn(ranges, pages);
    if (chosen.empty()) {
        reason = noPages;
        return false;
    }
    const auto paint = [&](QPagedPaintDevice& pdf) { return paintPages(pages, chosen, pdf); };
    return boxes::writePdf(file, {.layout = {paper, orientationOf(pages), {}}, .title = pages.title()}, paint, reason);
}

} // namespace

bool writePdf(const Pages& pages, const QString& file, QString& reason)
{
    return writeOn(QPageSize(QPageSize::A4), pages, file, reason, {});
}

bool printWithDialog(const Pages& pages, QString& reason)
{
    QPrinter printer(QPrinter::HighResolution);
    printer.setPageSize(QPageSize(QPageSize::A4));
    printer.setPageOrientation(orientationOf(pages));
    printer.setDocName(pages.title());
    return boxes::choosePrinter(printer, pages.count()) && print(pages, printer, reason);
}

bool print(const Pages& pages, QPrinter& printer, QString& reason)
{
    const QPageRanges ranges = printer.printRange() == QPrinter::PageRange ? printer.pageRanges() : QPageRanges();
    if (printer.outputFormat() == QPrinter::PdfFormat)
        return writeOn(printer.pageLayout().pageSize(), pages, printer.outputFileName(), reason, ranges);

    std::vector<int> chosen = pagesIn(ranges, pages);
    if (chosen.empty()) {
        reason = noPages;
        return false;
    }
    // The report has its own margins. A page layout without any is refused whole by printers that need some; and on
    // Windows Qt adds those of the printer to a full page.
    printer.setFullPage(true);
    printer.setPageOrientation(orientationOf(pages));
    printer.setPageMargins({});
    if (printer.pageOrder() == QPrinter::LastPageFirst)
        std::ranges::reverse(chosen);
    const std::vector<int> once = chosen;
    for (int copy = 1; copy < printer.copyCount() && !printer.supportsMultipleCopies(); ++copy)
        chosen.insert(chosen.end(), once.begin(), once.end());
    if (paintPages(pages, chosen, printer) && boxes::hasTakenPages(printer))
        return true;
    reason = printer.printerName() + u"\rThe printer did not take the pages - Štampač nije primio strane"_s;
    return false;
}

} // namespace reports
