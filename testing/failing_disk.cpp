#include "testing/failing_disk.h"

#include "platform/text/literals.h"

#include <algorithm>
#include <cstring>
#include <utility>

namespace tables {

namespace {
constexpr size_t BlockLength = 4096; // written wholly or not at all
}

struct FailingDisk::Content {
    struct Write {
        size_t offset;
        std::vector<char> bytes;
        size_t sizeAfter;
    };
    std::vector<char> now;
    std::vector<char> onDisk;
    std::vector<Write> writesSince;
    qint64 modified = 1;

    void write(size_t offset, std::span<const char> bytes)
    {
        if (now.size() < offset + bytes.size())
            now.resize(offset + bytes.size());
        std::ranges::copy(bytes, now.begin() + qint64(offset));
        writesSince.push_back({offset, {bytes.begin(), bytes.end()}, now.size()});
        ++modified;
    }

    void resize(size_t size)
    {
        now.resize(size);
        writesSince.push_back({size, {}, size});
        ++modified;
    }

    void flush()
    {
        onDisk = now;
        writesSince.clear();
    }
};

class FailingDisk::File : public StorageFile {
public:
    File(FailingDisk& disk, std::shared_ptr<Content> content)
        : disk_(disk), content_(std::move(content)), generation_(disk.generation_)
    {
    }

    qint64 size() const override { return works(Kind::Reading) ? qint64(content_->now.size()) : -1; }

    qint64 read(qint64 offset, std::span<char> into) const override
    {
        if (!works(Kind::Reading))
            return -1;
        if (offset >= qint64(content_->now.size()))
            return 0;
        const size_t length = std::min(into.size(), content_->now.size() - size_t(offset));
        std::memcpy(into.data(), content_->now.data() + offset, length);
        return qint64(length);
    }

    bool write(qint64 offset, std::span<const char> bytes) override
    {
        const bool isWhole = works(Kind::Writing);
        if (isWhole || disk_.trouble_ != Trouble::Stop) // a full disk takes the first half
            content_->write(size_t(offset), isWhole ? bytes : bytes.first(bytes.size() / 2));
        return isWhole;
    }

    bool resize(qint64 size) override
    {
        const bool isDone = works(Kind::Writing);
        if (isDone)
            content_->resize(size_t(size));
        return isDone;
    }

    bool flush() override
    {
        const bool isDone = works(Kind::Writing);
        if (isDone)
            content_->flush();
        return isDone;
    }

    QString error() const override { return u"no space left on device"_s; }

private:
    bool works(Kind kind) const { return disk_.works(kind) && generation_ == disk_.generation_; }

