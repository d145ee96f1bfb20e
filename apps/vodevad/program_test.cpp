#include "apps/vodevad/program.h"

#include "platform/files/temporary.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/layouts.h"
#include "shared/session/firms.h"
#include "shared/session/session_row.h"
#include "testing/desktop.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

#include <QCoreApplication>

#include <gtest/gtest.h>

namespace {

class Program : public testing::Test {
protected:
    Program() { folder.write(u"ADSNO"_s, ""); }

    main_window::Ended noWindow(session::Session&)
    {
        ADD_FAILURE() << "no screen may open";
        return {};
    }

    ProgramFolder folder;
    ScriptedBoxes boxes;
    programs::StartRecorder started;
};

TEST_F(Program, RestartHandsTheParametersOnAndRebuildStaysInTheProcess)
{
    boxes.expect(u"formira se nova baza"_s);
    int builds = 0;
    runProgram({u"N"_s}, [&](session::Session& session) {
        EXPECT_EQ(session.start.PAR_IZMENA, u"N"_s);
        return ++builds == 1 ? main_window::Ended{.rebuild = true} : main_window::Ended{.restart = true};
    });
    EXPECT_EQ(builds, 2);
    ASSERT_EQ(started.starts.size(), 1u);
    EXPECT_EQ(started.starts[0].program, QCoreApplication::applicationFilePath());
    EXPECT_EQ(started.starts[0].arguments, QStringList({u"N"_s, u"  "_s}));
    EXPECT_TRUE(folder.read(u"KALDERIX.INI"_s).contains("TOOLBAR_REGISTRI"));
}

TEST_F(Program, WithoutARightPasswordNoScreenOpens)
{
    boxes.expect(u"formira se nova baza"_s);
    runProgram({}, [](session::Session&) { return main_window::Ended{}; });

    users::Store store(u"USERS.CFG"_s, {.operations = 1, .memory = 8192, .pause = 0});
    ASSERT_TRUE(store.setUser({.number = 3, .name = u"Ana"_s, .status = users::administrator}, u"tajna"_s));
    boxes.cancelPrompt({});
    runProgram({}, [this](session::Session& session) { return noWindow(session); });

    boxes.expectPrompt({}, {u"Ana"_s, u"tajna"_s});
    int number = 0;
    runProgram({}, [&](session::Session& session) {
        number = session.user.number;
        return main_window::Ended{};
    });
    EXPECT_EQ(number, 3);
}

TEST_F(Program, ALaterYearIsOfferedBeforeTheFirstWindow)
{
    boxes.expect(u"formira se nova baza"_s);
    session::DataFolder present;
    runProgram({}, [&](session::Session& session) {
        present = session.data;
        return main_window::Ended{};
    });
    appendGiven(present.folder, database::APS, {{database::ROBS_, u"0001"}});
    const session::Created next = session::newYear(present, present.year.toInt() + 1);
    ASSERT_TRUE(next.result);
    boxes.expect(next.data.year + u" has begun already"_s, 1);
    runProgram({}, [&](session::Session& session) {
        EXPECT_EQ(session.data.folder, next.data.folder);
        return main_window::Ended{};
    });
}

TEST_F(Program, FailureOutsideAnyWindowIsReported)
{
    boxes.expect(u"formira se nova baza"_s);
    boxes.expect(u"drive is gone"_s);
    runProgram({}, [](session::Session&) -> main_window::Ended { throw std::runtime_error("drive is gone"); });
    EXPECT_TRUE(boxes.finished());
}

#ifdef Q_OS_LINUX
void startAndStop(Desktop& desktop, const std::function<void(QProcess&)>& prepare = {})
{
    ASSERT_TRUE(files::copyFile(QStringLiteral(LOGO_FILE), u"SOLVARLOGO.so"_s));
    QProcess& program = desktop.start(QStringLiteral(VODEVAD_FILE), {}, {}, prepare);
    ASSERT_TRUE(desktop.waitForFocus(u"S O L V A R"_s));
    program.terminate();
    EXPECT_TRUE(endsWell(program));
}

TEST_F(Program, RunsOnWhenNobodyReadsItsMessages)
{
    boxes.expect(u"formira se nova baza"_s);
    runProgram({}, [](session::Session&) { return main_window::Ended{}; });
    Desktop desktop;
    desktop.setVariable(u"QT_DEBUG_PLUGINS"_s, u"1"_s);
    startAndStop(desktop, [](QProcess& program) {
        QObject::connect(&program, &QProcess::started, [&] { program.closeReadChannel(QProcess::StandardError); });
    });
}

TEST_F(Program, EndingLeavesTheOpenWorkOfOthersAlone)
{
    boxes.expect(u"formira se nova baza"_s);
    runProgram({}, [](session::Session&) { return main_window::Ended{}; });
    const QString openAccount = files::GDETMP(u"account"_s, u"DBF"_s);
    ASSERT_TRUE(files::writeWhole(openAccount, "readings"));
    const tables::Table machines(session::readSessionRow().data.folder, database::APS);

    Desktop desktop;
    startAndStop(desktop);
    EXPECT_EQ(files::readWhole(openAccount), "readings");
    EXPECT_EQ(tables::Table(session::readSessionRow().data.folder, database::APS, tables::Access::Exclusive).result(),
              tables::Outcome::Held);
}
#endif

} // namespace
