// The photo organizer: browses, tags, renames and shrinks photos.
#include "apps/galvina/organizer/organizer.h"
#include "platform/application/application.h"

#include <QApplication>

int main(int argc, char** argv)
{
    return application::run(argc, argv, {.icon = u"app_galvina"_s}, [](const QStringList&) {
        const galvina::Organizer organizer;
        return QApplication::exec();
    });
}
