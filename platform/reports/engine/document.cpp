#include "platform/reports/engine/document.h"

#include "platform/text/literals.h"

#include <QPainter>

#include <algorithm>

namespace reports::engine {
namespace {

// In units of the page, 0.1 mm.
constexpr QSize a4(2100, 2970);
constexpr int margin = 120;
constexpr int marginFont = 25;
constexpr int marginLine = 30;
constexpr int gap = 25; // between the table and what stands above and below it

double marginHeight(const Lines& lines)
{
    return lines.empty() ? 0 : double(lines.size()) * marginLine + gap;
}

} // namespace

Document::Document(Template report, Rows& rows, const Captions& captions, const Host::Step& step)
    : report_(std::move(report)), rows_(rows), captions_(captions), grid_(report_, rows, room().width(), step)
{
    // A sheet that is handed to one partner must not show the sums of all.
    const bool closesApart = grid_.groups().whole().subgroups > 1 && report_.groupings.front().newPage
                             && report_.groupEnd && report_.hasTotals();
    units_ = rows.count() + (rows.count() == 0 || closesApart);
    breakPages(step);
}

QString Document::title() const
{
    return report_.title.fill(scopeOf(grid_.groups().whole(), rows_));
}

QSize Document::paper() const
{
    return report_.across ? a4.transposed() : a4;
}

QSizeF Document::room() const
{
    return paper() - QSize(2 * margin, 2 * margin);
}

void Document::breakPages(const Host::Step& step)
{
    const double bottom = room().height() - marginHeight(report_.footer);
    Pen pen;
    const auto beginPage = [&](qint64 unit) {
        pen = {};
        putTop(pen, count(), unit);
        putHeads(pen);
        pageStarts_.push_back(unit);
    };
    beginPage(0);
    for (qint64 unit = 0; unit < units_; ++unit) {
        step();
        if (!beginsPage(unit)) {
            putUnit(pen, unit, unit == 0);
            if (pen.y <= bottom)
                continue;
        }
        beginPage(unit);
        putUnit(pen, unit, true);
        if (pen.y > bottom)
            throw Failure(u"row %1 is higher than a page"_s.arg(unit + 1));
    }
}

bool Document::beginsPage(qint64 unit) const
{
    if (unit == 0 || unit == rows_.count())
        return unit > 0;
    for (size_t level = 1; level < grid_.groups().levels(); ++level) {
        if (report_.groupings[level - 1].newPage && grid_.groups().of(unit, level).first == unit)
            return true;
    }
    return false;
}

void Document::paint(QPainter& painter, int page) const
{
    const qint64 first = pageStarts_.at(size_t(page));
    const qint64 end = page + 1 < count() ? pageStarts_[size_t(page) + 1] : units_;
    const QTransform before = painter.transform();
    const auto restore = qScopeGuard([&] { painter.setTransform(before); });
    painter.translate(margin, margin);
    painter.setPen(Qt::black);
    painter.setFont(reportFont(marginFont));

    Pen pen{&painter};
    putTop(pen, page, first);
    if (first < end)
        putHeads(pen);
    for (qint64 unit = first; unit < end; ++unit)
        putUnit(pen, unit, unit == first);
    paintMargin(painter, report_.footer, page, room().height() - marginHeight(report_.footer) + gap, Qt::AlignRight);
}

void Document::putTop(Pen& pen, int page, qint64 firstUnit) const
{
    const Groups& groups = grid_.groups();
    const bool beginsGroup =
        report_.groupStart
        && (rows_.count() == 0 || (firstUnit < rows_.count() && groups.of(firstUnit, 1).first == firstUnit));
    if (page > 0 && !beginsGroup) {
        if (pen.painter)
            paintMargin(*pen.painter, report_.header, page, 0, Qt::AlignLeft);
        pen.y += marginHeight(report_.header);
    } else if (page == 0 && report_.start) {
        put(pen, *report_.start, groups.whole(), report_.groupStart ? 0.3 : 0.6);
        pen.y += gap;
    }
    if (beginsGroup) {
        put(pen, *report_.groupStart, rows_.count() == 0 ? groups.whole() : groups.of(firstUnit, 1),
            report_.start ? 0.3 : 0.6);
        pen.y += gap;
    }
}

void Document::putHeads(Pen& pen) const
{
    for (const Band& band : grid_.heads())
        put(pen, band);
}

void Document::putUnit(Pen& pen, qint64 unit, bool firstOnPage) const
{
    const Groups& groups = grid_.groups();
    if (unit < rows_.count()) {
        for (size_t level = 1; level < groups.levels(); ++level) {
            if (const Group& group = groups.of(unit, level); group.first == unit || firstOnPage)
                putHeading(pen, level, group, group.first < unit);
        }
        if (pen.painter)
            put(pen, grid_.row(unit));
        else
            pen.y += grid_.rowHeight(unit);
        for (size_t level = groups.levels() - 1; level > 0; --level) {
            if (const Group& group = groups.of(unit, level); group.end == unit + 1)
                putClosing(pen, level, group);
        }
    }
    if (unit == units_ - 1)
        putClosing(pen, 0, groups.whole());
}

QStringList Document::headingLines(size_t level, const Group& group) const
{
    QStringList lines;
    if (level > 0) {
        const Scope scope = scopeOf(group, rows_);
        for (const Phrase& line : report_.groupings[level - 1].heading)
            lines.append(line.fill(scope));
    }
    return lines;
}

void Document::putHeading(Pen& pen, size_t level, const Group& group, bool continued) const
{
    QStringList lines = headingLines(level, group);
    if (lines.isEmpty())
        return;
    if (continued)
        lines.first() += u' ' + captions_(u"continued"_s, u"(continued)"_s);
    put(pen, grid_.heading(lines));
}

void Document::putClosing(Pen& pen, size_t level, const Group& group) const
{
    // The total of a lone subgroup has just been printed; the total of several says whose it is.
    if (report_.hasTotals() && group.subgroups != 1) {
        if (group.subgroups > 1) {
            const QString whose = headingLines(level, group).value(0);
            const QString all = captions_(u"all"_s, u"All together - Sve ukupno"_s);
            put(pen, grid_.heading({whose.isEmpty() ? all : all + u": "_s + whose}));
        }
        put(pen, grid_.total(group));
    }
    if (const std::optional<Phrase>& end = level == 0 ? report_.end : report_.groupEnd; end && level <= 1) {
        pen.y += gap;
        put(pen, *end, group, report_.end && report_.groupEnd ? 0.3 : 0.55);
    }
}

void Document::put(Pen& pen, const Band& band) const
{
    if (pen.painter)
        grid_.paint(*pen.painter, band, pen.y);
    pen.y += band.height;
}

void Document::put(Pen& pen, const Phrase& html, const Group& group, double partOfPage) const
{
    const HtmlBlock block(html.asHtml(scopeOf(group, rows_)), report_.pictures,
                          {room().width(), room().height() * partOfPage});
    if (pen.painter)
        block.paint(*pen.painter, pen.y);
    pen.y += block.height();
}

// Who gets one group's pages holds all that "Page 1 of 2" speaks of.
std::pair<int, int> Document::sheetsOf(int page) const
{
    const qint64 first = pageStarts_[size_t(page)];
    if (rows_.count() == 0 || report_.groupings.empty() || !report_.groupings.front().newPage)
        return {0, count()};
    const auto pageFrom = [this](qint64 unit) {
        return int(std::ranges::lower_bound(pageStarts_, unit) - pageStarts_.begin());
    };
    if (first == rows_.count()) // the total of all groups
        return {page, count()};
    const Group& group = grid_.groups().of(first, 1);
    return {pageFrom(group.first), pageFrom(group.end)};
}

// Header and footer have a fixed height, so a long line gets smaller letters. Their fields are the page's first row's.
void Document::paintMargin(QPainter& painter, const Lines& lines, int page, double top, Qt::AlignmentFlag side) const
{
    Scope scope = scopeOf(grid_.groups().whole(), rows_);
    const auto [firstSheet, endOfSheets] = sheetsOf(page);
    scope.page = page - firstSheet + 1;
    scope.pages = endOfSheets - firstSheet;
    rows_.go(pageStarts_[size_t(page)]);
    for (const Phrase& line : lines) {
        const QString text = line.fill(scope);
        const double ems = std::max(1.0, grid_.faces().plain.width(text));
        const int size = std::clamp(int(room().width() / ems), 1, marginFont);
        painter.setFont(reportFont(size));
        painter.drawText(QPointF(side == Qt::AlignRight ? room().width() - ems * size : 0, top + marginFont), text);
        top += marginLine;
    }
}

} // namespace reports::engine
