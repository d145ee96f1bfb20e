// Where the columns of a browse lie, how wide they are and what stands above them.
#pragma once

#include "platform/windows/browse.h"

#include <QFont>
#include <QStringList>

namespace windows {

struct PlacedColumn {
    int number; // among the columns as the screen gave them
    const BrowseColumn* spec;
    QFont font;
    QStringList header;
    QFont headerFont{}; // narrower or smaller where the column has a width of its own
    bool isText;        // shows a field of that type
    bool isNumber;
    bool grows; // without a width of its own it is as wide as its widest text
    int left = 0;
    int width = 0;
};

class BrowseColumns {
public:
    static constexpr int padding = 4; // between a text and the border of its column
    static constexpr int headerLines = 4;

    void set(std::vector<BrowseColumn> columns);
    // Most fields are wider than what stands in them: a column without a width of its own fits the texts of the table.
    void measure(const tables::Table& table);
    void place(const tables::Structure* structure, double scale); // reads the "shown" rules again
    bool widen(size_t place, int textWidth);                      // true = columns moved

    const std::vector<PlacedColumn>& placed() const { return placed_; }
    int headerLineHeight() const { return headerLineHeight_; }
    int width() const;
    int headerHeight() const { return headerHeight_; }
    int rowHeight() const { return rowHeight_; }
    int at(int x) const; // -1 = beside the columns

    bool isEditable(int place) const;
    int nextEditable(int place, int step) const; // -1 = none on that side

private:
    void moveUp();

    std::vector<BrowseColumn> columns_;
    std::vector<int> longest_;   // characters, by number; 0 = not measured
    std::vector<double> widest_; // by number: what widen() has seen, at scale 1
    double scale_ = 1;
    std::vector<PlacedColumn> placed_;
    int headerLineHeight_ = 0;
    int headerHeight_ = 0;
    int rowHeight_ = 0;
};

} // namespace windows
