#include "platform/tables/turn.h"

#include "platform/tables/engine/folder.h"

namespace tables {

struct Turn::Taken {
    std::shared_ptr<Folder> folder;
    Folder::Hold hold{*folder};
};

Turn::Turn(const QString& folder) : taken_(new Taken{Folder::of(usedStorage(), usedStorage().locate(folder))}) {}

Turn::~Turn() = default;

const Result& Turn::result() const
{
    return taken_->hold.result();
}

} // namespace tables
