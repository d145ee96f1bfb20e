#include "platform/files/text_report.h"

#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

TEST(TextReport, lines_begin_with_their_line_end_and_margin)
{
    TemporaryFolder folder;
    files::TextReport report;
    report.line(u"Račun");
    report.line();
    report.formFeed();
    report.line(u"kraj");
    EXPECT_TRUE(report.write(folder / "TXT/new/List.txt"));
    EXPECT_EQ(folder.read("TXT/new/List.txt"), "\r\n  Ra\xE8un\r\n  \f\r\n  kraj");

    folder.write("file", "");
    QString reason;
    EXPECT_FALSE(report.write(folder / "file/List.txt", &reason));
    EXPECT_FALSE(reason.isEmpty());
}

TEST(TextReport, spooled_report_replaces_the_old_one_only_when_it_is_written)
{
    TemporaryFolder folder;
    folder.write("Book.txt", "old");
    files::TextReport report(0, text::CodePage::Utf8);
    files::TextReport nowhere;
    report.spoolFor(folder / "Book.txt");
    nowhere.spoolFor(folder / "Book.txt/Book.txt");
    QByteArray expected;
    for (int number = 0; number < 30000; ++number) {
        report.line(QString::number(number));
        report.append(u"ž");
        nowhere.line(u"lost");
        expected += "\r\n" + QByteArray::number(number) + "ž";
    }
    EXPECT_FALSE(nowhere.write(folder / "Book.txt/Book.txt"));
    EXPECT_EQ(folder.read("Book.txt"), "old");
    EXPECT_TRUE(report.write(folder / "Book.txt"));
    EXPECT_TRUE(folder.read("Book.txt") == expected);
}
