// A report broken into pages. It keeps only the sums and the row on which each page begins; a page is made when it is
// painted.
#pragma once

#include "platform/reports/engine/grid.h"
#include "platform/reports/engine/html_block.h"

namespace reports::engine {

class Document : public Pages {
public:
    Document(Template report, Rows& rows, const Captions& captions, const Host::Step& step);

    QString title() const override;
    QSize paper() const override;
    int count() const override { return int(pageStarts_.size()); }
    void paint(QPainter& painter, int page) const override;

private:
    // Where the next thing goes; without a painter things are only measured.
    struct Pen {
        QPainter* painter = nullptr;
        double y = 0;
    };

    QSizeF room() const; // within the margins
    void breakPages(const Host::Step& step);
    bool beginsPage(qint64 unit) const;

    void putTop(Pen& pen, int page, qint64 firstUnit) const;
    void putHeads(Pen& pen) const;
    void putUnit(Pen& pen, qint64 unit, bool firstOnPage) const;
    void putHeading(Pen& pen, size_t level, const Group& group, bool continued) const;
    void putClosing(Pen& pen, size_t level, const Group& group) const;
    void put(Pen& pen, const Band& band) const;
    void put(Pen& pen, const Phrase& html, const Group& group, double partOfPage) const;
    std::pair<int, int> sheetsOf(int page) const; // the first and the end of those that are counted together
    void paintMargin(QPainter& painter, const Lines& lines, int page, double top, Qt::AlignmentFlag side) const;
    QStringList headingLines(size_t level, const Group& group) const;

    const Template report_;
    Rows& rows_;
    const Captions captions_;
    const Grid grid_;

    // A unit is a row with the headings before it and the totals and ends behind it: it is never parted. The closing
    // of the whole report is a unit of its own when there is no row, or when the last page belongs to one group.
    qint64 units_ = 0;
    std::vector<qint64> pageStarts_;
};

} // namespace reports::engine
