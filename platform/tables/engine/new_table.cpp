#include "platform/tables/engine/new_table.h"

#include "platform/text/literals.h"

#include <limits>

namespace tables {

namespace {
constexpr size_t BlockLength = 1 << 20;
}

NewTable::NewTable(Storage& storage, const QString& placeToTake, std::shared_ptr<const Structure> structure,
                   quint64 changeNumber)
    : storage_(storage), path_(pathBeside(placeToTake)), structure_(std::move(structure))
{
    storage_.remove(path_); // left by a process that was killed
    QString error;
    file_ = storage_.open(path_, Storage::Mode::Create, &error);
    if (!file_)
        result_ = {Outcome::Failed, error};
    const QByteArray header = composeHeader(*structure_, {.changeNumber = changeNumber});
    buffer_.assign(header.begin(), header.end());
}

QString NewTable::pathBeside(const QString& placeToTake)
{
    return placeToTake + u".NEW"_s;
}

NewTable::~NewTable()
{
    file_.reset();
    if (!isKept_)
        storage_.remove(path_);
}

void NewTable::add(std::span<const char> rows)
{
    const size_t added = rows.size() / size_t(structure_->rowLength());
    if (result_ && added > std::numeric_limits<RecordNumber>::max() - count_)
        result_ = {Outcome::Failed, path_ + u": full"_s};
    count_ += RecordNumber(added);
    buffer_.insert(buffer_.end(), rows.begin(), rows.end());
    if (buffer_.size() >= BlockLength)
        write();
}

void NewTable::write()
{
    if (result_ && !file_->write(written_, buffer_))
        result_ = {Outcome::Failed, file_->error()};
    written_ += qint64(buffer_.size());
    buffer_.clear();
}

Result NewTable::finish()
{
    buffer_.push_back(EndOfTable);
    write();
    if (result_ && !(writeCount(*file_, count_) && file_->flush()))
        result_ = {Outcome::Failed, file_->error()};
    TableHeader header;
    if (result_)
        result_ = readHeader(*file_, header);
    if (result_ && (header.state.count != count_ || header.fitting != count_ || !(*header.structure == *structure_)))
        result_ = {Outcome::Failed, path_ + u": not as it was written"_s};
    file_.reset();
    return result_;
}

} // namespace tables
