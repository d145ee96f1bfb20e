#include "platform/tables/turn.h"

#include "platform/tables/engine/folder.h"

namespace tables {

std::shared_ptr<const void> membership(const QString& folder)
{
    return Folder::of(usedStorage(), usedStorage().locate(folder));
}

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

quint64 Turn::lastChange() const
{
    return taken_->hold ? taken_->folder->journal().lastChange() : 0;
}

} // namespace tables
