#include "apps/vodevad/tree/tree_window.h"

#include "apps/vodevad/period_reports/machine_totals.h"
#include "apps/vodevad/tree/nodes.h"
#include "shared/settings/settings.h"
#include "testing/firm.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

using namespace database;

namespace {

const QString title = u"UNITS IN COMPANY"_s;
const QString downToMachine = u"{Home}{Right}{Down}{Right}{Down}{Right}{Down}"_s;

class TreeWindow : public testing::Test {
protected:
    TreeWindow()
    {
        firm.addMachine(u"00001", u"Zlatna žetva",
                        {{JMBR_, u"123"}, {FIRMA_, u"Alfa"}, {MESTO_, u"BOR"}, {OBJEKAT_, u"SALA 1"}});
        firm.addMachine(u"00002", u"Amulet", {{JMBR_, u"456"}, {FIRMA_, u"Šumadija"}, {MESTO_, u"Niš"}});
        firm.addReading(u"00001", {2024, 4, 30}, {{VEZA_, u"456"}, {MESEC_, 4}, {ZARA1_, 70}});
        firm.addReading(u"00001", {2024, 5, 31}, {{VEZA_, u"123"}, {MESEC_, 5}, {ZARA1_, 1500}});
    }

    Firm firm;
    ScriptedBoxes boxes;
    PrintedReports printed;
};

} // namespace

TEST_F(TreeWindow, LeadsFromTheBillingMonthDownToTheProtocolOfAVenue)
{
    boxes.expect("Brzi izbor Firme");
    boxes.cancelPrompt("Report for period");
    boxes.expect("00001 [ 00001 ]  Zlatna žetva");
    boxes.expectView("UNITS IN OBJECTS COMPANY");
    WindowSteps steps{
        {.window = title, .keys = u"{Tab}{F1}{F5}{F4}"_s}, // nothing is marked yet
        {.window = u"Stanje za:"_s, .keys = u"5{Enter}2024{Tab}"_s},
        {.window = title,
         .look = [](QWidget&) { EXPECT_TRUE(settings::billMonth.set(4)); }, // by another program at this workplace
         .keys = u"{Home}{Tab}{Right}{Down}{Enter}{Right}{Down}{Tab}{Right}{Down}{F1}"_s},
        {.window = title, .picture = u"units-in-company"_s, .keys = u"{Shift+F5}{Esc}"_s}};
    tree::TREEMENU(firm.session);

    ASSERT_EQ(printed.all().size(), 3u);
    for (size_t i = 0; const char* scope : {"Units in company", "Units in city", "Units in object"}) {
        const PrintedReport& report = printed.all()[i++];
        EXPECT_TRUE(report.hasLine({scope}));
        EXPECT_TRUE(report.hasLine({"Ukupno: 1", "1,500.00"}));
    }
    EXPECT_TRUE(printed.last().hasLine({"123-2229-24-05"}));
}

// Old data: each machine's money is on one paper, and that of the node below which it stands.
TEST_F(TreeWindow, HasOnePaperForEachNodeHoweverTheMachinesSpellIt)
{
    const GivenValues places[] = {{{JMBR_, u" 123"}, {MESTO_, u"Bor"}, {OBJEKAT_, u"Sala 1"}},
                                  {{JMBR_, u"123"}, {MESTO_, u"BOR"}, {OBJEKAT_, u" sala 1"}, {OBJCODE_, u"7"}},
                                  {{JMBR_, u"123"}, {MESTO_, u"Bor"}, {OBJEKAT_, u"Sala"}, {OBJCODE_, u"7"}},
                                  {{JMBR_, u" 123"}, {MESTO_, u"Niš"}, {OBJEKAT_, u"SALA 1"}}};
    for (int number = 3; const GivenValues& place : places) {
        const QString code = u"0000"_s + QString::number(number++);
        const tables::Row machine = firm.addMachine(code, u"Amulet", place);
        firm.addReading(code, {2024, 5, 31}, {{VEZA_, machine.text(JMBR_)}, {MESEC_, 5}, {ZARA1_, 100 * number}});
    }

    const settings::Period may = settings::periodOfBill({5, 2024});
    const std::vector<tree::Node> nodes = tree::nodesOf(firm.open(APS), {}, {});
    QStringList papers;
    for (size_t i = 0; i < nodes.size(); ++i) {
        if (nodes[i].level == tree::Level::Machine)
            continue;
        QStringList below, onPaper;
        for (size_t next = i + 1; next < nodes.size() && nodes[next].level > nodes[i].level; ++next)
            if (nodes[next].level == tree::Level::Machine)
                below += nodes[next].code;
        const auto totalsOf = nodes[i].level == tree::Level::Company ? period_reports::SVI_VODEVAD_U_FIRMI_ZA_PERIOD
                              : nodes[i].level == tree::Level::City  ? period_reports::SVI_VODEVAD_U_MESTU_ZA_PERIOD
                                                                     : period_reports::SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD;
        const period_reports::MachineTotals totals = totalsOf(firm.path(), may, nodes[i].place);
        for (const protocol::WorkRow& work : totals.value())
            onPaper += work.row.text(ROBS_);
        below.sort();
        onPaper.sort();
        EXPECT_EQ(onPaper, below) << nodes[i].caption.toStdString();
        if (nodes[i].level == tree::Level::Venue)
            papers += onPaper.join(u' ');
    }
    EXPECT_EQ(papers.join(u'|').toStdString(), "00001 00003 00004|00005|00006|00002");
}

