#include "platform/boxes/text_area.h"

#include "platform/boxes/text_pages.h"
#include "platform/text/literals.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QPainter>
#include <QScrollBar>

#include <algorithm>
#include <cmath>

namespace boxes {

namespace {

constexpr int margin = 4;
constexpr int smallestLetters = 10; // pixels

} // namespace

TextArea::TextArea(const QString& text, QFont font, int room, QWidget* parent)
    : QAbstractScrollArea(parent), text_(text)
{
    setFrameShape(QFrame::NoFrame);
    viewport()->setCursor(Qt::IBeamCursor);
    for (const QList<QStringView>& page : pagesIn(text_)) {
        if (!lines_.empty())
            lines_.push_back({lines_.back().start + lines_.back().length, 0, true});
        for (const QStringView line : page) {
            lines_.push_back({line.data() - text_.constData(), line.size()});
            longest_ = std::max(longest_, line.size());
        }
    }
    if (lines_.empty())
        lines_.push_back({0, 0});

    const auto use = [&] {
        setFont(font);
        letterWidth_ = QFontMetricsF(font).horizontalAdvance(u'0');
        lineHeight_ = QFontMetrics(font).lineSpacing();
    };
    for (use(); textWidth() > room && font.pixelSize() > smallestLetters; use())
        font.setPixelSize(font.pixelSize() - 1);
}

int TextArea::textWidth() const
{
    return int(std::min(double(longest_) * letterWidth_, 1e9)) + 2 * margin;
}

bool TextArea::find(const QString& wanted, bool inPlace)
{
    QScrollBar& down = *verticalScrollBar();
    const auto isInSight = [&](int line) { return line >= down.value() && line < down.value() + down.pageStep(); };
    const qsizetype from = !isInSight(markedLine()) ? lines_[size_t(down.value())].start
                           : inPlace                ? markStart()
                                                    : markEnd();
    qsizetype place = text_.indexOf(wanted, from, Qt::CaseInsensitive);
    if (place < 0)
        place = text_.indexOf(wanted, 0, Qt::CaseInsensitive);
    if (place < 0)
        return false;
    mark(place, place + wanted.size());

    const int line = markedLine();
    if (!isInSight(line))
        down.setValue(line - down.pageStep() / 2);
    const double left = leftOf(place - lines_[size_t(line)].start);
    QScrollBar& across = *horizontalScrollBar();
    if (left < 0 || left + double(wanted.size()) * letterWidth_ > viewport()->width())
        across.setValue(across.value() + int(left) - viewport()->width() / 2);
    return true;
}

QString TextArea::markedText() const
{
    QString marked = text_.sliced(markStart(), markEnd() - markStart());
    return marked.replace(u"\r\n"_s, u"\n"_s).replace(u'\r', u'\n').replace(u'\f', u'\n');
}

void TextArea::mark(qsizetype anchor, qsizetype cursor)
{
    anchor_ = anchor;
    cursor_ = cursor;
    viewport()->update();
}

int TextArea::lineAt(qsizetype place) const
{
    return std::max(0, int(std::ranges::upper_bound(lines_, place, {}, &Line::start) - lines_.begin()) - 1);
}

double TextArea::leftOf(qsizetype column) const
{
    return margin - horizontalScrollBar()->value() + double(column) * letterWidth_;
}

qsizetype TextArea::placeAt(QPointF point) const
{
    const int row = verticalScrollBar()->value() + int(std::floor(point.y() / lineHeight_));
    const Line& line = lines_[size_t(std::clamp(row, 0, int(lines_.size()) - 1))];
    return line.start + std::clamp<qsizetype>(std::llround((point.x() - leftOf(0)) / letterWidth_), 0, line.length);
}

void TextArea::paintEvent(QPaintEvent*)
{
    QPainter painter(viewport());
    const auto firstColumn = qsizetype(std::max(0.0, -leftOf(0)) / letterWidth_);
    const auto columns = qsizetype(viewport()->width() / letterWidth_) + 2;
    int top = 0;
    for (auto line = lines_.begin() + verticalScrollBar()->value(); line < lines_.end() && top < viewport()->height();
         ++line, top += lineHeight_) {
        if (line->isPageBreak) {
            painter.fillRect(0, top + lineHeight_ / 2, viewport()->width(), 1, palette().mid());
            continue;
        }
        const auto draw = [&](qsizetype from, qsizetype to, QPalette::ColorRole ink, QPalette::ColorRole ground) {
            from = std::max(from, firstColumn);
            to = std::min({to, line->length, firstColumn + columns});
            if (from >= to)
                return;
            painter.fillRect(QRectF(leftOf(from), top, double(to - from) * letterWidth_, lineHeight_),
                             palette().color(QPalette::Active, ground));
            painter.setPen(palette().color(QPalette::Active, ink));
            painter.drawText(QPointF(leftOf(from), top + fontMetrics().ascent()),
                             text_.sliced(line->start + from, to - from).replace(u'\t', u' '));
        };
        draw(0, line->length, QPalette::Text, QPalette::Base);
        draw(markStart() - line->start, markEnd() - line->start, QPalette::HighlightedText, QPalette::Highlight);
    }
}

void TextArea::resizeEvent(QResizeEvent*)
{
    const int rows = std::max(1, viewport()->height() / lineHeight_);
    verticalScrollBar()->setPageStep(rows);
    verticalScrollBar()->setRange(0, std::max(0, int(lines_.size()) - rows));
    horizontalScrollBar()->setSingleStep(int(4 * letterWidth_));
    horizontalScrollBar()->setPageStep(viewport()->width());
    horizontalScrollBar()->setRange(0, std::max(0, textWidth() - viewport()->width()));
}

void TextArea::keyPressEvent(QKeyEvent* event)
{
    if (event->matches(QKeySequence::SelectAll))
        mark(0, text_.size());
    else if (event->matches(QKeySequence::Copy) && anchor_ != cursor_)
        QGuiApplication::clipboard()->setText(markedText());
    else if (event->key() == Qt::Key_Home)
        verticalScrollBar()->triggerAction(QScrollBar::SliderToMinimum);
    else if (event->key() == Qt::Key_End)
        verticalScrollBar()->triggerAction(QScrollBar::SliderToMaximum);
    else
        QAbstractScrollArea::keyPressEvent(event);
}

void TextArea::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return;
    const qsizetype place = placeAt(event->position());
    mark(event->modifiers().testFlag(Qt::ShiftModifier) ? anchor_ : place, place);
}

void TextArea::mouseMoveEvent(QMouseEvent* event)
{
    if (!event->buttons().testFlag(Qt::LeftButton))
        return;
    const double y = event->position().y();
    if (y < 0 || y > viewport()->height())
        verticalScrollBar()->triggerAction(y < 0 ? QScrollBar::SliderSingleStepSub : QScrollBar::SliderSingleStepAdd);
    mark(anchor_, placeAt(event->position()));
}

} // namespace boxes
