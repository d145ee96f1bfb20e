// A desktop for one test: an X server on a free display with a window manager, on which real programs run and are
// worked with real keys and clicks. Linux only; link `desktop_rig`.
//
//   Desktop desktop;
//   QProcess& program = desktop.start(VODEVAD_FILE);
//   ASSERT_TRUE(desktop.press("S O L V A R", "F3"));
//   ASSERT_TRUE(desktop.press("Memorant", "ctrl+f"));
//   desktop.type("plomba");
//   EXPECT_TRUE(waitUntil([&] { return folder.has("Reminder.lst"); }));
//   EXPECT_TRUE(endsWell(program));
//
// A title is any part of a window's title. Programs that the started ones start end with the X server.
#pragma once

#include "testing/screen.h"
#include "testing/temporary_folder.h"

#include <QImage>
#include <QProcess>
#include <QRect>

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include <gtest/gtest.h>

// False when the condition has not come true after a time that is long enough on a busy computer.
[[nodiscard]] bool waitUntil(const std::function<bool()>& condition);

// For a long series of steps: one that fails also ends the test, by an exception.
void must(const testing::AssertionResult& step);

// Waits for the end of a program; a crash and an exit code other than 0 are failures.
testing::AssertionResult endsWell(QProcess& program);

// Installs the suite as ./run does. The test program must depend on the target `suite`. Where the variable
// WINDOWS_BUILD names a build for Windows, it is that one, and its programs are worked under wine.
testing::AssertionResult installSuite(const QString& folder);
QString pathToType(const QString& path); // into a window of the installed programs

class Desktop {
public:
    explicit Desktop(QSize size = {1280, 1024}); // throws when the server or the window manager does not come
    ~Desktop();
    Desktop(const Desktop&) = delete;
    Desktop& operator=(const Desktop&) = delete;

    // Programs get the environment of the test, with a home folder of their own and without a language.
    const TemporaryFolder& home() const { return home_; }
    void setVariable(const QString& name, const QString& value);

    // `prepare` may change the process before it starts. What still runs at the end of the test is killed.
    QProcess& start(const QString& program, const QStringList& arguments = {}, const QString& workingFolder = {},
                    const std::function<void(QProcess&)>& prepare = {});
    QString run(const QString& program, const QStringList& arguments); // to its end; gives what it printed

    QProcess& startTray(); // along the upper edge of the screen
    void clickTrayIcon(int button = 1);

    QStringList windows(const QString& title); // the numbers of those that can be seen
    QString focusTitle();
    QRect place(const QString& title); // of the window's inside on the screen
    testing::AssertionResult waitForWindow(const QString& title);
    testing::AssertionResult waitForNoWindow(const QString& title);
    testing::AssertionResult waitForFocus(const QString& title);

    testing::AssertionResult activate(const QString& title);
    void minimize(const QString& title, const QString& next = {}); // which then gets the keyboard
    void keys(const QString& names); // as xdotool names them, parted by blanks: "alt+1 Return F3"
    testing::AssertionResult press(const QString& title, const QString& names); // once that window has the focus
    // Gives the keys to this window once it has the focus, and waits until they have closed it. So it tells apart
    // boxes of one title that follow each other.
    testing::AssertionResult answer(const QString& title, const QString& names);
    void type(const QString& text);
    // Types into this window once it has the focus, with Enter between the fields. The last one is left open.
    testing::AssertionResult fill(const QString& title, const QStringList& fields);
    void click(const QString& title, QPoint inside, int button = 1); // 1 left, 2 middle, 3 right
    void click(QPoint onScreen, int button = 1);

    QString clipboard();
    QImage picture() const;                // the whole screen
    void savePicture(const QString& name); // into build/screens/

private:
    // With Windows, which works under wine.
    struct WindowsComputer {
        std::unique_ptr<WindowsScreen> screen;
        QString inX; // the window there that it is
    };
    void turnTo(const QString& c);
    QProcess& startHere(const QString& program, const QStringList& arguments, const QString& workingFolder = {},
                        const std::function<void(QProcess&)>& prepare = {});
    QString xdotool(const QStringList& arguments);
    testing::AssertionResult waitFor(const QString& what, const std::function<bool()>& condition);

    QSize size_;
    TemporaryFolder home_;
    QProcessEnvironment environment_;
    XScreen x_;
    std::map<QString, WindowsComputer> computers_; // by the folder that is their drive C:
    Screen* screen_ = &x_;
    std::vector<std::unique_ptr<QProcess>> processes_; // the server first
};
