// The place of a table that is about to be written whole: nobody else opens or writes it meanwhile.
#pragma once

#include "platform/tables/engine/folder.h"
#include "platform/tables/engine/new_table.h"
#include "platform/tables/engine/table_header.h"

namespace tables {

class NewPlace {
public:
    NewPlace(Storage& storage, const QString& folder, const TableLayout& layout);

    const Result& result() const { return result_; }
    const QString& path() const { return path_; }
    Folder& folder() const { return *folder_; }

    Result take(NewTable& next); // rows that are there already stay
    Result look(TableHeader& header) const;

private:
    Storage& storage_;
    std::shared_ptr<Folder> folder_;
    QString path_;
    std::unique_ptr<StorageLocks> locks_;
    Result result_;
};

} // namespace tables
