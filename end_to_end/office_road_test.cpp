// From the camera into a machine's account, through the real programs with real keys.
#include "apps/galvina/images/photos_for_tests.h"
#include "apps/galvina/settings/options.h"
#include "end_to_end/installed_firm.h"

#ifdef Q_OS_LINUX

namespace galvina {
namespace {

class OfficeRoad : public testing::Test {
protected:
    OfficeRoad()
    {
        firm.addMachine(u"00123", u"KING OF SPADES");
        firm.addReading(u"00123", {2012, 11, 7}, {{database::OPIS_, u"INIT"}});
        installAround(firm, u"2012"_s, desktop);

        EXPECT_TRUE(QDir().mkpath(dropFolder));
        TFullOptions options;
        options.LastFolder = dropFolder;
        EXPECT_TRUE(options.Save());
    }

    Firm firm;
    Desktop desktop;
    const QString dropFolder = desktop.home() / u"FOTO"_s;
};

TEST_F(OfficeRoad, CounterPhotosAreShrunkNamedImportedAndShownInTheAccount)
{
    const QString taken = u"-AllDates=2012:11:07 09:30:00"_s;
    rig::makePhoto(dropFolder + u"/IMG_0001.JPG"_s, {2000, 1500}, {taken});
    rig::makePhoto(dropFolder + u"/IMG_0002.JPG"_s, {2000, 1500}, {taken, u"-Orientation#=6"_s}); // held upright

    const QString organizer = u"Morvel Galvina"_s;
    QProcess& galvina = desktop.start(firm / u"Galvina"_s);
    ASSERT_TRUE(desktop.press(organizer, u"ctrl+a alt Right Right Right Down Down Down Down Return"_s)); // Tools
    const QString toReplaceOriginals = u"Tab "_s.repeated(6) + u"space"_s;
    ASSERT_TRUE(desktop.press(u"Resize Images"_s, u"8 0 0 Tab 6 0 0 "_s + toReplaceOriginals + u" Return"_s));
    ASSERT_TRUE(desktop.press(organizer, u"ctrl+a F2"_s));
    ASSERT_TRUE(desktop.press(u"Test : Rename Files"_s, u"ctrl+a"_s));
    desktop.type(u"00123-<YYYY><MM><DD>"_s);
    desktop.keys(u"Tab Tab Tab Return"_s);
    ASSERT_TRUE(waitUntil([&] { return desktop.home().has(u"FOTO/00123-20121107-1.jpg"_s); }));
    galvina.terminate();
    EXPECT_TRUE(endsWell(galvina));

    const QString mainWindow = u"S O L V A R"_s;
    desktop.start(firm / u"VODEVAD"_s);
    ASSERT_TRUE(desktop.press(mainWindow, u"alt+s Return"_s));
    ASSERT_TRUE(desktop.press(u"Download Photo"_s, u"Return"_s));
    ASSERT_TRUE(desktop.press(u"O PREUZIMANJU FOTOGRAFIJA"_s, u"Return"_s));
    ASSERT_TRUE(desktop.press(mainWindow, u"alt+u Return"_s));
    ASSERT_TRUE(desktop.press(u"UNIT Registry | 1"_s, u"Tab"_s));
    ASSERT_TRUE(desktop.press(u"Account Card"_s, u"alt+f"_s));
    ASSERT_TRUE(desktop.waitForFocus(u"Foto 1 / 2"_s));
    desktop.savePicture(u"photo-office-road"_s);

    EXPECT_EQ(QImage(firm / u"FOTO/00123-20121107.jpg"_s).size(), QSize(800, 600));
    EXPECT_EQ(rig::exiftool({u"-s3"_s, u"-n"_s, u"-ImageSize"_s, u"-Orientation"_s, u"-DateTimeOriginal"_s,
                             firm / u"FOTO/00123-20121107-1.jpg"_s}),
              u"600 450\n6\n2012:11:07 09:30:00");
}

} // namespace
} // namespace galvina

#endif
