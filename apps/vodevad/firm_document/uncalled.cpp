#include "apps/vodevad/firm_document/uncalled.h"

#include <QDataStream>
#include <QIODevice>
#include <QRect>

#include <cmath>

namespace firm_document {

namespace {

constexpr qint16 width = 220;
constexpr qint16 height = 175;

// The three reels of a machine on a plate: 0 is the plate's dark red, 255 white.
quint8 shade(QPoint pixel)
{
    for (const int left : {22, 84, 146}) {
        const QRect reel(left, 40, 52, 95);
        const QPoint offset = pixel - reel.center();
        if (reel.contains(pixel))
            return static_cast<quint8>(255 * std::clamp(std::hypot(offset.x(), offset.y()) - 16, 0.0, 1.0));
    }
    return 0;
}

QByteArray metafile()
{
    constexpr quint32 bitmapRecordWords = 13 + (40 + 256 * 4 + width * height) / 2;
    QByteArray bytes;
    QDataStream out(&bytes, QIODevice::WriteOnly);
    out.setByteOrder(QDataStream::LittleEndian);
    const auto words = [&out](std::initializer_list<int> values) {
        for (const int value : values)
            out << static_cast<qint16>(value);
    };
    const auto record = [&](int function, std::initializer_list<int> arguments) {
        out << static_cast<quint32>(3 + arguments.size()) << static_cast<quint16>(function);
        words(arguments);
    };
    words({1, 9, 0x300, bitmapRecordWords + 41, 0, 0, bitmapRecordWords, 0, 0}); // header
    record(0x103, {8});                                                          // META_SETMAPMODE
    record(0x20B, {0, 0});                                                       // META_SETWINDOWORG
    record(0x20C, {height, width});                                              // META_SETWINDOWEXT
    record(0x01E, {});                                                           // META_SAVEDC
    record(0x107, {4});                                                          // META_SETSTRETCHBLTMODE
    record(0x107, {4});
    words({bitmapRecordWords, 0, 0xB41, 0x20, 0xCC, height, width, 0, 0, height, width, 0, 0}); // META_DIBSTRETCHBLT
    words({40, 0, width, 0, height, 0, 1, 8, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
    for (int level = 0; level < 256; ++level)
        out << quint8(level) << quint8(level) << quint8(117 + level * 138 / 255) << quint8(0);
    for (int y = height - 1; y >= 0; --y) {
        for (int x = 0; x < width; ++x)
            out << shade({x, y});
    }
    record(0x127, {-1}); // META_RESTOREDC
    record(0, {});       // META_EOF
    return bytes;
}

} // namespace

QByteArray LOGOFIRME()
{
    QByteArray text = R"({\rtf1\ansi\ansicpg1250\deff0{\fonttbl{\f0\fnil\fcharset0 Calibri;}{\f1\fnil Verdana;}})"
                      "\r\n"
                      R"({\*\generator Msftedit 5.41.21.2510;}\viewkind4\uc1\pard\sa200\sl276\slmult1\lang1033\f0\fs22)"
                      R"({\pict\wmetafile8\picw5821\pich4630\picwgoal2310\pichgoal1837)"
                      "\r\n";
    const QByteArray picture = metafile();
    for (qsizetype at = 0; at < picture.size(); at += 39)
        text += picture.mid(at, 39).toHex() + "\r\n";
    return text + "}\\f1\\fs24\\par\r\n";
}

} // namespace firm_document
