// Small pictures of photos, made in the background: first those on the screen, then the rest of the list.
#pragma once

#include "apps/galvina/file_list/file_entries.h"

#include <QCache>
#include <QPixmap>
#include <QSet>
#include <QThreadPool>

#include <deque>

namespace galvina {

class Thumbnails : private QObject {
public:
    static constexpr qsizetype usualMemory = 200 << 20;

    explicit Thumbnails(qsizetype memory = usualMemory); // bytes; beyond them the longest unseen pictures go
    ~Thumbnails() override;

    // Prepares pictures of this size (pixels, 0 = none) for the entries, as many as the memory holds.
    void prepare(const FileEntries& entries, int side);

    // Null while it is being made, and for a file that holds no picture. Asking puts it before the others.
    QPixmap shown(const FileEntry& entry);
    void forgetAsked(); // after scrolling: they are no longer on the screen

    int planned() const { return planned_; }
    int waiting() const { return int(rest_.size() + inWork_.size()); }
    qsizetype memoryUsed() const { return cache_.totalCost(); }

    std::function<void(const QString& path)> onMade;

private:
    struct Wish {
        QString key; // changes with the file and with the size
        QString path;
    };
    Wish wishFor(const FileEntry& entry) const;
    void startWork();
    void take(const Wish& wish, const QImage& image);

    QCache<QString, QPixmap> cache_;
    std::deque<Wish> asked_;
    std::deque<Wish> rest_;
    QSet<QString> askedKeys_;
    QSet<QString> inWork_;
    int side_ = 0;
    int planned_ = 0;
    QThreadPool pool_;
};

} // namespace galvina
