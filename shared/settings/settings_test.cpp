#include "shared/settings/settings.h"

#include "platform/files/ini.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/settings/fonts.h"
#include "shared/settings/language.h"
#include "shared/settings/period.h"
#include "shared/settings/reports.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <gtest/gtest.h>

using namespace settings;

namespace {

class Settings : public testing::Test {
protected:
    ProgramFolder folder;
};

TEST_F(Settings, LanguageChangesOnceForEachCall)
{
    ScriptedBoxes boxes;
    EXPECT_FALSE(LANGUAGE_READ().serbian) << "a new folder speaks English";
    boxes.expect(u"LOCAL LANGUAGE IS ON"_s);
    EXPECT_TRUE(LANGUAGE_CHANGE());
    EXPECT_EQ(LANGUAGE_READ().text(u"UNIT REGISTRY"_s, u"REGISTAR APARATA"_s), u"REGISTAR APARATA"_s);
    boxes.expect(u"ENGLISH LANGUAGE IS ON"_s);
    EXPECT_TRUE(LANGUAGE_CHANGE());
    EXPECT_FALSE(LANGUAGE_READ().serbian);
}

TEST_F(Settings, WhatCannotBeStoredIsNotAnnounced)
{
    folder.write(u"SOLVAR.INI/in the way"_s, "");
    ScriptedBoxes boxes;
    boxes.expect(u"Nije upisan fajl:"_s);
    EXPECT_FALSE(LANGUAGE_CHANGE());
    boxes.expect(u"write-protected"_s);
    EXPECT_FALSE(PROTOCOLBROJ());
}

TEST_F(Settings, MissingFontsAreWrittenAndOthersKept)
{
    folder.write(u"SOLVAR.INI"_s, "[FONT]\r\nget_font=   \r\nsay_font=no font at all\r\n");
    const Fonts fonts = FONT_READ();
    EXPECT_EQ(fonts.get_font, u"11.Consolas Bold"_s);
    EXPECT_EQ(fonts.say_font, u"no font at all"_s);
    EXPECT_EQ(fonts.all_font, u"10.Consolas Bold"_s);
    EXPECT_EQ(files::iniText(u"FONT"_s, u"get_font"_s, u"SOLVAR.INI"_s), fonts.get_font);
    EXPECT_EQ(files::iniText(u"FONT"_s, u"say_font"_s, u"SOLVAR.INI"_s), fonts.say_font);
    EXPECT_EQ(files::iniText(u"FONT"_s, u"all_font"_s, u"SOLVAR.INI"_s), fonts.all_font);
}

TEST_F(Settings, ReportSwitchesTurnOverAndTellWhatIsStored)
{
    ScriptedBoxes boxes;
    const struct {
        bool (*turnOver)();
        const Switch& stored;
        QString on, off;
    } cases[] = {
        {PROTOCOLBROJ, askProtocolNumber, u"number of protocol for object is ON"_s, u"is OFF"_s},
        {PROTOCOLPERIOD, askProtocolPeriod, u"period of protocol for object is ON"_s, u"is OFF"_s},
        {PROTOCOLREPORT, printProtocolForms, u"Printing forms for Protokols is ON"_s, u"for Reports is ON"_s},
        {PROTOCOLXML, writeProtocolXml, u"Protokols in XML format is ON"_s, u"in XML format is OFF"_s},
    };
    for (const auto& c : cases) {
        boxes.expect(c.on);
        EXPECT_TRUE(c.turnOver());
        EXPECT_TRUE(c.stored.get());
        boxes.expect(c.off);
        EXPECT_FALSE(c.turnOver());
        EXPECT_FALSE(c.stored.get());
    }
}

TEST_F(Settings, ReportPeriodIsBuiltFromWhatIsStored)
{
    const QDate today = text::today();
    Period period = REPORT_PERIOD();
    EXPECT_EQ(period.kind, Period::Kind::Full);
    EXPECT_EQ(period.text, u"Report for Full period"_s);
    EXPECT_EQ(period.from, today);
    EXPECT_EQ(period.month, today.month());

    ScriptedBoxes boxes;
    boxes.expectPeriod(u"Report for period"_s, QDate(2012, 3, 1), QDate(2012, 3, 31));
    ASSERT_TRUE(boxes::PERIOD_DATUMA2(u"Report for period"_s));
    ASSERT_TRUE(storePeriodKind(Period::Kind::Dates));
    EXPECT_EQ(REPORT_PERIOD().text, u"Report for Period  01.03.2012 - 31.03.2012"_s);

    boxes.expectPeriod(u"Report for period"_s, QDate(2012, 3, 15), QDate(2012, 3, 15));
    ASSERT_TRUE(boxes::PERIOD_DATUMA2(u"Report for period"_s));
    EXPECT_EQ(REPORT_PERIOD().text, u"Report for Day  15.03.2012"_s);

    ASSERT_TRUE(storeBillingMonth({.month = 3, .year = 2012}));
    ASSERT_TRUE(storePeriodKind(Period::Kind::BillingMonth));
    period = REPORT_PERIOD();
    EXPECT_EQ(period.text, u"Report for Bill period  ( 03 )  2012"_s);
    EXPECT_EQ(period.from, QDate(2012, 3, 1));
    EXPECT_EQ(period.to, QDate(2012, 3, 31));

    folder.write(u"SOLVAR.INI"_s, "[UNIT_RACUN]\r\nAccount_All_Period_Bill=7\r\n");
    EXPECT_EQ(REPORT_PERIOD().text, u"Report for Bill period  ( 00 )  0000"_s);
}

TEST(ItemInPeriod, ABillingMonthBelongsToTheYearThatBringsItNearest)
{
    const Period full, dates{.kind = Period::Kind::Dates, .from = {2012, 3, 1}, .to = {2012, 3, 31}, .text = {}};
    const auto bill = [](int month, int year) {
        return Period{
            .kind = Period::Kind::BillingMonth, .from = {}, .to = {}, .month = month, .year = year, .text = {}};
    };
    const struct {
        Period period;
        QDate reading;
        int billingMonth;
        bool in;
    } cases[] = {
        {full, {}, 0, true},
        {dates, {2012, 3, 1}, 2, true},
        {dates, {2012, 3, 31}, 3, true},
        {dates, {2012, 4, 1}, 3, false},
        {bill(12, 2011), {2012, 1, 5}, 12, true},
        {bill(12, 2012), {2012, 1, 5}, 12, false},
        {bill(12, 2012), {2012, 12, 28}, 12, true},
        {bill(11, 2011), {2012, 1, 2}, 11, true},
        {bill(11, 2011), {2012, 2, 28}, 11, true},
        {bill(1, 2013), {2012, 12, 31}, 1, true},
        {bill(12, 2012), {2012, 6, 1}, 12, true},
        {bill(99, 2012), {2012, 1, 5}, 99, true},
        {bill(0, 2012), {2012, 12, 5}, 0, true},
        {bill(1, 2012), {2012, 1, 31}, 1, true},
        {bill(3, 2012), {2012, 4, 2}, 3, true},
        {bill(3, 2012), {2012, 3, 2}, 2, false},
    };
    for (const auto& c : cases)
        EXPECT_EQ(itemInPeriod(c.period, c.reading, c.billingMonth), c.in)
            << c.reading.toString().toStdString() << " month " << c.billingMonth;
}

} // namespace
