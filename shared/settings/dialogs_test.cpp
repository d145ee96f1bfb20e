#include "platform/files/ini.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/settings/period_dialogs.h"
#include "shared/settings/report_dialogs.h"
#include "shared/settings/reports.h"
#include "shared/settings/settings.h"
#include "shared/settings/uncalled.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QAbstractButton>

#include <gtest/gtest.h>

using namespace settings;

namespace {

class SettingsWindows : public testing::Test {
protected:
    ProgramFolder folder;
    ScriptedBoxes boxes;
};

TEST_F(SettingsWindows, BillingMonthIsChosenWithTabAndRefusesTheThirteenth)
{
    const QDate today = text::today();
    {
        WindowSteps steps{{.window = u"Stanje za:"_s, .picture = u"billing-month"_s, .keys = u"{Esc}"_s}};
        EXPECT_FALSE(SET_BILL());
    }
    EXPECT_EQ(REPORT_PERIOD().kind, Period::Kind::Full);
    EXPECT_EQ(storedBillingMonth().month, today.month()) << "proposed the next time, however the dialog was left";

    {
        WindowSteps steps{{.window = u"Stanje za:"_s, .keys = u"%1{Enter}14{Esc}"_s.arg(today.month() % 12 + 1)}};
        EXPECT_FALSE(SET_BILL());
    }
    EXPECT_EQ(storedBillingMonth().month, today.month() % 12 + 1);

    storeBillingMonth({.month = 13, .year = 2011});
    {
        WindowSteps steps{{.window = u"Stanje za:"_s, .keys = u"{Tab}"_s}, // 13 holds it
                          {.window = u"Stanje za:"_s, .keys = u"14{Tab}"_s},
                          {.window = u"Stanje za:"_s, .keys = u"3{Enter}2012{Tab}"_s}};
        EXPECT_TRUE(SET_BILL());
    }
    EXPECT_EQ(REPORT_PERIOD().text, u"Report for Bill period  ( 03 )  2012"_s);
}

TEST_F(SettingsWindows, WhereOnlyTheMonthIsTypedItIsTheOneNearestToTheLast)
{
    const struct {
        BillingMonth before;
        QString keys;
        int month, year;
    } cases[] = {{{12, 2025}, u"{Tab}"_s, 12, 2025},
                 {{12, 2025}, u"1{Tab}"_s, 1, 2026},
                 {{12, 2025}, u"11{Tab}"_s, 11, 2025},
                 {{1, 2026}, u"12{Tab}"_s, 12, 2025},
                 {{12, 2025}, u"3{Enter}2020{Tab}"_s, 3, 2020},
                 {{12, 2025}, u"{Enter}2024{Up}4{Tab}"_s, 4, 2024}}; // the year was typed too
    for (const auto& [before, keys, month, year] : cases) {
        storeBillingMonth(before);
        WindowSteps steps{{.window = u"Stanje za:"_s, .keys = keys}};
        const auto chosen = MESEC_OBRACUNA();
        ASSERT_TRUE(chosen);
        EXPECT_EQ(std::pair(chosen->month, chosen->year), std::pair(month, year)) << keys.toStdString();
    }
}

TEST_F(SettingsWindows, FullPeriodIsTakenOnlyWithOk)
{
    storePeriodKind(Period::Kind::BillingMonth);
    {
        WindowSteps steps{{.window = u"Report for full period"_s, .picture = u"full-period"_s, .keys = u"{Esc}"_s}};
        EXPECT_FALSE(SET_ALL());
    }
    EXPECT_EQ(REPORT_PERIOD().kind, Period::Kind::BillingMonth);
    WindowSteps steps{{.window = u"Report for full period"_s, .keys = u"{Tab}"_s}};
    EXPECT_TRUE(SET_ALL());
    EXPECT_EQ(REPORT_PERIOD().kind, Period::Kind::Full);
}

TEST_F(SettingsWindows, ReportOrderIsKeptHoweverTheWindowCloses)
{
    EXPECT_EQ(reportOrder(), ReportOrder::Code);
    boxes.expect(u"sortirana po 8 različitih podataka"_s);
    {
        WindowSteps steps{{.window = u"Sort Report"_s, .picture = u"report-order"_s, .keys = u"{F1}"_s},
                          {.window = u"Sort Report"_s, .click = u"GROUP UNIT"_s},
                          {.window = u"Sort Report"_s, .keys = u"{Esc}"_s}};
        SORTSPISAK();
    }
    EXPECT_EQ(reportOrder(), ReportOrder::Group);

    const auto chooseLast = [](QWidget& window) {
        QAbstractButton* last = nullptr;
        for (auto* button : window.findChildren<QAbstractButton*>())
            if (button->text().startsWith(u"Sort the list"_s))
                last = button;
        ASSERT_TRUE(last);
        last->click();
    };
    {
        WindowSteps steps{{.window = u"Sort Report"_s, .look = chooseLast},
                          {.window = u"Sort Report"_s, .keys = u"{Esc}"_s}};
        SORTSPISAK();
    }
    EXPECT_EQ(qint64(reportOrder()), reportSorting.get()) << "what can be chosen counts";

    folder.write(u"SOLVAR.INI"_s, "[PROTOCOL_FOR_OBJECT]\r\nsortspisak=12\r\n");
    WindowSteps steps{{.window = u"Sort Report"_s, .keys = u"{Esc}"_s},
                      {.window = u"Protocol for object"_s, .picture = u"protocol-number"_s, .click = u"object ON"_s},
                      {.window = u"Protocol for object"_s, .keys = u"{Esc}"_s}};
    SORTSPISAK();
    EXPECT_EQ(files::iniNumber(u"PROTOCOL_FOR_OBJECT"_s, u"sortspisak"_s, u"SOLVAR.INI"_s), 12)
        << "a foreign value stays";
    PROTOCOLBROJ_();
    EXPECT_TRUE(askProtocolNumber.get());
}

} // namespace
