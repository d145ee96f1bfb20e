#include "apps/galvina/file_list/thumbnails.h"

#include "apps/galvina/images/image_file.h"
#include "platform/text/literals.h"

#include <algorithm>

namespace galvina {

namespace {

constexpr qsizetype bytesBesidePixels = 512;

qsizetype costOf(QSize size)
{
    return qsizetype(size.width()) * size.height() * 4 + bytesBesidePixels;
}

} // namespace

Thumbnails::Thumbnails(qsizetype memory) : cache_(memory)
{
    pool_.setMaxThreadCount(std::clamp(QThread::idealThreadCount() - 1, 1, 4));
    pool_.setThreadPriority(QThread::LowPriority);
}

Thumbnails::~Thumbnails()
{
    pool_.waitForDone();
}

Thumbnails::Wish Thumbnails::wishFor(const FileEntry& entry) const
{
    return {u"%1 %2 %3 "_s.arg(side_).arg(entry.size).arg(entry.modified) + entry.path, entry.path};
}

void Thumbnails::prepare(const FileEntries& entries, int side)
{
    side_ = side;
    forgetAsked();
    rest_.clear();
    const size_t room = side > 0 ? cache_.maxCost() / costOf({side, side}) : 0;
    for (const FileEntry& entry : entries) {
        if (entry.isImage && rest_.size() < room)
            rest_.push_back(wishFor(entry));
    }
    planned_ = int(rest_.size());
    startWork();
}

QPixmap Thumbnails::shown(const FileEntry& entry)
{
    if (!entry.isImage || side_ == 0)
        return {};
    const Wish wish = wishFor(entry);
    if (const QPixmap* made = cache_.object(wish.key))
        return *made;
    if (!askedKeys_.contains(wish.key)) {
        askedKeys_.insert(wish.key);
        asked_.push_back(wish);
        startWork();
    }
    return {};
}

void Thumbnails::forgetAsked()
{
    asked_.clear();
    askedKeys_.clear();
}

// No more is handed out than there are threads, so that what is asked for next never stands in a queue.
void Thumbnails::startWork()
{
    while (inWork_.size() < pool_.maxThreadCount() && !(asked_.empty() && rest_.empty())) {
        std::deque<Wish>& queue = asked_.empty() ? rest_ : asked_;
        const Wish wish = std::move(queue.front());
        queue.pop_front();
        askedKeys_.remove(wish.key);
        if (cache_.contains(wish.key) || inWork_.contains(wish.key))
            continue;
        inWork_.insert(wish.key);
        pool_.start([this, wish, side = side_] {
            const auto picture = Get_Preview_BitMap(wish.path, {side, side});
            QMetaObject::invokeMethod(
                this, [this, wish, image = picture ? picture->image : QImage()] { take(wish, image); },
                Qt::QueuedConnection);
        });
    }
}

void Thumbnails::take(const Wish& wish, const QImage& image)
{
    inWork_.remove(wish.key);
    cache_.insert(wish.key, new QPixmap(QPixmap::fromImage(image)), costOf(image.size()));
    startWork();
    if (onMade)
        onMade(wish.path);
}

} // namespace galvina
