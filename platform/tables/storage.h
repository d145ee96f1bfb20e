// The one interface through which the table engine touches files: the disk, memory, and a failing disk for tests.
#pragma once

#include <QByteArray>
#include <QString>

#include <memory>
#include <span>

namespace tables {

class StorageFile {
public:
    virtual ~StorageFile() = default;

    virtual qint64 size() const = 0;
    virtual qint64 read(qint64 offset, std::span<char> into) const = 0; // bytes read; fewer at the end; -1 = failed
    virtual bool write(qint64 offset, std::span<const char> bytes) = 0; // all or false; a false one may be half done
    virtual bool resize(qint64 size) = 0;
    virtual bool flush() = 0; // true = it is on the disk
    virtual QString error() const = 0;
    // False once the file was removed, or another one put in its place: what is written now would be lost.
    virtual bool isInPlace() const { return true; }
};

// Single bytes of one lock file. Two handles exclude each other also within one process; a dead process holds nothing.
class StorageLocks {
public:
    virtual ~StorageLocks() = default;

    enum class Kind { Shared, Exclusive };
    virtual bool tryLock(qint64 place, Kind kind) = 0; // one attempt, for a byte that this handle does not hold yet
    virtual QString error() const { return {}; }       // why the last attempt failed, when nobody holds the byte
    virtual void unlock(qint64 place) = 0;
    virtual bool isHeldByOther(qint64 place) const = 0; // in any way; for a byte that this handle does not hold
    virtual bool isReadOnly() const { return false; }   // only shared locks can be had
    virtual bool isInPlace() const { return true; }     // false: others lock another file of that name by now
};

class Storage {
public:
    virtual ~Storage() = default;

    enum class Mode { Read, ReadWrite, Create }; // Create: a new file; an existing one is an error
    virtual std::unique_ptr<StorageFile> open(const QString& path, Mode mode, QString* error = nullptr) = 0;
    virtual std::unique_ptr<StorageLocks> openLocks(const QString& path,
                                                    QString* error = nullptr) = 0; // made if need be
    virtual bool exists(const QString& path) const = 0;
    // What a caller's file or folder is called here. The disk asks the path layer, so it takes paths of the suite.
    virtual QString locate(const QString& path) const;
    // The path of a file whose name differs at most in letter case; as asked when there is none.
    virtual QString find(const QString& folder, const QString& name) const = 0;
    // Gives `from` the name of another file. A power cut leaves `from`, or `to` with its content.
    virtual bool replace(const QString& from, const QString& to) = 0;
    virtual bool remove(const QString& path) = 0;
    virtual bool flushFolder(const QString& folder) = 0;    // makes renames and removals last
    virtual qint64 modified(const QString& path) const = 0; // nanoseconds; 0 = missing
};

Storage& disk();
std::shared_ptr<Storage> memoryStorage();

// The storage that tables opened from now on use; tests put a failing disk here. Returns the one before.
Storage* useStorage(Storage* storage);
Storage& usedStorage();

} // namespace tables
