#include "platform/tables/storage.h"

#include <QDir>

#include <utility>

namespace tables {

namespace {
Storage* used = nullptr;
}

QString Storage::locate(const QString& path) const
{
    return QDir::cleanPath(path);
}

Storage* useStorage(Storage* storage)
{
    return std::exchange(used, storage);
}

Storage& usedStorage()
{
    return used != nullptr ? *used : disk();
}

} // namespace tables
