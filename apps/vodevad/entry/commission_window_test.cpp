#include "apps/vodevad/entry/commission_window.h"

#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/typed_reading.h"
#include "testing/window_steps.h"

#include <QLineEdit>

#include <gtest/gtest.h>

using namespace database;

namespace {

struct AccountWithTwoReadings : ProgramFolder {
    AccountWithTwoReadings()
    {
        EXPECT_TRUE(tables::createTable(path(), APT));
        add(u"INIT", 0, 100'00);
        add(u"Play", 1, 223'45); // a profit of 123.45
        reading.emplace(copy, copy.current());
    }

    void add(QStringView kind, int day, qint64 in)
    {
        EXPECT_TRUE(
            addReading(copy, {.time = QDateTime(QDate(2014, 3, 1).addDays(day), QTime(9, 5))}, [&](tables::Row& row) {
                row.set(OPIS_, kind);
                EXPECT_TRUE(row.setHundredths(ULAZ1_, in));
            }));
    }

    tables::Row row() { return reading->row(); }
    void open(bool locked = false) { entry::UPISUSTAVKU_PROFIT(*reading, reading->countedFrom(), locked); }

    accounts::AccountWorkCopy copy{{.folder = path(), .machine = u"00001"_s}};
    std::optional<accounts::EditedReading> reading;
};

} // namespace

TEST(CommissionWindow, bothAmountsFollowTheirPercentages)
{
    AccountWithTwoReadings account;
    ScriptedBoxes boxes;
    boxes.expect(u"PROFIT FOR PERIOD"_s);
    WindowSteps steps{{.window = u"PROFIT FOR PERIOD 01.03.2014 - 02.03.2014"_s, .keys = u"12,5{Enter}50{Enter}"_s},
                      {.picture = u"commissions"_s,
                       .look =
                           [](QWidget& window) {
                               QStringList shown;
                               for (const QLineEdit* field : window.findChildren<QLineEdit*>())
                                   shown << field->text().trimmed();
                               for (const QString& sum : {u"123.45"_s, u"15.43"_s, u"108.02"_s, u"54.01"_s})
                                   EXPECT_EQ(shown.count(sum), 1) << qPrintable(sum);
                           },
                       .keys = u"{F1}"_s},
                      {.keys = u"{Esc}"_s}};
    account.open();
    const tables::Row row = account.row();
    EXPECT_EQ(row.hundredths(PROC0_), 12'50);
    EXPECT_EQ(row.hundredths(PROV0_), 15'43);
    EXPECT_EQ(row.hundredths(PROC1_), 50'00);
    EXPECT_EQ(row.hundredths(PROV1_), 54'01);
    EXPECT_TRUE(account.read(u"TXT/t.txt"_s).startsWith("\r\n1.PERIOD the state"));
}

// Old data hold profits that a calculation would not give: those of closed months are paid.
TEST(CommissionWindow, whoOnlyLooksChangesNothing)
{
    AccountWithTwoReadings account;
    tables::Row paid = account.row();
    ASSERT_TRUE(paid.setHundredths(ZARA1_, 99'00));
    ASSERT_TRUE(paid.setHundredths(PROC0_, 500'00));
    ASSERT_TRUE(account.reading->table().store(paid));
    WindowSteps steps{{.keys = u"{Enter}{Enter}{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().bytes(), paid.bytes());
}

TEST(CommissionWindow, takesWhatTheFieldHoldsUnlessItIsLocked)
{
    AccountWithTwoReadings account;
    WindowSteps steps{{.keys = u"150{Enter}{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().hundredths(PROV0_), 185'18); // of 123.45
    WindowSteps tooMuch{{.keys = u"1000{Enter}"_s}, {.keys = u"{Up}{Esc}{Ctrl+Z}{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().hundredths(PROC0_), 150'00);

    WindowSteps locked{{.keys = u"5{Enter}{Esc}"_s}};
    account.open(true);
    EXPECT_EQ(account.row().hundredths(PROC0_), 150'00);
}
