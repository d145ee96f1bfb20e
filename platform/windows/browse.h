// A list of the rows of a table in an order. Columns are data:
//
//   const Column<AccountContext> accountColumns[] = {
//       {.header = u"DATE OF   ;READING;COUNTER; ", .value = field(DAT1_)},
//       {.header = u"Type;Opis;    ;    ",
//        .value = [](const Row& item, const AccountContext&) { return item.text(OPIS_).left(4); },
//        .colour = [](const Row& item, const AccountContext& of) { return agreementColour(item, of.ratio); }},
//   };
//   BrowseView browse(table, table.orderBy("ROBS_+DTOS(DAT1_)"), columns(accountColumns, context));
//
// Where the rules need no context, they are functions of the row alone: Column<> and columns(companyColumns).
#pragma once

#include "platform/look/palette.h"
#include "platform/tables/table.h"
#include "platform/windows/keys.h"

#include <QAbstractScrollArea>
#include <QString>

#include <functional>
#include <memory>
#include <span>
#include <vector>

namespace windows {

// A field of the row as lists show it.
struct FieldValue {
    tables::Field field;
    template <class Context>
    QString operator()(const tables::Row& row, const Context&) const
    {
        return row.shown(field);
    }
    QString operator()(const tables::Row& row) const { return row.shown(field); }
};
constexpr FieldValue field(tables::Field field)
{
    return {field};
}

template <class... Context> // one or none
struct Column {
    QStringView header; // up to four lines, broken at ";"
    QStringView tooltip = {};
    std::function<QString(const tables::Row&, const Context&...)> value = {};
    double characters = 0; // width; 0 = from the header and the field
    int pixels = 0;
    const char* font = "";
    std::function<Colours(const tables::Row&, const Context&...)> colour = {};
    std::function<QString(const tables::Row&, const Context&...)> picture = {}; // shown in place of the value
    std::function<bool(const Context&...)> shown = {};
    tables::Field edited = {}; // a field that is edited in place; it is stored when the cell is left and has changed
    std::function<bool(const Context&...)> locked = {};
};

// A column with its context bound; what the browse itself works with.
struct BrowseColumn {
    QString header, tooltip, font;
    double characters = 0;
    int pixels = 0;
    std::function<QString(const tables::Row&)> value;
    std::function<Colours(const tables::Row&)> colour;
    std::function<QString(const tables::Row&)> picture;
    std::function<bool()> shown;
    std::function<bool()> locked;
    tables::Field edited = {};
    tables::Field sizedBy = {}; // the field that gives the width
};

// The columns keep a reference to the context.
template <class... Context>
std::vector<BrowseColumn> columns(std::span<const Column<Context...>> specs, const Context&... context);
template <size_t N, class... Context>
std::vector<BrowseColumn> columns(const Column<Context...> (&specs)[N], const Context&... context)
{
    return columns(std::span<const Column<Context...>>(specs), context...);
}
template <size_t N, class Context>
std::vector<BrowseColumn> columns(const Column<Context> (&specs)[N], const Context&& gone) = delete;

// Keys: arrows, Page, Home and End for the first and last row (with Ctrl also the first and last column). Left and
// Right go to the next column that can be edited, else they scroll. All others belong to the buttons of the window.
class BrowseView : public QAbstractScrollArea {
public:
    BrowseView(tables::Table& table, tables::Order order, std::vector<BrowseColumn> columns);
    ~BrowseView() override;

    // The cursor row is what actions work on. Scrolling leaves it where it is, and it comes back into view first.
    tables::RecordNumber current() const; // 0 = none
    tables::Row row() const;              // read anew
    qint64 position() const;              // from 0 in the order; -1 = none
    bool cameBack() const;                // the action that runs has brought the cursor row back into view
    qint64 count() const;
    int wholeWidth() const;               // in pixels, at which no column is out of view
    bool go(tables::RecordNumber record); // false = the order does not hold it; the cursor stays
    void goFirst();
    void goLast();
    void goPastEnd(); // no row is current until the user moves; Up leads to the last one

    void setOrder(tables::Order order); // the cursor stays on its row
    void setColumns(std::vector<BrowseColumn> columns);
    void refresh();              // columns and rows are read again; the cursor stays on its row, or where that one was
    void redrawRow();            // only the current one
    void setScale(double scale); // of texts and column widths
    void editCell();             // opens the editor of the current column

    std::function<void()> onEnter; // Enter and double click are one action; without one, Enter is a key of the window
    std::function<void()> onMove;  // the cursor row changed
    std::function<void(int column)> onClick; // left click; counted in the columns as given, hidden ones included
    std::function<void(QPoint)> onMenu;      // right click, global position
    std::function<void()> onEditEnd;

    // runAction() calls it before each action.
    static void showCursors();
    // Every open browse whose table has changed reads its order again; runAction() calls it after each action.
    static void refreshChanged();

protected:
    bool event(QEvent* event) override;
    bool viewportEvent(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void scrollContentsBy(int dx, int dy) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent*) override {}
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

// -- binding a column table to its context

template <class... Context>
std::vector<BrowseColumn> columns(std::span<const Column<Context...>> specs, const Context&... context)
{
    std::vector<BrowseColumn> bound;
    for (const Column<Context...>& spec : specs) {
        BrowseColumn column;
        column.header = spec.header.toString();
        column.tooltip = spec.tooltip.toString();
        column.font = QString::fromLatin1(spec.font);
        column.characters = spec.characters;
        column.pixels = spec.pixels;
        column.edited = spec.edited;
        if (const auto* field = spec.value.template target<FieldValue>())
            column.sizedBy = field->field;
        if (spec.value)
            column.value = [value = spec.value, &context...](const tables::Row& row) { return value(row, context...); };
        if (spec.colour)
            column.colour = [colour = spec.colour, &context...](const tables::Row& row) {
                return colour(row, context...);
            };
        if (spec.picture)
            column.picture = [picture = spec.picture, &context...](const tables::Row& row) {
                return picture(row, context...);
            };
        if (spec.shown)
            column.shown = [shown = spec.shown, &context...] { return shown(context...); };
        if (spec.locked)
            column.locked = [locked = spec.locked, &context...] { return locked(context...); };
        bound.push_back(std::move(column));
    }
    return bound;
}

} // namespace windows
