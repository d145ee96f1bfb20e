// The header of a table file: checked before anything relies on it, and composed for new files.
#pragma once

#include "platform/tables/layout.h"
#include "platform/tables/result.h"
#include "platform/tables/row.h"
#include "platform/tables/storage.h"

#include <memory>

namespace tables {

// What changes while a table is used.
struct TableState {
    // The numbers of ours begin with this mark. A header without it was written by another program and may hold
    // anything where we keep these two numbers; it reads as the first number and "all is on the disk".
    static constexpr quint64 FirstNumber = quint64(0x5445) << 48;

    quint64 changeNumber = FirstNumber; // moves on with every change; odd = somebody writes, or died writing
    quint32 unflushed = 0;              // 0 = all is on the disk; else 1 + the number of rows that certainly are
    RecordNumber count = 0;

    static constexpr quint32 Unsure = 0x8000'0000; // in `unflushed`: the disk may not have this mark itself yet

    quint64 next() const { return (changeNumber | 1) + 1; } // of a table in its place: changes of this one are older

    bool isSettled() const { return changeNumber % 2 == 0; }
    bool isMarked() const { return unflushed != 0 && (unflushed & Unsure) == 0; }
    RecordNumber certainRows() const { return (unflushed & ~Unsure) - 1; }
};

struct TableHeader {
    std::shared_ptr<const Structure> structure;
    int length = 0;
    TableState state;
    RecordNumber fitting = 0; // rows for which the file is long enough
    qint64 size = 0;          // of the file, when the header was read
    std::array<char, 3> date = {};

    qint64 offset(RecordNumber record) const { return length + (qint64(record) - 1) * structure->rowLength(); }
};

Result readHeader(const StorageFile& file, TableHeader& header); // Damaged: not a table, or not one that we can read
QByteArray composeHeader(const Structure& structure, const TableState& state);

bool readState(const StorageFile& file, TableState& state);
bool writeChangeNumber(StorageFile& file, quint64 changeNumber);
bool writeCount(StorageFile& file, RecordNumber count);
bool writeDate(StorageFile& file, TableHeader& header); // today's, as that of the last change
bool writeUnflushed(StorageFile& file, quint32 unflushed);

inline constexpr char EndOfTable = 0x1A;  // behind the last row
inline constexpr qint64 DiskBlock = 4096; // what a disk writes wholly or not at all

} // namespace tables
