// Files and byte-range locks of Linux and other POSIX systems.
#include "platform/files/drives_linux.h"
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/tables/process_locks.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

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

bool look(const QString& path, struct statx& found)
{
    return ::statx(AT_FDCWD, QFile::encodeName(path).constData(), AT_STATX_FORCE_SYNC, STATX_BASIC_STATS, &found) == 0;
}

class Descriptor {
public:
    Descriptor(const QString& path, int number) : path_(path), number_(number) {}
    ~Descriptor() { close(); }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    const QString& path() const { return path_; }
    operator int() const { return number_; }

    void close()
    {
        if (number_ >= 0)
            ::close(number_);
        number_ = -1;
    }

    bool isInPlace() const
    {
        struct statx there, opened;
        return look(path_, there) && ::statx(number_, "", AT_EMPTY_PATH, STATX_INO, &opened) == 0
               && opened.stx_ino == there.stx_ino && opened.stx_dev_major == there.stx_dev_major
               && opened.stx_dev_minor == there.stx_dev_minor;
    }

    // On a share the name of a removed file leads to it until all have closed it.
    bool isRemoved() const
    {
        struct statx opened;
        return ::statx(number_, "", AT_EMPTY_PATH, STATX_NLINK, &opened) != 0 || opened.stx_nlink == 0;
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
        const qint64 size = ::lseek(file_, 0, SEEK_END); // unlike fstat, asks the server
        return size < 0 ? noted(size) : size;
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

    bool isInPlace() const override { return file_.isInPlace() && !file_.isRemoved(); }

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

// The process's own handle on a lock file. Locks belong to the open file, so that copying the file elsewhere in this
// process frees none. On a share they belong to the process: there all programs of a computer may be given the same
// open file, and the system would take the locks of one for those of the other.
class DiskLocks : public StorageLocks {
public:
    DiskLocks(const QString& path, int descriptor, bool isOnShare, bool readOnly)
        : file_(path, descriptor), isOnShare_(isOnShare), readOnly_(readOnly)
    {
    }

    bool isReadOnly() const override { return readOnly_; }
    bool isInPlace() const override { return file_.isInPlace(); }

    bool tryLock(qint64 place, Kind kind) override { return set(kind == Kind::Exclusive ? F_WRLCK : F_RDLCK, place); }
    QString error() const override { return error_ == 0 ? QString() : reason(file_.path(), error_); }
    void unlock(qint64 place) override { set(F_UNLCK, place); }

    bool isHeldByOther(qint64 place) const override
    {
        struct flock range = byte(F_WRLCK, place);
        return ::fcntl(file_, isOnShare_ ? F_GETLK : F_OFD_GETLK, &range) != 0 || range.l_type != F_UNLCK;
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
        while (::fcntl(file_, isOnShare_ ? F_SETLK : F_OFD_SETLK, &range) != 0) {
            if (errno == EINTR)
                continue;
            const int why = errno;
            if (why == EBADF)
                file_.close(); // the connection broke, and the server forgot our locks: a new handle has to take them
            else if (isOnShare_ && type != F_UNLCK)
                set(F_UNLCK, place); // the server may have given it before another program here was seen to hold it
            error_ = why == EAGAIN || why == EACCES ? 0 : why; // such as a share that knows no locks
            return false;
        }
        return true;
    }

    Descriptor file_;
    bool isOnShare_;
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
        int flags = mode == Mode::Read ? O_RDONLY : mode == Mode::ReadWrite ? O_RDWR : O_RDWR | O_CREAT | O_EXCL;
        const bool isShared = files::system::isOnShare(path);
        if (isShared) {
            struct statx ignored;
            (void)look(path, ignored); // else the name may lead to a file that another station has replaced
            flags |= O_DIRECT;         // nothing that is read or written is kept in mind
        }
        const int descriptor = openFile(path, flags, error);
        if (descriptor < 0)
            return nullptr;
        if (mode == Mode::Create)
            files::system::settleRights(descriptor, path, files::For::Everyone);
        if (isShared) { // a file that was ever unlocked is closed at once, not a second later
            struct flock all = {};
            all.l_type = F_UNLCK;
            (void)::fcntl(descriptor, F_SETLK, &all);
        }
        return std::make_unique<DiskFile>(path, descriptor);
    }

    std::unique_ptr<StorageLocks> openLocks(const QString& path, QString* error) override
    {
        const QFileInfo file(path);
        const auto open = [&]() -> std::unique_ptr<StorageLocks> {
            int descriptor = openFile(path, O_RDWR, error);
            if (descriptor < 0 && errno == ENOENT) {
                descriptor = openFile(path, O_RDWR | O_CREAT, error);
                if (descriptor >= 0)
                    files::system::settleRights(descriptor, path, files::For::Everyone);
            }
            const bool readOnly = descriptor < 0 && (errno == EACCES || errno == EROFS || errno == EPERM);
            if (readOnly)
                descriptor = openFile(path, O_RDONLY, error);
            return descriptor < 0
                       ? nullptr
                       : std::make_unique<DiskLocks>(path, descriptor, files::system::isOnShare(path), readOnly);
        };
        return ProcessLocks::of(file.dir().canonicalPath() + u'/' + file.fileName(), open);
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
        return files::system::replaceFile(from, to);
    }

    bool remove(const QString& path) override { return files::system::remove(path); }

    bool flushFolder(const QString& folder) override { return files::system::flushFolder(folder); }

    qint64 modified(const QString& path) const override
    {
        struct statx found;
        return look(path, found) ? found.stx_mtime.tv_sec * 1'000'000'000 + found.stx_mtime.tv_nsec : 0;
    }
};

} // namespace

Storage& disk()
{
    static Disk storage;
    return storage;
}

} // namespace tables
