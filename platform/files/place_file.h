// Puts photos and other files of people in their place, where others may be putting theirs at the same time. All paths
// are paths of the system, taken as they are.
#pragma once

#include <QDateTime>
#include <QFileInfo>
#include <QString>

#include <functional>
#include <optional>

namespace files::exact {

bool isThere(const QString& path); // also a link that leads nowhere, for it has the name

// Tells whether a file is still the one that was seen.
struct Stamp {
    qint64 size;
    QDateTime written;

    static Stamp of(const QFileInfo& file); // also of none
    bool operator==(const Stamp&) const = default;
};

// Asks the disk itself: of a file on a share QFileInfo can tell what it was before somebody else replaced it.
bool isStill(const Stamp& seen, const QString& path);

struct Place {
    QString path;
    std::optional<Stamp> replaced = {}; // the one file that may go for it; whatever else has come there stays
};

enum class Placed { Yes, Taken, OtherDisk, No }; // Taken: somebody was faster, so another place has to be found

// Moves a finished file, or a folder, there.
Placed place(const QString& finished, const Place& to, QString* reason = nullptr);

// The same for one that is yet to be made: `write` makes it under another name in that folder, with the same extension.
Placed placeNew(const Place& to, const std::function<bool(const QString& path)>& write, QString* reason = nullptr);

} // namespace files::exact
