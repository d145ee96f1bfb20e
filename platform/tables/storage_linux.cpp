// Files and byte-range locks of Linux and other POSIX systems.
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/tables/storage.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QFile>

#include <cerrno>
#include <cstdio>
#include <cstring>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace tables {

namespace {

QString reason(const QString& path, int error)
{
    return path + u": "_s + QString::fromLocal8Bit(std::strerror(error));
}

class Descriptor {
public:
    Descriptor(const QString& path, int number) : path_(path), number_(number) {}
    ~Descriptor() { ::close(number_); }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    const QString& path() const { return path_; }
    operator int() const { return number_; }

    bool isInPlace() const
    {
        struct stat opened, there;
        return ::fstat(number_, &opened) == 0 && ::stat(QFile::encodeName(path_).constData(), &there) == 0
               && opened.st_ino == there.st_ino && opened.st_dev == there.st_dev;
    }

private:
    QString path_;
    int number_;
};

class DiskFile : public StorageFile {
public:
    DiskFile(const QString& path, int descriptor) : file_(path, descriptor) {}

    qint64 size() const override
    {
        struct stat information;
        return ::fstat(file_, &information) == 0 ? information.st_size : noted(-1);
    }

    qint64 read(qint64 offset, std::span<char> into) const override
    {
        size_t done = 0;
        while (done < into.size()) {
            const ssize_t part = ::pread(file_, into.data() + done, into.size() - done, offset + qint64(done));
            if (part < 0 && errno == EINTR)
                continue;
            if (part < 0)
                return noted(-1);
            if (part == 0)
                break;
            done += size_t(part);
        }
        return qint64(done);
    }

    bool write(qint64 offset, std::span<const char> bytes) override
    {
        while (!bytes.empty()) {
            const ssize_t part = ::pwrite(file_, bytes.data(), bytes.size(), offset);
            if (part < 0 && errno == EINTR)
                continue;
            if (part <= 0) {
                if (part == 0)
                    errno = ENOSPC;
                return noted(false);
            }
            bytes = bytes.subspan(size_t(part));
            offset += part;
        }
        return true;
    }

    bool resize(qint64 size) override { return ::ftruncate(file_, size) == 0 || noted(false); }
    bool flush() override { return ::fdatasync(file_) == 0 || noted(false); }
    QString error() const override { return error_ == 0 ? QString() : reason(file_.path(), error_); }

    bool isInPlace() const override { return file_.isInPlace(); }

private:
    template <class Answer>
    Answer noted(Answer answer) const
    {
        error_ = errno;
        return answer;
    }

    Descriptor file_;
    mutable int error_ = 0;
};

// Locks that belong to the open file description, so that two opens in one process exclude each other.
class DiskLocks : public StorageLocks {
public:
    DiskLocks(const QString& path, int descriptor, bool readOnly) : file_(path, descriptor), readOnly_(readOnly) {}

    bool isReadOnly() const override { return readOnly_; }
    bool isInPlace() const override { return file_.isInPlace(); }

    bool tryLock(qint64 place, Kind kind) override { return set(kind == Kind::Exclusive ? F_WRLCK : F_RDLCK, place); }
    QString error() const override { return error_ == 0 ? QString() : reason(file_.path(), error_); }
    void unlock(qint64 place) override { set(F_UNLCK, place); }

    bool isHeldByOther(qint64 place) const override
    {
        struct flock range = byte(F_WRLCK, place);
        return ::fcntl(file_, F_OFD_GETLK, &range) != 0 || range.l_type != F_UNLCK;
    }

private:
    static struct flock byte(short type, qint64 place)
    {
        struct flock range = {};
        range.l_type = type;
        range.l_start = place;
        range.l_len = 1;
        return range;
    }

    bool set(short type, qint64 place)
    {
        struct flock range = byte(type, place);
        error_ = 0;
        while (::fcntl(file_, F_OFD_SETLK, &range) != 0) {
            if (errno == EINTR)
                continue;
            if (errno != EAGAIN && errno != EACCES) // such as a share that knows no locks
                error_ = errno;
            return false;
        }
        return true;
    }

    Descriptor file_;
    bool readOnly_;
    int error_ = 0;
};

int openFile(const QString& path, int flags, QString* error)
{
    const int descriptor = ::open(QFile::encodeName(path).constData(), flags | O_CLOEXEC, 0666);
    if (descriptor < 0 && error != nullptr) {
        const int why = errno;
        *error = reason(path, why);
        errno = why;
    }
    return descriptor;
}

class Disk : public Storage {
public:
    std::unique_ptr<StorageFile> open(const QString& path, Mode mode, QString* error) override
    {
        const int flags = mode == Mode::Read ? O_RDONLY : mode == Mode::ReadWrite ? O_RDWR : O_RDWR | O_CREAT | O_EXCL;
        const int descriptor = openFile(path, flags, error);
        if (descriptor >= 0 && mode == Mode::Create)
            files::system::settleRights(descriptor, path, files::For::Everyone);
        return descriptor < 0 ? nullptr : std::make_unique<DiskFile>(path, descriptor);
    }

    std::unique_ptr<StorageLocks> openLocks(const QString& path, QString* error) override
    {
        int descriptor = openFile(path, O_RDWR, error);
        if (descriptor < 0 && errno == ENOENT) {
            descriptor = openFile(path, O_RDWR | O_CREAT, error);
            if (descriptor >= 0)
                files::system::settleRights(descriptor, path, files::For::Everyone);
        }
        const bool readOnly = descriptor < 0 && (errno == EACCES || errno == EROFS || errno == EPERM);
        if (readOnly)
            descriptor = openFile(path, O_RDONLY, error);
        return descriptor < 0 ? nullptr : std::make_unique<DiskLocks>(path, descriptor, readOnly);
    }

    bool exists(const QString& path) const override
    {
        struct stat information;
        return ::stat(QFile::encodeName(path).constData(), &information) == 0 && S_ISREG(information.st_mode);
    }

    QString locate(const QString& path) const override { return files::native(path); }

    QString find(const QString& folder, const QString& name) const override
    {
        const QString asked = folder + u'/' + name;
        if (exists(asked))
            return asked;
        const QStringList files = QDir(folder).entryList(QDir::Files | QDir::Hidden);
        for (const QString& file : files)
            if (file.compare(name, Qt::CaseInsensitive) == 0)
                return folder + u'/' + file;
        return asked;
    }

    bool replace(const QString& from, const QString& to) override
    {
        if (const Descriptor next(from, openFile(from, O_RDONLY, nullptr)); next >= 0)
            files::system::settleRights(next, to, files::For::Everyone);
        return std::rename(QFile::encodeName(from).constData(), QFile::encodeName(to).constData()) == 0;
    }

    bool remove(const QString& path) override { return ::unlink(QFile::encodeName(path).constData()) == 0; }

    bool flushFolder(const QString& folder) override { return files::system::flushFolder(folder); }

    qint64 modified(const QString& path) const override
    {
        struct stat information;
        if (::stat(QFile::encodeName(path).constData(), &information) != 0)
            return 0;
        return qint64(information.st_mtim.tv_sec) * 1'000'000'000 + information.st_mtim.tv_nsec;
    }
};

} // namespace

Storage& disk()
{
    static Disk storage;
    return storage;
}

} // namespace tables
