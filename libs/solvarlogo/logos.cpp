#include "libs/solvarlogo/logos.h"

#include "platform/files/paths.h"
#include "platform/libraries/library.h"
#include "platform/text/literals.h"

namespace solvarlogo {

Logos SOLVARLOGO(const Message& missing)
{
    Logos logos;
    logos.path = files::GDE_EXE() + u"\\SOLVARLOGO.DLL"_s;
    const auto entry = libraries::Library(logos.path).entry<void(int, QByteArray*)>("SOLVARLOGO");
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
