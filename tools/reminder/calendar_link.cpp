#include "tools/reminder/calendar_link.h"

#include "platform/files/paths.h"
#include "platform/programs/starter.h"

#include <QFileInfo>

namespace reminder {

using desk::Message;

CalendarLink::CalendarLink(Settings& settings, const desk::LanguageTable& texts, const desk::Folders& folders,
                           desk::ToolWindow& owner)
    : settings_(settings), folders_(folders), owner_(owner), builtIn_(settings, texts, owner)
{
    builtIn_.months().picked = [this](QDate day, bool) { picked(day_ = desk::dayOf(day)); };
    waiting_.setInterval(300);
    waiting_.callOnTimeout([this] {
        if (openProgram() || --triesLeft_ == 0)
            waiting_.stop();
    });
}

bool CalendarLink::isOpen() const
{
    return builtIn_.isVisible() || (line_ && isProgramOpen_);
}

void CalendarLink::open()
{
    if (hasProgramFailed_ || builtIn_.isVisible())
        return openBuiltIn();
    if (waiting_.isActive() || openProgram())
        return;
    if (settings_.CalendarPath.isEmpty())
        return openBuiltIn();
    hasProgramFailed_ = !programs::start(settings_.CalendarPath, {}, folders_.data);
    if (hasProgramFailed_)
        return openBuiltIn();
    triesLeft_ = 100;
    waiting_.start();
}

bool CalendarLink::openProgram()
{
    if (!line_)
        line_ = desk::Line::to(desk::calendarTool, &waiting_);
    if (!line_)
        return false;
    line_->received = [this](Message message, const QString& value) { received(message, value); };
    line_->send(Message::Link);
    line_->send(Message::Front);
    isProgramOpen_ = true;
    showDay(day_);
    return true;
}

void CalendarLink::openBuiltIn()
{
    if (!builtIn_.isVisible())
        builtIn_.open();
    builtIn_.activateWindow();
    showDay(day_);
}

void CalendarLink::close()
{
    builtIn_.close();
    if (std::exchange(isProgramOpen_, false) && line_)
        line_->send(Message::Close);
}

void CalendarLink::closeAtExit()
{
    builtIn_.close();
    waiting_.stop();
    if (line_)
        line_->send(Message::Unlink);
}

void CalendarLink::showDay(Day day)
{
    day_ = day;
    if (day == 0)
        return;
    builtIn_.months().select(desk::dateOf(day));
    if (line_ && isProgramOpen_)
        line_->send(Message::ShowDay, QString::number(day));
}

void CalendarLink::received(Message message, const QString& value)
{
    switch (message) {
    case Message::Path: // it will be started later, so only the calendar beside this program counts
        if (const QFileInfo own(files::native(folders_.program + u"/Calendar.exe"_s));
            settings_.CalendarPath.isEmpty() && own.exists() && own == QFileInfo(value))
            settings_.CalendarPath = own.filePath();
        break;
    case Message::PickedDay:
        day_ = std::max(0, value.toInt());
        if (!owner_.isAway())
            picked(day_);
        break;
    case Message::Closed: isProgramOpen_ = false; break;
    case Message::Front: owner_.bringToFront(); break;
    default: break;
    }
}

} // namespace reminder
