#include "apps/vodevad/installation/installation.h"

#include "platform/files/paths.h"
#include "shared/settings/letterhead.h"
#include "testing/drive_c.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QDir>
#include <QImage>

#include <gtest/gtest.h>

using namespace installation;

namespace {

class Letterhead : public testing::Test {
protected:
    ProgramFolder folder;
    const DriveC drive{folder / u"C"_s};
    ScriptedBoxes boxes;
};

TEST_F(Letterhead, OnlyAChoiceThatWasInstalledIsKept)
{
    QImage own(12, 8, QImage::Format_RGB32);
    own.fill(Qt::green);
    folder.write(u"DBF/2.BMP"_s, "no picture");
    ASSERT_TRUE(own.save(folder / u"DBF/1.BMP"_s));
    boxes.expect(u"Logo je postavljen"_s);
    boxes.expect(u"2.BMP"_s);
    {
        const WindowSteps steps{{.window = u"Logo firme"_s, .click = u"Logo 1"_s},
                                {.window = u"Logo firme"_s, .click = u"Logo 2"_s},
                                {.window = u"Logo firme"_s, .keys = u"{Esc}"_s}};
        INSTALLOGO();
    }
    EXPECT_EQ(folder.read(u"C/SOLVAR/LOG.BMP"_s), folder.read(u"DBF/1.BMP"_s));
    EXPECT_EQ(folder.read(u"C/SOLVAR/log.cfg"_s), "1");
    EXPECT_EQ(settings::installedSignature(), QString());

    boxes.expect(u"Logo je obrisan"_s);
    EXPECT_TRUE(LOGO(0));
    EXPECT_EQ(settings::installedLogo(), QString());

    folder.write(u"LOG.BMP"_s, "of all stations");
    boxes.expect(u"But this file is printed"_s);
    EXPECT_TRUE(LOGO(0));

    QDir().mkpath(folder / u"C/SOLVAR/LOG.BMP/full"_s);
    boxes.expect(u"Not removed"_s);
    EXPECT_FALSE(LOGO(0));
}

TEST_F(Letterhead, WithoutFilesOfTheUserOurSamplesAreInstalled)
{
    folder.write(u"C/SOLVAR/sig.cfg"_s, " 2 ");
    {
        const WindowSteps steps{{.window = u"Potpis:"_s, .picture = u"signature_choice"_s, .keys = u"{Esc}"_s}};
        INSTALPOTPIS();
    }
    EXPECT_EQ(folder.read(u"C/SOLVAR/sig.cfg"_s), "2");

    boxes.expect(u"Potpis je postavljen"_s);
    ASSERT_TRUE(SIG(3));
    const QImage installed(files::native(settings::installedSignature()));
    QImage blank = installed.copy();
    blank.fill(Qt::white);
    EXPECT_NE(installed, blank);
}

} // namespace
