// Files that exist only while somebody uses them: work tables of one screen, and tests.
#include "platform/tables/process_locks.h"
#include "platform/text/literals.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <vector>

namespace tables {

namespace {

struct Content {
    std::vector<char> bytes;
    std::shared_ptr<ProcessLocks> locks = std::make_shared<ProcessLocks>(nullptr);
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
        return content(path)->locks->share();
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
