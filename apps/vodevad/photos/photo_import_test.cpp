#include "apps/vodevad/photos/photo_import.h"

#include "platform/text/literals.h"
#include "testing/drive_c.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"

#include <QDir>

#include <gtest/gtest.h>

using namespace photos;

TEST(PhotoImport, TellsWhatBecameOfEachPhoto)
{
    const TemporaryFolder camera, data;
    const DriveC drive(camera.path());
    const session::DataFolder here{.folder = data.path()};
    ScriptedBoxes boxes;
    boxes.expect(u"Preuzmi fotografije"_s, 2);
    PREUZMI_FOTOGRAFIJE(here);
    boxes.expect(u"Preuzmi fotografije"_s);
    const QString folder = QDir::toNativeSeparators(camera / u"FOTO/"_s);
    boxes.expect(u"Nema JPG fotografija u folderu "_s + folder.chopped(1));
    PREUZMI_FOTOGRAFIJE(here);

    const QString longName = QString(150, u'x') + u".JPG"_s;
    camera.write(u"FOTO/00123-20121101.jpg"_s, "new");
    camera.write(u"FOTO/00124-20121101.JPG"_s, "second");
    camera.write(u"FOTO/"_s + longName, "long");
    camera.write(u"FOTO/00125-20121101.jpeg"_s, "from a phone");
    camera.write(u"FOTO/list.txt"_s, "no photo");
    data.write(u"FOTO/00123-20121101.jpg"_s, "old");
    ASSERT_TRUE(QDir(data.path()).mkpath(u"FOTO/00124-20121101.JPG/x"_s)); // a folder stands where the photo should go
    camera.write(u"FOTO/"_s + longName.toLower(), "long");                 // and another photo has this name
    boxes.expect(u"Preuzmi fotografije"_s);
    boxes.expect(u"IZVEŠTAJ"_s);
    PREUZMI_FOTOGRAFIJE(here);

    EXPECT_EQ(data.read(u"FOTO/00123-20121101.jpg"_s), "new");
    EXPECT_EQ(data.read(u"FOTO/"_s + longName), "long");
    EXPECT_EQ(data.read(u"FOTO/00125-20121101.JPG"_s), "from a phone");
    EXPECT_FALSE(data.has(u"FOTO/list.txt"_s));
    EXPECT_TRUE(camera.has(u"FOTO/00123-20121101.jpg"_s));
    const QString report = boxes.last().text;
    EXPECT_TRUE(report.startsWith(u"1    Preuzeto: "_s + folder + u"00123-20121101.jpg -> na -> "_s))
        << report.toStdString();
    EXPECT_TRUE(report.contains(u"1    Nije preuzeto: "_s + folder + u"00124-20121101.JPG : "_s))
        << report.toStdString();
    EXPECT_EQ(report.count(u" Preuzeto: "_s), 3);
    EXPECT_TRUE(report.contains(u"the same name has x"_s, Qt::CaseInsensitive)) << report.toStdString();

    boxes.expect(u"Preuzmi fotografije"_s);
    boxes.expect(u"IZVEŠTAJ"_s);
    PREUZMI_FOTOGRAFIJE({.folder = data / u"unplugged"_s});
    EXPECT_EQ(boxes.last().text.count(u" Nije preuzeto: "_s), 5) << boxes.last().text.toStdString();
    EXPECT_FALSE(data.has(u"unplugged"_s));
}
