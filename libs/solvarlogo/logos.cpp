#include "libs/solvarlogo/logos.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QFileInfo>
#include <QLibrary>

namespace solvarlogo {

Logos SOLVARLOGO(const Message& missing)
{
    Logos logos;
    logos.path = files::GDE_EXE() + u"\\SOLVARLOGO.DLL"_s;
    const QString file = files::native(logos.path);

    // Only the file of the program folder counts, not one that the system would find elsewhere.
    QLibrary library(file);
    using Entry = void (*)(int, QByteArray*);
    const auto entry = QFileInfo(file).isFile() ? Entry(library.resolve("SOLVARLOGO")) : nullptr;
    if (!entry) {
        if (missing)
            missing(u"Nema fajla:\r"_s + logos.path, u"SOLVARLOGO"_s);
        return logos;
    }
    const auto load = [entry](int number, QSize size) {
        QByteArray drawing;
        entry(number, &drawing);
        return windows::drawnPicture(drawing, size);
    };
    logos.GLAVNI1024 = load(7777, {311, 60});
    logos.GLAVNI800 = load(7778, {681, 483});
    logos.GLAVNINULL = load(7779, {116, 48});
    return logos;
}

} // namespace solvarlogo
