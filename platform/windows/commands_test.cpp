#include "platform/windows/commands.h"

#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace windows;

namespace {

struct Work {
    QString done;
    bool isOpen = false;

    void open()
    {
        isOpen = true;
        done += u'o';
    }
    bool mayAdd() const { return isOpen; }
};

const Command<Work> table[] = {
    {.caption = u"Open", .keys = "o", .share = 2, .run = &Work::open, .checked = &Work::mayAdd},
    {.caption = u"Add", .keys = "a", .run = [](Work& work) { work.done += u'a'; }, .enabled = &Work::mayAdd},
    {.caption = u"Absent",
     .keys = "x",
     .run = [](Work& work) { work.done += u'x'; },
     .present = [](const Work&) { return false; }},
    {.caption = u"Exit", .keys = "q", .run = [](Work& work) { work.done += u'q'; }, .closes = true},
};

} // namespace

TEST(Commands, OneTableMakesButtonsKeysAndMenuEntries)
{
    for (const bool withBar : {true, false}) {
        Work work;
        Form form({.title = u"Commands"_s, .cellsWide = 84, .cellsHigh = 4});
        Commands commands(form, work);
        Item bar = -1;
        if (withBar)
            bar = commands.addToolbar({.at = cells(1, 2, 80, 2)}, table);
        else
            commands.addKeys(table);
        const std::vector<MenuEntry> menu = commands.menu(table);
        ASSERT_EQ(menu.size(), 3u);
        EXPECT_FALSE(menu[0].checked() || menu[1].enabled());

        const auto look = [&](QWidget&) {
            if (withBar) {
                EXPECT_NEAR(form.place(bar + 1).width(), form.place(bar).width() / 2, 5);
                EXPECT_NEAR(form.place(bar + 3).right(), form.place(bar).right(), 5);
            }
            EXPECT_TRUE(menu[0].checked() && menu[1].enabled());
            menu[1].action();
        };
        WindowSteps steps{{.keys = u"axoa"_s}, {.look = look, .keys = u"q"_s}};
        form.run();
        EXPECT_EQ(work.done, u"oaaq"_s);
    }
}
