#include "platform/boxes/text_printer.h"

#include "platform/text/literals.h"
#include "testing/full_disk.h"
#include "testing/program_folder.h"

#include <QPrinter>

#include <gtest/gtest.h>

using namespace boxes;

namespace {

TEST(TextPrinter, PrintsEveryPageAndTellsWhenItCannot)
{
    const ProgramFolder folder;
    folder.write(u"lista.txt"_s, QByteArray("  00001  Zamena \x9atampa\xe8"
                                            "a\r\n")
                                     .repeated(200));
    QPrinter printer;
    printer.setOutputFileName(folder / u"lista.pdf"_s);
    const TextPrint print{.file = u"lista.txt"_s, .rows = 80, .header = u"POPISNA LISTA"_s, .footer = u"kraj"_s};
    EXPECT_TRUE(printText(print, printer));
    const QByteArray pdf = folder.read(u"lista.pdf"_s);
    EXPECT_TRUE(pdf.contains("/Count 3")) << pdf.mid(pdf.indexOf("/Count"), 20).toStdString();

#ifdef Q_OS_UNIX
    {
        const FullDisk full(pdf.size() - 100);
        EXPECT_FALSE(printText(print, printer));
    }
#endif
    EXPECT_FALSE(printText({.file = u"nema.txt"_s}, printer));
    const QString shown = QString(150, u'x') + u'\n';
    printer.setPageOrientation(QPageLayout::Landscape);
    EXPECT_TRUE(printText({.file = u"nema.txt"_s, .text = shown.repeated(80)}, printer));
    EXPECT_TRUE(folder.read(u"lista.pdf"_s).contains("/Count 2")) << "fewer rows, not smaller letters";
    printer.setOutputFileName(folder / u"nema/lista.pdf"_s);
    EXPECT_FALSE(printText(print, printer));
}

} // namespace
