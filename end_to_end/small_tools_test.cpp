// The small programs, each started from the installed folder for one piece of work.
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "testing/desktop.h"

#include <QImage>

#ifdef Q_OS_LINUX
namespace {

class SmallTools : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(installSuite(suite.path())); }

    const TemporaryFolder suite;
    Desktop desktop;
};

TEST_F(SmallTools, TheModeSwitchTurnsTheServerModeOnAndOff)
{
    for (const auto& [question, result, isOn] : {std::tuple{u"ADS mod je isklju"_s, u"- LOC isklju"_s, true},
                                                 {u"ADS mod je uklju"_s, u"- LOC uklju"_s, false}}) {
        QProcess& program = desktop.start(suite / u"DBTOGGLE"_s);
        ASSERT_TRUE(desktop.press(question, u"Return"_s));
        ASSERT_TRUE(desktop.press(result, u"Return"_s));
        EXPECT_TRUE(endsWell(program));
        EXPECT_EQ(suite.has(u"ADS"_s), isOn);
    }
}

TEST_F(SmallTools, TheNoteEditorAddsALineAndKeepsTheSerbianLetters)
{
    const QByteArray note = "\xC8\x61\xE8\x61k\r\n"; // Čačak
    suite.write(u"NOTE.TXT"_s, note);
    QProcess& program = desktop.start(suite / u"NOTEEDIT"_s, {u"NOTE.TXT"_s, {}, {}, {}, u"Dossier"_s});
    ASSERT_TRUE(desktop.press(u"Dossier"_s, u"ctrl+End"_s));
    desktop.type(u"New lock"_s);
    desktop.keys(u"F9"_s);
    ASSERT_TRUE(desktop.press(u"OK"_s, u"Return"_s));
    ASSERT_TRUE(desktop.press(u"Dossier"_s, u"Escape"_s));
    EXPECT_TRUE(endsWell(program));
    EXPECT_EQ(suite.read(u"NOTE.TXT"_s), note + "New lock");
}

TEST_F(SmallTools, TheNoteEditorOpensAtAnUpperCornerWithItsTitleOnTheScreen)
{
    constexpr int lowestTitle = 15; // of openbox and of wine
    for (const QString& corner : {u"gorelevo"_s, u"goredesno"_s}) {
        QProcess& program =
            desktop.start(suite / u"NOTEEDIT"_s, {u"NOTE.TXT"_s, u"60"_s, u"20"_s, corner, u"Dossier"_s});
        ASSERT_TRUE(desktop.waitForFocus(u"Dossier"_s));
        EXPECT_TRUE(waitUntil([&] { return desktop.place(u"Dossier"_s).y() >= lowestTitle; })) << qPrintable(corner);
        ASSERT_TRUE(desktop.press(u"Dossier"_s, u"Escape"_s));
        EXPECT_TRUE(endsWell(program));
    }
}

TEST_F(SmallTools, ThePhotoViewerShowsOnePhotoAfterTheOther)
{
    const QColor colours[] = {Qt::red, Qt::blue};
    for (const int number : {1, 2}) {
        QImage photo(80, 60, QImage::Format_RGB32);
        photo.fill(colours[number - 1]);
        ASSERT_TRUE(photo.save(suite / u"00001-20240531-%1.JPG"_s.arg(number)));
    }
    QProcess& program = desktop.start(suite / u"SNAPVIEW"_s, {suite / u"00001-20240531??.JPG"_s});
    for (const int number : {1, 2}) {
        const QString title = u"Foto %1 / 2"_s.arg(number);
        ASSERT_TRUE(desktop.waitForFocus(title));
        EXPECT_TRUE(waitUntil([&] {
            const QPoint besideThePointer = desktop.place(title).center() - QPoint(50, 50);
            const QColor shown = desktop.picture().pixelColor(besideThePointer);
            return shown.hue() == colours[number - 1].hue();
        })) << "photo "
            << number;
        desktop.keys(number == 1 ? u"Return"_s : u"Escape"_s);
    }
    EXPECT_TRUE(endsWell(program));
}

TEST_F(SmallTools, TheUserEditorMakesAUserWhoMustThenLogIn)
{
    const QString list = u"Users and codes"_s;
    ASSERT_TRUE(
        users::Store(suite / u"USERS.CFG"_s).createWithoutUsers()); // as the first start of the main program leaves it

    QProcess& first = desktop.start(suite / u"KEYWARDEN"_s);
    ASSERT_TRUE(desktop.press(list, u"Insert"_s));
    ASSERT_TRUE(desktop.fill(u"New user"_s, {u"Ana"_s, u"tajna"_s, u"tajna"_s, {}, {}}));
    ASSERT_TRUE(desktop.press(list, u"Escape"_s));
    EXPECT_TRUE(endsWell(first));
    EXPECT_FALSE(suite.read(u"USERS.CFG"_s).contains("tajna"));

    QProcess& second = desktop.start(suite / u"KEYWARDEN"_s);
    ASSERT_TRUE(desktop.fill(u"Login"_s, {u"Ana"_s, u"tajna"_s, {}}));
    ASSERT_TRUE(desktop.press(list, u"Escape"_s));
    EXPECT_TRUE(endsWell(second));
}

} // namespace
#endif
