#include "platform/tables/storage.h"

#include <utility>

namespace tables {

namespace {
Storage* used = nullptr;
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
