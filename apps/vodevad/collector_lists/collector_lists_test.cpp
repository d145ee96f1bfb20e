#include "apps/vodevad/collector_lists/collector_lists.h"

#include "apps/vodevad/collector_lists/uncalled.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "shared/machine_tables/builders.h"
#include "testing/each_counter_pair.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

#include <QDirIterator>
#include <QRegularExpression>

using namespace collector_lists;
using namespace database;

namespace {

constexpr int view = 1, forming = 2;

struct CollectorLists : testing::Test {
    void add(QStringView code, QStringView city, QStringView venue, QStringView company) const
    {
        firm.addMachine(code, code, {{MESTO_, city}, {OBJEKAT_, venue}, {FIRMA_, company}});
        firm.addReading(code, {2024, 3, 1});
    }

    void addMachineWithEveryValue() const
    {
        firm.addMachine(u"00012", u"A&B <2>", {{ROBK_, u"opis"},   {MESTO_, u"Niš"},       {OBJEKAT_, u"Bar"},
                                               {FIRMA_, u"Alfa"},  {ADRESA_, u"Glavna 5"}, {TIP1_, u"a long cabinet"},
                                               {SERBR1_, u"s1"},   {TIP2_, u"t2"},         {SERBR2_, u"s2"},
                                               {TIP3_, u"t3"},     {SERBR3_, u"s3"},       {SERBR11_, u"s11"},
                                               {SERBR12_, u"s12"}, {TIP13_, u"t13"},       {SERBR13_, u"s13"},
                                               {TIP14_, u"t14"},   {SERBR14_, u"s14"},     {TIP15_, u"t15"},
                                               {SERBR15_, u"s15"}, {TIP16_, u"t16"},       {SERBR16_, u"s16"}});
        firm.addFor(u"00012", APC, {{ODNOS_, 10}});
        firm.addReading(u"00012", {2024, 2, 1}, {{ULAZ1_, 1}});
        firm.addReading(u"00012", {2024, 3, 5},
                        {{ULAZ1_, u"12345678.50"},
                         {IZLA1_, 102},
                         {ULAZ3_, 103},
                         {IZLA3_, 104},
                         {GAME_, 105},
                         {MISTERY_, 106},
                         {ULAZ2_, 201},
                         {IZLA2_, 202},
                         {ULAZ4_, 203},
                         {IZLA4_, 204},
                         {GAME1_, 205},
                         {MISTERY1_, 206},
                         {PROC1_, 35}});
    }

    void form(void (*lists)(const QString&))
    {
        boxes.expect(u"Lists for roduzuve"_s, forming);
        boxes.expect(u"List is forming"_s);
        boxes.expectFile(u"LISTS FOR INCASATORS"_s, {});
        lists(firm.path());
    }

    QString read(const QString& name) const { return text::decode(firm.read(u"RODUZUVE/"_s + name)); }

    // The words of the one list, without its markup.
    QString words() const
    {
        static const QRegularExpression markup(u"<[^>]*>|&nbsp;"_s);
        return read(u"[Nis]/[Bar]___[Nis]___[Alfa].HTML"_s).replace(markup, u" "_s).simplified();
    }

    Firm firm;
    text::TestClock clock{QDate(2024, 3, 9)};
    ScriptedBoxes boxes;
    programs::StartRecorder recorder;
};

} // namespace

