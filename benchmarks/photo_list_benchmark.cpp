// How long the photo organizer takes to show a folder of 10,000 photos, and to select them all.
#include "apps/galvina/organizer/organizer.h"
#include "benchmarks/benchmark.h"
#include "platform/look/style.h"

#include <QApplication>

void measure(const QDir& folder)
{
    const int photos = sized(10000);
    windows::applyLook(*qApp);

    QImage image(320, 240, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    const QString photo = folder.filePath(u"photo.jpg"_s);
    const QDir album(folder.filePath(u"album"_s));
    must(image.save(photo) && album.mkpath(u"."_s), "no photo");
    for (int i = 0; i < photos; ++i)
        must(QFile::copy(photo, album.filePath(u"DSC%1.JPG"_s.arg(i))), "the photo was not copied");

    const galvina::Organizer organizer;
    galvina::TForm_main& window = organizer.window();
    window.action(galvina::act_view_thumbs).trigger();
    const auto timeToShow = [&](const std::function<void()>& work) {
        return timed([&] {
            work();
            window.files().tellChanges();
            window.grab();
        });
    };
    tell("list of 10,000 photos", timeToShow([&] { window.scan().SetFolder_Browise(album.path()); }), 1000);
    tell("select all", timeToShow([&] { window.files().selectAll(); }), 1000);
    must(window.files().GetSelectedCount() == photos, "not all photos are selected");
}
