#include "apps/vodevad/card/register_card.h"

#include "apps/vodevad/card/firm_for_tests.h"

TEST(RegisterCard, pages)
{
    Firm firm;
    ScriptedBoxes boxes;
    WindowSteps steps{{.window = u"Unit, Apparatus"_s, .picture = u"card"_s, .click = u"COMPONENTS"_s},
                      {.window = u"C O M P"_s, .picture = u"card-components"_s, .keys = u"{Esc}"_s},
                      {.click = u"MONITORS"_s},
                      {.window = u"M O N"_s, .picture = u"card-monitors"_s, .keys = u"{Esc}"_s},
                      {.click = u"SEALS"_s},
                      {.window = u"E X T"_s, .picture = u"card-seals"_s, .keys = u"{Esc}"_s},
                      {.click = u"COUNTERS"_s},
                      {.window = u"C O U N"_s, .picture = u"card-counters"_s, .click = u"Relationship"_s},
                      {.window = u"BROJAČ"_s, .picture = u"card-ratio"_s, .keys = u"{Esc}"_s},
                      {.window = u"C O U N"_s, .keys = u"{Esc}"_s},
                      {.window = u"Unit, Apparatus"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(card::RK(firm.session, firm.machine));
}
