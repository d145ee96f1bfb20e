#include "tools/calendar/holiday_rules.h"

#include "platform/text/literals.h"
#include "testing/temporary_folder.h"
#include "tools/calendar/holiday_files.h"

#include <QProcess>

#include <gtest/gtest.h>

using namespace calendar;

namespace {

QStringList eastersByPython(int from, int to, const char* church)
{
    QProcess python;
    python.start(
        u"/usr/bin/python3"_s,
        {u"-c"_s, u"from dateutil.easter import *\nfor y in range(%1, %2 + 1): print(easter(y, EASTER_%3))"_s.arg(from)
                      .arg(to)
                      .arg(QLatin1String(church))});
    EXPECT_TRUE(python.waitForFinished(60'000));
    return QString::fromLatin1(python.readAllStandardOutput()).split(u'\n', Qt::SkipEmptyParts);
}

TEST(Holidays, Rules)
{
    const struct {
        const char* file;
        int year;
        const char* dates;
    } cases[] = {
        {"5/25#1;a\n11/22#4;b\n2/28#0;c\n5/1#7;d", 2027, "05/31 11/25 02/28"},
        {"e-2;a\n E+49 ; b\nE;c\nE-200;d", 2015, "04/03 05/24 04/05"},
        {"2016/3/14;a\n2/29;b", 2016, "03/14 02/29"},
        {"2016/3/14;a\n2/29;b\n12/31+1;c\n5/1-1;d\n5/1#1+2;e", 2017, "04/30 05/03"},
        {"7/4?6;a\n7/4?0;a", 2026, "07/03"},
        {"7/4?6;a\n7/4?0;a", 2027, "07/05"},
        {"7/4?6;a\n7/4?0;a", 2028, "07/04"},
        {"12/25?6;a\n12/26?0+2;b", 2027, "12/24 12/28"},
        {";1/1\n13/1\n0/0\n/\n#?\n1/\n1/1#\n1/1+99999999999\n99999999999/1/1", 2023, "01/01"},
    };
    for (const auto& one : cases) {
        QStringList dates;
        for (const Holiday& holiday : holidaysIn(readHolidays(QString::fromLatin1(one.file)), one.year))
            dates += holiday.date.toString(u"MM/dd");
        EXPECT_EQ(dates.join(u' ').toStdString(), one.dates) << one.file;
    }
}

TEST(Holidays, EasterAgreesWithPython)
{
    QStringList ours;
    for (int year = 1601; year <= 4099; ++year)
        ours += easterSunday(year).toString(Qt::ISODate);
    EXPECT_TRUE(ours == eastersByPython(1601, 4099, "WESTERN"));

    const HolidayFiles shipped(QStringLiteral(FILES_FOLDER), u"srbija;"_s);
    ours.clear();
    for (int year = 2015; year <= 2060; ++year)
        for (const Holiday& holiday : shipped.in(year))
            if (holiday.text == u"Vaskrs")
                ours += holiday.date.toString(Qt::ISODate);
    EXPECT_TRUE(ours == eastersByPython(2015, 2060, "ORTHODOX"));
}

TEST(Holidays, FilesAreSwitchedTogetherOrAlone)
{
    const TemporaryFolder folder;
    folder.write(u"a.ann"_s, "5/9;late");
    folder.write(u"b.ANN"_s, "5/1;early\n6/1;June");
    folder.write(u"c.ann"_s, "1/1;first");
    HolidayFiles files(folder.path(), u"A;b;gone;"_s);
    const HolidayFiles::List may = files.list(2027, 5);
    ASSERT_EQ(may.lines.size(), 2u);
    EXPECT_EQ(may.lines[0].text, u"05/01  early"_s);
    files.toggle(0);
    EXPECT_EQ(files.list(2027).heading, u"2027 - b"_s);
    files.toggle(2, true);
    EXPECT_EQ(files.namesOn(), QStringList{u"c"_s});
}

} // namespace
