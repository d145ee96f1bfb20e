// Changes that belong together: after commit() all of them stand, or none, whatever is killed or unplugged meanwhile.
#pragma once

#include "platform/tables/result.h"
#include "platform/tables/table.h"

#include <QString>

#include <functional>
#include <memory>

namespace tables {

class Batch {
public:
    explicit Batch(const QString& folder); // all tables of a batch lie in this folder
    ~Batch();                              // without commit() nothing happens
    Batch(const Batch&) = delete;
    Batch& operator=(const Batch&) = delete;

    // With `onlyIfUnchanged` a row that no longer holds what was read refuses the batch as Changed.
    void store(Table& table, const Row& row, bool onlyIfUnchanged = false);
    void append(Table& table, const Row& row);
    // Puts a finished new file in the place of a table that the caller holds exclusively.
    void replaceFile(Table& table, const QString& finishedFile);

    // Held: a row or table is locked elsewhere, nothing was written. After Ok the disk has it.
    // Where the changes depend on the rows that are there, `fill` puts them in: meanwhile no other station can write.
    Result commit(const std::function<void()>& fill = {});

    // After Failed the changes may stand all the same: whoever used the folder next brought them to their end. Asked
    // before they are tried again: Ok = they stand, Missing = they never will, else nobody knows yet.
    quint64 id() const;
    static Result find(const QString& folder, quint64 id);

private:
    struct Work;
    std::unique_ptr<Work> work_;
};

} // namespace tables
