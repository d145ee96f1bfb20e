#include "platform/boxes/pdf_file.h"

#include "platform/boxes/text_printer.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"
#include "testing/window_steps.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QFile>
#include <QFileInfo>
#include <QLineEdit>
#include <QPainter>
#include <QPrinter>

#include <gtest/gtest.h>

using namespace boxes;

TEST(PdfFile, ReplacesNothingButAPdf)
{
    const TemporaryFolder folder;
    folder.write(u"FTP.KEY"_s, "key");
    folder.write(u"old.PDF"_s, "old");
    ASSERT_TRUE(QFile::link(folder / u"FTP.KEY"_s, folder / u"link.pdf"_s));
    ASSERT_TRUE(QFile::link(folder / u"none.dbf"_s, folder / u"dangling.pdf"_s));
    const auto paint = [](QPagedPaintDevice& device) { return QPainter(&device).isActive(); };
    const std::pair<QString, bool> cases[] = {
        {u"FTP.KEY"_s, false},  {u"FTP.KEY/.pdf"_s, false}, {u"FTP.KEY.pdf "_s, false}, {u""_s, false},
        {u"link.pdf"_s, false}, {u"dangling.pdf"_s, false}, {u"old.PDF"_s, true},       {u"FTP.KEY .pdf"_s, true},
    };
    for (const auto& [name, isWritten] : cases) {
        QString reason;
        const PdfPaper paper{.layout = {QPageSize(QPageSize::A4), QPageLayout::Portrait, {}}};
        EXPECT_EQ(writePdf(folder / name, paper, paint, reason), isWritten) << name.toStdString();
        EXPECT_EQ(reason.isEmpty(), isWritten) << reason.toStdString();
    }
    QString reason;
    EXPECT_FALSE(writePdf(
        folder / u"half.pdf"_s, {}, [](QPagedPaintDevice&) { return false; }, reason));
    EXPECT_FALSE(folder.has(u"half.pdf"_s));
    EXPECT_EQ(folder.read(u"FTP.KEY"_s), "key");
    EXPECT_TRUE(folder.read(u"old.PDF"_s).startsWith("%PDF"));
    EXPECT_FALSE(folder.has(u"none.dbf"_s));
}

TEST(PdfFile, ThePrintDialogTakesNoOtherName)
{
    const TemporaryFolder folder;
    ScriptedBoxes boxes;
    boxes.expect(u"FTP.KEY"_s);
    boxes.expectFile(u"FTP.KEY"_s, folder / u"list 5.12"_s);
    boxes.expect(u"list 5.12"_s);
    boxes.expectFile(u"list 5.12.pdf"_s, folder / u"list 5.12.pdf"_s);

    const text::TestClock clock(QDate(2026, 12, 30));
    QPrinter printer;
    printer.setOutputFileName(folder / u"first.pdf"_s);
    printer.setDocName(u"PROTOCOL 5/26 Zabava d.o.o. 12 - 2026"_s);
    const auto type = [&](QWidget& dialog) {
        auto* printers = dialog.findChild<QComboBox*>(u"printers"_s);
        printers->setCurrentIndex(printers->count() - 1); // behind those of the tester's computer
        auto* file = dialog.findChild<QLineEdit*>(u"filename"_s);
        EXPECT_EQ(QFileInfo(file->text()).fileName(), u"PROTOCOL 5-26 Zabava d.o.o. 12 - 2026 30.12.2026.pdf"_s);
        file->setText(folder / u"FTP.KEY"_s);
    };
    const auto browse = [](QWidget& dialog) { dialog.findChild<QAbstractButton*>(u"fileBrowser"_s)->click(); };
    WindowSteps steps{{.window = u"Print"_s, .look = type, .keys = u"{Enter}"_s},
                      {.window = u"Print"_s, .look = browse, .keys = u"{Enter}"_s}};
    EXPECT_TRUE(choosePrinter(printer));
    EXPECT_EQ(printer.outputFileName(), folder / u"list 5.12.pdf"_s);
}
