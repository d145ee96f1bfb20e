#include "platform/dates/month_view.h"

#include "platform/dates/user_dates.h"
#include "platform/look/fonts.h"
#include "platform/look/palette.h"
#include "platform/look/style.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"

#include <QKeyEvent>
#include <QPainter>

namespace dates {
namespace {

constexpr int margin = 3; // around each month
constexpr int weeks = 6;
constexpr int mostMonths = 12;
const QDate earliest(1601, 1, 2), latest(9999, 12, 31);

QPen todayPen()
{
    return {windows::colour(windows::red), 1.5};
}

int monthsBetween(QDate from, QDate to)
{
    return 12 * (to.year() - from.year()) + to.month() - from.month();
}

} // namespace

MonthView::MonthView(QWidget* parent) : QWidget(parent), selected_(text::today())
{
    setFocusPolicy(Qt::StrongFocus);
    showFrom(selected_);
    setLook({});
}

void MonthView::setLook(const Look& look)
{
    look_ = look;
    if (!look_.ground.isValid())
        look_.ground = Qt::white;
    if (!look_.title.isValid())
        look_.title = windows::accentColour();
    if (!look_.text.isValid())
        look_.text = Qt::black;
    look_.text = windows::readable(look_.text, look_.ground);
    if (look_.firstWeekday < 0 || look_.firstWeekday > 6)
        look_.firstWeekday = userLocale().firstDayOfWeek() - 1;
    setFont(look_.font);
    updateGeometry();
    update();
}

void MonthView::setBoldDays(std::function<std::set<QDate>(int)> boldDays)
{
    boldDays_ = std::move(boldDays);
    boldByYear_.clear();
    update();
}

bool MonthView::isBold(QDate day)
{
    if (boldDays_ && !boldByYear_.contains(day.year()))
        boldByYear_[day.year()] = boldDays_(day.year());
    return boldByYear_[day.year()].contains(day);
}

void MonthView::select(QDate day)
{
    selected_ = std::clamp(day, earliest, latest);
    const int index = monthsBetween(firstMonth_, selected_);
    showFrom(firstMonth_.addMonths(index - std::clamp(index, 0, monthCount() - 1)));
}

void MonthView::showFrom(QDate month)
{
    month = std::clamp(month, earliest, latest);
    firstMonth_ = {month.year(), month.month(), 1};
    update();
}

// -- places

QSize MonthView::cellSize() const
{
    const QFontMetrics metrics = fontMetrics();
    return {metrics.horizontalAdvance(u"Wed"_s) + 4, metrics.height() + 3};
}

QSize MonthView::monthSize() const
{
    const QSize cell = cellSize();
    return {(look_.weekNumbers ? 8 : 7) * cell.width() + 2 * margin,
            cell.height() * 3 / 2 + (1 + weeks) * cell.height() + 2 * margin};
}

int MonthView::todayLineHeight() const
{
    return look_.todayLine ? cellSize().height() + margin : 0;
}

QSize MonthView::sizeHint() const
{
    return monthSize() + QSize(0, todayLineHeight());
}

QSize MonthView::grid() const
{
    const QSize month = monthSize();
    const int columns = std::clamp(width() / month.width(), 1, mostMonths);
    return {columns, std::clamp((height() - todayLineHeight()) / month.height(), 1, mostMonths / columns)};
}

QRect MonthView::monthPlace(int index) const
{
    const QSize month = monthSize(), all = grid();
    const int left = std::max(0, width() - all.width() * month.width()) / 2;
    const int top = std::max(0, height() - todayLineHeight() - all.height() * month.height()) / 2;
    return {QPoint(left + index % all.width() * month.width(), top + index / all.width() * month.height()), month};
}

QRect MonthView::titlePlace(int index) const
{
    QRect place = monthPlace(index).adjusted(margin, margin, -margin, 0);
    place.setHeight(cellSize().height() * 3 / 2);
    return place;
}

QRect MonthView::arrowPlace(Hit::Part arrow) const
{
    const QRect title = titlePlace(arrow == Hit::Back ? 0 : grid().width() - 1);
    const int rest = title.width() - title.height();
    return arrow == Hit::Back ? title.adjusted(0, 0, -rest, 0) : title.adjusted(rest, 0, 0, 0);
}

QRect MonthView::cellPlace(int index, int row, int column) const
{
    const QRect title = titlePlace(index);
    const QSize cell = cellSize();
    return {title.bottomLeft() + QPoint((column + look_.weekNumbers) * cell.width(), 1 + (row + 1) * cell.height()),
            cell};
}

QRect MonthView::todayPlace() const
{
    return {0, monthPlace(monthCount() - 1).bottom() + 1, width(), todayLineHeight()};
}

QDate MonthView::dayAt(int index, int row, int column) const
{
    const QDate first = firstMonth_.addMonths(index);
    return first.addDays(7 * row + column - (first.dayOfWeek() - 1 - look_.firstWeekday + 7) % 7);
}

// Days of other months fill the gaps only where those months are not in view themselves.
bool MonthView::isShown(int index, QDate day) const
{
    return std::clamp(monthsBetween(firstMonth_, day), 0, monthCount() - 1) == index;
}

QRect MonthView::dayPlace(QDate day) const
{
    const int index = std::clamp(monthsBetween(firstMonth_, day), 0, monthCount() - 1);
    const qint64 cell = dayAt(index, 0, 0).daysTo(day);
    return cell < 0 || cell >= 7 * weeks ? QRect() : cellPlace(index, int(cell / 7), int(cell % 7));
}

MonthView::Hit MonthView::hit(QPoint point) const
{
    for (const Hit::Part arrow : {Hit::Back, Hit::Forward})
        if (arrowPlace(arrow).contains(point))
            return {arrow};
    for (int index = 0; index < monthCount(); ++index) {
        const QDate month = firstMonth_.addMonths(index);
        if (titlePlace(index).contains(point))
            return {Hit::Title, month};
        const QRect cells = cellPlace(index, -1, -look_.weekNumbers) | cellPlace(index, weeks - 1, 6);
        if (!cells.contains(point))
            continue;
        const int row = (point.y() - cells.top()) / cellSize().height() - 1;
        const int column = (point.x() - cells.left()) / cellSize().width() - look_.weekNumbers;
        if (row < 0 || column < 0)
            return {row < 0 ? Hit::DayName : Hit::WeekNumber, month};
        const QDate day = dayAt(index, row, column);
        return isShown(index, day) ? Hit{Hit::Day, month, day} : Hit{};
    }
    return {todayPlace().contains(point) ? Hit::TodayLine : Hit::Nothing};
}

// -- painting

void MonthView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.fillRect(rect(), look_.ground);
    painter.setPen(windows::borderColour());
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
    painter.setRenderHint(QPainter::Antialiasing);
    for (int index = 0; index < monthCount(); ++index)
        paintMonth(painter, index);

