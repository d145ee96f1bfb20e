// The real program under a window manager: what needs other programs, real keys and a real screen.
#include "testing/desktop.h"

#include "platform/text/literals.h"

#include <QDir>
#include <QImage>

#ifdef Q_OS_LINUX
namespace {

const QString mainWindow = u"Morvel Galvina"_s;

class PhotoDesktop : public testing::Test {
protected:
    QProcess& start(const QByteArray& settings = {})
    {
        program.write(u"Galvina.ini"_s, "[Options]\nLastFolder=" + photos.path().toUtf8() + '\n' + settings);
        desktop.setVariable(u"VODEVAD_FOLDER"_s, program.path());
        desktop.setVariable(u"XDG_SESSION_TYPE"_s, u"x11"_s);
        QProcess& started = desktop.start(QStringLiteral(PROGRAM_FILE));
        EXPECT_TRUE(desktop.waitForFocus(mainWindow));
        return started;
    }

    TemporaryFolder program;
    TemporaryFolder photos;
    Desktop desktop{{1024, 768}};
};

TEST_F(PhotoDesktop, TheHotKeyTakesTheScreenAlsoWhileTheProgramIsMinimized)
{
    start("Capture_FileExt=.bmp\nCapture_HotKey=6t\n");
    desktop.minimize(mainWindow);
    ASSERT_TRUE(desktop.waitForNoWindow(mainWindow));
    desktop.keys(u"Num_Lock ctrl+shift+F5"_s);
    ASSERT_TRUE(desktop.waitForFocus(u"Screen Capture"_s));
    desktop.keys(u"Return"_s);
    const auto captures = [&] { return QDir(photos.path()).entryList({u"Screen_*.bmp"_s}); };
    ASSERT_TRUE(waitUntil([&] { return captures().size() == 1; }));
    EXPECT_EQ(QImage(photos / captures().first()).size(), QSize(1024, 768));
    EXPECT_TRUE(desktop.waitForFocus(mainWindow));
}

TEST_F(PhotoDesktop, TheProgramOutlivesItsViewerAndEndsFromIt)
{
    QImage picture(64, 48, QImage::Format_RGB32);
    picture.fill(Qt::red);
    ASSERT_TRUE(picture.save(photos / u"a.png"_s));
    QProcess& galvina = start();
    QRect place;
    for (const bool ends : {false, true}) {
        desktop.keys(u"a Return"_s);
        ASSERT_TRUE(desktop.waitForFocus(u"Image Viewer"_s));
        ASSERT_TRUE(desktop.waitForNoWindow(mainWindow));
        if (ends)
            break;
        place = desktop.place(u"Image Viewer"_s);
        desktop.keys(u"f"_s);
        EXPECT_TRUE(waitUntil([&] { return desktop.place(u"Image Viewer"_s) == QRect(0, 0, 1024, 768); }));
        desktop.keys(u"Escape"_s);
        ASSERT_TRUE(desktop.waitForFocus(mainWindow));
    }
    desktop.keys(u"f"_s); // it came back on the full screen
    EXPECT_TRUE(waitUntil([&] { return desktop.place(u"Image Viewer"_s) == place; }));
    galvina.terminate();
    EXPECT_TRUE(endsWell(galvina));
    EXPECT_TRUE(program.read(u"Galvina.ini"_s).contains("ViewerFull_CurrentScale=100"));
}

} // namespace
#endif
