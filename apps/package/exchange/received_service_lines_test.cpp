#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/import.h"
#include "platform/files/paths.h"
#include "testing/drive_c.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

#include <QFile>

using namespace package;
using namespace database;
using tables::Row;

namespace {

const QDate moved(2024, 3, 15);

struct Office : Firm {
    const DriveC drive{*this / u"C"_s};
    const ScriptedBoxes boxes;

    Office()
    {
        files::makeFolder(packageFolder());
        for (const int month : {2, 3}) // it stood at the company 11, moved within it, and then to 22
            addFor(u"00001", APSI, {{JMBR_, u"11"}, {DATOTP_, QDate(2024, month, 15)}});
        addMachine(u"00001", u"Amulet", {{JMBR_, u"22"}});
    }

    Imported receive(const std::vector<GivenValues>& lines) const
    {
        for (const GivenValues& line : lines)
            appendGiven(path(), {"A.DBF", APX.fields}, line);
        EXPECT_TRUE(QFile::rename(*this / u"A.DBF"_s, files::native(packageFolder() + u"\\A.SER"_s)));
        return RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(path(), u"A.SER"_s);
    }

    // Each line with the month in whose middle its stay ended.
    QString book(const TableLayout& layout) const
    {
        QString all;
        for (const Row& row : rows(layout))
            all += row.text(TEXT_) + u':' + QString::number(row.date(DAT3_).month()) + u' ';
        return all.trimmed();
    }
};

GivenValues line(QDate day, QStringView text, QStringView company = u"11", QStringView machine = u"00001")
{
    return {{ROBS_, machine}, {DAT0_, day}, {TEXT_, text}, {VEZA_, company}};
}

} // namespace

TEST(ReceivedServiceLines, BelongToTheStayInWhichTheWorkWasDone)
{
    const Office office;
    const Imported imported = office.receive({line(moved.addDays(-60), u"a"), line(moved.addDays(-1), u"b"),
                                              line(moved, u"c"), line(moved, u"d", u"22"), line(moved.addDays(1), u"e"),
                                              line({}, u"f"), line(moved, u"g", u"11", u"00009")});
    EXPECT_EQ(office.book(APX), u"a:2 b:3 c:3 d:0 e:0 f:0 g:0"_s);
    EXPECT_EQ(office.book(APXI), u"a:2 b:3 c:3"_s);
    EXPECT_EQ(imported.rows, 7);
    ASSERT_EQ(imported.remarks.size(), 1u);
    EXPECT_TRUE(imported.remarks.begin()->first.startsWith(u"NOT IN THE REGISTER"));
    EXPECT_EQ(imported.remarks.begin()->second, QStringList(u"00009"_s));
}

TEST(ReceivedServiceLines, WhatTheBookHasIsNotAddedAgain)
{
    const Office office;
    const std::vector<GivenValues> sent{line(moved, u"oiled"), line(moved, u"oiled"),
                                        line(moved, u"new\r\nlock\tand key")};
    EXPECT_EQ(office.receive(sent).rows, 3);
    const Imported again = office.receive({sent[2], sent[0], line(moved, u"painted"), sent[1]});
    EXPECT_EQ(again.rows, 1);
    ASSERT_EQ(again.remarks.size(), 1u);
    EXPECT_TRUE(again.remarks.begin()->first.startsWith(u"ADDED BEFORE"));
    EXPECT_EQ(office.book(APX), u"oiled:3 oiled:3 new  lock and key:3 painted:3"_s);
}
