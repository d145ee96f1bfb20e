// The reminder's window. main_window.cpp has its life from start to end, main_window_controls.cpp its buttons, keys
// and menus.
#pragma once

#include "tools/desk/tool_window.h"
#include "tools/reminder/calendar_link.h"
#include "tools/reminder/list_file.h"
#include "tools/reminder/list_view.h"

#include <QDateTime>

class QLabel;
class QLayout;
class QLineEdit;

namespace reminder {

class MainWindow : public desk::ToolWindow {
public:
    MainWindow(const desk::Folders& folders, const CommandLine& commandLine);

    [[nodiscard]] bool start(); // false = a check that found no alerts: the program ends
    void restore();             // the user calls it back
    void tick();                // every second: looks at the clock

    const ListView& list() const { return list_; }

private:
    void end(Ending ending) override;
    void saveAll() override;
    void closeBoxPressed() override;
    void trayClicked() override;
    void applyTray() override;
    void changeEvent(QEvent* event) override;
    void moveEvent(QMoveEvent*) override { rememberPlace(); }
    void resizeEvent(QResizeEvent*) override { rememberPlace(); }
    bool eventFilter(QObject* object, QEvent* event) override;

    bool startDay(); // true = there are alerts
    void fill(int selectedRow = -1);
    void showView(View view);
    void showUsualView();
    void sortBy(Order::By by);
    void rememberPlace();

    void newReminder();
    void editSelected();
    void editReminder(const ReminderEntry& entry);
    void deleteSelected();
    void check(const Occurrence& row, bool isChecked);
    void saveList();

    QLayout* makeToolStrip();
    QLayout* makeStatusBar();
    void addKeys();
    void connectList();
    void showSelection();
    void selectDay(Day day);
    void launchSelected();
    void toggleFind();
    void findNext();
    void escape();
    void showListMenu(bool isByMouse);
    void showOptionsMenu();
    void chooseSound();
    void toggleAutostart();

    const CommandLine commandLine_;
    desk::IniStore store_;
    Day today_;
    Settings settings_;
    desk::LanguageTable texts_;
    ListFile file_;
    View view_ = View::Full;
    Order order_;
    QDateTime lastTick_;
    QTimer timer_;
    bool isSaving_ = false;
    bool isFollowingCalendar_ = false;

    ListView list_;
    CalendarLink calendar_;
    QLabel* todayText_ = nullptr;
    QLabel* repeatMark_ = nullptr;
    QLabel* launchText_ = nullptr;
    QWidget* optionsButton_ = nullptr;
    QLineEdit* findField_ = nullptr; // in a window of its own, made at its first use
};

} // namespace reminder
