// Runs test_program.cpp, since a process has only one application.
#include "platform/text/literals.h"

#include <QProcess>

#include <gtest/gtest.h>

TEST(Application, AnOrdinaryProgramEndsWhenItShould)
{
    const struct {
        QString story;
        const char* output;
        int exitCode;
    } cases[] = {
        {u"box"_s, "box;closed;", 0},   {u"slot throws"_s, "box;closed;", 0},
        {u"start throws"_s, "box;", 1}, {u"box at the end"_s, "closed;box;", 0},
#ifdef Q_OS_UNIX
        {u"signal"_s, "closed;", 0},    {u"signal refused"_s, "refused;goes on;closed;", 0},
#endif
    };
    for (const auto& [story, output, exitCode] : cases) {
        SCOPED_TRACE(story.toStdString());
        QProcess program;
        program.setProcessEnvironment([] {
            QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
            environment.insert(u"QT_QPA_PLATFORM"_s, u"offscreen"_s);
            return environment;
        }());
        program.start(QString::fromUtf8(PROGRAM_FILE), {story});
        ASSERT_TRUE(program.waitForFinished(60'000));
        EXPECT_EQ(program.readAllStandardOutput().toStdString(), output);
        EXPECT_EQ(program.exitStatus(), QProcess::NormalExit);
        EXPECT_EQ(program.exitCode(), exitCode);
    }
}
