#include "platform/tables/engine/ntx_pages.h"

#include "platform/text/literals.h"

#include <algorithm>

namespace tables {

namespace {

// Places in the header.
constexpr int Signature = 0, Version = 2, Root = 4, FirstFree = 8, ItemSize = 12, KeySize = 14, Decimals = 16,
              Maximum = 18, Half = 20, Expression = 22, ExpressionSize = 256, Descending = 280;

quint16 shortAt(const char* header, int place)
{
    return qFromLittleEndian<quint16>(header + place);
}
quint32 longAt(const char* header, int place)
{
    return qFromLittleEndian<quint32>(header + place);
}

} // namespace

NtxGeometry NtxGeometry::of(int keySize)
{
    const int items = (NtxPageSize - 2) / (keySize + 8 + 2);
    return {keySize, (items - 1) / 2 * 2};
}

void NtxPage::clear(const NtxGeometry& geometry)
{
    std::memset(bytes, 0, sizeof bytes);
    for (int i = 0; i <= geometry.maximum; ++i)
        setPlace(i, geometry.firstItem() + i * geometry.itemSize());
}

void NtxPage::fill(const NtxGeometry& geometry, std::span<const NtxItem> items, quint32 last)
{
    clear(geometry);
    for (const NtxItem& item : items)
        append(geometry, item);
    setLast(last);
}

void NtxPage::append(const NtxGeometry& geometry, const NtxItem& item)
{
    const int i = count();
    setLeft(i, item.left);
    setEntry(geometry, i, item);
    setCount(i + 1);
}

void NtxPage::insert(const NtxGeometry& geometry, int i, const NtxItem& item)
{
    const int unused = place(count() + 1);
    char* const places = bytes + 2 + 2 * i;
    std::memmove(places + 2, places, size_t(2 * (count() + 1 - i)));
    setPlace(i, unused);
    setLeft(i, item.left);
    setEntry(geometry, i, item);
    setCount(count() + 1);
}

void NtxPage::remove(int i)
{
    const int unused = place(i);
    char* const places = bytes + 2 + 2 * i;
    std::memmove(places, places + 2, size_t(2 * (count() - i)));
    setPlace(count(), unused);
    setCount(count() - 1);
}

void NtxPage::setEntry(const NtxGeometry& geometry, int i, const NtxItem& item)
{
    char* const target = bytes + place(i);
    qToLittleEndian(item.record, target + 4);
    std::memmove(target + 8, item.key, size_t(geometry.keySize));
}

// Some readers take a record number there for one more key.
void NtxPage::setLast(quint32 page)
{
    setLeft(count(), page);
    qToLittleEndian<quint32>(0, bytes + place(count()) + 4);
}

void NtxFile::Pages::damaged(const char* what) const
{
    throw Refusal{{Outcome::Damaged, QString::fromLatin1(what)}};
}

void NtxFile::Pages::failed() const
{
    throw Refusal{{Outcome::Failed, file.error()}};
}

void NtxFile::Pages::begin()
{
    ++call_;
    if (!isHeaderKnown)
        readHeader();
}

void NtxFile::Pages::readHeader()
{
    char header[NtxPageSize];
    const qint64 length = file.read(0, header);
    if (length < 0)
        failed();
    const quint16 signature = length == NtxPageSize ? shortAt(header, Signature) : 0;
    if (signature != 6 && signature != 3)
        damaged("no index file");
    geometry = {shortAt(header, KeySize), shortAt(header, Maximum)};
    if (!geometry.isPossible() || shortAt(header, ItemSize) != geometry.itemSize())
        damaged("impossible key size");
    pageCount = quint32(std::min<qint64>(file.size() / NtxPageSize, 0x400000)); // offsets have 32 bits
    root = longAt(header, Root) / NtxPageSize;
    firstFree = longAt(header, FirstFree) / NtxPageSize;
    if (longAt(header, Root) % NtxPageSize != 0 || root == 0 || root >= pageCount)
        damaged("first page outside the file");
    description.expression = QByteArray(header + Expression, qstrnlen(header + Expression, ExpressionSize));
    description.width = geometry.keySize;
    description.decimals = shortAt(header, Decimals);
    description.descending = header[Descending] != 0;
    isHeaderKnown = true;
    isHeaderChanged = false;
}

void NtxFile::Pages::writeHeader()
{
    char header[NtxPageSize] = {};
    qToLittleEndian<quint16>(6, header + Signature);
    qToLittleEndian<quint16>(1, header + Version);
    qToLittleEndian(root * NtxPageSize, header + Root);
    qToLittleEndian(firstFree * NtxPageSize, header + FirstFree);
    qToLittleEndian(quint16(geometry.itemSize()), header + ItemSize);
    qToLittleEndian(quint16(geometry.keySize), header + KeySize);
    qToLittleEndian(quint16(description.decimals), header + Decimals);
    qToLittleEndian(quint16(geometry.maximum), header + Maximum);
    qToLittleEndian(quint16(geometry.maximum / 2), header + Half);
    std::ranges::copy(
        description.expression.first(std::min<qsizetype>(description.expression.size(), ExpressionSize - 1)),
        header + Expression);
    header[Descending] = description.descending ? 1 : 0;
    if (!file.write(0, header))
        failed();
    isHeaderChanged = false;
}

void NtxFile::Pages::writeChanges()
{
    for (NtxPage* page : changed_) {
        if (!file.write(qint64(page->number) * NtxPageSize, page->bytes))
            failed();
        page->isChanged = false;
    }
    changed_.clear();
    if (isHeaderChanged) {
        char places[ItemSize - Root];
        qToLittleEndian(root * NtxPageSize, places);
        qToLittleEndian(firstFree * NtxPageSize, places + FirstFree - Root);
        if (!file.write(Root, places))
            failed();
        isHeaderChanged = false;
    }
}

void NtxFile::Pages::forget()
{
    isHeaderKnown = false;
    frames_.clear();
    byNumber_.clear();
    changed_.clear();
    isHeaderChanged = false;
    isCollecting = false;
}

NtxPage& NtxFile::Pages::page(quint32 number)
{
    if (number < byNumber_.size() && byNumber_[number] != nullptr) {
        NtxPage& known = *byNumber_[number];
        known.usedBy = call_;
        known.isRecent = true;
        return known;
    }
    return readPage(number);
}

NtxPage& NtxFile::Pages::readPage(quint32 number)
{
    if (number == 0 || number >= pageCount)
        damaged("page outside the file");
    NtxPage& read = frame();
    const qint64 length = file.read(qint64(number) * NtxPageSize, read.bytes);
    if (length < 0)
        failed();
    if (length < NtxPageSize)
        damaged("page outside the file");
    check(read);
    read.number = number;
    if (byNumber_.size() <= number)
        byNumber_.resize(number + 1);
    byNumber_[number] = &read;
    return read;
}

// Room for one more page; when all is taken, that of a page which nobody has asked for lately.
NtxPage& NtxFile::Pages::frame()
{
    NtxPage* page = nullptr;
    if (frames_.size() < MostPages) {
        page = &frames_.emplace_back();
    } else {
        for (;;) {
            page = &frames_[hand_ = (hand_ + 1) % frames_.size()];
            if (page->usedBy == call_ || page->isChanged)
                continue;
            if (!page->isRecent)
                break;
            page->isRecent = false;
        }
        if (page->number != 0)
            byNumber_[page->number] = nullptr;
    }
    page->number = 0;
    page->usedBy = call_;
    page->isRecent = true;
    page->isChanged = false;
    return *page;
}

NtxPage& NtxFile::Pages::newPage()
{
    if (firstFree != 0) {
        NtxPage& unused =
            firstFree < byNumber_.size() && byNumber_[firstFree] ? *byNumber_[firstFree] : readPage(firstFree);
        if (unused.count() != 0 || unused.number == root)
            damaged("page both free and used");
        unused.usedBy = call_;
        firstFree = unused.left(0);
        isHeaderChanged = true;
        unused.clear(geometry);
        change(unused);
        return unused;
    }
    if (pageCount >= 0x400000)
        throw Refusal{{Outcome::Failed, u"index file full"_s}};
    NtxPage& page = frame();
    page.clear(geometry);
    page.number = pageCount++;
    byNumber_.resize(std::max<size_t>(byNumber_.size(), pageCount));
    byNumber_[page.number] = &page;
    change(page);
    return page;
}

void NtxFile::Pages::release(NtxPage& page)
{
    page.clear(geometry);
    page.setLeft(0, firstFree);
    firstFree = page.number;
    isHeaderChanged = true;
    change(page);
}

void NtxFile::Pages::change(NtxPage& page)
{
    if (!page.isChanged)
        changed_.push_back(&page);
    page.isChanged = true;
}

void NtxFile::Pages::check(const NtxPage& page) const
{
    const int count = page.count();
    if (count > geometry.maximum)
        damaged("too many keys in a page");
    const int first = geometry.firstItem();
    const int last = NtxPageSize - geometry.itemSize();
    for (int i = 0; i <= geometry.maximum; ++i)
        if (page.place(i) < first || page.place(i) > last)
            damaged("key outside its page");
    const bool isLowest = page.isLowest();
    for (int i = 0; i < count + (isLowest ? 0 : 1); ++i) {
        const quint32 left = page.leftOffset(i);
        if ((left == 0) != isLowest || left % NtxPageSize != 0 || left / NtxPageSize >= pageCount)
            damaged("page outside the file");
    }
    for (int i = 1; i < count; ++i)
        if (compare(page.key(i - 1), page.record(i - 1), {page.key(i), geometry.keySize}, page.record(i)) >= 0)
            damaged("keys out of order");
}

int NtxFile::Pages::lowerBound(const NtxPage& page, QByteArrayView key, RecordNumber record) const
{
    int first = 0;
    int length = page.count();
    while (length > 0) {
        const int half = length / 2;
        if (compare(page.key(first + half), page.record(first + half), key, record) < 0) {
            first += half + 1;
            length -= half + 1;
        } else {
            length = half;
        }
    }
    return first;
}

} // namespace tables
