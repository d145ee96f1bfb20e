#include "tools/snapview/photo_viewer.h"

#include "platform/text/literals.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"
#include "testing/window_steps.h"

#include <QImage>
#include <QWidget>

#include <gtest/gtest.h>

TEST(PhotoViewer, LeadsThroughThePhotosOfOneReading)
{
    const TemporaryFolder data;
    data.write(u"FOTO/00123-2012112402.JPG"_s, R"(<svg xmlns="http://www.w3.org/2000/svg" width="640" height="480">)"
                                               R"(<rect width="640" height="480" fill="red"/></svg>)");
    data.write(u"FOTO/00123-20121125.JPG"_s, "another day");
    data.write(u"FOTO/00123-20121124003.JPG"_s, "another name");
    QImage photo(400, 300, QImage::Format_RGB32);
    photo.fill(Qt::red);
    ASSERT_TRUE(photo.save(data / u"FOTO/00123-20121124.jpg"_s, "JPG"));

    const auto wish =
        snapview::fromArguments({data.path() + u"\\FOTO\\00123-20121124??.JPG"_s, u"/640x480"_s, u"/win"_s});
    const auto middle = [](QWidget& window) { return window.grab().toImage().pixelColor(window.rect().center()); };
    ScriptedBoxes boxes;
    WindowSteps steps{{.window = u"Foto 1 / 2"_s,
                       .look =
                           [&](QWidget& window) {
                               EXPECT_EQ(window.size(), QSize(640, 480));
                               EXPECT_GT(middle(window).red(), 240);
                           },
                       .keys = u"{Backspace}{Space}"_s},
                      {.window = u"Foto 1 / 2"_s, .picture = u"snapview"_s, .keys = u"{Enter}"_s},
                      {.window = u"Foto 2 / 2"_s,
                       .picture = u"snapview-damaged"_s,
                       .look =
                           [](QWidget& window) {
                               EXPECT_EQ(window.grab().toImage().pixelColor(9, 9), Qt::black) << "no photo, a drawing";
                           },
                       .keys = u"{Enter}"_s},
                      {.window = u"Foto 2 / 2"_s, .keys = u"{Backspace}"_s},
                      {.window = u"Foto 1 / 2"_s, .keys = u"{Esc}"_s}};
    snapview::show(wish);

    for (const char* name : {"7-20121124-1.jpg", "7-20121124.JPG", "7-20121124-2.jpg"})
        data.write(u"FOTO/"_s + name, "");
    const QStringList ofOneDay = snapview::photosFor(data / u"FOTO/7-20121124??.JPG"_s);
    EXPECT_TRUE(ofOneDay.value(0).endsWith(u"4.JPG") && ofOneDay.value(2).endsWith(u"-2.jpg")) << "the old state first";

    boxes.expect(u"There is no photo"_s);
    snapview::show({.pattern = data / u"FOTO/00124-20121124??.JPG"_s});
}

TEST(PhotoViewer, ShowsTheLargePhotosOfPhones)
{
    const TemporaryFolder data;
    data.write(u"FOTO/other"_s, "");
    QImage photo(6800, 5100, QImage::Format_Indexed8);
    photo.setColorTable({qRgb(255, 0, 0)});
    photo.fill(0);
    ASSERT_TRUE(photo.save(data / u"FOTO/00123-20121124.JPG"_s, "JPG"));
    WindowSteps steps{{.look =
                           [](QWidget& window) {
                               EXPECT_GT(window.grab().toImage().pixelColor(window.rect().center() / 2).red(), 240);
                           },
                       .keys = u"{Esc}"_s}};
    snapview::show({.pattern = data / u"FOTO/00123-20121124??.JPG"_s});
}
