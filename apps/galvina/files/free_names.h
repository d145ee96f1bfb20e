// Which file names are taken. A name counts as taken whatever its letter case, since the folder may be shared with,
// or copied to, a system that cannot tell them apart.
#pragma once

#include "platform/files/place_file.h"

#include <QHash>
#include <QMultiHash>
#include <QString>

#include <functional>
#include <future>
#include <optional>

namespace galvina {

// For one job: each folder is listed once, and the job tells what it adds and removes.
class TakenNames {
public:
    std::optional<QString> holder(const QString& path);            // the path, as spelt there, of what has this name
    std::optional<files::exact::Stamp> found(const QString& path); // what lay there when the folder was listed
    void add(const QString& path);
    void remove(const QString& path);

    // The path itself while it is free, else name_copy_000.ext, name_copy_001.ext ...
    QString MyFile_FreeName(const QString& path);
    QString numberedName(const QString& path); // the same with name-1.ext, name-2.ext ...

private:
    struct Folder {
        QMultiHash<QString, QString> names; // by their upper case
        QHash<QString, files::exact::Stamp> found;
        QHash<QString, int> nextNumber; // so that a thousand files of one name don't try a million
    };
    Folder& folderOf(const QString& path);
    QString firstFree(const QString& path, QStringView marker, int first, int digits);

    QHash<QString, Folder> folders_;
};

// Lists a folder as soon as the user has chosen it. He says "Replace" of what lies there then; what somebody else puts
// there before he presses OK must stay.
class ChosenFolder {
public:
    // On another thread, as is `folder`, since a network may answer slowly. The last call counts.
    void list(const std::function<QString()>& folder);
    TakenNames names() const { return listing_->get_future().get(); } // waits for it; to be asked once

private:
    std::shared_ptr<std::packaged_task<TakenNames()>> listing_;
};

} // namespace galvina
