#include "apps/vodevad/period_reports/account_files.h"

#include "shared/protocol/work_rows.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

using namespace database;
using namespace period_reports;

namespace {

class AccountFiles : public testing::Test {
protected:
    Firm firm{{&APS}};
    ScriptedBoxes boxes;
    const tables::Row machine = firm.addMachine(u"00012", u"Žetva\x01", {{FIRMA_, u"A&B"}, {OBJEKAT_, u"../Sala/1"}});
    const tables::Table rows = protocol::RADNADBF(std::vector{protocol::workRow(machine, {})});
    const VenueAccount account{rows,
                               protocol::Place::of(machine),
                               {u"7:24"_s, boxes::DateRange{{2024, 5, 1}, {2024, 5, 31}}},
                               settings::periodOfBill({5, 2024})};
    const QString name = u"ZIP/(A&B) (..-Sala-1) 7-24___."_s;
};

} // namespace

TEST_F(AccountFiles, XmlHasItsLinesAndNoMarkupFromTheValues)
{
    ASSERT_TRUE(XML_RACUN(account));
    const QStringList lines = QString::fromUtf8(firm.read(name + "XML")).split("\r\n");
    ASSERT_EQ(lines.size(), 21 + 30 + 3 + 1);
    EXPECT_TRUE(
        firm.read(name + "XML").startsWith("<?xml version='1.0' encoding='UTF-8'?>\r\n<Bill_Document xmlns:xsi="));
    EXPECT_EQ(lines.mid(2, 3).join(u'|'), "<!-- Bill Title -->|\t<Bill_Title>|\t\t<BillTitle>PROTOCOL</BillTitle>");
    EXPECT_EQ(lines[8], "\t\t<BillDateEndPeriod>31.05.2024</BillDateEndPeriod>");
    EXPECT_EQ(lines[12], "\t\t<BillCompanyName>A&amp;B</BillCompanyName>");
    EXPECT_EQ(lines.mid(16, 10).join(u'|'),
              "\t</Bill_Title>|<!-- Bill Title -->|<!-- Bill Table -->|\t<Bill_Table>|<!-- -->|<!-- Bill Unit -->|"
              "\t\t<Bill_Unit>|\t\t\t<UnitGroup></UnitGroup>|\t\t\t<UnitCode>00012</UnitCode>|"
              "\t\t\t<UnitName>Žetva</UnitName>");
    EXPECT_EQ(lines.mid(48).join(u'|'),
              "\t\t</Bill_Unit>|<!-- Bill Unit -->|<!-- -->|\t</Bill_Table>|<!-- Bill Table -->|</Bill_Document>|");
}

TEST_F(AccountFiles, TextHasFixedTagsAndWholeFieldsInTheCodePage)
{
    ASSERT_TRUE(TXT_RACUN(account));
    const QByteArray file = firm.read(name + "TXT");
    EXPECT_EQ(file.count("\r\n"), 12 + 26);
    EXPECT_TRUE(file.startsWith(
        "\r\n[001  Bill Title]                 PROTOCOL\r\n[002  Bill number]                7:24\r\n"));
    EXPECT_TRUE(file.contains("\r\n \r\n[020  Unit Group]                   \r\n"));
    EXPECT_TRUE(file.contains("[022  Unit Name]                  \x8E"
                              "etva\x01"
                              + QByteArray(34, ' ') + "\r\n"));
    EXPECT_TRUE(file.endsWith("\r\n[063  Unit Counters bill read]      .  .    "));
}

TEST_F(AccountFiles, SayWhenTheyCannotBeWritten)
{
    firm.write(u"ZIP"_s, "a file in the way");
    boxes.expect("___.XML");
    boxes.expect("___.TXT");
    EXPECT_FALSE(XML_RACUN(account));
    EXPECT_FALSE(TXT_RACUN(account));
}
