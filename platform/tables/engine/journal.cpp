#include "platform/tables/engine/journal.h"

#include "platform/tables/engine/table_header.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstring>
#include <optional>

namespace tables {

namespace {

struct Prefix {
    char mark[8];
    quint64 pending;
    quint64 length; // of what follows the prefix
    quint64 checksum;
};
struct Note {
    quint64 changeNumber;
    quint32 table;
    RecordNumber record;
};
constexpr quint64 MostFinished = 512;
constexpr qint64 FinishedPlace = Journal::MostNotes * sizeof(Note); // the notes come first
constexpr qint64 PrefixPlace = FinishedPlace + MostFinished * sizeof(quint64);

// Another format gets the day of its first version as its mark, such as 20270315. Mark and `pending` stay where they
// are.
constexpr char Mark[8] = {'J', 'O', 'U', 'R', 'N', 'A', 'L', '1'};

// Numbers and texts one after the other, as they lie in memory: a journal never leaves the machines that share it.
class Writer {
public:
    explicit Writer(QByteArray& into) : into_(into) {}

    template <class Number>
    void number(Number value)
    {
        into_.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void bytes(QByteArrayView bytes) { into_.append(bytes); }
    void text(const QString& text)
    {
        const QByteArray encoded = text.toUtf8();
        number(quint32(encoded.size()));
        bytes(encoded);
    }

private:
    QByteArray& into_;
};

class Reader {
public:
    explicit Reader(QByteArrayView from) : from_(from) {}

    template <class Number>
    Number number()
    {
        Number value = 0;
        if (const QByteArrayView found = bytes(sizeof value); !found.isEmpty())
            std::memcpy(&value, found.data(), sizeof value);
        return value;
    }

    QByteArrayView bytes(quint64 length)
    {
        if (length > quint64(from_.size()))
            whole_ = false;
        if (!whole_)
            return {};
        const QByteArrayView found = from_.first(qsizetype(length));
        from_ = from_.sliced(qsizetype(length));
        return found;
    }

