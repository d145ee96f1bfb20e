#include "platform/files/write_whole.h"

#include "platform/files/long_work.h"
#include "platform/files/paths.h"
#include "platform/files/refusal.h"
#include "platform/files/system.h"
#include "platform/files/temporary.h"
#include "platform/text/literals.h"

#include <QDateTime>
#include <QFile>
#include <QFileInfo>

namespace files {

namespace {

bool failWith(const QFileDevice& file, QString* reason)
{
    if (reason)
        *reason = file.errorString();
    return false;
}

bool failToRead(const QFile& file, QString* reason)
{
    if (reason)
        *reason = refusal(file.fileName(), file.errorString());
    return false;
}

bool failWithSystem(QString* reason)
{
    if (reason)
        *reason = qt_error_string();
    return false;
}

} // namespace

// The new content beside the file, until it takes its place. What never does goes.
class FileBeside : public QFile {
public:
    FileBeside(const QString& path, For readers) : target_(path)
    {
        for (int links = 0; target_.isSymLink() && links < 40; ++links) // a link stays: what it leads to is replaced
            target_.setFile(target_.symLinkTarget());
        if (QString refusal; !exact::mayBeReplaced(target_.filePath(), &refusal)) {
            setErrorString(refusal);
            return;
        }
        do
            setFileName(unfinishedFile(target_.filePath()));
        while (!open(QIODevice::WriteOnly | QIODevice::NewOnly) && exists());
        if (isOpen())
            system::settleRights(handle(), target_.filePath(), readers);
    }

    ~FileBeside() override
    {
        if (isOpen())
            discard();
    }

    // A write that the disk takes only in part names no reason; that of the rest does.
    bool add(QByteArrayView bytes)
    {
        while (isOpen() && !bytes.isEmpty()) {
            const qint64 written = write(bytes.data(), bytes.size());
            if (written <= 0)
                return false;
            bytes = bytes.sliced(written);
        }
        return isOpen();
    }

    // Small contents reach the disk only here, where the same holds.
    bool addRest() { return flush() || flush(); }

    bool putInPlace(QString* reason, const QDateTime& changed = {})
    {
        if (!isOpen() || !addRest())
            return failWith(*this, reason);
        // Where the drive belongs to somebody else, only he may set times; the file is as good without.
        if (changed.isValid())
            system::setChanged(*this, changed);
        if (!system::flushToDisk(handle()))
            return failWithSystem(reason);
        close();
        if (system::replaceFile(fileName(), target_.filePath()))
            return true;
        if (reason)
            *reason = refusal(target_.filePath());
        discard();
        return false;
    }

private:
    void discard()
    {
        close(); // QFile's own remove() leaves a file that could not be written to its end
        system::remove(fileName());
    }

    QFileInfo target_;
};

GrowingFile::GrowingFile(const QString& path)
    : file_(std::make_unique<FileBeside>(native(path), For::Everyone)), isWhole_(file_->isOpen())
{
}

GrowingFile::~GrowingFile() = default;

void GrowingFile::add(QByteArrayView piece)
{
    isWhole_ = isWhole_ && file_->add(piece);
}

bool GrowingFile::finish(QString* reason)
{
    return isWhole_ ? file_->putInPlace(reason) : failWith(*file_, reason);
}

bool exact::isThere(const QString& path)
{
    const QFileInfo entry(path);
    return entry.exists() || entry.isSymbolicLink() || entry.isJunction();
}

bool exact::writeWhole(const QString& path, QByteArrayView content, QString* reason, For readers,
                       const QDateTime& changed)
{
    FileBeside file(path, readers);
    return file.add(content) ? file.putInPlace(reason, changed) : failWith(file, reason);
}

bool exact::writeNew(const QString& path, const std::function<bool(const QString& path)>& write, QString* reason)
{
    const QString beside = unfinishedFile(path, QFileInfo(path).suffix());
    if (!write(beside))
        return false;
    std::error_code error;
    if (system::move(beside, path, &error))
        return true;
    if (reason)
        *reason = refusal(beside, qt_error_string(error.value()));
    system::remove(beside);
    return false;
}

bool exact::copyFile(const QString& from, const QString& to, QString* reason)
{
    QFile original(from);
    if (!system::openToRead(original))
        return failToRead(original, reason);
    FileBeside copy(to, For::Everyone);
    QByteArray piece(1 << 20, Qt::Uninitialized);
    qint64 size;
    while ((size = original.read(piece.data(), piece.size())) > 0) {
        if (!copy.add(QByteArrayView(piece).first(size)))
            return failWith(copy, reason);
        stillWorking();
    }
    if (size < 0)
        return failWith(original, reason);
    return copy.putInPlace(reason, original.fileTime(QFileDevice::FileModificationTime));
}

std::optional<QByteArray> exact::readWhole(const QString& path, QString* reason)
{
    QFile file(path);
    if (!system::openToRead(file)) {
        failToRead(file, reason);
        return std::nullopt;
    }
    QByteArray content = file.readAll();
    if (file.error() != QFileDevice::NoError) {
        failWith(file, reason);
        return std::nullopt;
    }
    return content;
}

bool exact::mayBeReplaced(const QString& path, QString* reason)
{
    const QFileInfo file(path);
    const bool isFree = !file.exists() || (file.isFile() && file.isWritable());
    if (!isFree && reason)
        *reason = u"Fajl je zaštićen od upisa - The file is write-protected"_s;
    return isFree;
}

bool writeWhole(const QString& path, QByteArrayView content, QString* reason, For readers)
{
    return exact::writeWhole(native(path), content, reason, readers);
}

bool couldBeWritten(const QString& path, QString* reason)
{
    FileBeside attempt(native(path), For::Everyone);
    return (attempt.add(QByteArray(4096, ' ')) && attempt.addRest()) || failWith(attempt, reason);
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
