#include "platform/programs/starter.h"

#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QEvent>
#include <QFile>
#include <QThread>
#include <QTimer>

#include <gtest/gtest.h>

using namespace programs;

#ifndef Q_OS_WIN
class Starter : public testing::Test {
protected:
    Starter()
    {
        program("NOTEEDIT", "#!/bin/sh\nprintf '%s|' \"$@\" > arguments.tmp\nmv arguments.tmp arguments\nexit 3\n");
    }

    void program(const QString& name, const QByteArray& content)
    {
        folder.write(name, content);
        QFile::setPermissions(folder / name, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    }

    ProgramFolder folder;
    ScriptedBoxes boxes;
};

TEST_F(Starter, arguments_arrive_as_they_are)
{
    const QStringList arguments = {"a b", "", "$(touch made); \"x\"", "Čačak"};
    const Outcome outcome = startAndWait(folder.path() + "\\noteedit.exe ", arguments);
    EXPECT_TRUE(outcome) << qPrintable(outcome.reason);
    EXPECT_EQ(outcome.exitCode, 3);
    EXPECT_EQ(folder.read("arguments"), "a b||$(touch made); \"x\"|Čačak|");
    EXPECT_FALSE(folder.has("made"));

    ASSERT_TRUE(QFile::remove(folder / "arguments"));
    EXPECT_TRUE(start("NOTEEDIT.EXE", {"x"}));
    QElapsedTimer time;
    time.start();
    while (!folder.has("arguments") && time.elapsed() < 20000)
        QThread::msleep(5);
    EXPECT_EQ(folder.read("arguments"), "x|");
}

TEST_F(Starter, what_this_computer_cannot_start_is_not_present)
{
    program("WINDOWS.EXE", "MZ and so on");
    folder.write("TEXT.EXE", "no program");
    for (const char* name : {"WINDOWS.EXE", "TEXT.EXE", "NONE.EXE", "", "\\EXTRA\\NOTEEDIT.EXE"}) {
        EXPECT_FALSE(isPresent(name)) << name;
        EXPECT_FALSE(start(name)) << name;
        EXPECT_FALSE(startAndWait(name).reason.isEmpty()) << name;
    }
    EXPECT_TRUE(isPresent("NoteEdit.exe"));
    EXPECT_TRUE(isPresent("sh"));
}

TEST_F(Starter, a_wait_is_shown_and_one_that_is_broken_off_is_a_failure)
{
    program("VIEWER", "#!/bin/sh\nwhile [ -f VIEWER ]; do sleep 0.02; done\n");
    QTimer::singleShot(0, [&] {
        EXPECT_EQ(boxes.openWaitWindows(), 1);
        QCoreApplication::exit();
    });
    EXPECT_FALSE(startAndWait("VIEWER.EXE"));
    QTimer::singleShot(0, &QCoreApplication::quit);
    QCoreApplication::exec(); // after exit() no other loop would run
}

TEST_F(Starter, while_waiting_input_is_dropped_and_all_else_goes_on)
{
    struct Window : QObject {
        int keys = 0;
        int paints = 0;
        bool event(QEvent* event) override
        {
            keys += event->type() == QEvent::KeyPress;
            paints += event->type() == QEvent::UpdateRequest;
            return true;
        }
    } window;
    program("VIEWER", "#!/bin/sh\nwhile [ ! -f closed ]; do sleep 0.02; done\n");
    QTimer::singleShot(0, [&] {
        QCoreApplication::postEvent(&window, new QEvent(QEvent::KeyPress));
        QCoreApplication::postEvent(&window, new QEvent(QEvent::UpdateRequest));
    });
    QTimer::singleShot(100, [&] { folder.write("closed", ""); });
    EXPECT_TRUE(startAndWait("VIEWER.EXE"));
    QCoreApplication::processEvents();
    EXPECT_EQ(window.keys, 0);
    EXPECT_EQ(window.paints, 1);

    QCoreApplication::postEvent(&window, new QEvent(QEvent::KeyPress));
    QCoreApplication::processEvents();
    EXPECT_EQ(window.keys, 1);
}

TEST_F(Starter, the_desktop_gets_files_and_addresses_only)
{
    program("bin/xdg-open", "#!/bin/sh\nprintf '%s|' \"$@\" > opened.tmp\nmv opened.tmp opened\n");
    const QByteArray path = qgetenv("PATH");
    qputenv("PATH", (folder / "bin").toUtf8() + ':' + path);
    folder.write("TXT/My List.html", "");
    const QString file = folder / "TXT/My List.html";
    struct {
        QString target, opened;
    } cases[] = {
        {" " + folder.path() + "\\txt\\MY LIST.HTML ", file},
        {"http://example.org/?a=1&b=2", "http://example.org/?a=1&b=2"},
        {"www.example.org", "http://www.example.org"},
    };
    for (const auto& c : cases) {
        QFile::remove(folder / "opened");
        EXPECT_TRUE(DC_SPAWNURL(c.target, std::chrono::minutes(1)));
        EXPECT_EQ(QString::fromUtf8(folder.read("opened")), c.opened + '|');
    }
    for (const char* target : {"", "--help", "none.html", "javascript:alert(1)"})
        EXPECT_FALSE(DC_SPAWNURL(target)) << target;

    program("bin/xdg-open", "#!/bin/sh\nexit 3\n"); // the desktop has no program for it
    EXPECT_FALSE(DC_SPAWNURL(file, std::chrono::minutes(1)));
    qputenv("PATH", path);
}
#endif

TEST(StartRecorder, keeps_what_would_have_been_started)
{
    StartRecorder recorder;
    recorder.missing = QStringList("REMINDER.EXE");
    EXPECT_FALSE(isPresent("\\EXTRA\\TOOLBAR\\Reminder.exe"));
    EXPECT_FALSE(start("\\EXTRA\\TOOLBAR\\REMINDER.EXE"));
    EXPECT_TRUE(isPresent("NOTEEDIT.EXE"));
    recorder.answer = [](const Start&) { return Outcome{.started = true, .exitCode = 7}; };
    EXPECT_EQ(startAndWait("NOTEEDIT.EXE", {"a.rtf"}).exitCode, 7);
    EXPECT_TRUE(DC_SPAWNURL(" list.html "));

    ASSERT_EQ(recorder.starts.size(), 2u);
    EXPECT_EQ(recorder.starts[0].program, "NOTEEDIT.EXE");
    EXPECT_TRUE(recorder.starts[0].waited);
    EXPECT_EQ(recorder.starts[1].arguments, QStringList("list.html"));
}

#ifdef Q_OS_UNIX
TEST_F(Starter, starts_in_the_working_folder_or_not_at_all)
{
    folder.write(u"FTP/IN/other"_s, "");
    ASSERT_TRUE(programs::startAndWait(u"touch"_s, {u"mark"_s}, u"ftp\\in"_s));
    EXPECT_TRUE(folder.has(u"FTP/IN/mark"_s));
    EXPECT_FALSE(programs::startAndWait(u"touch"_s, {u"mark"_s}, u"MISSING"_s));
    EXPECT_FALSE(programs::start(u"touch"_s, {u"mark"_s}, u"MISSING"_s));
}
#endif
