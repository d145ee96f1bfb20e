// Starts other programs, always with a list of arguments and never through a shell.
#pragma once

#include <QStringList>

#include <chrono>
#include <functional>
#include <vector>

namespace programs {

struct Outcome {
    bool started = false;
    int exitCode = 0;    // of a program that was waited for; -1 = it crashed
    QString reason = {}; // why it did not start, to be shown

    explicit operator bool() const { return started; }
};

// True for a program that this computer can start: by its path ("...\NOTEEDIT.EXE"; without a folder it lies in the
// program folder), or by its bare name when the system knows it.
bool isPresent(const QString& program);

// Of the other program: the user is told to close it. One without a window is ended when he closes the one that waits,
// so it must be able to stop anywhere.
enum class Window { Own, None };

// Both start in the working folder, by default the program folder. start() returns at once; startAndWait() when the
// other program has ended: meanwhile the windows of this one take no input but keep painting.
Outcome start(const QString& program, const QStringList& arguments = {}, const QString& folder = {});
Outcome startAndWait(const QString& program, const QStringList& arguments = {}, const QString& folder = {},
                     Window window = Window::Own);

// Opens a file, a web address or a mail address with the desktop's default program, and does not wait for that. It
// waits only, at most for `patience`, for the desktop to answer that it has none.
Outcome DC_SPAWNURL(const QString& target, std::chrono::milliseconds patience = std::chrono::seconds(4));

struct Start {
    QString program = {}; // as the caller named it; empty = opened by the desktop
    QStringList arguments = {};
    bool waited = false;
    QString folder = {}; // as the caller named it
};

// For tests: while one is there nothing is really started, and it keeps what would have been.
class StartRecorder {
public:
    StartRecorder();
    ~StartRecorder();
    StartRecorder(const StartRecorder&) = delete;
    StartRecorder& operator=(const StartRecorder&) = delete;

    std::vector<Start> starts;
    QStringList missing;                         // file names of programs that are not there; all others are
    std::function<Outcome(const Start&)> answer; // acts as the started program; without it all goes well

private:
    StartRecorder* outer_;
};

} // namespace programs
