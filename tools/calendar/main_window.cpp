#include "tools/calendar/main_window.h"

#include "platform/dates/user_dates.h"
#include "platform/look/fonts.h"
#include "platform/look/palette.h"
#include "platform/look/style.h"
#include "platform/text/clock.h"
#include "tools/calendar/texts.h"
#include "tools/desk/appearance.h"
#include "tools/desk/days.h"

#include <QApplication>
#include <QClipboard>
#include <QMouseEvent>
#include <QPainter>
#include <QPushButton>
#include <QSystemTrayIcon>

namespace calendar {
namespace {

using desk::Message;

QIcon dayIcon(int day)
{
    QIcon icon;
    for (const int size : {16, 24, 32, 64}) {
        QPixmap picture(size, size);
        picture.fill(windows::accentColour());
        QPainter painter(&picture);
        const int frame = size / 16;
        const QRect sheet = picture.rect().adjusted(frame, 2 * frame, -frame, -frame);
        painter.fillRect(sheet, Qt::white);
        QFont font = QApplication::font();
        font.setBold(true);
        font.setPixelSize(size * 11 / 16);
        painter.setFont(font);
        painter.drawText(sheet, Qt::AlignCenter, QString::number(day));
        painter.end();
        icon.addPixmap(picture);
    }
    return icon;
}

} // namespace

MainWindow::MainWindow(const desk::Folders& folders)
    : ToolWindow({desk::calendarTool, title, u"Calendar - ver. 2.76 (Unicode)"_s, u"app_calendar"_s}, folders),
      store_(settingsFile(folders.data)), hadOlderKeys_(renameOlderKeys(store_)), settings_(store_, folders),
      texts_(CalendarTexts()), holidays_(settings_.Holidir, settings_.HolidayFile), today_(text::today()),
      reference_(today_), menuBar_(this), months_(this)
{
    texts_.load(folders.program, desk::calendarTool, settings_.Language);
    setAutoFillBackground(true);
    makeMenuBar();
    makeCopyFields();
    addKeys();
    months_.picked = [this](QDate day, bool isControlClick) { dayPicked(day, isControlClick); };
    months_.setFocus();
    renewHolidays();
    applyLook();
    applyTray();
    desk::placeOnScreen(*this, settings_.place);
    placeParts();
    timer_.callOnTimeout([this] { tick(); });
}

void MainWindow::start()
{
    if (settings_.StartFullYear)
        toggleFullYear();
    else if (months_.monthCount() >= 2 && (settings_.StartPrevious == 1 || settings_.StartPrevious >= today_.day()))
        months_.showFrom(today_.addMonths(-1));
    bringToFront();
    timer_.start(250);
    if (QString reason; hadOlderKeys_ && !store_.save(&reason))
        reportNotWritten(store_.path(), reason);
}

void MainWindow::tick()
{
    if (!isVisible())
        followTray();
    if (today_ != text::today()) {
        today_ = text::today();
        months_.select(today_);
        renewIcons();
    }
    if (!isAway())
        renewCopyFields();
}

void MainWindow::makeCopyFields()
{
    for (const List list : {SelectedDay, PresentMoment}) {
        auto* field = copyFields_[list] = new QPushButton(this);
        field->setFocusPolicy(Qt::NoFocus);
        field->setFlat(settings_.HandButtons);
        if (settings_.HandButtons)
            field->setCursor(Qt::PointingHandCursor);
        field->setToolTip(
            u"%1 (Alt+%2)"_s.arg(texts_[list == SelectedDay ? say::CopyDate : say::CopyMoment]).arg(list + 1));
        connect(field, &QPushButton::clicked, this, [this, list] { copy(list); });
        field->setContextMenuPolicy(Qt::CustomContextMenu);
        connect(field, &QWidget::customContextMenuRequested, this, [this, field, list](QPoint place) {
            QMenu menu(this);
            fillFormatMenu(menu, list);
            menu.exec(field->mapToGlobal(place));
        });
    }
}

void MainWindow::addKeys()
{
    const std::pair<const char*, desk::Command> keys[] = {{"Esc", [this] { closeBoxPressed(); }},
                                                          {"Space", [this] { goTo(today_); }},
                                                          {"F2", [this] { toggleFullYear(); }},
                                                          {"F3", [this] { toggle(settings_.withButtons); }},
                                                          {"F4", [this] { tellReminder(Message::Front); }},
                                                          {"Alt+1", [this] { copy(SelectedDay); }},
                                                          {"Alt+2", [this] { copy(PresentMoment); }},
                                                          {"Ctrl+PgUp", [this] { stepMonths(-1); }},
                                                          {"Ctrl+PgDown", [this] { stepMonths(1); }}};
    for (const auto& [name, command] : keys)
        desk::addKey(*this, name, command);
}

// -- how it looks

void MainWindow::applyLook()
{
    const desk::TextStyle style = desk::styleOf(settings_.XPstyle ? settings_.CalFont : u"Segoe UI,9"_s);
    const QColor ground = settings_.BGcolorMain < 0 ? QColor(Qt::white) : desk::colourOf(settings_.BGcolorMain);
    const QColor heading = settings_.XPstyle ? desk::colourOf(settings_.BGcolorTitle) : QColor();
    const bool isLight = heading.isValid() && heading.red() + heading.green() + heading.blue() >= 3 * 144;
    months_.setLook({.font = style.font,
                     .text = style.colour,
                     .ground = ground,
                     .title = heading,
                     .titleText = isLight ? Qt::black : Qt::white,
                     .firstWeekday = settings_.FirstDOW,
                     .weekNumbers = settings_.WeekNumbers,
                     .todayLine = !settings_.HideToday});

    QPalette colours = QApplication::palette();
    menuBar_.setPalette(colours);
    colours.setColor(QPalette::Window, ground);
    setPalette(colours);
    colours.setColor(QPalette::ButtonText,
                     windows::readable(style.colour, settings_.HandButtons ? ground : colours.color(QPalette::Button)));
    for (QPushButton* field : copyFields_) {
        field->setPalette(colours);
        field->setVisible(settings_.withButtons);
    }
    desk::setWindowHint(*this, Qt::WindowStaysOnTopHint, settings_.AlwaysOnTop);
    setMinimumSize(sizeForMonths(1, 1));
    if (isFullYear_)
        placeFullYear();
    placeParts();
}

void MainWindow::toggle(bool& setting)
{
    const int stripBefore = copyStripHeight(), heightBefore = height();
    setting = !setting;
    applyLook();
    if (!isFullYear_) // the same months stay in view
        desk::placeOnScreen(*this, {pos(), QSize(width(), heightBefore + copyStripHeight() - stripBefore)});
}

void MainWindow::applyTray()
{
    useTray(settings_.SystemTray, settings_.NewTrayMode);
    if (tray())
        tray()->setContextMenu(&trayMenu_);
    renewIcons();
}

void MainWindow::renewIcons()
{
    if (tray())
        tray()->setIcon(dayIcon(today_.day()));
    setWindowIcon(tray() && settings_.DayInTitle ? tray()->icon() : QApplication::windowIcon());
}

void MainWindow::renewCopyFields()
{
    for (const List list : {SelectedDay, PresentMoment}) {
        QPushButton& field = *copyFields_[list];
        const QString text = formatted(list, settings_.formats[list].current);
        field.setText(QString(text).replace(u'&', u"&&"_s));
        field.setFont(windows::fitted(months_.font(), text, field.size() - QSize(8, 0)));
    }
}

int MainWindow::copyStripHeight() const
{
    return !settings_.withButtons ? 0 : settings_.HandButtons ? months_.monthSize().height() * 10 / 35 : 50;
}

QSize MainWindow::sizeForMonths(int columns, int rows) const
{
    const QSize month = months_.monthSize();
    return {std::max(columns * month.width() + 20, menuBar_.sizeHint().width()),
            rows * month.height() + months_.todayLineHeight() + 15 + copyStripHeight() + menuBar_.sizeHint().height()};
}

void MainWindow::placeParts()
{
    const int top = menuBar_.sizeHint().height(), strip = copyStripHeight();
    menuBar_.setGeometry(0, 0, width(), top);
    months_.setGeometry(0, top, width(), height() - top - strip);
    const int widest = settings_.MaxButtonWidth > 0 ? settings_.MaxButtonWidth : months_.monthSize().width() + 80;
    const int fieldWidth = std::min(width() - 4, widest);
    for (const List list : {SelectedDay, PresentMoment})
        copyFields_[list]->setGeometry((width() - fieldWidth) / 2, height() - strip + int(list) * strip / 2, fieldWidth,
                                       strip / 2);
    renewCopyFields();
}

void MainWindow::toggleFullYear()
{
    isFullYear_ = !isFullYear_;
    months_.setStep(isFullYear_ ? 6 : 1);
    if (isFullYear_) {
        settings_.place = desk::placeOf(*this);
        placeFullYear();
    } else {
        desk::placeOnScreen(*this, settings_.place);
        months_.showFrom(months_.selected());
    }
}

void MainWindow::placeFullYear()
{
    const bool isTooHigh = sizeForMonths(3, 4).height() > desk::roomAt(settings_.place).height() - 34;
    desk::placeOnScreen(*this, {settings_.place.topLeft(),
                                settings_.FullYearRows == 3 || isTooHigh ? sizeForMonths(4, 3) : sizeForMonths(3, 4)});
    placeParts();
    months_.showFrom({months_.selected().year(), 1, 1});
}

// -- days

void MainWindow::goTo(QDate day)
{
    months_.select(day);
    reference_ = day;
    renewCopyFields();
}

void MainWindow::dayPicked(QDate day, bool isControlClick)
{
    renewCopyFields();
    tellReminder(Message::PickedDay, QString::number(desk::dayOf(day)));
    if (isControlClick)
        showDayCount(day);
    else
        reference_ = day;
}

void MainWindow::stepMonths(int direction)
{
    const int months = direction * (isFullYear_ ? 12 : 1);
    months_.showFrom(months_.firstMonth().addMonths(months));
    months_.select(months_.selected().addMonths(months));
    renewCopyFields();
}

QString MainWindow::formatted(List list, size_t format) const
{
    const QString& picture = settings_.formats[list].pictures[format];
    return list == SelectedDay ? dates::formatDate(months_.selected(), picture) : formatMoment(text::now(), picture);
}

void MainWindow::copy(List list)
{
    QGuiApplication::clipboard()->setText(formatted(list, settings_.formats[list].current));
    if (settings_.CloseWhenCopy)
        tray() ? minimize() : end(Ending::ByUser);
}

void MainWindow::mousePressEvent(QMouseEvent* event)
{
    const QDate month = months_.hit(months_.mapFrom(this, event->pos())).month;
    if (month.isValid() && event->button() & (Qt::RightButton | Qt::MiddleButton))
        showHolidays(month.year(), event->button() == Qt::RightButton ? month.month() : 0,
                     event->globalPosition().toPoint());
}

// -- the reminder

void MainWindow::receive(desk::Line& from, Message message, const QString& value)
{
    if (hasEnded_)
        return;
    switch (message) {
    case Message::Front: return bringToFront();
    case Message::Close: return minimize();
    case Message::Link: reminder_ = &from; return tellReminder(Message::Path, QCoreApplication::applicationFilePath());
    case Message::Unlink:
        reminder_.clear();
        if (!std::exchange(hasStartedReminder_, false))
            closeBoxPressed();
        return;
    case Message::ShowDay: return months_.select(desk::dateOf(value.toInt()));
    default: return;
    }
}

void MainWindow::tellReminder(Message message, const QString& value)
{
    if (reminder_)
        reminder_->send(message, value);
}

// -- coming and going

void MainWindow::changeEvent(QEvent* event)
{
    ToolWindow::changeEvent(event);
    if (event->type() != QEvent::WindowStateChange)
        return;
    // Later, when the window manager has finished with it.
    if (isMaximized())
        QTimer::singleShot(0, this, [this] {
            if (!isMaximized())
                return;
            const QRect normal = normalGeometry();
            showNormal();
            setGeometry(normal);
            toggleFullYear();
        });
    else if (isMinimized())
        QTimer::singleShot(0, this, [this] { wentAway(); });
}

void MainWindow::minimize()
{
    if (tray())
        wentAway();
    else
        showMinimized();
}

void MainWindow::wentAway()
{
    tellReminder(Message::Closed);
    if (!tray())
        return;
    hide();
    goTo(today_);
}

void MainWindow::trayClicked()
{
    if (isAway())
        bringToFront();
    else
        minimize();
}

void MainWindow::closeBoxPressed()
{
    followTray();
    if (tray() && settings_.NewTrayMode)
        minimize();
    else
        end(Ending::ByUser);
}

void MainWindow::saveAll()
{
    if (hasEnded_)
        return; // a later copy may have saved since
    if (!isFullYear_)
        settings_.place = desk::placeOf(*this);
    store_.reload();
    settings_.writeTo(store_);
    if (QString reason; !store_.save(&reason))
        reportNotWritten(store_.path(), reason);
}

void MainWindow::end(Ending ending)
{
    tellReminder(Message::Closed);
    timer_.stop();
    saveAll();
    hasEnded_ = true;
    if (reminder_)
        reminder_->deleteLater();
    useTray(false);
    hide();
    ended(ending);
}

} // namespace calendar
