#include "apps/vodevad/installation/installation.h"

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

TEST_F(Letterhead, AChosenSampleIsInstalledAtOnceAndTheLastChoiceIsKept)
{
    QImage own(120, 80, QImage::Format_RGB32);
    own.fill(Qt::green);
    ASSERT_TRUE(QDir().mkpath(folder / u"DBF"_s) && own.save(folder / u"DBF/1.BMP"_s));
    boxes.expect(u"Logo je postavljen"_s);
    {
        const WindowSteps steps{{.window = u"Logo firme"_s, .click = u"Logo 1"_s},
                                {.window = u"Logo firme"_s, .click = u"Logo 2"_s}, // without a sample
                                {.window = u"Logo firme"_s, .picture = u"logo_choice"_s, .keys = u"{Esc}"_s}};
        INSTALLOGO();
    }
    EXPECT_EQ(folder.read(u"C/SOLVAR/LOG.BMP"_s), folder.read(u"DBF/1.BMP"_s));
    EXPECT_EQ(folder.read(u"C/SOLVAR/log.cfg"_s), "2");

    boxes.expect(u"Logo je obrisan"_s);
    LOGO(0);
    EXPECT_FALSE(folder.has(u"C/SOLVAR/LOG.BMP"_s));
    QDir().mkpath(folder / u"C/SOLVAR/LOG.BMP/full"_s);
    boxes.expect(u"Not removed"_s);
    LOGO(0);
}

TEST_F(Letterhead, TheSignatureHasFilesOfItsOwn)
{
    folder.write(u"C/SOLVAR/sig.cfg"_s, " 2 ");
    {
        const WindowSteps steps{{.window = u"Potpis:"_s, .keys = u"{Esc}"_s}};
        INSTALPOTPIS();
    }
    EXPECT_EQ(folder.read(u"C/SOLVAR/sig.cfg"_s), "2");

    folder.write(u"DBF/potpis3.BMP"_s, "signature");
    boxes.expect(u"Potpis je postavljen"_s);
    SIG(3);
    EXPECT_EQ(folder.read(u"C/SOLVAR/POTPIS.BMP"_s), "signature");
}

} // namespace
