#include "platform/reports/engine/grid.h"

#include <QPainter>

#include <algorithm>

namespace reports::engine {
namespace {

// In ems.
constexpr double lineHeight = 1.17;
constexpr double ascent = 0.93;
constexpr double aboveAndBelow = 0.22;
constexpr double aboveHeading = 0.7;

void measure(const Lines& lines, const Scope& scope, const Typeface& face, Need& need)
{
    for (const Phrase& line : lines) {
        const QString text = line.fill(scope);
        const double width = face.width(text);
        const bool isDate = line.pieces.size() == 1 && line.pieces.front().kind == Piece::Date;
        if (isDate || line.isNumber()) {
            need.numbers = std::max(need.numbers, width);
            continue;
        }
        need.line = std::max(need.line, width);
        if (width <= need.word)
            continue;
        const double word = face.widestWord(text);
        need.word = std::max(need.word, word);
        if (std::ranges::any_of(line.pieces, &Piece::isNumber))
            need.numbers = std::max(need.numbers, word);
    }
}

} // namespace

Grid::Grid(const Template& report, Rows& rows, double width, const Host::Step& step)
    : report_(report), rows_(rows), groups_(report)
{
    std::vector<Need> needs = survey(step);
    addHeadsAndTotals(needs);
    const Widths widths = fitColumns(needs, width);
    fontSize_ = widths.fontSize;
    edges_.push_back(0);
    for (size_t i = 0; i < needs.size(); ++i) {
        edges_.push_back(edges_.back() + widths.columns[i]);
        if (widths.columns[i] / fontSize_ - 2 * Widths::padding < needs[i].line)
            wrapping_.push_back(i);
        rowLines_ = std::max(rowLines_, qsizetype(report.columns[i].cell.size()));
    }
    makeHeads();
}

std::vector<Need> Grid::survey(const Host::Step& step)
{
    std::vector<Need> needs(report_.columns.size());
    for (qint64 row = 0; row < rows_.count(); ++row) {
        step();
        rows_.go(row);
        groups_.add(rows_);
        const Scope scope = rowScope(row);
        for (size_t i = 0; i < needs.size(); ++i)
            measure(report_.columns[i].cell, scope, faces_.plain, needs[i]);
    }
    return needs;
}

void Grid::addHeadsAndTotals(std::vector<Need>& needs) const
{
    for (size_t level = 0; level < groups_.levels(); ++level) {
        for (const Group& group : groups_.level(level)) {
            const Scope scope = scopeOf(group, rows_);
            for (size_t i = 0; i < needs.size(); ++i) {
                if (endOfTotal(i) == i + 1)
                    measure(report_.columns[i].total, scope, faces_.bold, needs[i]);
            }
        }
    }
    const Scope scope = scopeOf(groups_.whole(), rows_);
    for (size_t i = 0, over = 0; i < needs.size(); ++i) {
        const Column& column = report_.columns[i];
        over = column.overAsBefore ? over : i;
        Need head, shared;
        measure(column.head, scope, faces_.bold, head);
        measure(column.over, scope, faces_.bold, shared);
        needs[i].numbers =
            std::max({needs[i].numbers, head.numbers, head.word, shared.word / double(endOfOver(over) - over)});
        needs[i].line = std::max(needs[i].line, head.line);
    }
}

void Grid::makeHeads()
{
    const Scope scope = scopeOf(groups_.whole(), rows_);
    Band overs{Band::Over}, heads{Band::Heads};
    for (size_t i = 0; i < report_.columns.size(); ++i) {
        const Column& column = report_.columns[i];
        heads.cells.push_back(cell(column.head, scope, i, i + 1, faces_.bold));
        if (column.over.empty() || column.overAsBefore)
            continue;
        overs.cells.push_back(cell(column.over, scope, i, endOfOver(i), faces_.bold));
        overs.cells.back().alignment = Qt::AlignHCenter;
    }
    if (!overs.cells.empty())
        heads_.push_back(finished(overs));
    heads_.push_back(finished(heads));
}

Scope Grid::rowScope(qint64 row) const
{
    rows_.go(row);
    return {.rows = rows_, .row = row - groups_.of(row, groups_.levels() - 1).first + 1};
}

size_t Grid::endOfOver(size_t column) const
{
    do
        ++column;
    while (column < report_.columns.size() && report_.columns[column].overAsBefore);
    return column;
}

// Words such as "Total" run on below the next columns, as far as those have no total.
size_t Grid::endOfTotal(size_t column) const
{
    size_t end = column + 1;
    if (std::ranges::none_of(report_.columns[column].total, &Phrase::isNumber)) {
        while (end < report_.columns.size() && report_.columns[end].total.empty())
            ++end;
    }
    return end;
}

Band::Cell Grid::cell(const Lines& lines, const Scope& scope, size_t first, size_t end, const Typeface& face) const
{
    const double padding = Widths::padding * fontSize_;
    Band::Cell cell{edges_[first] + padding, edges_[end] - edges_[first] - 2 * padding,
                    report_.columns[first].right && end == first + 1 ? Qt::AlignRight : Qt::AlignLeft};
    for (const Phrase& line : lines)
        face.wrap(line.fill(scope), cell.width / fontSize_, cell.lines);
    return cell;
}

double Grid::heightOf(qsizetype lines) const
{
    return (double(lines) * lineHeight + 2 * aboveAndBelow) * fontSize_;
}

Band Grid::finished(Band band) const
{
    qsizetype lines = 1;
    for (const Band::Cell& cell : band.cells)
        lines = std::max(lines, cell.lines.size());
    band.height = heightOf(lines) + (band.style == Band::Heading ? aboveHeading * fontSize_ : 0);
    return band;
}

Band Grid::heading(const QStringList& lines) const
{
    const double padding = Widths::padding * fontSize_;
    Band::Cell cell{padding, edges_.back() - 2 * padding};
    for (const QString& line : lines)
        faces_.bold.wrap(line, cell.width / fontSize_, cell.lines);
    return finished({Band::Heading, {cell}});
}

Band Grid::row(qint64 row) const
{
    const Scope scope = rowScope(row);
    Band band{Band::Row};
    for (size_t i = 0; i < report_.columns.size(); ++i)
        band.cells.push_back(cell(report_.columns[i].cell, scope, i, i + 1, faces_.plain));
    return finished(std::move(band));
}

double Grid::rowHeight(qint64 row) const
{
    qsizetype lines = rowLines_;
    for (const size_t i : wrapping_)
        lines = std::max(lines, cell(report_.columns[i].cell, rowScope(row), i, i + 1, faces_.plain).lines.size());
    return heightOf(lines);
}

Band Grid::total(const Group& group) const
{
    const Scope scope = scopeOf(group, rows_);
    Band band{Band::Total};
    for (size_t i = 0; i < report_.columns.size(); ++i) {
        if (const Lines& total = report_.columns[i].total; !total.empty())
            band.cells.push_back(cell(total, scope, i, endOfTotal(i), faces_.bold));
    }
    return finished(std::move(band));
}

void Grid::paint(QPainter& painter, const Band& band, double top) const
{
    const double bottom = top + band.height;
    const auto rule = [&](double y, double thickness, const QColor& colour) {
        painter.fillRect(QRectF(0, y - thickness / 2, edges_.back(), thickness), colour);
    };
    const QColor paleGrey(232, 232, 232), grey(150, 150, 150);
    switch (band.style) {
    case Band::Over:
        painter.fillRect(QRectF(0, top, edges_.back(), band.height + 5), paleGrey); // no seam to the heads below
        for (const Band::Cell& cell : band.cells)
            painter.fillRect(QRectF(cell.left, bottom - 3, cell.width, 1.5), grey);
        break;
    case Band::Heads: painter.fillRect(QRectF(0, top, edges_.back(), band.height), paleGrey); break;
    case Band::Heading:
        top += aboveHeading * fontSize_;
        rule(bottom, 2, grey);
        break;
    case Band::Row: rule(bottom, 1, grey); break;
    case Band::Total: rule(top, 3, Qt::black); break;
    }

    const bool bold = band.style != Band::Row;
    const Typeface& face = bold ? faces_.bold : faces_.plain;
    if (painter.font().pixelSize() != fontSize_ || painter.font().bold() != bold)
        painter.setFont(reportFont(fontSize_, bold));
    for (const Band::Cell& cell : band.cells) {
        double baseline = top + (aboveAndBelow + ascent) * fontSize_;
        for (const QString& line : cell.lines) {
            const double free = cell.width - face.width(line) * fontSize_;
            const double indent = cell.alignment == Qt::AlignLeft    ? 0
                                  : cell.alignment == Qt::AlignRight ? free
                                                                     : free / 2;
            painter.drawText(QPointF(cell.left + indent, baseline), line);
            baseline += lineHeight * fontSize_;
        }
    }
}

} // namespace reports::engine
