// The calendar beside the list: the program Calendar when the settings name it or it runs anyway, else the built-in
// one.
#pragma once

#include "tools/desk/link.h"
#include "tools/desk/tool_window.h"
#include "tools/reminder/calendar_window.h"
#include "tools/reminder/entry.h"

#include <QTimer>

namespace reminder {

class CalendarLink {
public:
    CalendarLink(Settings& settings, const desk::LanguageTable& texts, const desk::Folders& folders,
                 desk::ToolWindow& owner);

    bool isOpen() const;
    void open(); // or brings it to the front
    void close();
    void closeAtExit();

    void showDay(Day day); // also when it opens later
    std::function<void(Day)> picked;

    CalendarWindow& builtIn() { return builtIn_; }

private:
    bool openProgram();
    void openBuiltIn();
    void received(desk::Message message, const QString& value);

    Settings& settings_;
    desk::Folders folders_;
    desk::ToolWindow& owner_;
    CalendarWindow builtIn_;
    QPointer<desk::Line> line_;
    QTimer waiting_; // for the program that was started
    int triesLeft_ = 0;
    bool isProgramOpen_ = false;
    bool hasProgramFailed_ = false;
    Day day_ = 0;
};

} // namespace reminder
