// How long the photo organizer takes to show a folder of 10,000 photos, and to select them all.
#include "apps/galvina/organizer/organizer.h"
#include "platform/look/style.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>

#include <cstdio>

int main(int argc, char** argv)
{
    constexpr int photos = 10000;
    constexpr qint64 allowed = 1000; // milliseconds
    const QTemporaryDir program;
    const QTemporaryDir folder;
    qputenv("VODEVAD_FOLDER", program.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    windows::applyLook(application);

    QImage image(320, 240, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    const QString photo = program.filePath(u"photo.jpg"_s);
    bool made = image.save(photo);
    for (int i = 0; made && i < photos; ++i)
        made = QFile::copy(photo, folder.filePath(u"DSC%1.JPG"_s.arg(i)));
    if (!made) {
        std::puts("The photos could not be made.");
        return 1;
    }

    const galvina::Organizer organizer;
    galvina::TForm_main& window = organizer.window();
    window.action(galvina::act_view_thumbs).trigger();
    bool fast = true;
    const auto measure = [&](const char* what, const std::function<void()>& work) {
        QElapsedTimer clock;
        clock.start();
        work();
        window.files().tellChanges();
        window.grab();
        std::printf("%-28s %5lld ms\n", what, clock.elapsed());
        fast = fast && clock.elapsed() <= allowed;
    };
    measure("list of 10,000 photos", [&] { window.scan().SetFolder_Browise(folder.path()); });
    measure("select all", [&] { window.files().selectAll(); });
    return fast && window.files().GetSelectedCount() == photos ? 0 : 1;
}
