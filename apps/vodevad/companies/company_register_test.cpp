#include "apps/vodevad/companies/company_register.h"

#include "apps/vodevad/venues/venue_picker.h"
#include "platform/tables/maintenance.h"
#include "samples/samples.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;
using namespace Qt::StringLiterals;

namespace {

const QString cards = u"Register card machines are corrected"_s;

// Three machines, none of them placed yet.
struct Firm : ProgramFolder {
    Firm()
    {
        for (const TableLayout* layout : {&APS, &APSI, &APT})
            EXPECT_TRUE(tables::createTable(path(), *layout));
        tables::Table machines(path(), APS);
        for (const auto* code : {u"00001", u"00002", u"00003"}) {
            tables::Row machine = machines.blank();
            machine.set(ROBS_, QStringView(code));
            EXPECT_TRUE(machines.append(machine));
        }
    }
    QStringList column(const TableLayout& layout, tables::Field field) const
    {
        QStringList texts;
        tables::Table(path(), layout).forEach([&](const tables::Row& row) {
            texts += row.text(field);
            return true;
        });
        return texts;
    }
};

} // namespace

TEST(CompanyRegister, ACompanyWithTwoVenuesFromNothing)
{
    const Firm firm;
    ScriptedBoxes boxes;
    boxes.expectPrompt(u"New Company"_s, {u" 1234 "_s});
    boxes.expect(cards);
    boxes.expectPrompt(u"New object"_s, {u"A1"_s});
    boxes.expect(cards);
    boxes.expectPrompt(u"New object"_s, {u"A1"_s}); // also a code that is not stored yet is known
    boxes.expect(u"Code exists A1"_s);
    boxes.expectPrompt(u"New object"_s, {u"A2"_s});
    boxes.expect(cards);
    boxes.expectPrompt(u"New Company"_s, {u"1234"_s});
    boxes.expect(u"ID Code exists 1234"_s);
    {
        const WindowSteps steps{
            {.window = u"COMPANIES | 0"_s, .keys = u"{Insert}"_s},
            {.window = u"COMPANIES | 1"_s, .keys = u"{Tab}"_s},
            {.window = u"COMPANY (Client)"_s, .keys = u"{Enter}Čačak Igre d.o.o.{Enter}"_s, .click = {}},
            {.window = u"COMPANY (Client)"_s, .picture = u"company-card"_s, .keys = u"{Esc}"_s},
            {.window = u"COMPANIES | 1"_s, .keys = u"{Alt+O}"_s},
            {.window = u"game room ) | 0"_s, .keys = u"{Insert}"_s},
            {.window = u"game room ) | 1"_s, .keys = u"{Tab}"_s},
            {.window = u"OBJECT"_s, .keys = u"Kafe Žabac{Enter}{Enter}Čačak{Enter}"_s},
            {.window = u"OBJECT"_s, .picture = u"venue-card"_s, .keys = u"{Esc}"_s},
            {.window = u"game room ) | 1"_s, .keys = u"{Insert}"_s},
            {.window = u"game room ) | 1"_s, .keys = u"{Insert}"_s},
            {.window = u"game room ) | 2"_s, .keys = u"{Tab}"_s},
            {.window = u"OBJECT"_s, .keys = u"Sala Most{Enter}{Enter}Niš{Enter}{Esc}"_s},
            {.window = u"game room ) | 2"_s, .picture = u"venue-register"_s, .keys = u"{Esc}"_s},
            {.window = u"COMPANIES | 1"_s, .keys = u"{Insert}"_s},
            {.window = u"COMPANIES | 1"_s, .picture = u"company-register"_s, .keys = u"{Esc}"_s}};
        companies::REGISTER_COMPANIES(firm.path());
    }
    EXPECT_EQ(firm.column(APFIR, FMBR_), QStringList(u"1234"_s));
    EXPECT_EQ(firm.column(APFIR, FNAME_), QStringList(u"Čačak Igre d.o.o."_s));
    EXPECT_EQ(firm.column(APOBJ, FPIB_), QStringList({u"A1"_s, u"A2"_s}));
    EXPECT_EQ(firm.column(APOBJ, FNAME_), QStringList({u"Kafe Žabac"_s, u"Sala Most"_s}));
    EXPECT_EQ(firm.column(APOBJ, FCITY_), QStringList({u"Čačak"_s, u"Niš"_s}));
    EXPECT_EQ(firm.column(APOBJ, FMBR_), QStringList({u"1234"_s, u"1234"_s}));
}
