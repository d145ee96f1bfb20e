#include "apps/galvina/themes/schemes.h"

#include "platform/look/palette.h"

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(PhotoSchemes, ABarChangesSlowlyUpToItsKneeAndThenQuickly)
{
    struct Case {
        int bend, row, length, red;
    };
    const Case cases[] = {{8, 0, 26, 0},     {8, 12, 26, 38}, {8, 13, 26, 40}, {8, 14, 26, 59}, {8, 25, 26, 200},
                          {25, 13, 26, 125}, {8, 0, 1, 0},    {8, 0, 2, 0},    {8, 1, 2, 40}};
    for (const Case& c : cases)
        EXPECT_EQ(bentGradient({0x000000, 0xC80000}, c.bend, c.row, c.length), QColor(c.red, 0, 0)) << &c - cases;
    EXPECT_EQ(linearGradient({0x102030, 0xFFFFFF}, 0, 1), QColor(0x102030));
}

TEST(PhotoSchemes, EveryTextCanBeReadInEveryStateAndDisabledOnesLookSo)
{
    using enum ItemState;
    for (const Scheme& scheme : schemes()) {
        SCOPED_TRACE(scheme.name.toString().toStdString());
        const auto weakest = [](const ItemLook& look, const QColor& ground) {
            return look.face ? std::min(windows::contrast(look.text, look.face->From),
                                        windows::contrast(look.text, look.face->To))
                             : windows::contrast(look.text, ground);
        };
        for (const QColor& ground : {QColor(scheme.DockFace), QColor(scheme.PanelFace), barGround(scheme)}) {
            for (const ItemState state : {Normal, Selected, Pressed, Hot, SelectedHot, Open})
                EXPECT_GE(weakest(buttonLook(scheme, state, ground), ground), 4.5) << int(state);
            const ItemLook disabled = buttonLook(scheme, Disabled, ground);
            EXPECT_GE(weakest(disabled, ground), 2);
            EXPECT_GE(windows::contrast(disabled.text, textOn(scheme, ground)), 1.5);
        }
        for (const bool hot : {false, true}) {
            EXPECT_GE(weakest(menuItemLook(scheme, true, hot), scheme.PopupFace), 4.5);
            EXPECT_GE(weakest(menuItemLook(scheme, false, hot), scheme.PopupFace), 2);
        }
    }
}

} // namespace
} // namespace galvina
