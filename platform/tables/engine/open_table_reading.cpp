// Reading rows of an open table: never half written, whatever others do meanwhile.
#include "platform/files/long_work.h"
#include "platform/tables/engine/open_table.h"
#include "platform/text/literals.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace tables {

namespace {

using namespace std::chrono_literals;
constexpr auto LongestWait = 10s; // while somebody writes; longer means that his machine hangs

} // namespace

bool OpenTable::isAt(quint64 changeNumber) const
{
    if (isStillUnderHold())
        return header.state.changeNumber == changeNumber;
    TableState now;
    if (!readState(*file, now))
        throw ReadFailure(file->error());
    return now.changeNumber == changeNumber;
}

// Nobody can have written since `header.state` was read, so it need not be read again.
bool OpenTable::isStillUnderHold() const
{
    const quint64 stillness = folder->stillness();
    return stillness != 0 && stillness == seenIn;
}

bool OpenTable::isStill(quint64 changeNumber)
{
    if (isAt(changeNumber))
        return true;
    settle();
    return false;
}

const TableState& OpenTable::settle()
{
    if (isStillUnderHold())
        return header.state;
    const quint64 stillness = folder->stillness();
    const auto end = std::chrono::steady_clock::now() + LongestWait;
    for (auto pause = 0us;; pause = std::min<std::chrono::microseconds>(pause + 20us, 1ms)) {
        TableState now;
        if (!readState(*file, now))
            throw ReadFailure(file->error());
        isRestored |= now.changeNumber < header.state.changeNumber; // else it only grows
        if (now.isSettled()) {
            header.state = now;
            seenIn = stillness;
            return header.state;
        }
        if (std::chrono::steady_clock::now() > end)
            throw ReadFailure(path + u": somebody has been writing for too long"_s);
        if (!folder->isWrittenByOther()) {
            const Folder::Hold hold(*folder); // finishes what lies in the journal
            if (!hold && hold.result() != Outcome::Held) {
                header.state = now; // a copy or a share that cannot be written: its rows are read as they are
                return header.state;
            }
            // An odd number without a journal: rows are whole, keys may be missing.
            if (hold && readState(*file, now) && !now.isSettled())
                (void)writeChangeNumber(*file, now.changeNumber + 3);
        }
        std::this_thread::sleep_for(pause);
    }
}

void OpenTable::readRaw(RecordNumber from, RecordNumber rows, char* into) const
{
    const qint64 length = qint64(rows) * rowLength();
    const qint64 found = file->read(header.offset(from), std::span(into, size_t(length)));
    if (found != length)
        throw ReadFailure(found < 0 ? file->error() : path + u": shorter than its number of rows"_s);
}

bool OpenTable::read(RecordNumber record, char* into)
{
    return look([&] {
        if (record == 0 || record > header.state.count)
            return false;
        readRaw(record, 1, into);
        return true;
    });
}

bool OpenTable::readRow(RecordNumber record, Row& row)
{
    row.bytes_.resize(rowLength());
    if (!read(record, row.bytes_.data()))
        return false;
    row.structure_ = header.structure;
    row.record_ = record;
    row.changed_.clear();
    row.asRead_.clear();
    return true;
}

void OpenTable::becomes(Row& row, RecordNumber record, const QByteArray& bytes) const
{
    row.bytes_ = bytes;
    row.record_ = record;
    row.changed_.clear();
    row.asRead_.clear();
}

void OpenTable::eachBlock(const std::function<RecordNumber(RecordNumber, std::span<const char>)>& visit)
{
    const size_t length = size_t(rowLength());
    std::vector<char> block;
    for (RecordNumber next = 1;;) {
        const RecordNumber rows = look([&]() -> RecordNumber {
            if (next > header.state.count)
                return 0;
            const RecordNumber found = std::min(rowsInBlock(), header.state.count - next + 1);
            if (block.size() < found * length)
                block.resize(found * length);
            readRaw(next, found, block.data());
            return found;
        });
        const RecordNumber taken = rows == 0 ? 0 : visit(next, std::span(block).first(rows * length));
        if (taken == 0)
            return;
        next += taken;
    }
}

void OpenTable::eachRow(const std::function<bool(const Row&)>& visit)
{
    Row row(header.structure);
    eachBlock([&](RecordNumber first, std::span<const char> rows) -> RecordNumber {
        const quint64 changes = folder->changes();
        if (first > 1)
            files::stillWorking();
        RecordNumber taken = 0;
        for (const char* from = rows.data(); from != rows.data() + rows.size(); from += rowLength()) {
            std::copy_n(from, rowLength(), row.bytes_.data());
            row.record_ = first + taken++;
            if (!visit(row))
                return 0;
            if (folder->changes() != changes) // what the visitor wrote is read again
                break;
        }
        return taken;
    });
}

// Wanted rows in any order: neighbours in the file are read together.
void OpenTable::gather(std::span<const RecordNumber> records, std::vector<char>& into) const
{
    const size_t length = size_t(rowLength());
    const RecordNumber worthReading = 16 * 1024 / RecordNumber(length); // rows between two wanted ones
    into.resize(records.size() * length);
    std::vector<std::pair<RecordNumber, size_t>> sorted;
    for (size_t i = 0; i < records.size(); ++i)
        if (records[i] <= header.state.count)
            sorted.emplace_back(records[i], i);
    std::ranges::sort(sorted);
    std::vector<char> run;
    for (size_t from = 0, to; from < sorted.size(); from = to) {
        const RecordNumber first = sorted[from].first;
        for (to = from + 1; to < sorted.size(); ++to)
            if (sorted[to].first - sorted[to - 1].first > worthReading || sorted[to].first - first >= rowsInBlock())
                break;
        if (to == from + 1) {
            readRaw(first, 1, into.data() + sorted[from].second * length);
            continue;
        }
        const RecordNumber rows = sorted[to - 1].first - first + 1;
        run.resize(rows * length);
        readRaw(first, rows, run.data());
        for (size_t i = from; i < to; ++i)
            std::copy_n(run.data() + (sorted[i].first - first) * length, length,
                        into.data() + sorted[i].second * length);
    }
}

void OpenTable::eachRow(std::span<const RecordNumber> records, const std::function<bool(const Row&)>& visit)
{
    constexpr size_t Most = 1024;
    std::vector<char> rows;
    Row row(header.structure);
    for (size_t next = 0, many = 8; next < records.size(); many = std::min(2 * many, Most)) {
        if (many == Most)
            files::stillWorking();
        const auto wanted = records.subspan(next, std::min(many, records.size() - next));
        const RecordNumber count = look([&] {
            gather(wanted, rows);
            return header.state.count;
        });
        const quint64 changes = folder->changes();
        for (const char* from = rows.data(); from != rows.data() + rows.size(); from += rowLength()) {
            row.record_ = records[next++];
            std::copy_n(from, rowLength(), row.bytes_.data());
            if (row.record_ <= count && !visit(row))
                return;
            if (folder->changes() != changes)
                break;
        }
    }
}

bool OpenTable::changedSince(quint64 changeNumber, std::vector<RecordNumber>& records) const
{
    const Journal* const notes = folder->notes();
    TableState now;
    return notes != nullptr
           && notes->noted(tag(), changeNumber, header.state.changeNumber, records)
           // Notes are written over in time; those that were read just now were not.
           && readState(*file, now) && now.changeNumber - changeNumber < Journal::MostNotes;
}

} // namespace tables
