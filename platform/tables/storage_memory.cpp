// Files that exist only while somebody uses them: work tables of one screen, and tests.
#include "platform/tables/storage.h"
#include "platform/text/literals.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <vector>

namespace tables {

namespace {

struct HeldByte {
    const void* owner;
    qint64 place;
    StorageLocks::Kind kind;
};

struct Content {
    std::vector<char> bytes;
    std::vector<HeldByte> locks;
    qint64 changes = 1;
};

class MemoryFile : public StorageFile {
public:
    explicit MemoryFile(std::shared_ptr<Content> content) : content_(std::move(content)) {}

    qint64 size() const override { return qint64(content_->bytes.size()); }

    qint64 read(qint64 offset, std::span<char> into) const override
    {
        const std::vector<char>& bytes = content_->bytes;
        if (offset < 0 || offset >= qint64(bytes.size()))
            return 0;
        const size_t length = std::min(into.size(), bytes.size() - size_t(offset));
        std::memcpy(into.data(), bytes.data() + offset, length);
        return qint64(length);
    }

    bool write(qint64 offset, std::span<const char> bytes) override
    {
        std::vector<char>& all = content_->bytes;
        if (all.size() < size_t(offset) + bytes.size())
            all.resize(size_t(offset) + bytes.size());
        std::ranges::copy(bytes, all.begin() + offset);
        ++content_->changes;
        return true;
    }

    bool resize(qint64 size) override
    {
        content_->bytes.resize(size_t(size));
        ++content_->changes;
        return true;
    }

    bool flush() override { return true; }
    QString error() const override { return {}; }

private:
    std::shared_ptr<Content> content_;
};

class MemoryLocks : public StorageLocks {
public:
    explicit MemoryLocks(std::shared_ptr<Content> content) : content_(std::move(content)) {}
    ~MemoryLocks() override
    {
        std::erase_if(content_->locks, [&](const HeldByte& held) { return held.owner == this; });
    }

    bool tryLock(qint64 place, Kind kind) override
    {
        if (meetsOther(place, kind))
            return false;
        content_->locks.push_back({this, place, kind});
        return true;
    }

    void unlock(qint64 place) override
    {
        std::erase_if(content_->locks, [&](const HeldByte& held) { return held.owner == this && held.place == place; });
    }

    bool isHeldByOther(qint64 place) const override { return meetsOther(place, Kind::Exclusive); }

private:
    bool meetsOther(qint64 place, Kind kind) const
    {
        return std::ranges::any_of(content_->locks, [&](const HeldByte& held) {
            return held.owner != this && held.place == place
                   && (kind == Kind::Exclusive || held.kind == Kind::Exclusive);
        });
    }

    std::shared_ptr<Content> content_;
};

class Memory : public Storage {
public:
    std::unique_ptr<StorageFile> open(const QString& path, Mode mode, QString* error) override
    {
        const auto found = files_.find(path);
        if ((found == files_.end()) != (mode == Mode::Create)) {
            if (error != nullptr)
                *error = path + (mode == Mode::Create ? u": exists"_s : u": missing"_s);
            return nullptr;
        }
        return std::make_unique<MemoryFile>(content(path));
    }

    std::unique_ptr<StorageLocks> openLocks(const QString& path, QString*) override
    {
        return std::make_unique<MemoryLocks>(content(path));
    }

    bool exists(const QString& path) const override { return files_.contains(path); }

    QString find(const QString& folder, const QString& name) const override
    {
        const QString asked = folder + u'/' + name;
        for (const auto& [path, content] : files_)
            if (path.compare(asked, Qt::CaseInsensitive) == 0)
                return path;
        return asked;
    }

    bool replace(const QString& from, const QString& to) override
    {
        const auto found = files_.find(from);
        if (found == files_.end())
            return false;
        const std::shared_ptr<Content> moved = found->second;
        files_.erase(found);
        files_[to] = moved;
        return true;
    }

    bool remove(const QString& path) override { return files_.erase(path) != 0; }
    bool flushFolder(const QString&) override { return true; }

    qint64 modified(const QString& path) const override
    {
        const auto found = files_.find(path);
        return found == files_.end() ? 0 : found->second->changes;
    }

private:
    std::shared_ptr<Content> content(const QString& path)
    {
        std::shared_ptr<Content>& found = files_[path];
        if (!found)
            found = std::make_shared<Content>();
        return found;
    }

    std::map<QString, std::shared_ptr<Content>> files_;
};

} // namespace

std::shared_ptr<Storage> memoryStorage()
{
    return std::make_shared<Memory>();
}

} // namespace tables
