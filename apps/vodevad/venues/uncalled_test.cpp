#include "apps/vodevad/venues/uncalled.h"

#include "platform/text/literals.h"
#include "samples/samples.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

TEST(VenueListPicker, ShowsEachVenueOnceWithItsMachines)
{
    const ProgramFolder folder;
    samples::fill(folder.path(), {.companies = 1, .venues = 2, .machines = 5, .readings = 1});
    ScriptedBoxes boxes;
    boxes.expectView({});
    const WindowSteps steps{{.window = u"Sale (2)"_s, .picture = u"venue-list"_s, .keys = u"{Alt+L}"_s},
                            {.window = u"Objects - Sale (2)"_s, .keys = u"{Enter}"_s}};
    const venues::ListedVenue venue = venues::LISTA_OBJEKATA(folder.path(), {});
    EXPECT_FALSE(venue.code.isEmpty());
    EXPECT_FALSE(venue.name.isEmpty());
    const QByteArray list = folder.read(boxes.last().text.mid(folder.path().size() + 1));
    EXPECT_TRUE(list.contains("OBJECT NAME : " + venue.name.toLatin1())) << list.data();
    EXPECT_TRUE(list.contains("\r\n  2     0000")) << list.data();
}
