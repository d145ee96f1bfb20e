// The table of a report: its heads, headings, rows and totals as bands that can be measured and painted.
#pragma once

#include "platform/reports/engine/groups.h"
#include "platform/reports/engine/typeface.h"
#include "platform/reports/engine/widths.h"

class QPainter;

namespace reports::engine {

struct Band {
    enum Style { Over, Heads, Heading, Row, Total };
    struct Cell {
        double left = 0;
        double width = 0;
        Qt::AlignmentFlag alignment = Qt::AlignLeft;
        QStringList lines = {};
    };
    Style style = Row;
    std::vector<Cell> cells = {};
    double height = 0;
};

class Grid {
public:
    // Reads every row once, for the groups, their sums and the widths of the columns.
    Grid(const Template& report, Rows& rows, double width, const Host::Step& step);

    const Groups& groups() const { return groups_; }
    const Typefaces& faces() const { return faces_; }

    const std::vector<Band>& heads() const { return heads_; }
    Band heading(const QStringList& lines) const;
    Band row(qint64 row) const;
    double rowHeight(qint64 row) const; // that of row(), without filling the cells that cannot wrap
    Band total(const Group& group) const;

    void paint(QPainter& painter, const Band& band, double top) const; // x = 0 is the table's left edge

private:
    std::vector<Need> survey(const Host::Step& step);
    void addHeadsAndTotals(std::vector<Need>& needs) const;
    void makeHeads();
    Scope rowScope(qint64 row) const;
    size_t endOfOver(size_t column) const;
    size_t endOfTotal(size_t column) const;
    Band::Cell cell(const Lines& lines, const Scope& scope, size_t first, size_t end, const Typeface& face) const;
    double heightOf(qsizetype lines) const;
    Band finished(Band band) const;

    const Template& report_;
    Rows& rows_;
    Typefaces faces_;
    Groups groups_;
    int fontSize_ = 0;
    std::vector<double> edges_;    // of the columns, from 0 to the table's width
    std::vector<size_t> wrapping_; // columns that are narrower than their widest text
    qsizetype rowLines_ = 1;       // where nothing wraps
    std::vector<Band> heads_;
};

} // namespace reports::engine
