// A table file being written beside the place that it will take; gone again unless it is finished.
#pragma once

#include "platform/tables/engine/table_header.h"
#include "platform/tables/layout.h"
#include "platform/tables/result.h"
#include "platform/tables/row.h"
#include "platform/tables/storage.h"

#include <memory>
#include <span>
#include <vector>

namespace tables {

class NewTable {
public:
    NewTable(Storage& storage, const QString& placeToTake, std::shared_ptr<const Structure> structure,
             quint64 changeNumber = TableState::FirstNumber);
    ~NewTable();
    NewTable(const NewTable&) = delete;
    NewTable& operator=(const NewTable&) = delete;

    void add(const Row& row) { add(std::span(row.bytes().constData(), size_t(row.bytes().size()))); }
    void add(std::span<const char> rows);
    Result finish(); // the disk has it, and its length is right
    void keep() { isKept_ = true; }

    static QString pathBeside(const QString& placeToTake);
    const QString& path() const { return path_; }
    RecordNumber count() const { return count_; }

private:
    void write();

    Storage& storage_;
    QString path_;
    std::shared_ptr<const Structure> structure_;
    std::unique_ptr<StorageFile> file_;
    std::vector<char> buffer_;
    qint64 written_ = 0;
    RecordNumber count_ = 0;
    Result result_;
    bool isKept_ = false;
};

// Puts an empty table there; one that holds rows is never replaced.
Result createTable(Storage& storage, const QString& folder, const TableLayout& layout);

} // namespace tables
