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
    camera.write(u"FOTO/00123-20121101-1.JPG"_s, "another of that day");
    camera.write(u"FOTO/00123-20121101.jpeg"_s, "from a phone");
    camera.write(u"FOTO/00123-20121101 (2).jpg"_s, "numbered by the system");
    camera.write(u"FOTO/00123-20121101 - Copy.jpg"_s, "another of that day");
    camera.write(u"FOTO/"_s + longName, "long");
    camera.write(u"FOTO/00124-20120230.JPG"_s, "no such day");
    camera.write(u"FOTO/list.txt"_s, "no photo");
    camera.write(u"FOTO/00125\\20121101.JPG"_s, "refused");
    data.write(u"FOTO/00123-20121101.jpg"_s, "old");
    // The photos stay in the camera's folder, and the next import finds them again.
    for (const char* time : {"first", "second"}) {
        boxes.expect(u"Preuzmi fotografije"_s);
        boxes.expect(u"IZVEŠTAJ"_s);
        PREUZMI_FOTOGRAFIJE(here);
        const QStringList report = boxes.last().text.split(u"\n\n"_s);
        ASSERT_EQ(report.size(), 3) << boxes.last().text.toStdString();
        EXPECT_EQ(report[0].count(u" Nije preuzeto: "_s), 1);
        EXPECT_EQ(report[1].count(u"No code and day"_s), 2); // the long one, and the 30 February
        EXPECT_EQ(report[2].count(u" Preuzeto: "_s), 5);
        QStringList ofOneDay;
        const QDir photos(data / u"FOTO"_s);
        for (const QString& name : photos.entryList({u"00123-20121101*"_s}, QDir::Files, QDir::Name))
            ofOneDay += name.mid(14, 2) + u'=' + QString::fromUtf8(data.read(u"FOTO/"_s + name));
        ofOneDay.sort();
        EXPECT_EQ(ofOneDay.join(u' '),
                  u"-1=another of that day -A=new -B=from a phone -C=numbered by the system .j=old"_s)
            << time;
    }
    EXPECT_EQ(data.read(u"FOTO/"_s + longName), "long");
    EXPECT_FALSE(data.has(u"FOTO/list.txt"_s));
    EXPECT_TRUE(camera.has(u"FOTO/00123-20121101.jpg"_s));

    boxes.expect(u"Preuzmi fotografije"_s);
    boxes.expect(u"IZVEŠTAJ"_s);
    PREUZMI_FOTOGRAFIJE({.folder = data / u"unplugged"_s});
    EXPECT_EQ(boxes.last().text.count(u" Nije preuzeto: "_s), 8) << boxes.last().text.toStdString();
    EXPECT_FALSE(data.has(u"unplugged"_s));
}
