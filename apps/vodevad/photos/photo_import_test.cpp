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
    camera.write(u"FOTO/"_s + longName, "long");
    camera.write(u"FOTO/list.txt"_s, "no photo");
    data.write(u"FOTO/00123-20121101.JPG"_s, "old");
    for (const char* time : {"first", "second"}) { // the photos stay in the camera's folder
        boxes.expect(u"Preuzmi fotografije"_s);
        boxes.expect(u"IZVEŠTAJ"_s);
        PREUZMI_FOTOGRAFIJE(here);
        EXPECT_EQ(boxes.last().text.count(u" Preuzeto: "_s), 2) << time;
        EXPECT_EQ(data.read(u"FOTO/00123-20121101.JPG"_s), "new");
        EXPECT_EQ(QDir(data / u"FOTO"_s).entryList(QDir::Files).size(), 2);
    }
    EXPECT_EQ(data.read(u"FOTO/"_s + longName), "long");

    boxes.expect(u"Preuzmi fotografije"_s);
    boxes.expect(u"IZVEŠTAJ"_s);
    PREUZMI_FOTOGRAFIJE({.folder = data / u"unplugged"_s});
    EXPECT_EQ(boxes.last().text.count(u" Nije preuzeto: "_s), 2) << boxes.last().text.toStdString();
    EXPECT_FALSE(data.has(u"unplugged"_s));
}
