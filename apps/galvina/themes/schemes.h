// The colour schemes of the themes, and the colours that a scheme gives a gradient or an item.
#pragma once

#include <QColor>

#include <optional>
#include <span>

namespace galvina {

struct Scheme {
    struct Face {
        QRgb From, To;
    };

    QStringView name;
    QRgb DockFace; // behind the toolbars and the menu bar
    Face Bar;      // toolbars, the strip of icons in menus, captions of panels
    QRgb BarShadow, BarCorner;
    QRgb SeparatorDark, SeparatorLight;
    QRgb GripDark, GripLight;
    QRgb EmbeddedFace, EmbeddedFrame; // controls inside bars and panels
    QRgb PanelFace;
    QRgb PopupFace, PopupFrame;
    QRgb ItemText, DisabledText;
    QRgb HotFrame, FloatingFrame;
    Face Selected, Pressed, Hot, Open;
    QRgb MenuHotFace;
    int GradientBend; // how many fortieths of its change a bar makes in its first half
};

std::span<const Scheme> schemes();
int GetThemesIndex(QStringView name); // in schemes(); the first where none has exactly this name

// The colour of one row of a gradient that is `length` rows long.
QColor linearGradient(Scheme::Face face, int row, int length);
QColor bentGradient(Scheme::Face face, int bend, int row, int length);

enum class ItemState { Normal, Disabled, Selected, Pressed, Hot, DisabledHot, SelectedHot, Open };

struct ItemLook {
    QColor text;
    QColor frame = {}; // invalid = none
    std::optional<Scheme::Face> face = {};
};

// `ground` is what lies behind an item without a face. Where a scheme's text would be hard to read, it is made darker.
ItemLook buttonLook(const Scheme& scheme, ItemState state, const QColor& ground);
ItemLook menuItemLook(const Scheme& scheme, bool enabled, bool hot);
QColor textOn(const Scheme& scheme, const QColor& ground, bool enabled = true);

QColor barGround(const Scheme& scheme); // the darkest colour behind a line of text in a toolbar
QColor statusFace(const Scheme& scheme);

} // namespace galvina
