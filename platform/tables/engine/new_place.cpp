#include "platform/tables/engine/new_place.h"

#include "platform/files/refusal.h"
#include "platform/tables/engine/open_table.h"
#include "platform/text/literals.h"

namespace tables {

NewPlace::NewPlace(Storage& storage, const QString& folder, const TableLayout& layout)
    : storage_(storage), folder_(Folder::of(storage, folder)),
      path_(storage.find(folder, QString::fromLatin1(layout.file)))
{
    QString error;
    locks_ = storage.openLocks(folder_->lockFile(), &error);
    if (!locks_ || locks_->isReadOnly()) {
        result_ = {Outcome::Failed, error.isEmpty() ? folder : error};
        return;
    }
    const Folder::Hold hold(*folder_);
    if (!hold)
        result_ = hold.result();
    else if (!locks_->tryLock(OpenTable::placeOfLocks(path_), StorageLocks::Kind::Exclusive))
        result_ = Outcome::Held;
}

Result NewPlace::take(NewTable& next)
{
    if (const Result result = next.finish(); !result)
        return result;
    const Folder::Hold hold(*folder_);
    if (!hold)
        return hold.result();
    TableHeader there;
    if (const Result result = look(there); !result && !(result == Outcome::Missing))
        return result;
    if (there.state.count > 0)
        return {Outcome::Held, path_ + u": holds rows"_s};
    if (!storage_.replace(next.path(), path_))
        return {Outcome::Failed, path_ + u'\n' + files::refusal(next.path())};
    next.keep();
    return storage_.flushFolder(folder_->path()) ? Result() : Result(Outcome::Failed, folder_->path());
}

Result NewPlace::look(TableHeader& header) const
{
    QString error;
    const std::unique_ptr<StorageFile> file = storage_.open(path_, Storage::Mode::Read, &error);
    if (!file)
        return {storage_.exists(path_) ? Outcome::Failed : Outcome::Missing, error};
    const Result result = readHeader(*file, header);
    return result ? result : Result(result.outcome(), path_ + u": "_s + result.detail());
}

} // namespace tables
