#include "apps/vodevad/venues/venue_picker.h"

#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "samples/samples.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/firm.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;

namespace {

tables::Row machineIn(const GivenValues& place)
{
    tables::Row machine = tables::Table::inMemory(APS).blank();
    for (const auto& [field, value] : place)
        machine.set(field, std::get<QString>(value));
    return machine;
}

} // namespace

TEST(VenuePicker, GivesTheVenueWithItsOwnCompanyOnly)
{
    const ProgramFolder folder;
    samples::fill(folder.path(), {.machines = 3, .readings = 1});
    tables::Table venues(folder.path(), APOBJ);
    tables::Row stray = venues.blank(); // its company 1 is not registered, though others begin with "1"
    stray.set(FMBR_, u"1");
    stray.set(FPIB_, u"77");
    stray.set(FNAME_, u"Žabac na ćošku");
    stray.set(FCITY_, u"Niš");
    ASSERT_TRUE(venues.append(stray));
    const tables::Row fifth = venues.row(5);

    ScriptedBoxes boxes;
    {
        const WindowSteps steps{{.window = u"CodeBook"_s, .picture = u"venue-picker"_s, .keys = u"{Enter}"_s}};
        const auto picked = venues::CODE_OBJECTS(folder.path(), machineIn({{OBJCODE_, fifth.text(FPIB_)}}));
        ASSERT_TRUE(picked);
        EXPECT_EQ(picked->naziv_objekta, fifth.text(FNAME_));
        EXPECT_EQ(picked->sifra_firme, fifth.text(FMBR_));
        EXPECT_FALSE(picked->naziv_firme.isEmpty());
    }
    {
        boxes.expectPrompt(u"Traži po nazivu"_s, {u"Žabac"_s});
        const WindowSteps steps{{.window = u"CodeBook"_s, .keys = u"{F2}"_s},
                                {.window = u"CodeBook"_s, .keys = u"{Enter}"_s}};
        const auto picked = venues::CODE_OBJECTS(folder.path(), machineIn({{OBJCODE_, u"none"}}));
        ASSERT_TRUE(picked);
        EXPECT_EQ(picked->sifra_objekta, u"77");
        EXPECT_EQ(picked->naziv_firme, QString());
    }
    const WindowSteps steps{{.window = u"CodeBook"_s, .keys = u"{Esc}"_s}};
    EXPECT_FALSE(venues::CODE_OBJECTS(folder.path(), {}));
}

TEST(VenuePicker, OpensOnAVenueWhoseCodeTheMachineKeepsOnlyInPart)
{
    const Firm firm;
    for (const QStringView code : {u"1", u"KAFE-12345-6"})
        firm.add(APOBJ, {{FMBR_, u"7"}, {FPIB_, code}});
    ScriptedBoxes boxes;
    const WindowSteps steps{{.window = u"CodeBook"_s, .keys = u"{Enter}"_s}};
    const auto picked = venues::CODE_OBJECTS(firm.path(), machineIn({{OBJCODE_, u"KAFE-12345"}}));
    ASSERT_TRUE(picked);
    EXPECT_EQ(picked->sifra_objekta, u"KAFE-12345-6");
}

TEST(VenuePicker, OpensWithinTheMachinesOwnCompany)
{
    const Firm firm;
    firm.add(APFIR, {{FMBR_, u"0"}, {FNAME_, u"Alfa"}});
    firm.add(APFIR, {{FMBR_, u"0"}, {FNAME_, u"Beta"}});
    const auto venue = [&](QStringView company, QStringView code, QStringView name) {
        firm.add(APOBJ, {{FMBR_, company}, {FPIB_, code}, {FNAME_, name}});
    };
    venue(u"0", u"1", u"Kafe Most");
    venue(u"0", u"1", u"Kafe Grad");
    venue(u"7", u"1", u"Sala");
    venue(u"7", u"2", u"Bar");
    const struct {
        GivenValues machine;
        QStringView venue, company;
    } cases[] = {
        {{{JMBR_, u"7"}, {OBJCODE_, u"1"}}, u"Sala", u""},
        {{{JMBR_, u"7"}, {OBJCODE_, u"9"}, {OBJEKAT_, u"Bar"}}, u"Bar", u""},
        {{{JMBR_, u"0"}, {FIRMA_, u"Beta"}, {OBJCODE_, u"1"}, {OBJEKAT_, u"Kafe Grad"}}, u"Kafe Grad", u"Beta"},
    };
    for (const auto& each : cases) {
        const ScriptedBoxes boxes;
        const WindowSteps steps{{.window = u"CodeBook"_s, .keys = u"{Enter}"_s}};
        const auto picked = venues::CODE_OBJECTS(firm.path(), machineIn(each.machine));
        ASSERT_TRUE(picked);
        EXPECT_EQ(picked->naziv_objekta, each.venue);
        EXPECT_EQ(picked->naziv_firme, each.company);
    }
}
