// Opening an index file and walking in it.
#include "platform/tables/engine/ntx.h"

#include "platform/tables/engine/ntx_pages.h"

#include <algorithm>

namespace tables {

namespace {

// The stamp lies at the end of the header, where the format has nothing.
constexpr int StampSize = 32;
constexpr int StampPlace = NtxPageSize - StampSize;
constexpr quint32 StampMark = 0x54534B49;

} // namespace

NtxFile::NtxFile(StorageFile& file) : pages_(std::make_unique<Pages>(file)) {}

NtxFile::~NtxFile() = default;

Result NtxFile::open()
{
    pages_->forget();
    return pages_->run([] {});
}

const NtxFile::Description& NtxFile::description() const
{
    return pages_->description;
}

NtxFile::Stamp NtxFile::stamp() const
{
    char bytes[StampSize];
    if (pages_->file.read(StampPlace, bytes) != StampSize || qFromLittleEndian<quint32>(bytes) != StampMark)
        return {.changeNumber = 1}; // true for no table
    return {qFromLittleEndian<quint64>(bytes + 8), qFromLittleEndian<quint64>(bytes + 16),
            qFromLittleEndian<quint64>(bytes + 24)};
}

bool NtxFile::setStamp(const Stamp& stamp)
{
    char bytes[StampSize] = {};
    qToLittleEndian(StampMark, bytes);
    qToLittleEndian(stamp.changeNumber, bytes + 8);
    qToLittleEndian(stamp.tableModified, bytes + 16);
    qToLittleEndian(stamp.tableSize, bytes + 24);
    return pages_->file.write(StampPlace, bytes);
}

void NtxFile::forgetPages()
{
    pages_->forget();
}

void NtxFile::Pages::push(Place& place, quint32 page, int entry)
{
    if (place.depth_ == Place::MaximumDepth)
        damaged("pages in a circle");
    place.path_[place.depth_++] = {page, entry};
}

void NtxFile::Pages::take(Place& place, const NtxPage& page, int entry)
{
    place.key_.resize(geometry.keySize);
    std::memcpy(place.key_.data(), page.key(entry), size_t(geometry.keySize));
    place.record_ = page.record(entry);
}

void NtxFile::Pages::descend(Place& place, quint32 number, QByteArrayView key, RecordNumber record)
{
    while (number != 0) {
        const NtxPage& here = page(number);
        const int entry = lowerBound(here, key, record);
        push(place, number, entry);
        number = here.isLowest() ? 0 : here.left(entry);
    }
}

void NtxFile::Pages::descendToFirst(Place& place, quint32 number)
{
    while (number != 0) {
        push(place, number, 0);
        number = page(number).left(0);
    }
}

void NtxFile::Pages::descendToLast(Place& place, quint32 number)
{
    while (number != 0) {
        const NtxPage& here = page(number);
        push(place, number, here.count());
        number = here.last();
    }
}

void NtxFile::Pages::toKeyAfter(Place& place)
{
    for (; place.depth_ > 0; --place.depth_) {
        const Place::Step& step = place.path_[place.depth_ - 1];
        const NtxPage& here = page(step.page);
        if (step.entry < here.count())
            return take(place, here, step.entry);
    }
    place.record_ = 0;
}

void NtxFile::Pages::toKeyBefore(Place& place)
{
    for (; place.depth_ > 0; --place.depth_) {
        Place::Step& step = place.path_[place.depth_ - 1];
        if (step.entry > 0)
            return take(place, page(step.page), --step.entry);
    }
    place.record_ = 0;
}

void NtxFile::Pages::step(Place& place, bool forward)
{
    if (place.atEnd())
        return;
    Place::Step& step = place.path_[place.depth_ - 1];
    const NtxPage& here = page(step.page);
    if (step.entry >= here.count())
        damaged("place without a key");
    char key[NtxPageSize];
    std::ranges::copy(place.key_, key);
    const RecordNumber record = place.record_;
    if (forward) {
        ++step.entry;
        if (!here.isLowest())
            descendToFirst(place, here.left(step.entry));
        toKeyAfter(place);
    } else {
        if (!here.isLowest())
            descendToLast(place, here.left(step.entry));
        toKeyBefore(place);
    }
    // Whoever always gets on comes to an end, whatever the pages point to.
    if (!place.atEnd()
        && (compare(place.key_.constData(), place.record_, {key, geometry.keySize}, record) > 0) != forward)
        damaged("keys out of order");
}

Result NtxFile::first(Place& place) const
{
    place.depth_ = 0;
    return pages_->run([&] {
        pages_->descendToFirst(place, pages_->root);
        pages_->toKeyAfter(place);
    });
}

Result NtxFile::last(Place& place) const
{
    place.depth_ = 0;
    return pages_->run([&] {
        pages_->descendToLast(place, pages_->root);
        pages_->toKeyBefore(place);
    });
}

Result NtxFile::find(QByteArrayView keyBeginning, Place& place) const
{
    return find(keyBeginning, 0, place);
}

Result NtxFile::find(QByteArrayView key, RecordNumber record, Place& place) const
{
    place.depth_ = 0;
    return pages_->run([&] {
        pages_->descend(place, pages_->root, key.first(std::min<qsizetype>(key.size(), pages_->geometry.keySize)),
                        record);
        pages_->toKeyAfter(place);
    });
}

Result NtxFile::next(Place& place) const
{
    return pages_->run([&] { pages_->step(place, true); });
}

Result NtxFile::previous(Place& place) const
{
    return pages_->run([&] { pages_->step(place, false); });
}

namespace {

// Reads the lowest pages of a long walk, many at once where they follow one another, and keeps none.
class LeafReader {
public:
    explicit LeafReader(NtxFile::Pages& pages) : pages_(pages) {}

