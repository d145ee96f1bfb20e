// One change of the tables in a folder: rows to store, to append, and finished files to put in place. Everything that
// writes rows goes through here, so that a stop at any moment leaves all of the change or nothing of it.
#pragma once

#include "platform/tables/engine/folder.h"
#include "platform/tables/engine/open_table.h"
#include "platform/tables/engine/sorted_keys.h"

#include <deque>
#include <unordered_map>
#include <vector>

namespace tables {

class Change {
public:
    // `lasting`: commit() returns when the disk has it. `id`: what the journal is to know it by.
    Change(Folder& folder, bool lasting, quint64 id = 0);
    ~Change(); // without commit() the tables are as before

    const Result& result() const { return hold_.result(); } // Held: somebody else has been writing for 2 seconds

    Result store(OpenTable& table, const Row& row, bool onlyIfUnchanged);
    Result append(OpenTable& table, const Row& row);
    Result append(OpenTable& table, std::span<const char> rows);   // many, one after the other
    Result replace(OpenTable& table, const QString& finishedFile); // full path, in the same folder
    Result commit();

    static void checkStructure(const OpenTable& table, const Row& row); // a row of another table is an error of ours
    QByteArray bytesOf(OpenTable& table, RecordNumber record);          // as they will stand after the change

private:
    struct Part {
        explicit Part(OpenTable& open) : table(&open) {}
        // So many new rows that building an index anew is quicker than adding them.
        bool isBulk() const
        {
            const RecordNumber appended = what.countAfter - what.countBefore;
            return appended > 1000 && appended > what.countBefore / 4;
        }

        OpenTable* table;
        TableChange what;
        std::unordered_map<RecordNumber, size_t> places; // in what.rows
        std::vector<SortedKeys> appendedKeys;            // one for each index that is true
        bool hasEnd = false;                             // the last rows were written with the mark behind them
        bool isLasting = false;                          // its rows cannot go without waiting for the disk
    };

    Part* known(const OpenTable& table);
    Result part(OpenTable& table, Part*& found);
    static Result clearBehind(OpenTable& table);
    Result write(Part& part);
    Result writeKeys(Part& part);
    void noteRows(const Part& part);
    Result replaceFile(Part& part, bool& isReplaced);
    Result undo(const Result& why, bool hasJournal);
    static bool crossesBlock(const OpenTable& table, const RowChange& row);

    Folder& folder_;
    Folder::Hold hold_;
    bool isLasting_;
    quint64 id_;
    bool isDone_ = false;
    std::deque<Part> parts_;
};

} // namespace tables
