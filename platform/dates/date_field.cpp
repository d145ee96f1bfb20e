#include "platform/dates/date_field.h"

#include "platform/dates/month_view.h"
#include "platform/dates/user_dates.h"
#include "platform/look/pictures.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"

#include <QAction>
#include <QKeyEvent>
#include <QScreen>

#include <algorithm>

namespace dates {
namespace {

// Closes after a click on a day or beside it, and on Enter or Esc.
class DroppedMonth : public MonthView {
public:
    explicit DroppedMonth(QWidget* field) : MonthView(field)
    {
        setWindowFlags(Qt::Popup);
        setAttribute(Qt::WA_DeleteOnClose);
        setAttribute(Qt::WA_NoMouseReplay); // else a click on the field's button would open it again
    }

private:
    void mousePressEvent(QMouseEvent* event) override
    {
        MonthView::mousePressEvent(event);
        const Hit::Part part = hit(event->pos()).part;
        if (part == Hit::Day || part == Hit::TodayLine || !rect().contains(event->pos()))
            close();
    }

    void keyPressEvent(QKeyEvent* event) override
    {
        if (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter)
            return MonthView::keyPressEvent(event);
        picked(selected(), false);
        close();
    }
};

QString inLongForm(QDate date)
{
    return formatDate(date, longDatePicture());
}

} // namespace

DateField::DateField(QDate date, Shown shown) : picture_(withWholeYear(shortDatePicture())), shown_(shown)
{
    setPlaceholderText(picture_.toLower());
    if (shown == Shown::Long)
        setMinimumWidth(fontMetrics().horizontalAdvance(inLongForm({2000, 9, 27})) + 44);
    setDate(date);
    connect(addAction(windows::picture(u"calendar"_s).icon(), TrailingPosition), &QAction::triggered, this,
            &DateField::dropDown);
    // Shows how the typed text was understood.
    connect(this, &QLineEdit::editingFinished, this, [this] { setDate(this->date()); });
}

QDate DateField::date() const
{
    return text() == inLongForm(lastSet_) ? lastSet_ : typedDate(text(), picture_, text::today());
}

void DateField::setDate(QDate date)
{
    if (!date.isValid())
        return;
    lastSet_ = date;
    // The short form has the digits that typedDate() knows, whatever the language.
    const QString written = shown_ == Shown::Long && !hasFocus() ? inLongForm(date) : date.toString(picture_);
    if (written != text())
        setText(written);
}

void DateField::dropDown()
{
    auto* month = new DroppedMonth(this);
    if (date().isValid())
        month->select(date());
    month->picked = [this](QDate day, bool) { setDate(day); };
    const QRect room = screen()->availableGeometry();
    QRect place(mapToGlobal(rect().bottomLeft()), month->sizeHint());
    place.moveRight(std::min(place.right(), room.right()));
    place.moveBottom(std::min(place.bottom(), room.bottom()));
    place.moveLeft(std::max(place.left(), room.left()));
    month->setGeometry(place);
    month->show();
}

void DateField::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (key == Qt::Key_F4 || (key == Qt::Key_Down && event->modifiers() & Qt::AltModifier))
        dropDown();
    else if (key == Qt::Key_Up || key == Qt::Key_Down)
        setDate(date().addDays(key == Qt::Key_Up ? 1 : -1));
    else
        QLineEdit::keyPressEvent(event);
}

void DateField::focusInEvent(QFocusEvent* event)
{
    const bool isSelected = hasSelectedText(); // by the dialog that opens with this field
    setDate(date());
    if (isSelected)
        selectAll();
    QLineEdit::focusInEvent(event);
}

void DateField::focusOutEvent(QFocusEvent* event)
{
    QLineEdit::focusOutEvent(event);
    setDate(date());
}

} // namespace dates
