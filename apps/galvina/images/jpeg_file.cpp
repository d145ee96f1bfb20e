#include "apps/galvina/images/jpeg_file.h"

#include "apps/galvina/files/reason.h"
#include "apps/galvina/jpeg/jpeg_tags.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QBuffer>
#include <QFileInfo>

namespace galvina {
namespace {

std::optional<jpeg::Segments> headOf(QFile& file, QString* reason)
{
    if (!openImageFile(file, reason))
        return std::nullopt;
    std::optional<jpeg::Segments> segments = jpeg::readHead(file);
    if (!segments)
        return nothing(reason, u"This is no JPEG file, or it is damaged."_s);
    return segments;
}

// What the photo's tags tell; null = nothing.
QDateTime dateIn(QIODevice& photo)
{
    const TTagInfo tags = jpeg::photoInfo(jpeg::readHead(photo).value_or(jpeg::Segments())).tags;
    return tags.Date.isValid() ? QDateTime(tags.Date, tags.Time) : QDateTime();
}

} // namespace

bool openImageFile(QFile& file, QString* reason)
{
    constexpr qint64 largestFile = 1 << 30;
    const QFileInfo info(file);
    if (info.exists() && !info.isFile())
        return failure(reason, u"This is no ordinary file."_s);
    if (info.size() > largestFile)
        return failure(reason, u"The file is too large."_s);
    return file.open(QIODevice::ReadOnly) || failure(reason, file.errorString());
}

std::optional<jpeg::Segments> readJpegHead(const QString& path, QString* reason)
{
    QFile file(path);
    return headOf(file, reason);
}

std::optional<jpeg::File> readJpegFile(const QString& path, QString* reason)
{
    QFile file(path);
    std::optional<jpeg::Segments> segments = headOf(file, reason);
    if (!segments)
        return std::nullopt;
    QByteArray rest = file.readAll();
    if (file.error() != QFileDevice::NoError || !file.atEnd())
        return nothing(reason, file.errorString());
    return jpeg::File{std::move(*segments), std::move(rest)};
}

bool writePhoto(const QString& target, const QByteArray& bytes, const QString& source, QString* reason)
{
    QBuffer written;
    written.setData(bytes);
    written.open(QIODevice::ReadOnly);
    QDateTime date;
    if (QFile original(source); !dateIn(written).isValid() && openImageFile(original, nullptr)) {
        date = dateIn(original);
        if (!date.isValid())
            date = QFileInfo(original).lastModified();
        date = date.addMSecs(1); // so that who compares the times sees that the file has changed
    }
    return files::exact::writeWhole(target, bytes, reason, files::For::Everyone, date);
}

} // namespace galvina