    FailingDisk& disk_;
    std::shared_ptr<Content> content_;
    int generation_;
};

FailingDisk::FailingDisk() : lockKeeper_(memoryStorage()) {}
FailingDisk::~FailingDisk() = default;

void FailingDisk::troubleAt(int call, Trouble trouble)
{
    calls_ = 0;
    troubleCall_ = call;
    trouble_ = trouble;
}

bool FailingDisk::works(Kind kind) const
{
    if (isLookedAt_)
        return true;
    if (beforeWriting && kind == Kind::Writing) {
        isLookedAt_ = true;
        beforeWriting();
        isLookedAt_ = false;
    }
    ++calls_;
    switch (trouble_) {
    case Trouble::None: return true;
    case Trouble::OneCall: return calls_ != troubleCall_;
    case Trouble::FromHere: return calls_ < troubleCall_ || (kind == Kind::Reading && calls_ != troubleCall_);
    case Trouble::Stop: return calls_ < troubleCall_;
    }
    return true;
}

void FailingDisk::restart()
{
    ++generation_;
    troubleAt(std::numeric_limits<int>::max(), Trouble::None);
    lockKeeper_ = memoryStorage();
}

void FailingDisk::restartAfterPowerCut(unsigned seed)
{
    std::mt19937 random(seed);
    const size_t renames = random() % (renamesSince_.size() + 1);
    for (size_t i = 0; i < renames; ++i)
        renamesSince_[i](namesOnDisk_);
    renamesSince_.clear();
    names_ = namesOnDisk_;
    for (const auto& [path, content] : names_)
        cutPower(*content, random);
    restart();
}

// The system writes blocks when it likes: each holds what it held after any one of the writes to it.
void FailingDisk::cutPower(Content& content, std::mt19937& random) const
{
    std::vector<char> left = content.onDisk;
    if (const size_t which = random() % (content.writesSince.size() + 1); which > 0)
        left.resize(content.writesSince[which - 1].sizeAfter);
    for (size_t block = 0; block < left.size(); block += BlockLength) {
        const size_t end = std::min(block + BlockLength, left.size());
        const auto touches = [&](const Content::Write& write) {
            return write.offset < end && write.offset + write.bytes.size() > block;
        };
        size_t kept = random() % (size_t(std::ranges::count_if(content.writesSince, touches)) + 1);
        for (const Content::Write& write : content.writesSince) {
            if (!touches(write))
                continue;
            if (kept-- == 0)
                break;
            const size_t from = std::max(block, write.offset), to = std::min(end, write.offset + write.bytes.size());
            std::copy_n(write.bytes.begin() + qint64(from - write.offset), to - from, left.begin() + qint64(from));
        }
    }
    content.now = left;
    content.flush();
    ++content.modified;
}

std::unique_ptr<FailingDisk> FailingDisk::copy() const
{
    auto disk = std::make_unique<FailingDisk>();
    std::map<std::shared_ptr<Content>, std::shared_ptr<Content>> copies;
    const auto copyNames = [&](const Names& from, Names& to) {
        for (const auto& [path, content] : from) {
            std::shared_ptr<Content>& copied = copies[content];
            if (!copied)
                copied = std::make_shared<Content>(*content);
            to[path] = copied;
        }
    };
    copyNames(names_, disk->names_);
    copyNames(namesOnDisk_, disk->namesOnDisk_);
    disk->renamesSince_ = renamesSince_;
    return disk;
}

void FailingDisk::rename(const std::function<void(Names&)>& change)
{
    change(names_);
    renamesSince_.push_back(change);
}

std::unique_ptr<StorageFile> FailingDisk::open(const QString& path, Mode mode, QString* error)
{
    const auto found = names_.find(path);
    const bool isPossible = works(mode == Mode::Create ? Kind::Writing : Kind::Reading)
                            && (found == names_.end()) == (mode == Mode::Create);
    if (!isPossible) {
        if (error != nullptr)
            *error = path;
        return nullptr;
    }
    if (mode == Mode::Create)
        rename([path, content = std::make_shared<Content>()](Names& names) { names[path] = content; });
    return std::make_unique<File>(*this, names_[path]);
}

std::unique_ptr<StorageLocks> FailingDisk::openLocks(const QString& path, QString* error)
{
    if (!works(Kind::Reading)) {
        if (error != nullptr)
            *error = path;
        return nullptr;
    }
    return lockKeeper_->openLocks(path, error);
}

bool FailingDisk::exists(const QString& path) const
{
    return names_.contains(path);
}

QString FailingDisk::find(const QString& folder, const QString& name) const
{
    return folder + u'/' + name;
}

bool FailingDisk::replace(const QString& from, const QString& to)
{
    if (!works(Kind::Writing) || !names_.contains(from))
        return false;
    // As on a card, where a copy takes the place before the old name goes.
    rename([from, to, left = std::make_shared<Content>(*names_[from])](Names& names) {
        if (const auto found = names.find(from); found != names.end())
            names[to] = std::exchange(found->second, left);
    });
    rename([from](Names& names) { names.erase(from); });
    return true;
}

bool FailingDisk::remove(const QString& path)
{
    if (!names_.contains(path) || !works(Kind::Writing))
        return false;
    rename([path](Names& names) { names.erase(path); });
    return true;
}

bool FailingDisk::flushFolder(const QString&)
{
    if (!works(Kind::Writing))
        return false;
    namesOnDisk_ = names_;
    renamesSince_.clear();
    return true;
}

qint64 FailingDisk::modified(const QString& path) const
{
    const auto found = names_.find(path);
    return found == names_.end() ? 0 : found->second->modified;
}

std::unique_ptr<StorageFile> OtherStation::open(const QString& path, Mode mode, QString* error)
{
    return disk_.open(path, mode, error);
}

std::unique_ptr<StorageLocks> OtherStation::openLocks(const QString& path, QString* error)
{
    return disk_.openLocks(path, error);
}

} // namespace tables
