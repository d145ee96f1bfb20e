#include "platform/reports/paper.h"

#include "platform/text/literals.h"
#include "testing/full_disk.h"
#include "testing/printed_reports.h"
#include "testing/temporary_folder.h"

#include <QDir>
#include <QPainter>
#include <QPrinter>

using namespace reports;

namespace {

struct Numbered : Pages {
    QString title() const override { return u"Numbered"_s; }
    QSize paper() const override { return {2970, 2100}; }
    int count() const override { return 40; }
    void paint(QPainter& painter, int page) const override
    {
        if (page == unreadable)
            throw std::runtime_error("the share is gone");
        painter.drawText(200, 200, u"Sheet %1"_s.arg(page + 1));
    }
    int unreadable = -1;
};

} // namespace

TEST(Paper, thePrinterGetsTheChosenPages)
{
    TemporaryFolder folder;
    QPrinter printer;
    printer.setOutputFileName(folder / u"out.pdf"_s);
    printer.setPrintRange(QPrinter::PageRange);
    printer.setFromTo(2, 3);
    QString reason;
    ASSERT_TRUE(print(Numbered(), printer, reason));
    EXPECT_EQ(PrintedReport::read(folder / u"out.pdf"_s).pages, (QStringList{u"Sheet 2"_s, u"Sheet 3"_s}));

    printer.setFromTo(50, 60);
    EXPECT_FALSE(print(Numbered(), printer, reason));
    EXPECT_FALSE(reason.isEmpty());
}

TEST(Paper, aPdfThatFailsLeavesTheOldFile)
{
    TemporaryFolder folder;
    folder.write(u"out.pdf"_s, "old");
    QString reason;
    Numbered broken;
    broken.unreadable = 20;
    EXPECT_THROW((void)writePdf(broken, folder / u"out.pdf"_s, reason), std::runtime_error);

#ifdef Q_OS_UNIX // a disk that is full early, and one that is full just before the last bytes
    const TemporaryFolder roomy;
    ASSERT_TRUE(writePdf(Numbered(), roomy / u"out.pdf"_s, reason));
    for (const qsizetype room : {qsizetype(4000), roomy.read(u"out.pdf"_s).size() - 100}) {
        reason.clear();
        const FullDisk full(room);
        EXPECT_FALSE(writePdf(Numbered(), folder / u"out.pdf"_s, reason)) << room;
        EXPECT_TRUE(reason.contains(u"out.pdf"_s));
    }
#endif
    EXPECT_EQ(folder.read(u"out.pdf"_s), "old");
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList{u"out.pdf"_s});
}