TEST_F(TreeWindow, HoldsAVenueWithoutMachinesForTheMonthsInWhichItEarned)
{
    const GivenValues was{{JMBR_, u"9"}, {FIRMA_, u"Zastava"}, {MESTO_, u"Pirot"}, {OBJEKAT_, u"Hol"}};
    firm.addFor(u"00002", APSI, [&] {
        GivenValues values = was;
        values.emplace_back(DATOTP_, QDate(2024, 5, 20));
        return values;
    }());
    firm.addReading(u"00002", {2024, 5, 20}, {{VEZA_, u"9"}, {MESEC_, 5}, {ZARA1_, 80}, {DAT3_, QDate(2024, 5, 20)}});
    boxes.expect("Pirot Hol");
    WindowSteps steps{{.window = title, .keys = u"{F4}"_s},
                      {.window = u"Stanje za:"_s, .keys = u"5{Enter}2024{Tab}"_s},
                      {.window = title, .keys = u"{Home}{Down}{Down}{Right}{Down}{Right}{Down}{Tab}{F1}{F4}"_s},
                      {.window = u"Stanje za:"_s, .keys = u"6{Enter}2024{Tab}"_s},
                      {.window = title, .keys = u"{Home}{End}{Tab}{Esc}"_s}};
    tree::TREEMENU(firm.session);
    ASSERT_EQ(printed.all().size(), 2u);
    EXPECT_TRUE(printed.all().front().hasLine({"00002", "80.00"}));
    EXPECT_TRUE(printed.last().hasLine({"00002 Amulet", "0.00"})) << "where it stands in June";
}

TEST_F(TreeWindow, GoesByTheStoredMonthHoweverItsBoxWasLeft)
{
    WindowSteps steps{{.window = title, .keys = u"{F4}"_s},
                      {.window = u"Stanje za:"_s, .keys = u"5{Enter}2024{Tab}"_s},
                      {.window = title, .keys = u"{F4}"_s},
                      {.window = u"Stanje za:"_s, .keys = u"6{Enter}{Esc}"_s},
                      {.window = title, .keys = u"{Home}{Tab}{Esc}"_s}};
    tree::TREEMENU(firm.session);
    ASSERT_EQ(printed.all().size(), 1u);
    EXPECT_FALSE(printed.last().text().contains(u"1,500.00")) << "which was May's";
}

TEST_F(TreeWindow, OpensTheWholeAccountOrThePartOfTheCompany)
{
    WindowSteps steps{{.window = title, .keys = downToMachine + u"{Enter}"_s},
                      {.window = u"Account Card | 2 | (CHANGE ALLOWED)"_s, .keys = u"{Esc}"_s},
                      {.window = title, .click = u"Account"_s},
                      {.window = u"Account Full or Firm"_s, .picture = u"account-scope"_s, .click = u"unit company"_s},
                      {.window = u"Account Full or Firm"_s, .keys = u"{Esc}"_s},
                      {.window = title, .keys = u"{Enter}"_s},
                      {.window = u"Account Card | 1 |"_s, .keys = u"{Esc}"_s},
                      {.window = title, .keys = u"{Esc}"_s}};
    tree::TREEMENU(firm.session);
    EXPECT_EQ(settings::accountScope.get(), 1);
}

TEST_F(TreeWindow, SaysWhenTheRegisterIsHeldOrTheMachineHasGone)
{
    std::optional<tables::Table> held(std::in_place, firm.path(), APS, tables::Access::Exclusive);
    boxes.expect("APS :: Unit register");
    tree::TREEMENU(firm.session);
    held.reset();

    boxes.expect("REGISTAR", 1, [&] {
        EXPECT_TRUE(emptyTable(*held));
        held.reset();
    });
    boxes.expect("Unit with code 00001 no Account");
    WindowSteps steps{{.window = title,
                       .look = [&](QWidget&) { held.emplace(firm.path(), APS, tables::Access::Exclusive); },
                       .keys = downToMachine + u"{Enter}{Enter}{Esc}"_s}};
    tree::TREEMENU(firm.session);
}