TEST_F(CollectorLists, EveryMachineWithReadingsIsOnExactlyOneList)
{
    add(u"00001", u"Čačak", u"Bar A", u"Alfa");
    add(u"00002", u"Čačak", u"Bar-A", u"Alfa");
    add(u"00003", u"Cacak", u"bar a", u"Alfa");
    add(u"00004", u"ČAČAK", u" BAR A", u"ALFA");
    add(u"00005", u"../..", u"", u"/etc");
    add(u"00006", u"Čačak", u"Bar A", u"Alfa");
    firm.addMachine(u"00008", u"another company of that name",
                    {{MESTO_, u"Čačak"}, {OBJEKAT_, u"Bar-A"}, {FIRMA_, u"Alfa"}, {JMBR_, u"2"}});
    firm.addReading(u"00008", {2024, 3, 1});
    firm.addMachine(u"00007", u"never read");
    firm.write(u"LOG.BMP"_s, "logo");

    boxes.expect(u"Lists for roduzuve"_s, view); // there is none yet
    boxes.expectFile(u"LISTS FOR INCASATORS"_s, {});
    RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1(firm.path());
    EXPECT_TRUE(QDir(firm / u"RODUZUVE"_s).isEmpty());
    form(RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1);

    QStringList lists;
    for (QDirIterator each(firm / u"RODUZUVE"_s, {u"*.HTML"_s}, QDir::Files, QDirIterator::Subdirectories);
         each.hasNext();) {
        const QByteArray page = files::readWhole(each.next()).value();
        QString machines;
        for (const char last : QByteArray("12345678"))
            machines += page.contains(QByteArray("<b>0000") + last + "</b>") ? QString(QLatin1Char(last)) : QString();
        lists += machines;
        EXPECT_EQ(files::readWhole(each.fileInfo().path() + u"/LOG.BMP"_s), "logo");
    }
    lists.sort();
    EXPECT_EQ(lists, (QStringList{"146", "2", "3", "5", "8"}));
    const QStringList summary = read(u"Formed_20240309.txt"_s).split(u"\r\n"_s);
    ASSERT_EQ(summary.size(), 30);
    EXPECT_EQ(summary[8], u"09.03.2024"_s.rightJustified(27));
    EXPECT_EQ(summary.mid(26), (QStringList{"Total CITY (folders) .......................4",
                                            "Total OBJECTS (lists) ......................5",
                                            "Total UNIT (items on the lists) ............7", " "}));
}

TEST_F(CollectorLists, AnotherStationCannotPutItsFirmInTheirPlace)
{
    addMachineWithEveryValue();
    const QString otherFirm = firm / u"OTHER"_s;
    ASSERT_TRUE(QDir().mkpath(otherFirm) && XX__INIT(otherFirm));
    boxes.expect(u"Lists for roduzuve"_s, forming);
    boxes.expect(u"List is forming"_s, 1,
                 [&] { EXPECT_FALSE(machine_tables::RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(otherFirm)); });
    boxes.expect(u"ZUDUVEZE"_s);
    boxes.expectFile(u"LISTS FOR INCASATORS"_s, {});
    RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1(firm.path());
    EXPECT_TRUE(words().contains(u"12345678.50"_s));
}

TEST_F(CollectorLists, EachValueStandsInItsPlaceInAllThreeForms)
{
    addMachineWithEveryValue();

    form(RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1);
    EXPECT_EQ(words(),
              u"OBJECT AND UNIT Bar Niš Glavna 5 Alfa 07554321 "
              "00012 A&amp;B &lt;2&gt; 1:10 Kabinet: s1 Computer: s2 Software: s3 "
              "05.03.2024 E.IN= 12345678.50 E.OUT= 102.00 E.BET= 103.00 E.WIN= 104.00 E.GAM= 105.00 E.MIS= 106.00 "
              "Time/35.00% M.IN= 201 M.OUT= 202 M.BET= 203 M.WIN= 204 M.GAM= 205.00 M.MIS= 206.00 Ukupno aparata 1");

    form(RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML2);
    EXPECT_EQ(
        words(),
        u"UNIT_FOR_RODUZUVE Objekat Bar Adresa Glavna 5 Mesto Niš Firma Alfa Mat.br. 07554321 "
        "00012 A&amp;B &lt;2&gt; opis Date|Time E.IN E.OUT E.BET E.WIN Game "
        "05.03.2024 12345678.50 102.00 103.00 104.00 105.00 "
        "Kabinet: a long cabinet - s1 Computer: t2 - s2 Software: t3 - s3 "
        "Monitors: s11 s12 Relation M.IN M.OUT M.BET M.WIN Mistery Bill Acceptor: t13 - s13 10 201 202 203 204 106.00 "
        "Tiket printer: t14 - s14 Hopper: t15 - s15 Card Reader: t16 - s16 Br.aparata 1");

    form(RODUZUVE_SPISAK_APARATA_OBJEKTA);
    const QStringList lines = read(u"[Nis]/[Bar]---[Nis]---[Alfa].TXT"_s).split(u"\r\n"_s);
    ASSERT_EQ(lines.size(), 1 + 7 + 6 + 3);
    EXPECT_EQ(lines[5].size(), 150);
    EXPECT_EQ(lines[8],
              u"|1 |00012|A&B <2>                                 |05.03.2024|12345678.50|    102.00|     35.00"
              "|    103.00|    104.00|    105.00|       201|       202|");
    EXPECT_TRUE(lines[9].endsWith(u"|       203|       204|    106.00|          |          |"));
    EXPECT_TRUE(lines[10].endsWith(u"|    1:10  |"));
    EXPECT_TRUE(lines[11].startsWith(u"|  |     |Type   a long cab t2         t3         |"));
    EXPECT_TRUE(firm.has(u"DBF/VODEVAD_I.DBF"_s));
}

