#include "apps/vodevad/tree/nodes.h"

#include "platform/text/clock.h"
#include "testing/firm.h"

using namespace database;
using namespace tree;

namespace {

void add(const Firm& firm, const QString& line) // code|number|company|city|venue code|venue|group
{
    const QStringList part = line.split(u'|');
    firm.addMachine(part[0], u"Šuma",
                    {{JMBR_, part[1]},
                     {FIRMA_, part[2]},
                     {MESTO_, part[3]},
                     {OBJCODE_, part[4]},
                     {OBJEKAT_, part[5]},
                     {GRUP_, part[6]},
                     {SERBR2_, u"S-7"}});
}

} // namespace

TEST(TreeNodes, HoldEveryMachineOnceBelowOneNodeForEachPaper)
{
    const Firm firm({&APS, &APSI});
    for (const char* line : {"00001|2|Alfa|Niš|A|Sala|02", "00002|2|Beta|NIŠ|a|Sala jedan|01",
                             "00003|2|Alfa doo|Niš|B|Sala|01", // the number counts, not the company's name, and a
                                                               // venue's name, not its code
                             "00004|1|Alfa|Niš|A|Sala|01", "00005| 2|Alfa|niš|| SALA|01", "*****|1|Alfa|Bor|||"})
        add(firm, QString::fromUtf8(line));
    const QDate since(2027, 1, 1);
    for (const auto& [company, venue, last] : {std::tuple(u"2", u"Bar", since),
                                               {u"2", u"sala", since}, // machines stand there
                                               {u"2", u"Klub", since.addDays(-1)},
                                               {u"1A", u"Hol", since.addDays(9)}})
        firm.add(APSI, {{ROBS_, u"00009"}, {JMBR_, company}, {MESTO_, u"Niš"}, {OBJEKAT_, venue}, {DATOTP_, last}});

    QStringList lines;
    for (const Node& node : nodesOf(firm.open(APS), firm.open(APSI), since))
        lines += QString(int(node.level), u'>') + node.caption.simplified();
    EXPECT_EQ(lines.join(u'|').toStdString(),
              "Alfa 2|>niš|>>SALA|>>>[ 00005 ] Šuma|>>>[ 00001 ] Šuma|>>>[ 00003 ] Šuma|"
              ">>Sala jedan|>>>[ 00002 ] Šuma|>>Bar|"
              "Alfa 1|>Bor|>>|>>>[ ***** ] Šuma|>Niš|>>Sala|>>>[ 00004 ] Šuma|1A|>Niš|>>Hol");
}

TEST(TreeNodes, MakeTheTextList)
{
    const Firm firm({&APS});
    const text::TestClock clock(QDate(2024, 3, 7));
    for (const char* line : {"00001|1|Alfa|Bor|A|Sala|01", "00002|1|Alfa|Bor|B|Klub|01", "00003|1|Alfa|Pirot|C|Bar|01"})
        add(firm, QString::fromUtf8(line));
    ASSERT_TRUE(textList(nodesOf(firm.open(APS), {}, {}), u"Report for Full period"_s).write(firm / u"list.txt"_s));

    const auto wide = [](const char* start, const char* name) {
        return QString(start + QString(name).leftJustified(30));
    };
    const auto machine = [](const char* code) {
        return u"        APPARAT: %1 - [ %1 ]  %2 S-7            "_s.arg(code, u"Šuma"_s.leftJustified(40));
    };
    const QString rule(41, u'-');
    // clang-format off
    const QStringList expected = {
        "", "UNITS IN OBJECTS COMPANY", "LISTA RASPOREDA APARATA 07.03.2024", "Report for Full period", " ",
        rule, wide("  COMPANY: ", "Alfa"), rule, " ",
        wide("   CITY: ", "Bor"), " ",
        wide("      OBJECT: ", "Sala"), " ", machine("00001"), " ",
        wide("      OBJECT: ", "Klub"), " ", machine("00002"), " ", " ", " ",
        wide("   CITY: ", "Pirot"), " ",
        wide("      OBJECT: ", "Bar"), " ", machine("00003"), " ", " ", " ", " ", " ",
        " ", " ", ""};
    // clang-format on
    EXPECT_EQ(text::decode(firm.read(u"list.txt"_s)), expected.join("\r\n"));
}
