#include "tools/reminder/calendar_window.h"

#include "tools/desk/appearance.h"
#include "tools/desk/tool_window.h"
#include "tools/reminder/texts.h"

#include <QContextMenuEvent>
#include <QMenu>
#include <QVBoxLayout>

namespace reminder {

CalendarWindow::CalendarWindow(Settings& settings, const desk::LanguageTable& texts, QWidget& owner)
    : QWidget(&owner, Qt::Dialog), settings_(settings), texts_(texts), months_(this)
{
    setWindowTitle(u" "_s);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->addWidget(&months_);
    desk::addKey(*this, "Esc", [this] { close(); });
    desk::addKey(*this, "F4", [&owner] { owner.activateWindow(); });
}

void CalendarWindow::open()
{
    applySettings();
    QRect place = settings_.builtInCalendar.place;
    if (place.x() + place.y() == 0) {
        place.setSize(months_.sizeHint());
        place.moveTopRight(parentWidget()->frameGeometry().topRight() + QPoint(0, 30));
    }
    desk::placeOnScreen(*this, place);
    show();
}

void CalendarWindow::applySettings()
{
    const desk::TextStyle style = desk::styleOf(settings_.builtInCalendar.Font);
    dates::MonthView::Look look{.font = style.font,
                                .text = style.colour,
                                .ground = desk::colourOf(settings_.BGcolor),
                                .firstWeekday = settings_.builtInCalendar.firstDOW,
                                .weekNumbers = settings_.builtInCalendar.WeekNumbers};
    if (const QColor ground = look.ground; ground.isValid()) {
        const bool isDark = ground.red() + ground.green() + ground.blue() < 382;
        const auto channel = [isDark](int value) { return isDark ? (value % 128 * 2) | (value & 128) : value / 2; };
        look.title = QColor(channel(ground.red()), channel(ground.green()), channel(ground.blue()));
        look.titleText = isDark ? Qt::black : Qt::white;
    }
    months_.setLook(look);
    months_.setMinimumSize(months_.sizeHint());
}

void CalendarWindow::rememberPlace()
{
    if (isVisible() && !isMinimized())
        settings_.builtInCalendar.place = desk::placeOf(*this);
}

void CalendarWindow::contextMenuEvent(QContextMenuEvent* event)
{
    auto& own = settings_.builtInCalendar;
    QMenu menu(this);
    desk::addItem(menu, texts_[say::Font],
                  [&] { own.Font = desk::chooseFont(this, texts_[say::Font], own.Font).value_or(own.Font); });
    desk::addSwitch(menu, texts_[say::WeekNumbers] + u'?', own.WeekNumbers, [&] { own.WeekNumbers ^= true; });
    menu.exec(event->globalPos());
    applySettings();
}

void CalendarWindow::closeEvent(QCloseEvent*)
{
    rememberPlace();
}

} // namespace reminder
