// The library file SOLVARLOGO: hands over the title pictures of the main window by number.
#include <QByteArray>
#include <QFile>

extern "C" Q_DECL_EXPORT void SOLVARLOGO(int number, QByteArray* drawing)
{
    QFile file(QStringLiteral(":/solvarlogo/%1.svg").arg(number));
    if (file.open(QIODevice::ReadOnly))
        *drawing = file.readAll();
}