    const NtxPage& read(quint32 number)
    {
        if (const NtxPage* known = pages_.known(number))
            return *known;
        if (number < first_ || number >= first_ + count_) {
            const bool isNear = number >= first_ && number < first_ + count_ + 8;
            readAhead(number, isNear ? 64 : 1);
        }
        std::memcpy(page_.bytes, ahead_.data() + size_t(number - first_) * NtxPageSize, NtxPageSize);
        pages_.check(page_);
        return page_;
    }

    void readAhead(quint32 number, quint32 pages)
    {
        const quint32 wanted = std::min(pages, pages_.pageCount - number);
        ahead_.resize(size_t(wanted) * NtxPageSize);
        const qint64 length = pages_.file.read(qint64(number) * NtxPageSize, ahead_);
        if (length < 0)
            pages_.failed();
        if (length < NtxPageSize)
            pages_.damaged("page outside the file");
        first_ = number;
        count_ = quint32(length / NtxPageSize);
    }

private:
    NtxFile::Pages& pages_;
    NtxPage page_;
    std::vector<char> ahead_;
    quint32 first_ = 0;
    quint32 count_ = 0;
};

} // namespace

Result NtxFile::records(QByteArrayView beginning, std::vector<RecordNumber>& into, qsizetype alike) const
{
    const size_t before = into.size();
    char last[NtxPageSize];
    const auto take = [&](const char* key, RecordNumber record) {
        if (alike > 0 && into.size() > before && std::memcmp(key, last, size_t(alike)) == 0)
            into.pop_back();
        std::copy_n(key, alike, last);
        into.push_back(record);
    };
    const Result result = pages_->run([&] {
        Pages& pages = *pages_;
        const size_t length = size_t(std::min<qsizetype>(beginning.size(), pages.geometry.keySize));
        const auto begins = [&](const NtxPage& page, int i) {
            return length == 0 || std::memcmp(page.key(i), beginning.data(), length) == 0;
        };
        Place place;
        pages.descend(place, pages.root, beginning.first(qsizetype(length)), 0);
        const int lowest = place.depth_;
        LeafReader leaves(pages);
        if (alike > 0) // pages that came one by one lie anywhere, and such a walk passes all of them
            leaves.readAhead(1, pages.pageCount);
        QByteArray lastKey;
        RecordNumber lastRecord = 0;
        for (;;) {
            pages.begin(); // what was looked at before may go
            const NtxPage& leaf = leaves.read(place.path_[lowest - 1].page);
            const int count = leaf.count();
            int i = place.path_[lowest - 1].entry;
            if (!leaf.isLowest())
                pages.damaged("branches of different length");
            if (i < count && lastRecord != 0 && pages.compare(leaf.key(i), leaf.record(i), lastKey, lastRecord) <= 0)
                pages.damaged("keys out of order");
            for (const bool all = i < count && begins(leaf, count - 1); i < count; ++i) {
                if (!all && !begins(leaf, i))
                    return;
                take(leaf.key(i), leaf.record(i));
            }

            --place.depth_;
            pages.toKeyAfter(place);
            if (place.atEnd())
                return;
            Place::Step& step = place.path_[place.depth_ - 1];
            const NtxPage& branch = pages.page(step.page);
            if (!begins(branch, step.entry))
                return;
            take(place.key_.constData(), place.record_);
            lastKey = place.key_;
            lastRecord = place.record_;
            quint32 number = branch.left(++step.entry);
            for (; place.depth_ < lowest - 1; number = pages.page(number).left(0))
                pages.push(place, number, 0);
            pages.push(place, number, 0);
        }
    });
    if (!result)
        into.resize(before);
    return result;
}

} // namespace tables
