#include "tools/reminder/date_field.h"

#include "platform/look/pictures.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "tools/desk/days.h"
#include "tools/desk/month_view.h"
#include "tools/desk/tool_window.h"

#include <QAction>
#include <QKeyEvent>

namespace reminder {
namespace {

// Closes after a click on a day or beside it, and on Enter or Esc.
class DroppedMonth : public desk::MonthView {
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

} // namespace

DateField::DateField(QDate date) : picture_(desk::withWholeYear(desk::shortDatePicture()))
{
    setDate(date);
    connect(addAction(windows::picture(u"calendar"_s).icon(), TrailingPosition), &QAction::triggered, this,
            &DateField::dropDown);
    // Shows how the typed text was understood.
    connect(this, &QLineEdit::editingFinished, this, [this] { setDate(this->date()); });
}

QDate DateField::date() const
{
    return desk::typedDate(text(), picture_, text::today());
}

void DateField::setDate(QDate date)
{
    if (date.isValid())
        setText(date.toString(picture_)); // in the digits that typedDate() knows, whatever the language
}

void DateField::dropDown()
{
    auto* month = new DroppedMonth(this);
    if (date().isValid())
        month->select(date());
    month->picked = [this](QDate day, bool) { setDate(day); };
    desk::placeOnScreen(*month, {mapToGlobal(rect().bottomLeft()), month->sizeHint()});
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

} // namespace reminder
