#include "apps/galvina/file_commands/clipboard.h"

#include "apps/galvina/controls/folder_tree.h"
#include "platform/text/literals.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QImage>
#include <QMimeData>
#include <QUrl>
#include <QtEndian>

namespace galvina {

namespace {

// Each desktop has its own way to say "cut".
const QString gnomeFiles = u"x-special/gnome-copied-files"_s;
const QString kdeCut = u"application/x-kde-cutselection"_s;
const QString windowsEffect = u"Preferred DropEffect"_s;
const QString foreignEffect = u"application/x-qt-windows-mime;value=\"Preferred DropEffect\""_s; // as Qt reads it
constexpr quint32 windowsCopy = 1;
constexpr quint32 windowsMove = 2;

QByteArray littleEndian(quint32 number)
{
    QByteArray bytes(4, '\0');
    qToLittleEndian(number, bytes.data());
    return bytes;
}

} // namespace

void copyToClipboard(const ClipboardFiles& files)
{
    QList<QUrl> urls;
    QByteArray lines = files.cut ? "cut" : "copy";
    for (const QString& path : files.paths) {
        urls += QUrl::fromLocalFile(path);
        lines += '\n' + urls.last().toEncoded();
    }
    auto* data = new QMimeData;
    data->setUrls(urls);
    data->setData(gnomeFiles, lines);
    data->setData(kdeCut, files.cut ? "1" : "0");
    data->setData(windowsEffect, littleEndian(files.cut ? windowsMove : windowsCopy));
    QGuiApplication::clipboard()->setMimeData(data);
}

ClipboardFiles clipboardFiles()
{
    const QMimeData* data = QGuiApplication::clipboard()->mimeData();
    if (!data)
        return {};
    return {localPaths(*data), data->data(gnomeFiles).startsWith("cut") || data->data(kdeCut) == "1"
                                   || data->data(foreignEffect) == littleEndian(windowsMove)};
}

void copyToClipboard(const QImage& picture)
{
    const QImage alpha = picture.convertToFormat(QImage::Format_Alpha8);
    QByteArray block = littleEndian(quint32(alpha.width()) * quint32(alpha.height()));
    for (int y = 0; y < alpha.height(); ++y)
        block.append(reinterpret_cast<const char*>(alpha.constScanLine(y)), alpha.width());
    auto* data = new QMimeData;
    data->setImageData(picture);
    data->setData(u"G32 Bitmap32 Alpha Channel"_s, block);
    QGuiApplication::clipboard()->setMimeData(data);
}

} // namespace galvina
