#include "apps/vodevad/card/firm_for_tests.h"
#include "apps/vodevad/card/register_card.h"

using namespace card;

TEST(CardViewer, pages)
{
    Firm firm;
    Table items(firm.path(), APT);
    Row item = items.blank();
    item.set(ROBS_, u"00123");
    item.set(VEZA_, u"1234567890123");
    item.set(DAT1_, QDate(2014, 3, 1));
    ScriptedBoxes boxes;
    boxes.expect(u"selected item"_s);
    WindowSteps steps{{.window = u"UNIT REGISTER CARD :: 00123 1234567890123456   .  .    "_s, .picture = u"viewer"_s, .click = u"DEVICES"_s},
                      {.picture = u"viewer-devices"_s, .keys = u"{F1}{Esc}"_s},
                      {.click = u"COUNTERS"_s},
                      {.picture = u"viewer-counters"_s, .keys = u"{Esc}"_s},
                      {.keys = u"{Esc}"_s}};
    EXPECT_TRUE(REGISTER_CARD1(firm.session, item, firm.machine));
}
