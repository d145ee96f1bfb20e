// Files and byte-range locks of Windows.
#include "platform/files/paths.h"
#include "platform/files/refusal.h"
#include "platform/files/system.h"
#include "platform/files/windows_name.h"
#include "platform/files/write_whole.h"
#include "platform/tables/process_locks.h"
#include "platform/text/literals.h"

#ifndef NOMINMAX
#define NOMINMAX
#endif
#define WIN32_LEAN_AND_MEAN
#include <algorithm>

#include <windows.h>

namespace tables {

namespace {

using files::system::windowsName;

QString reason(const QString& path, DWORD error)
{
    QString why = qt_error_string(int(error));
    if (error == ERROR_ACCESS_DENIED)
        (void)files::exact::mayBeReplaced(path, &why); // says so when it is write-protected
    return path + u": "_s + (error == ERROR_SHARING_VIOLATION ? files::refusal(path, why) : why);
}

OVERLAPPED at(qint64 offset)
{
    OVERLAPPED place = {};
    place.Offset = DWORD(quint64(offset) & 0xFFFF'FFFF);
    place.OffsetHigh = DWORD(quint64(offset) >> 32);
    return place;
}

class Handle {
public:
    Handle(const QString& path, HANDLE handle) : path_(path), handle_(handle) {}
    ~Handle() { ::CloseHandle(handle_); }
    Handle(const Handle&) = delete;
    Handle& operator=(const Handle&) = delete;

    const QString& path() const { return path_; }
    operator HANDLE() const { return handle_; }

    bool isInPlace() const
    {
        FILE_STANDARD_INFO information;
        return ::GetFileInformationByHandleEx(handle_, FileStandardInfo, &information, sizeof information)
               && !information.DeletePending && information.NumberOfLinks > 0;
    }

private:
    QString path_;
    HANDLE handle_;
};

class DiskFile : public StorageFile {
public:
    DiskFile(const QString& path, HANDLE handle) : file_(path, handle) {}

    qint64 size() const override
    {
        LARGE_INTEGER size;
        return ::GetFileSizeEx(file_, &size) ? size.QuadPart : noted(qint64(-1));
    }

    qint64 read(qint64 offset, std::span<char> into) const override
    {
        qint64 done = 0;
        while (done < qint64(into.size())) {
            OVERLAPPED place = at(offset + done);
            DWORD part = 0;
            if (!::ReadFile(file_, into.data() + done, piece(qint64(into.size()) - done), &part, &place)
                && ::GetLastError() != ERROR_HANDLE_EOF)
                return noted(qint64(-1));
            if (part == 0)
                break;
            done += part;
        }
        return done;
    }

    bool write(qint64 offset, std::span<const char> bytes) override
    {
        for (qint64 done = 0; done < qint64(bytes.size());) {
            OVERLAPPED place = at(offset + done);
            DWORD part = 0;
            if (!::WriteFile(file_, bytes.data() + done, piece(qint64(bytes.size()) - done), &part, &place))
                return noted(false);
            done += part;
        }
        return true;
    }

    bool resize(qint64 size) override
    {
        FILE_END_OF_FILE_INFO end;
        end.EndOfFile.QuadPart = size;
        return ::SetFileInformationByHandle(file_, FileEndOfFileInfo, &end, sizeof end) || noted(false);
    }

    bool flush() override { return ::FlushFileBuffers(file_) || noted(false); }
    QString error() const override { return error_ == 0 ? QString() : reason(file_.path(), error_); }

    bool isInPlace() const override { return file_.isInPlace(); }

private:
    static DWORD piece(qint64 length) { return DWORD(std::min<qint64>(length, 1 << 30)); }

    template <class Answer>
    Answer noted(Answer answer) const
    {
        error_ = ::GetLastError();
        return answer;
    }

    Handle file_;
    mutable DWORD error_ = 0;
};

// The process's own handle on a lock file.
class DiskLocks : public StorageLocks {
public:
    DiskLocks(const QString& path, HANDLE handle, bool readOnly) : file_(path, handle), readOnly_(readOnly) {}

    bool isReadOnly() const override { return readOnly_; }
    bool isInPlace() const override { return file_.isInPlace(); }

    bool tryLock(qint64 place, Kind kind) override { return set(place, kind); }
    QString error() const override { return error_ == 0 ? QString() : reason(file_.path(), error_); }
    void unlock(qint64 place) override { free(place); }

    // The system does not tell who holds a byte.
    bool isHeldByOther(qint64 place) const override
    {
        const bool isFree = set(place, Kind::Exclusive);
        if (isFree)
            free(place);
        return !isFree;
    }

private:
    bool set(qint64 place, Kind kind) const
    {
        OVERLAPPED where = at(place);
        const DWORD flags = LOCKFILE_FAIL_IMMEDIATELY | (kind == Kind::Exclusive ? LOCKFILE_EXCLUSIVE_LOCK : 0);
        const bool isDone = ::LockFileEx(file_, flags, 0, 1, 0, &where);
        const DWORD why = isDone ? 0 : ::GetLastError();
        error_ = why == ERROR_LOCK_VIOLATION || why == ERROR_IO_PENDING ? 0 : why;
        return isDone;
    }

    void free(qint64 place) const
    {
        OVERLAPPED where = at(place);
        ::UnlockFileEx(file_, 0, 1, 0, &where);
    }

    Handle file_;
    bool readOnly_;
    mutable DWORD error_ = 0;
};

// Others may read, write, rename and remove the file meanwhile; who may do what is settled by the lock file.
HANDLE openFile(const QString& path, DWORD access, DWORD disposition, QString* error)
{
    HANDLE handle = INVALID_HANDLE_VALUE;
    files::system::openWhenFree([&, name = windowsName(path)] {
        handle = ::CreateFileW(name.c_str(), access, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, nullptr,
                               disposition, FILE_ATTRIBUTE_NORMAL, nullptr);
        return handle != INVALID_HANDLE_VALUE;
    });
    if (handle == INVALID_HANDLE_VALUE && error != nullptr) {
        const DWORD why = ::GetLastError();
        *error = reason(path, why);
        ::SetLastError(why);
    }
    return handle;
}

class Disk : public Storage {
public:
    std::unique_ptr<StorageFile> open(const QString& path, Mode mode, QString* error) override
    {
        const DWORD access = mode == Mode::Read ? GENERIC_READ : GENERIC_READ | GENERIC_WRITE;
        const HANDLE handle = openFile(path, access, mode == Mode::Create ? CREATE_NEW : OPEN_EXISTING, error);
        return handle == INVALID_HANDLE_VALUE ? nullptr : std::make_unique<DiskFile>(path, handle);
    }

    std::unique_ptr<StorageLocks> openLocks(const QString& path, QString* error) override
    {
        return ProcessLocks::of(path, [&]() -> std::unique_ptr<StorageLocks> {
            HANDLE handle = openFile(path, GENERIC_READ | GENERIC_WRITE, OPEN_ALWAYS, error);
            const DWORD why = ::GetLastError();
            const bool readOnly =
                handle == INVALID_HANDLE_VALUE && (why == ERROR_ACCESS_DENIED || why == ERROR_WRITE_PROTECT);
            if (readOnly)
                handle = openFile(path, GENERIC_READ, OPEN_EXISTING, error);
            return handle == INVALID_HANDLE_VALUE ? nullptr : std::make_unique<DiskLocks>(path, handle, readOnly);
        });
    }

    bool exists(const QString& path) const override
    {
        const DWORD attributes = ::GetFileAttributesW(windowsName(path).c_str());
        return attributes != INVALID_FILE_ATTRIBUTES && (attributes & FILE_ATTRIBUTE_DIRECTORY) == 0;
    }

    QString locate(const QString& path) const override { return files::native(path); }

    QString find(const QString& folder, const QString& name) const override { return folder + u'/' + name; }

    bool replace(const QString& from, const QString& to) override { return files::system::replaceFile(from, to); }

    bool remove(const QString& path) override { return files::system::remove(path); }

    // Renames wait for the disk by themselves, and the file system keeps its own journal of names.
    bool flushFolder(const QString&) override { return true; }

    qint64 modified(const QString& path) const override
    {
        WIN32_FILE_ATTRIBUTE_DATA information;
        if (!::GetFileAttributesExW(windowsName(path).c_str(), GetFileExInfoStandard, &information))
            return 0;
        const FILETIME& time = information.ftLastWriteTime;
        return (qint64(time.dwHighDateTime) << 32 | time.dwLowDateTime) * 100; // in steps of 100 nanoseconds
    }
};

} // namespace

Storage& disk()
{
    static Disk storage;
    return storage;
}

} // namespace tables
