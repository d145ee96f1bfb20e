#include "platform/windows/menu.h"

#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "testing/window_steps.h"

#include <QMenuBar>

#include <gtest/gtest.h>

using namespace windows;

TEST(Menu, RulesAreReadWhenItOpensAndChoicesRun)
{
    QStringList chosen;
    bool server = true;
    const auto take = [&chosen](const QString& what) { return [&chosen, what] { chosen += what; }; };
    const std::vector<MenuEntry> entries = {
        {.caption = u"Štampa & pregled"_s, .isTitle = true},
        {.caption = u" Račun za period "_s, .action = take(u"period"_s), .picture = u"93"_s},
        {},
        {.caption = [&] { return server ? u"Server ON"_s : u"Server OFF"_s; },
         .action = take(u"server"_s),
         .checked = [&] { return server; }},
        {.caption = u"Samo lokalno"_s, .action = take(u"local"_s), .enabled = [&] { return !server; }},
        {.caption = u"Više"_s, .entries = {{.caption = u"PDF"_s, .action = take(u"pdf"_s), .picture = u"206"_s}}},
    };
    Form form(
        {.title = u"Menus"_s, .cellsWide = 60, .cellsHigh = 12, .menu = [&](QPoint at) { popupMenu(entries, at, 1); }});
    fillMenuBar(*form.menuBar(), {{.caption = u"Račun"_s, .entries = entries},
                                  {.caption = u"Exit - Kraj"_s, .action = [&] { form.close(); }}});
    const Item button = form.add(Button{.at = cells(1, 2, 14, 1.4), .caption = u"Print"_s, .keys = "F2", .action = [&] {
                                            popupMenu(entries, form.place(button).bottomLeft(), 1);
                                        }});
    const auto locally = [&](QWidget&) {
        EXPECT_EQ(chosen, QStringList(u"period"_s));
        server = false;
    };
    WindowSteps steps{
        {.window = u"Menus"_s, .keys = u"{F2}"_s},
        {.picture = u"menu"_s, .keys = u"{Enter}"_s}, // the entry that was marked beforehand
        {.window = u"Menus"_s, .look = locally, .keys = u"{Alt}{Down}{Down}{Down}{Enter}"_s}, // "local" is third now
        {.window = u"Menus"_s, .keys = u"{F2}{Esc}{Esc}"_s}};
    form.run();
    EXPECT_EQ(chosen, QStringList({u"period"_s, u"local"_s}));
}

TEST(Menu, LettersOpenTheMenusOfABar)
{
    QStringList chosen;
    const auto menu = [&](const QString& caption) {
        return MenuEntry{.caption = caption,
                         .entries = {{.caption = u"First"_s, .action = [&chosen, caption] { chosen += caption; }}}};
    };
    Form form({.title = u"Menus"_s, .cellsWide = 60, .cellsHigh = 12});
    fillMenuBar(*form.menuBar(),
                {menu(u"UNIT ACCOUNTS"_s), menu(u"UNIT & SERVICING"_s), menu(u"Uu"_s), menu(u"Usual"_s)});
    WindowSteps steps{{.window = u"Menus"_s, .keys = u"{Alt+S}{Enter}"_s},
                      {.window = u"Menus"_s, .keys = u"{Alt+U}{Enter}"_s},
                      {.window = u"Menus"_s, .keys = u"{Alt+A}{Enter}"_s}, // the others have taken U and S
                      {.window = u"Menus"_s, .keys = u"{Esc}"_s}};
    form.run();
    EXPECT_EQ(chosen, QStringList({u"UNIT & SERVICING"_s, u"UNIT ACCOUNTS"_s, u"Usual"_s}));
}

TEST(Menu, EscLeavesTheMenuBarAndNotTheWindow)
{
    QString typed;
    Form form({.title = u"Menus"_s, .cellsWide = 60, .cellsHigh = 12});
    fillMenuBar(*form.menuBar(), {{.caption = u"Račun"_s, .entries = {{.caption = u"Nov"_s, .action = [] {}}}}});
    form.add(Entry{.at = cells(1, 2),
                   .value = {.width = 10,
                             .read = [&] { return typed; },
                             .store =
                                 [&](const Typed& value) {
                                     typed = value.text();
                                     return true;
                                 }}});
    WindowSteps steps{{.window = u"Menus"_s, .keys = u"{Alt}{Right}{Esc}"_s},
                      {.window = u"Menus"_s, .keys = u"here{Enter}{Esc}"_s}};
    form.run();
    EXPECT_EQ(typed, u"here"_s);
}
