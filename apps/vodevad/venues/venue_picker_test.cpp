#include "apps/vodevad/venues/venue_picker.h"

#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "samples/samples.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;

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
        const auto picked = venues::CODE_OBJECTS(folder.path(), fifth.text(FPIB_));
        ASSERT_TRUE(picked);
        EXPECT_EQ(picked->naziv_objekta, fifth.text(FNAME_));
        EXPECT_EQ(picked->sifra_firme, fifth.text(FMBR_));
        EXPECT_FALSE(picked->naziv_firme.isEmpty());
    }
    {
        boxes.expectPrompt(u"Traži po nazivu"_s, {u"Žabac"_s});
        const WindowSteps steps{{.window = u"CodeBook"_s, .keys = u"{F2}"_s},
                                {.window = u"CodeBook"_s, .keys = u"{Enter}"_s}};
        const auto picked = venues::CODE_OBJECTS(folder.path(), u"none"_s);
        ASSERT_TRUE(picked);
        EXPECT_EQ(picked->sifra_objekta, u"77");
        EXPECT_EQ(picked->naziv_firme, QString());
    }
    const WindowSteps steps{{.window = u"CodeBook"_s, .keys = u"{Esc}"_s}};
    EXPECT_FALSE(venues::CODE_OBJECTS(folder.path(), {}));
}
