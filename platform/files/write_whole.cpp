#include "platform/files/write_whole.h"

#include "platform/files/long_work.h"
#include "platform/files/paths.h"
#include "platform/files/system.h"

#include <QDateTime>
#include <QFile>
#include <QFileInfo>
#include <QSaveFile>

namespace files {
namespace {

bool failWith(const QFileDevice& file, QString* reason)
{
    if (reason)
        *reason = file.errorString();
    return false;
}

bool openFor(For readers, QSaveFile& file)
{
    if (!file.open(QIODevice::WriteOnly))
        return false;
    const QFileInfo name(file.fileName()); // a link stays: what it leads to is replaced
    system::settleRights(file.handle(), name.isSymLink() ? name.symLinkTarget() : name.filePath(), readers);
    return true;
}

// A write that the disk takes only in part names no reason; that of the rest does.
bool writeAll(QSaveFile& file, QByteArrayView bytes)
{
    while (!bytes.isEmpty()) {
        const qint64 written = file.write(bytes.data(), bytes.size());
        if (written <= 0)
            return false;
        bytes = bytes.sliced(written);
    }
    return true;
}

bool putInPlace(QSaveFile& file, QString* reason, const QDateTime& changed = {})
{
    if (!file.flush())
        return failWith(file, reason);
    // Where the drive belongs to somebody else, only he may set times; the file is as good without.
    if (changed.isValid())
        file.setFileTime(changed, QFileDevice::FileModificationTime);
    if (!system::flushToDisk(file.handle())) {
        if (reason)
            *reason = qt_error_string();
        return false;
    }
    return file.commit() || failWith(file, reason);
}

} // namespace

GrowingFile::GrowingFile(const QString& path)
    : file_(std::make_unique<QSaveFile>(native(path))), isWhole_(openFor(For::Everyone, *file_))
{
}

GrowingFile::~GrowingFile() = default;

void GrowingFile::add(QByteArrayView piece)
{
    isWhole_ = isWhole_ && writeAll(*file_, piece);
}

bool GrowingFile::finish(QString* reason)
{
    return isWhole_ ? putInPlace(*file_, reason) : failWith(*file_, reason);
}

bool exact::writeWhole(const QString& path, QByteArrayView content, QString* reason, For readers,
                       const QDateTime& changed)
{
    QSaveFile file(path);
    if (!openFor(readers, file) || !writeAll(file, content))
        return failWith(file, reason);
    return putInPlace(file, reason, changed);
}

bool exact::copyFile(const QString& from, const QString& to, QString* reason)
{
    QFile original(from);
    if (!original.open(QIODevice::ReadOnly))
        return failWith(original, reason);
    QSaveFile copy(to);
    if (!openFor(For::Everyone, copy))
        return failWith(copy, reason);
    QByteArray piece(1 << 20, Qt::Uninitialized);
    qint64 size;
    while ((size = original.read(piece.data(), piece.size())) > 0) {
        if (!writeAll(copy, QByteArrayView(piece).first(size)))
            return failWith(copy, reason);
        stillWorking();
    }
    if (size < 0)
        return failWith(original, reason);
    return putInPlace(copy, reason, original.fileTime(QFileDevice::FileModificationTime));
}

std::optional<QByteArray> exact::readWhole(const QString& path, QString* reason)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        failWith(file, reason);
        return std::nullopt;
    }
    QByteArray content = file.readAll();
    if (file.error() != QFileDevice::NoError) {
        failWith(file, reason);
        return std::nullopt;
    }
    return content;
}

bool writeWhole(const QString& path, QByteArrayView content, QString* reason, For readers)
{
    return exact::writeWhole(native(path), content, reason, readers);
}

bool copyFile(const QString& from, const QString& to, QString* reason)
{
    return exact::copyFile(native(from), native(to), reason);
}

std::optional<QByteArray> readWhole(const QString& path, QString* reason)
{
    return exact::readWhole(native(path), reason);
}

} // namespace files
