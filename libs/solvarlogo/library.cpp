// The library file SOLVARLOGO: hands over the title pictures of the main window by number.
#include "platform/text/literals.h"

#include <QByteArray>
#include <QFile>

extern "C" Q_DECL_EXPORT void SOLVARLOGO(int number, QByteArray* drawing)
{
    QFile file(u":/solvarlogo/%1.svg"_s.arg(number));
    if (file.open(QIODevice::ReadOnly))
        *drawing = file.readAll();
}