    QString text() { return QString::fromUtf8(bytes(number<quint32>())); }
    bool isWhole() const { return whole_; }

private:
    QByteArrayView from_;
    bool whole_ = true;
};

void write(Writer& to, const TableChange& change)
{
    to.text(change.file);
    to.number(change.changeNumber);
    to.number(change.numberAfter);
    to.number(change.headerLength);
    to.number(change.rowLength);
    to.number(change.countBefore);
    to.number(change.countAfter);
    to.number(change.appendedChecksum);
    to.text(change.finishedFile);
    to.number(quint64(change.rows.size()));
    for (const RowChange& row : change.rows) {
        to.number(row.record);
        to.bytes(row.before);
        to.bytes(row.after);
    }
}

TableChange read(Reader& from)
{
    TableChange change;
    change.file = from.text();
    change.changeNumber = from.number<quint64>();
    change.numberAfter = from.number<quint64>();
    change.headerLength = from.number<int>();
    change.rowLength = from.number<int>();
    change.countBefore = from.number<RecordNumber>();
    change.countAfter = from.number<RecordNumber>();
    change.appendedChecksum = from.number<quint64>();
    change.finishedFile = from.text();
    for (quint64 rows = from.number<quint64>(); rows > 0 && from.isWhole(); --rows) {
        const RecordNumber record = from.number<RecordNumber>();
        const QByteArrayView before = from.bytes(quint64(change.rowLength));
        const QByteArrayView after = from.bytes(quint64(change.rowLength));
        change.rows.push_back({record, before.toByteArray(), after.toByteArray()});
    }
    return change;
}

qint64 placeOfFinished(quint64 id)
{
    return FinishedPlace + qint64(id % MostFinished * sizeof id);
}

bool isPlainName(const QString& name)
{
    return !name.isEmpty() && !name.startsWith(u'.') && !name.contains(u'/') && !name.contains(u'\\')
           && !name.contains(u':');
}

// Old bytes, new bytes or a torn write between them; anything else is a row that somebody put there on purpose.
bool isBetween(const QByteArray& row, const RowChange& change)
{
    for (qsizetype i = 0; i < row.size(); ++i)
        if (row[i] != change.before[i] && row[i] != change.after[i])
            return false;
    return true;
}

std::optional<quint64> checksumOfRows(const StorageFile& file, const TableHeader& header, RecordNumber from,
                                      RecordNumber to)
{
    QByteArray row(header.structure->rowLength(), '\0');
    quint64 sum = 0;
    for (RecordNumber record = from; record <= to; ++record) {
        if (file.read(header.offset(record), std::span(row.data(), size_t(row.size()))) != row.size())
            return std::nullopt;
        sum = checksum(row, sum);
    }
    return sum;
}

} // namespace

quint64 checksum(std::span<const char> bytes, quint64 before)
{
    constexpr quint64 Factor = 0x9E3779B97F4A7C15u;
    quint64 sum = before ^ (bytes.size() * Factor);
    size_t at = 0;
    for (quint64 word; at + sizeof word <= bytes.size(); at += sizeof word) {
        std::memcpy(&word, bytes.data() + at, sizeof word);
        sum = std::rotl(sum ^ word, 29) * Factor;
    }
    quint64 rest = 0;
    std::memcpy(&rest, bytes.data() + at, bytes.size() - at);
    return std::rotl(sum ^ rest, 29) * Factor;
}

std::unique_ptr<Journal> Journal::open(Storage& storage, const QString& folder, QString* error)
{
    const QString path = storage.find(folder, u"TABLES.JNL"_s);
    const bool isNew = !storage.exists(path);
    std::unique_ptr<StorageFile> file =
        storage.open(path, isNew ? Storage::Mode::Create : Storage::Mode::ReadWrite, error);
    if (file && isNew && !storage.flushFolder(folder)) // a journal that a power cut takes away helps nobody
        return nullptr;
    return file ? std::unique_ptr<Journal>(new Journal(storage, folder, std::move(file))) : nullptr;
}

bool Journal::begin(std::span<const TableChange> changes, bool lasting, quint64 id)
{
    if (!isSeenInPlace_ && !file_->isInPlace()) { // somebody tidied up; a journal that nobody finds helps nobody
        const std::unique_ptr<Journal> next = open(storage_, folder_, nullptr);
        if (!next)
            return false;
        file_ = std::move(next->file_);
    }
    buffer_.resize(0);
    buffer_.append(sizeof(Prefix), '\0');
    Writer writer(buffer_);
    writer.number(id);
    writer.number(quint32(changes.size()));
    for (const TableChange& change : changes)
        write(writer, change);

    Prefix prefix = {};
    std::ranges::copy(Mark, prefix.mark);
    prefix.pending = 1;
    prefix.length = quint64(buffer_.size()) - sizeof prefix;
    prefix.checksum = begun_ = lastChange_ = checksum(std::span(buffer_).subspan(sizeof prefix));
    std::memcpy(buffer_.data(), &prefix, sizeof prefix);
    const bool written = file_->write(PrefixPlace, buffer_) && (!lasting || file_->flush());
    if (buffer_.size() > 1'000'000)
        buffer_ = {};
    return written;
}

bool Journal::end()
{
    constexpr std::array<char, sizeof(Prefix::pending)> done = {};
    return file_->write(PrefixPlace + qint64(offsetof(Prefix, pending)), done);
}

bool Journal::abandon()
{
    const bool isKnown = end() && file_->flush();
    abandoned_ = isKnown ? std::nullopt : std::optional(begun_);
    return isKnown;
}

Result Journal::finish()
{
    Prefix prefix = {};
    const qint64 found = file_->read(PrefixPlace, std::span(reinterpret_cast<char*>(&prefix), sizeof prefix));
    if (found < 0)
        return {Outcome::Failed, file_->error()};
    lastChange_ = prefix.checksum;
    if (abandoned_ && prefix.checksum == *abandoned_)
        return abandon() ? Result() : Result(Outcome::Failed, file_->error());
    abandoned_.reset(); // others have been here since, and what lies here now is theirs
    if (found < qint64(sizeof prefix) || prefix.pending == 0)
        return Outcome::Ok;
    if (const QDate needed = QDate::fromString(QString::fromLatin1(prefix.mark, sizeof prefix.mark), u"yyyyMMdd"_s);
        needed.isValid())
        return {Outcome::Failed, u"These data need the program's version %1 or a later one.;"
                                 "Ovi podaci traže verziju programa %1 ili noviju."_s.arg(text::dateText(needed))};

    QByteArray content;
    const qint64 size = file_->size();
    if (size < 0)
        return {Outcome::Failed, file_->error()};
    const qint64 rest = size - PrefixPlace - qint64(sizeof prefix);
    if (std::ranges::equal(prefix.mark, Mark) && prefix.length <= quint64(std::max<qint64>(rest, 0))) {
        content.resize(qsizetype(prefix.length));
        const std::span into(content.data(), size_t(content.size()));
        if (file_->read(PrefixPlace + qint64(sizeof prefix), into) != content.size())
            return {Outcome::Failed, file_->error()};
    }
    // Otherwise it was never wholly written, and no table was touched.
    if (!content.isEmpty() && checksum(content) == prefix.checksum) {
        // He who began may have been killed before the disk had it, and the power may go while we are at it.
        if (!file_->flush())
            return {Outcome::Failed, file_->error()};
        std::vector<TableChange> changes;
        Reader reader(content);
        const quint64 id = reader.number<quint64>();
        for (quint32 tables = reader.number<quint32>(); tables > 0 && reader.isWhole(); --tables)
            changes.push_back(read(reader));
        if (reader.isWhole()) {
            for (const TableChange& change : changes)
                if (const Result result = finish(change); !result)
                    return result;
            if (id != 0 && !file_->write(placeOfFinished(id), std::span(reinterpret_cast<const char*>(&id), sizeof id)))
                return {Outcome::Failed, file_->error()};
        }
    }
    return end() ? Result() : Result(Outcome::Failed, file_->error());
}

bool Journal::wasFinished(quint64 id) const
{
    quint64 found = 0;
    return file_->read(placeOfFinished(id), std::span(reinterpret_cast<char*>(&found), sizeof found)) == sizeof found
           && found == id;
}

void Journal::note(quint32 table, quint64 first, std::span<const RecordNumber> records)
{
    std::vector<Note> notes;
    for (size_t i = 0; i < records.size();) {
        const quint64 slot = (first / 2 + i + table) % MostNotes;
        notes.clear();
        for (; i < records.size() && slot + notes.size() < MostNotes; ++i)
            notes.push_back({first + 2 * i, table, records[i]});
        (void)file_->write(qint64(slot * sizeof(Note)),
                           std::span(reinterpret_cast<const char*>(notes.data()), notes.size() * sizeof(Note)));
    }
}

bool Journal::noted(quint32 table, quint64 after, quint64 upTo, std::vector<RecordNumber>& records) const
{
    const quint64 count = (upTo - after) / 2;
    if (upTo < after || count > MostNotes / 2)
        return false;
    std::vector<Note> notes(count);
    for (quint64 i = 0; i < count;) {
        const quint64 slot = (after / 2 + 1 + i + table) % MostNotes;
        const quint64 here = std::min(count - i, MostNotes - slot);
        const std::span into(reinterpret_cast<char*>(notes.data() + i), here * sizeof(Note));
        if (file_->read(qint64(slot * sizeof(Note)), into) != qint64(into.size()))
            return false;
        i += here;
    }
    for (quint64 i = 0; i < count; ++i) {
        if (notes[i].table != table || notes[i].changeNumber != after + 2 * (i + 1))
            return false;
        if (notes[i].record != 0)
            records.push_back(notes[i].record);
    }
    return true;
}

Result Journal::finish(const TableChange& change)
{
    if (!isPlainName(change.file))
        return Outcome::Ok;
    const QString path = folder_ + u'/' + change.file;
    QString error;
    std::unique_ptr<StorageFile> file = storage_.open(path, Storage::Mode::ReadWrite, &error);
    if (!file && storage_.exists(path))
        return {Outcome::Failed, error}; // the change waits until the file can be written again
    TableHeader header;
    const Result found = file ? readHeader(*file, header) : Result(Outcome::Missing);
    if (found == Outcome::Failed)
        return found;
    if (!found || header.length != change.headerLength || header.structure->rowLength() != change.rowLength
        || header.state.changeNumber > change.changeNumber) {
        // Done already, though perhaps not yet on the disk, or no longer the table that the change was for.
        const bool isSafe = change.finishedFile.isEmpty() || storage_.flushFolder(folder_);
        return isSafe ? Result() : Result(Outcome::Failed, folder_);
    }
    const auto failed = [&](const StorageFile& at) { return Result(Outcome::Failed, at.error()); };

    if (!change.finishedFile.isEmpty()) {
        const QString finished = folder_ + u'/' + change.finishedFile;
        if (!isPlainName(change.finishedFile) || !storage_.exists(finished))
            return Outcome::Ok;
        file.reset(); // Windows replaces no open file
        if (!storage_.replace(finished, path) || !storage_.flushFolder(folder_))
            return {Outcome::Failed, path};
        return Outcome::Ok;
    }

    // Readers wait from here on; the one who began may not have come as far as telling them.
    if (!writeChangeNumber(*file, change.changeNumber))
        return failed(*file);
    QByteArray row(change.rowLength, '\0');
    for (const RowChange& wanted : change.rows) {
        if (wanted.record == 0 || wanted.record > header.fitting)
            continue;
        if (file->read(header.offset(wanted.record), std::span(row.data(), size_t(row.size()))) != row.size())
            return failed(*file);
        if (isBetween(row, wanted) && !file->write(header.offset(wanted.record), wanted.after))
            return failed(*file);
    }
    if (header.state.count == change.countBefore && change.countAfter > change.countBefore
        && change.countAfter <= header.fitting) {
        const std::optional<quint64> sum = checksumOfRows(*file, header, change.countBefore + 1, change.countAfter);
        if (!sum
            || (sum == change.appendedChecksum
                && !(file->flush() && writeCount(*file, change.countAfter)
                     && writeUnflushed(*file, change.countAfter + 1))))
            return failed(*file);
    }
    // Further than the writer would have come: indexes that it had begun are known as stale.
    if (!file->flush() || !writeChangeNumber(*file, change.numberAfter + 2))
        return failed(*file);
    return Outcome::Ok;
}

} // namespace tables