    painter.setPen(QPen(look_.titleText, 1.8, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    for (const Hit::Part arrow : {Hit::Back, Hit::Forward}) {
        const QRectF place = arrowPlace(arrow);
        const double half = place.height() / 6, tip = (arrow == Hit::Back ? -half : half) / 2;
        const QPointF points[] = {place.center() + QPointF(-tip, -half), place.center() + QPointF(tip, 0),
                                  place.center() + QPointF(-tip, half)};
        painter.drawPolyline(points, 3);
    }
    if (!look_.todayLine)
        return;
    // The ring that marks today, and its date.
    constexpr int ringWidth = 14;
    const QString today = formatDate(text::today(), longDatePicture());
    const QRect place = todayPlace().adjusted(margin + ringWidth, 0, -margin, 0);
    painter.setFont(windows::fitted(font(), today, place.size()));
    painter.setPen(look_.text);
    QRect written;
    painter.drawText(place, Qt::AlignCenter, today, &written);
    painter.setPen(todayPen());
    painter.setBrush(Qt::NoBrush);
    painter.drawRoundedRect(QRectF(written.left() - ringWidth, written.center().y() - 4, 9, 9), 2, 2);
}

void MonthView::paintMonth(QPainter& painter, int index)
{
    const QDate month = firstMonth_.addMonths(index), today = text::today();
    const QColor faint = windows::mixed(look_.text, look_.ground, 0.55);
    const QLocale locale = userLocale();
    QFont bold = font();
    bold.setBold(true);
    const auto write = [&](const QRect& place, const QString& text, const QColor& colour, bool inBold = false) {
        painter.setFont(inBold ? bold : font());
        painter.setPen(colour);
        painter.drawText(place, Qt::AlignCenter, text);
    };
    const auto box = [&](const QRect& place, const QPen& pen, const QBrush& brush) {
        painter.setPen(pen);
        painter.setBrush(brush);
        painter.drawRoundedRect(QRectF(place).adjusted(0.5, 0.5, -0.5, -0.5), 3, 3);
    };

    box(titlePlace(index), look_.title, look_.title);
    write(titlePlace(index), u"%1 %2"_s.arg(locale.standaloneMonthName(month.month())).arg(month.year()),
          look_.titleText, true);
    for (int column = 0; column < 7; ++column)
        write(cellPlace(index, -1, column), locale.dayName(dayAt(index, 0, column).dayOfWeek(), QLocale::ShortFormat),
              windows::readable(look_.title, look_.ground));
    for (int row = 0; row < weeks; ++row) {
        if (look_.weekNumbers && isShown(index, dayAt(index, row, row == 0 ? 6 : 0)))
            write(cellPlace(index, row, -1), QString::number(dayAt(index, row, 3).weekNumber()), faint);
        for (int column = 0; column < 7; ++column) {
            const QDate day = dayAt(index, row, column);
            if (!isShown(index, day))
                continue;
            const QRect place = cellPlace(index, row, column);
            if (day == selected_)
                box(place, look_.title, look_.title);
            if (day == today)
                box(place, todayPen(), Qt::NoBrush);
            const QColor colour = day == selected_               ? look_.titleText
                                  : day.month() == month.month() ? look_.text
                                                                 : faint;
            write(place, QString::number(day.day()), colour, isBold(day));
        }
    }
}

// -- input

void MonthView::pick(QDate day, bool isControlClick)
{
    select(day);
    if (picked)
        picked(selected_, isControlClick);
}

void MonthView::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return event->ignore();
    switch (const Hit at = hit(event->pos()); at.part) {
    case Hit::Back: return showFrom(firstMonth_.addMonths(-step_));
    case Hit::Forward: return showFrom(firstMonth_.addMonths(step_));
    case Hit::Day: return pick(at.day, event->modifiers() & Qt::ControlModifier);
    case Hit::TodayLine: return pick(text::today());
    default: return;
    }
}

void MonthView::wheelEvent(QWheelEvent* event)
{
    wheelTurn_ += event->angleDelta().y(); // touch pads turn by less than a notch
    showFrom(firstMonth_.addMonths(-step_ * (wheelTurn_ / QWheelEvent::DefaultDeltasPerStep)));
    wheelTurn_ %= QWheelEvent::DefaultDeltasPerStep;
}

void MonthView::keyPressEvent(QKeyEvent* event)
{
    switch (event->key()) {
    case Qt::Key_Left: return pick(selected_.addDays(-1));
    case Qt::Key_Right: return pick(selected_.addDays(1));
    case Qt::Key_Up: return pick(selected_.addDays(-7));
    case Qt::Key_Down: return pick(selected_.addDays(7));
    case Qt::Key_PageUp: return pick(selected_.addMonths(-1));
    case Qt::Key_PageDown: return pick(selected_.addMonths(1));
    case Qt::Key_Home: return pick(selected_.addDays(1 - selected_.day()));
    case Qt::Key_End: return pick(selected_.addDays(selected_.daysInMonth() - selected_.day()));
    default: QWidget::keyPressEvent(event);
    }
}

} // namespace dates
