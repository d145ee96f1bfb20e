// A screen is an ordered list of items, run modally. Positions are text rows and columns (one cell is 7 x 20 pixels,
// fractions and negative rows allowed) or pixels; on resize everything scales in proportion.
//
//   Form form({.title = "Ratio", .cellsWide = 60, .cellsHigh = 12});
//   form.add(Label{.at = cells(1, 2), .text = "Counter ratio", .font = "14.Verdana Bold"});
//   auto ratio = form.add(Entry{.at = cells(3, 20, 8, 1), .value = card[ODNOS_], .picture = "9999",
//                               .check = [](const Typed& typed) { return typed.whole() > 0; }});
//   form.add(Button{.at = cells(9, 2, 12, 2), .caption = "Exit", .picture = "b_end", .keys = "Esc",
//                   .action = [&] { form.close(); }});
//   form.run();
#pragma once

#include "platform/look/palette.h"
#include "platform/text/literals.h"
#include "platform/windows/keys.h"
#include "platform/windows/live.h"
#include "platform/windows/value.h"

#include <QRect>
#include <QString>
#include <QWidget>

#include <functional>
#include <memory>
#include <vector>

class QMenuBar;

namespace windows {

class Form;
class BrowseView;
class TreeView;

struct Place {
    double row = 0;
    double column = 0;
    double width = 0; // 0 = sized to its text
    double height = 0;
    bool pixels = false; // row and column are then y and x
    int inside = -1;     // an item to count from: a frame or group box
};
Place cells(double row, double column, double width = 0, double height = 0);
Place pixels(double x, double y, double width = 0, double height = 0);

using Action = std::function<void()>;
using Item = int; // a handle for refresh() and focus()

struct Label {
    Place at;
    Live<QString> text; // ";" breaks the line
    QString font = {};  // "14.Verdana Bold"; empty = the form's
    Live<Colours> colour = {};
    Live<bool> hidden = false;
    QString tooltip = {};
    bool right = false; // ends at the right edge of its width, as the numbers below it do
};

struct Frame { // a plain box, or with a caption a group box
    Place at;
    Live<QString> caption = {};
    QString font = {};
    Live<Colours> colour = {};
};

struct Image {
    Place at;
    Live<QString> name; // number or file name in the registry of pictures
};

struct Button {
    Place at = {};
    Live<QString> caption = {};
    QString picture = {}; // in place of the caption; beside it when it has no words of its own and there is room
    Keys keys = {};       // act from anywhere in the window while the button is enabled
    Live<bool> enabled = true;
    Live<bool> hidden = false;
    Action action = {};
    Live<QString> tooltip = {}; // ";" breaks the line
    QString font = {};
    Live<Colours> colour = {};
    bool keysWhileEditing = false; // Tab, Enter, Insert, Delete, letters ... also while a text is being edited
    QString focusedFont = {};      // of the caption while the button has the focus
    bool left = false;             // the caption begins at the left edge: for buttons in a column
    bool cancels = false;          // what is being typed is dropped, where all other buttons store it first
};

struct Toolbar { // buttons from left to right; a button without a width takes the bar's
    Place at;
    double buttonWidth = 0;
    Colours ground = {};
    QString font = {};
    std::vector<Button> buttons = {};
    Live<bool> hidden = false;
};

struct Entry {
    Place at;
    Value value;
    QString picture = {}; // "9999999999.99", "99:99"; empty = by the value's kind and width
    Live<bool> locked = false;
    std::function<bool(const Typed&)> check = {}; // false: the value is refused and never reaches the row
    Action changed = {};                          // after a changed value has been stored
    QString font = {};
    Live<Colours> colour = {};
    QString tooltip = {};
    bool secret = false;    // typed characters show as dots
    bool checksOld = false; // the cursor leaves it only when an unchanged value passes the check too
};

struct Memo { // multi-line text
    Place at;
    Value value;
    Live<bool> locked = false;
    QString font = {};
};

struct CheckBox {
    Place at;
    Live<QString> caption;
    std::function<bool()> read;
    std::function<void(bool)> store;
};

struct Choice { // one radio button; those with the same read/store are a group; none is set for a foreign value
    Place at;
    Live<QString> caption;
    QString value;
    std::function<QString()> read;
    std::function<void(const QString&)> store;
    Action chosen = {};
    QString font = {};
    QString tooltip = {};
};

struct FormOptions {
    Live<QString> title = {};
    double cellsWide = 0; // size of the drawing area, in cells or
    double cellsHigh = 0;
    int width = 0; // in pixels; all 0 = as large as the items need
    int height = 0;
    QString picture = {}; // background
    QString labelFont = u"9.Helv"_s;
    QString entryFont = u"10.Courier"_s;
    QString buttonFont = {};
    Colours colour = {};
    Live<bool> locked = false; // no entry takes a change; buttons stay enabled
    double opensAt = 1;        // times its designed size, as far as the screen has room; for lists of many rows
    bool maximized = false;
    bool resizable = true;
    std::function<void(QPoint)> menu = {}; // right click on the drawing area, global position; see popupMenu()
    std::function<void(Form&)> shown = {}; // once, when the window exists and before the first event
    std::function<bool()> mayClose = {};   // asked however the window is to be closed
};

class Form {
public:
    explicit Form(FormOptions options);
    ~Form();
    Form(const Form&) = delete;
    Form& operator=(const Form&) = delete;

    Item add(Label item);
    Item add(Frame item);
    Item add(Image item);
    Item add(Button item);  // without a size it carries only its keys
    Item add(Toolbar item); // its buttons are the next items: bar + 1, bar + 2 ...
    Item add(Entry item);
    Item add(Memo item);
    Item add(CheckBox item);
    Item add(Choice item);
    Item add(Place at, BrowseView& browse); // browse.h
    Item add(Place at, TreeView& tree);     // tree.h
    Item add(Place at, QWidget* widget);    // anything else; the form owns it

    void edits(RowEditor& row);      // read again at every refresh
    void beforeRefresh(Action read); // anything else that items show

    void run();     // modal; returns however the window was closed
    void close();   // from inside an action; a value being typed is stored first, a refused one stops it
    void refresh(); // every item reads its value, text, colour and rules again; also before the window exists
    void refresh(Item item);
    void focus(Item item);
    void press(Item button);      // as if clicked
    QMenuBar* menuBar();          // see menu.h
    QWidget* window() const;      // nullptr before run() and after it
    QRect place(Item item) const; // on the screen, for a menu beside it

    // The window on top, which owns new boxes and forms.
    static QWidget* top();

private:
    void lend(QWidget& view); // stays the caller's

    struct Impl;
    std::unique_ptr<Impl> impl_;
};

// Runs an action the way a button does: stores the field being typed in, and turns an error into a box. Every action of
// a screen goes through here.
void runAction(const Action& action);

// Only the second half: for what is no action but may throw while Qt is calling.
void guarded(const Action& work);

} // namespace windows
