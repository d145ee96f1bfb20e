// How a browse looks: the header, the cells in their colours, and the mark of the cursor row.
#pragma once

#include "platform/windows/browse_columns.h"

#include <QRect>

#include <span>

class QPainter;

namespace windows {

// What one cell shows, worked out before anything is drawn.
struct BrowseCell {
    QString text{}; // without the trailing blanks
    QString picture{};
    Colours colours{};
    bool toTheRight = false; // numbers
};
BrowseCell browseCell(const PlacedColumn& column, const tables::Row& row); // throws nothing
int textWidth(const PlacedColumn& column, const BrowseCell& cell);

struct RowLook {
    bool odd = false;
    bool cursor = false;
    bool focus = false;
    int editable = -1; // the column that editCell() would open
};

// `area` is the visible part of the list, `first` and `end` the columns that reach into it.
struct BrowseArea {
    QRect area;
    int offset = 0; // scrolled to the left by so many pixels
    int first = 0;
    int end = 0;
};

void drawHeader(QPainter& painter, const BrowseColumns& columns, const BrowseArea& at);
void drawRow(QPainter& painter, const BrowseColumns& columns, std::span<const BrowseCell> cells, const BrowseArea& at,
             const RowLook& look);
// The lines around the cursor row, over one pixel of its neighbours.
void drawCursor(QPainter& painter, const BrowseColumns& columns, const BrowseArea& at, const RowLook& look);
void drawGround(QPainter& painter, const QRect& area); // where no row is

} // namespace windows
