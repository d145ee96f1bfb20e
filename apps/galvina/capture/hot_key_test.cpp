#include "apps/galvina/capture/hot_key.h"

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(HotKeyText, IsReadShownAndStoredAgain)
{
    const struct {
        const char *text, *shown, *stored;
        bool usable = true;
    } cases[] = {{"6S", "Shift+Ctrl+S", "6S"}, {" 1K ", "Alt+K", "1K"},          {"3", "Ctrl+Alt+K", "3K"},
                 {"", "Shift+Ctrl+S", "6S"},   {"xS", "Shift+Ctrl+Alt+S", "7S"}, {"0t", "F5", "0t"},
                 {"2!", "Ctrl+Page_Up", "2!"}, {"4S", "Shift+S", "4S", false},   {"2č", "Ctrl+", "2č", false}};
    for (const auto& [text, shown, stored, usable] : cases) {
        const HotKey key = StrToHotKey(text);
        EXPECT_EQ(ShowHotKey(key).toStdString(), shown);
        EXPECT_EQ(HotKeyToStr(key).toStdString(), stored);
        EXPECT_EQ(isUsable(key), usable) << text;
    }
}

} // namespace
} // namespace galvina
