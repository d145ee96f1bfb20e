// Changing an index file: building it whole, and putting in or taking out one key.
#include "platform/tables/engine/ntx_pages.h"
#include "platform/text/literals.h"

#include <algorithm>

namespace tables {

namespace {

std::vector<NtxItem> itemsOf(const NtxPage& page)
{
    std::vector<NtxItem> items;
    items.reserve(2 * size_t(page.count()) + 2);
    for (int i = 0; i < page.count(); ++i)
        items.push_back(page.item(i));
    return items;
}

// Hands finished pages to the file in large pieces, one behind the other.
class PageWriter {
public:
    explicit PageWriter(NtxFile::Pages& pages) : pages_(pages) {}

    quint32 write(const NtxPage& page)
    {
        waiting_.insert(waiting_.end(), std::begin(page.bytes), std::end(page.bytes));
        if (waiting_.size() >= Most)
            flush();
        return pages_.pageCount++;
    }

    void flush()
    {
        if (!waiting_.empty() && !pages_.file.write(place_, waiting_))
            pages_.failed();
        place_ += qint64(waiting_.size());
        waiting_.clear();
    }

private:
    static constexpr size_t Most = 256 * NtxPageSize;

    NtxFile::Pages& pages_;
    std::vector<char> waiting_;
    qint64 place_ = NtxPageSize;
};

} // namespace

Result NtxFile::build(const Description& description, const std::function<bool(NtxEntry&)>& next)
{
    Pages& pages = *pages_;
    const NtxGeometry geometry = NtxGeometry::of(description.width);
    if (description.width <= 0 || !geometry.isPossible())
        return {Outcome::Failed, u"key too wide for an index file"_s};
    pages.forget();
    pages.description = description;
    pages.geometry = geometry;
    pages.root = 0; // no index until all is written
    pages.firstFree = 0;
    pages.pageCount = 1;
    pages.isHeaderKnown = true;

    return pages.run([&] {
        pages.writeHeader();
        // One page of each height is being filled; the key that finds it full goes up, with that page on its left.
        PageWriter writer(pages);
        std::deque<NtxPage> open;
        open.emplace_back().clear(geometry);
        for (NtxEntry entry; next(entry);) {
            NtxItem item = {0, entry.record, entry.key.data()};
            size_t height = 0;
            while (open[height].count() == geometry.maximum) {
                open[height].setLast(item.left);
                item.left = writer.write(open[height]);
                open[height].clear(geometry);
                if (++height == open.size())
                    open.emplace_back().clear(geometry);
            }
            open[height].append(geometry, item);
        }
        writer.flush();

        quint32 below = 0;
        for (const NtxPage& page : open) {
            NtxPage& last = pages.newPage();
            std::ranges::copy(page.bytes, last.bytes);
            last.setLast(below);
            below = last.number;
        }
        pages.root = below;
        // The last page of each height may have got few keys or none; its full neighbour gives some.
        for (NtxPage* page = &pages.page(below); !page->isLowest(); page = &pages.page(page->last()))
            if (pages.page(page->last()).count() < geometry.maximum / 2)
                pages.balance(*page, page->count());
        pages.writeChanges();
        if (!pages.file.resize(qint64(pages.pageCount) * NtxPageSize))
            pages.failed();
        pages.writeHeader();
    });
}

// Parts a full page around its middle key, which goes up with the new page of the lower half on its left.
NtxItem NtxFile::Pages::split(NtxPage& page, int i, const NtxItem& added, char* middleKey)
{
    const NtxPage old = page;
    std::vector<NtxItem> items = itemsOf(old);
    items.insert(items.begin() + i, added);
    const size_t half = items.size() / 2;
    NtxItem middle = items[half];
    NtxPage& lower = newPage();
    lower.fill(geometry, std::span(items).first(half), middle.left);
    page.fill(geometry, std::span(items).subspan(half + 1), old.last());
    change(page);
    std::memmove(middleKey, middle.key, size_t(geometry.keySize));
    return {lower.number, middle.record, middleKey};
}

void NtxFile::Pages::balance(NtxPage& parent, int child)
{
    const int between = child > 0 ? child - 1 : child;
    NtxPage& lower = page(parent.left(between));
    NtxPage& upper = page(parent.left(between + 1));
    if (&lower == &upper || &lower == &parent || &upper == &parent
        || (lower.count() > 0 && lower.isLowest() != upper.isLowest()))
        damaged("page with two places");
    const NtxPage oldLower = lower;
    const NtxPage oldUpper = upper;
    std::vector<NtxItem> items = itemsOf(oldLower);
    items.push_back({oldLower.last(), parent.record(between), parent.key(between)});
    const std::vector<NtxItem> rest = itemsOf(oldUpper);
    items.insert(items.end(), rest.begin(), rest.end());

    change(parent);
    change(upper);
    if (items.size() <= size_t(geometry.maximum)) {
        upper.fill(geometry, items, oldUpper.last());
        parent.remove(between);
        release(lower);
        return;
    }
    change(lower);
    const size_t half = items.size() / 2;
    lower.fill(geometry, std::span(items).first(half), items[half].left);
    upper.fill(geometry, std::span(items).subspan(half + 1), oldUpper.last());
    parent.setEntry(geometry, between, items[half]);
}

void NtxFile::collectChanges()
{
    pages_->isCollecting = true;
}

Result NtxFile::writeCollected()
{
    pages_->isCollecting = false;
    return pages_->run([] {});
}

Result NtxFile::insert(QByteArrayView key, RecordNumber record)
{
    Pages& pages = *pages_;
    return pages.run([&] {
        if (key.size() != pages.geometry.keySize)
            pages.damaged("key of another width");
        Place place;
        pages.descend(place, pages.root, key, record);
        for (int height = 0; height < place.depth_; ++height) {
            const Place::Step& step = place.path_[height];
            const NtxPage& page = pages.page(step.page);
            if (step.entry < page.count() && page.record(step.entry) == record
                && pages.compare(page.key(step.entry), record, key, record) == 0)
                return; // it is there already
        }
        char middleKey[NtxPageSize];
        NtxItem item = {0, record, key.data()};
        for (int height = place.depth_ - 1; height >= 0; --height) {
            const Place::Step step = place.path_[height];
            NtxPage& page = pages.page(step.page);
            if (page.count() < pages.geometry.maximum) {
                page.insert(pages.geometry, step.entry, item);
                pages.change(page);
                return;
            }
            item = pages.split(page, step.entry, item, middleKey);
        }
        NtxPage& top = pages.newPage();
        top.fill(pages.geometry, {&item, 1}, pages.root);
        pages.root = top.number;
        pages.isHeaderChanged = true;
    });
}

Result NtxFile::remove(QByteArrayView key, RecordNumber record)
{
    Pages& pages = *pages_;
    bool isThere = false;
    const Result result = pages.run([&] {
        if (key.size() != pages.geometry.keySize)
            pages.damaged("key of another width");
        Place place;
        pages.descend(place, pages.root, key, record);
        const int lowest = place.depth_;
        pages.toKeyAfter(place);
        isThere = !place.atEnd() && place.record_ == record && place.key_ == key;
        if (!isThere)
            return;

        Place::Step step = place.path_[place.depth_ - 1];
        NtxPage* page = &pages.page(step.page);
        pages.change(*page);
        if (place.depth_ < lowest) { // the key before it, which is in a lowest page, takes its place
            pages.descendToLast(place, page->left(step.entry));
            Place::Step& last = place.path_[place.depth_ - 1];
            NtxPage& leaf = pages.page(last.page);
            if (last.entry-- == 0)
                pages.damaged("empty page");
            page->setEntry(pages.geometry, step.entry, leaf.item(last.entry));
            pages.change(leaf);
            page = &leaf;
            step = last;
        }
        page->remove(step.entry);

        for (int height = place.depth_ - 1; height > 0; --height) {
            if (pages.page(place.path_[height].page).count() >= pages.geometry.maximum / 2)
                break;
            NtxPage& parent = pages.page(place.path_[height - 1].page);
            if (parent.count() > 0)
                pages.balance(parent, place.path_[height - 1].entry);
        }
        NtxPage& top = pages.page(pages.root);
        if (top.count() == 0 && !top.isLowest()) {
            pages.root = top.left(0);
            pages.isHeaderChanged = true;
            pages.release(top);
        }
    });
    return result && !isThere ? Result(Outcome::Missing) : result;
}

} // namespace tables
