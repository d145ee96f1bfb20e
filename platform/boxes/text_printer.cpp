#include "platform/boxes/text_printer.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/text_pages.h"
#include "platform/files/ini.h"
#include "platform/files/write_whole.h"
#include "platform/look/fonts.h"
#include "platform/modal/modal.h"
#include "platform/text/literals.h"

#include <QFile>
#include <QPainter>
#include <QPrintDialog>
#include <QPrinter>
#include <QPrinterInfo>

#include <algorithm>

namespace boxes {
namespace {

const QString section = u"GLAVNI"_s;
const QString printerKey = u"PRINTER"_s;

// A printer that prints into a file does not notice a full disk.
bool isWholePdf(const QString& path)
{
    constexpr qint64 tail = 16;
    QFile file(path);
    return file.open(QIODevice::ReadOnly) && file.size() > tail && file.seek(file.size() - tail)
           && file.read(tail).contains("%%EOF");
}

} // namespace

QString preferredPrinter()
{
    return files::iniText(section, printerKey);
}

bool preferPrinter(const QString& name)
{
    return files::writeIniText(section, printerKey, name);
}

bool choosePrinter(QPrinter& printer, int pages)
{
    if (const QString name = preferredPrinter(); QPrinterInfo::availablePrinterNames().contains(name))
        printer.setPrinterName(name);
    QPrintDialog dialog(&printer, windows::ModalWindow::top());
    dialog.setOption(QAbstractPrintDialog::PrintPageRange, pages > 0);
    if (pages > 0)
        dialog.setMinMax(1, pages);
    return dialog.exec();
}

bool printWithDialog(const TextPrint& print)
{
    QPrinter printer(QPrinter::HighResolution);
    printer.setPageSize(QPageSize(QPageSize::A4));
    printer.setPageOrientation(print.landscape ? QPageLayout::Landscape : QPageLayout::Portrait);
    printer.setPageMargins({10, 10, 10, 10}, QPageLayout::Millimeter);
    printer.setDocName(print.file.section(u'\\', -1).section(u'/', -1));
    if (!choosePrinter(printer))
        return false;
    const bool printed = printText(print, printer);
    if (!printed)
        C_GRESKA(u"Štampanje nije uspelo:;"_s + print.file);
    return printed;
}

bool printText(const TextPrint& print, QPrinter& printer)
{
    const auto bytes = files::readWhole(print.file);
    if (!bytes)
        return false;
    const std::vector<QStringList> pages = printedPages(*bytes, std::max(print.rows, 1));
    qsizetype longest = 1;
    for (const QStringList& page : pages) {
        for (const QString& line : page)
            longest = std::max(longest, line.size());
    }

    QPainter painter;
    if (!painter.begin(&printer))
        return false;
    const QRectF paper = printer.pageRect(QPrinter::DevicePixel);
    const QRectF area(QPointF(), paper.size());

    // The asked size, made smaller until the longest line and all rows with header and footer fit.
    QFont font = windows::suiteFont(u"%1.Courier"_s.arg(print.fontSize));
    const double wanted = print.fontSize * printer.logicalDpiY() / 72.0;
    font.setPixelSize(1000);
    const QFontMetricsF unit(font);
    const int besides = (print.header.isEmpty() ? 0 : 2) + (print.footer.isEmpty() ? 0 : 2);
    const double byWidth = area.width() * 1000 / (unit.horizontalAdvance(u'0') * double(print.leftMargin + longest));
    const double byHeight = area.height() * 1000 / (unit.height() * (print.rows + besides));
    font.setPixelSize(std::max(1, int(std::min({wanted, byWidth, byHeight}))));
    painter.setFont(font);
    const QFontMetricsF metrics(font, &printer);
    const double lineHeight = metrics.height();
    const double left = metrics.horizontalAdvance(u'0') * print.leftMargin;

    for (size_t i = 0; i < pages.size(); ++i) {
        if (i && !printer.newPage())
            return false;
        double y = 0;
        const auto line = [&](const QString& text) {
            painter.drawText(QPointF(left, y + metrics.ascent()), text);
            y += lineHeight;
        };
        if (!print.header.isEmpty()) {
            line(print.header);
            y += lineHeight;
        }
        for (const QString& text : pages[i])
            line(text);
        if (!print.footer.isEmpty()) {
            y = area.height() - lineHeight;
            line(print.footer);
        }
    }
    const bool intoFile = printer.outputFormat() == QPrinter::PdfFormat;
    return painter.end()
           && (intoFile ? isWholePdf(printer.outputFileName()) : printer.printerState() != QPrinter::Error);
}

} // namespace boxes
