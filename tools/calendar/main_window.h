// The calendar's window. main_window.cpp has its layout and its life, main_window_menus.cpp its menus.
#pragma once

#include "platform/dates/month_view.h"
#include "tools/calendar/holiday_files.h"
#include "tools/calendar/settings.h"
#include "tools/desk/language_table.h"
#include "tools/desk/link.h"
#include "tools/desk/tool_window.h"

#include <QMenu>
#include <QMenuBar>
#include <QTimer>

class QPushButton;

namespace calendar {

class MainWindow : public desk::ToolWindow {
public:
    explicit MainWindow(const desk::Folders& folders);

    void start();
    void tick(); // four times a second: looks at the clock
    void receive(desk::Line& from, desk::Message message, const QString& value);

    dates::MonthView& months() { return months_; }

private:
    enum List : size_t { SelectedDay, PresentMoment };

    void end(Ending ending) override;
    void saveAll() override;
    void closeBoxPressed() override;
    void trayClicked() override;
    void changeEvent(QEvent* event) override;
    void resizeEvent(QResizeEvent*) override { placeParts(); }
    void mousePressEvent(QMouseEvent* event) override;

    void makeCopyFields();
    void addKeys();
    void applyLook();
    void applyTray() override;
    void renewIcons();
    void renewCopyFields();
    int copyStripHeight() const;
    void placeParts();
    QSize sizeForMonths(int columns, int rows) const;
    void toggleFullYear();
    void placeFullYear();
    void toggle(bool& setting);

    void goTo(QDate day); // selects it and counts from it
    void dayPicked(QDate day, bool isControlClick);
    void stepMonths(int direction);
    QString formatted(List list, size_t format) const;
    void copy(List list);
    void minimize();
    void wentAway();
    void tellReminder(desk::Message message, const QString& value = {});

    void makeMenuBar();
    void fillViewMenu(QMenu& menu);
    void fillOptionsMenu(QMenu& menu);
    void fillHolidayMenu(QMenu& menu);
    void fillFormatMenu(QMenu& menu, List list);
    void fillTrayMenu(QMenu& menu);
    void showDayCount(QDate day);
    void showHolidays(int year, int month, QPoint place);
    void renewHolidays();
    void launchExternal();

    desk::IniStore store_;
    bool hadOlderKeys_;
    Settings settings_;
    desk::LanguageTable texts_;
    HolidayFiles holidays_;
    QDate today_;
    QDate reference_; // days are counted from it
    bool isFullYear_ = false;
    bool hasEnded_ = false;
    QPointer<desk::Line> reminder_;
    bool hasStartedReminder_ = false;
    QTimer timer_;

    QMenuBar menuBar_;
    QMenu trayMenu_;
    dates::MonthView months_;
    std::array<QPushButton*, 2> copyFields_ = {};
};

} // namespace calendar
