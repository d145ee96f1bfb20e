#include "platform/boxes/text_printer.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/pdf_file.h"
#include "platform/boxes/text_pages.h"
#include "platform/files/ini.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/look/fonts.h"
#include "platform/modal/modal.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QFileInfo>
#include <QLibrary>
#include <QLineEdit>
#include <QPainter>
#include <QPrintDialog>
#include <QPrinter>
#include <QPrinterInfo>

#include <algorithm>

namespace boxes {
namespace {

const QString section = u"GLAVNI"_s;
const QString printerKey = u"PRINTER"_s;

// Its "Output file" is only for the names of PDF files, and its "..." opens our own dialog, which changes no file.
class PrintDialog : public QPrintDialog {
public:
    explicit PrintDialog(QPrinter& printer)
        : QPrintDialog(&printer, windows::ModalWindow::top()), file_(findChild<QLineEdit*>(u"filename"_s))
    {
        // Qt 6.4 refuses every right list of pages in this field; those from one page to another go above it.
        for (const QString& name : {u"pagesRadioButton"_s, u"pagesLineEdit"_s})
            if (auto* list = findChild<QWidget*>(name))
                list->hide();
        auto* browse = findChild<QAbstractButton*>(u"fileBrowser"_s);
        auto* printers = findChild<QComboBox*>(u"printers"_s);
        if (!file_ || !browse || !printers)
            return; // another system's dialog, which has none of them
        file_->setText(pdfOf(printer.docName()));
        browse->disconnect();
        connect(browse, &QAbstractButton::clicked, this, [this, printers] {
            const QString file = choosePdf(windowTitle(), file_->text());
            if (file.isEmpty())
                return;
            file_->setText(file);
            printers->setCurrentIndex(printers->count() - 1); // the one that prints into a file
        });
    }

    // That of Windows asks nothing where no printer is installed; the one with the field for a file still writes that.
    bool canAsk() const { return file_ || printer()->outputFormat() == QPrinter::NativeFormat; }

    void accept() override
    {
        if (file_ && file_->isEnabled() && !isPdfName(file_->text()))
            refusePdfName(file_->text());
        else
            QPrintDialog::accept();
    }

private:
    QLineEdit* file_;
};

// Of letters one unit high.
double widthOf(const TextPrint& print, const QString& text)
{
    qsizetype longest = 1;
    for (const QList<QStringView>& page : pagesIn(text)) {
        for (const QStringView line : page)
            longest = std::max(longest, line.size());
    }
    QFont font = windows::suiteFont(u"10.Courier"_s);
    font.setPixelSize(1000);
    return QFontMetricsF(font).horizontalAdvance(u'0') / 1000 * double(print.leftMargin + longest);
}

// Nothing = the file cannot be read.
std::optional<QString> textOf(const TextPrint& print)
{
    if (print.text)
        return print.text;
    const auto bytes = files::readWhole(print.file);
    return bytes ? std::optional(text::decode(*bytes)) : std::nullopt;
}

double letters(int points, const QPagedPaintDevice& device)
{
    return points * device.logicalDpiY() / 72.0;
}

// The letters get smaller only until the longest line fits. A page takes the rows that fit in this size.
bool paintText(const TextPrint& print, const QString& text, QPagedPaintDevice& device)
{
    QPainter painter;
    if (!painter.begin(&device))
        return false;
    const QSizeF area(device.width(), device.height());

    QFont font = windows::suiteFont(u"10.Courier"_s);
    font.setPixelSize(std::max(1, int(std::min(letters(print.fontSize, device), area.width() / widthOf(print, text)))));
    painter.setFont(font);
    const QFontMetricsF metrics(font, &device);
    const double lineHeight = metrics.height();
    const double left = metrics.horizontalAdvance(u'0') * print.leftMargin;
    const int besides = (print.header.isEmpty() ? 0 : 2) + (print.footer.isEmpty() ? 0 : 2);
    const int rows = std::max(1, std::min(print.rows, int(area.height() / lineHeight) - besides));

    const std::vector<QList<QStringView>> pages = printedPages(text, rows);
    for (size_t i = 0; i < pages.size(); ++i) {
        if (i && !device.newPage())
            return false;
        double y = 0;
        const auto line = [&](QStringView words) {
            painter.drawText(QPointF(left, y + metrics.ascent()), words.toString());
            y += lineHeight;
        };
        if (!print.header.isEmpty()) {
            line(print.header);
            y += lineHeight;
        }
        for (const QStringView words : pages[i])
            line(words);
        if (!print.footer.isEmpty()) {
            y = area.height() - lineHeight;
            line(print.footer);
        }
    }
    return painter.end();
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
    PrintDialog dialog(printer);
    if (!dialog.canAsk()) {
        C_GRESKA(u"Na ovom računaru nema štampača.;This computer has no printer."_s);
        return false;
    }
    dialog.setOption(QAbstractPrintDialog::PrintPageRange, pages > 0);
    if (pages > 0)
        dialog.setMinMax(1, pages);
    return dialog.exec();
}

// Qt does not look whether the print queue accepted the job. The library through which it sent it still knows.
bool hasTakenPages(const QPrinter& printer)
{
    constexpr int refused = 0x400; // in the numbers of IPP, this one and all above it
    const auto lastAnswer = reinterpret_cast<int (*)()>(QLibrary::resolve(u"cups"_s, 2, "cupsLastError"));
    return printer.printerState() != QPrinter::Error && (!lastAnswer || lastAnswer() < refused);
}

bool printWithDialog(const TextPrint& asked)
{
    TextPrint print = asked;
    print.text = textOf(asked);
    QPrinter printer(QPrinter::HighResolution);
    printer.setPageSize(QPageSize(QPageSize::A4));
    printer.setPageMargins({10, 10, 10, 10}, QPageLayout::Millimeter);
    constexpr int smallest = 7;
    const bool isWide = print.text && widthOf(print, *print.text) * letters(smallest, printer) > printer.width();
    printer.setPageOrientation(print.landscape || isWide ? QPageLayout::Landscape : QPageLayout::Portrait);
    printer.setDocName(QFileInfo(files::native(print.file)).completeBaseName());
    if (!choosePrinter(printer))
        return false;
    const bool printed = printText(print, printer);
    if (!printed)
        C_GRESKA(u"Štampanje nije uspelo:;"_s + print.file);
    return printed;
}

bool printText(const TextPrint& print, QPrinter& printer)
{
    const std::optional<QString> text = textOf(print);
    if (!text)
        return false;
    const auto paint = [&](QPagedPaintDevice& device) { return paintText(print, *text, device); };
    if (printer.outputFormat() != QPrinter::PdfFormat)
        return paint(printer) && hasTakenPages(printer);
    QString reason;
    return writePdf(printer.outputFileName(),
                    {.layout = printer.pageLayout(), .resolution = printer.resolution(), .title = printer.docName()},
                    paint, reason);
}

} // namespace boxes