TEST_F(CollectorLists, EachCounterPairStandsInAllThreeForms)
{
    const EachCounterPair counters({&accounts::CounterPair::in, &accounts::CounterPair::out});
    firm.addMachine(u"00012", u"Amulet", {{MESTO_, u"Niš"}, {OBJEKAT_, u"Bar"}, {FIRMA_, u"Alfa"}});
    firm.addReading(u"00012", {2024, 3, 5}, counters.values);
    for (const auto lists : {RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1, RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML2}) {
        form(lists);
        EXPECT_EQ(counters.missingIn(words()), "");
    }
    form(RODUZUVE_SPISAK_APARATA_OBJEKTA);
    EXPECT_EQ(counters.missingIn(read(u"[Nis]/[Bar]---[Nis]---[Alfa].TXT"_s)), "");
}

TEST_F(CollectorLists, ListsOfAnEarlierRunAreOnlyOfferedByView)
{
    addMachineWithEveryValue();
    form(RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML2);
    const QString list = firm / u"RODUZUVE/[Nis]/[Bar]___[Nis]___[Alfa].HTML"_s;
    {
        const tables::Table held(firm.path(), APT, tables::Access::Exclusive);
        boxes.expect(u"Lists for roduzuve"_s, forming);
        boxes.expect(u"APT :: List of unit account"_s);
        RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1(firm.path());

        boxes.expect(u"Lists for roduzuve"_s, view);
        boxes.expectFile(u"LISTS FOR INCASATORS"_s, list);
        boxes.expectFile(u"LISTS FOR INCASATORS"_s, {});
        RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1(firm.path());
        ASSERT_EQ(recorder.starts.size(), 1u);
        EXPECT_EQ(recorder.starts[0].arguments, QStringList{list});
    }

    add(u"00013", u"Bor", u"Bar", u"Alfa");
    firm.write(u"RODUZUVE/[Bor]"_s, "a file in the place of the folder");
    boxes.expect(u"Lists for roduzuve"_s, forming);
    boxes.expect(u"List is forming"_s);
    boxes.expect(u"File not written:"_s);
    RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1(firm.path());
    EXPECT_EQ(boxes.openWaitWindows(), 0);
}

TEST_F(CollectorLists, PrintDialogComesBackUntilTheUserLeaves)
{
    boxes.expect(u"Liste"_s, 1);
    boxes.expectView(u"list.TXT"_s);
    for (const int answer : {2, 1}) {
        boxes.expect(u"Liste"_s, 2);
        boxes.expect(u"Štampa dokumenta"_s, answer);
    }
    boxes.expectPrint(u"list.TXT"_s);
    boxes.expect(u"Liste"_s, 4);
    CSTAMPA1(u"list.TXT"_s, u"Liste"_s);
}
