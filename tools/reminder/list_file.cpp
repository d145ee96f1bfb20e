#include "tools/reminder/list_file.h"

#include "platform/files/move_file.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

namespace reminder {

bool ListFile::read(QString* reason)
{
    if (!files::exists(path_))
        return true;
    const std::optional<QByteArray> bytes = files::readWhole(path_, reason);
    isDamaged_ = !bytes; // a save replaces no list that nobody has read
    if (!bytes)
        return false;
    const text::MarkedText file = text::decodeMarked(*bytes);
    encoding_ = file.encoding;
    isDamaged_ = !text::isSoundText(*bytes);
    for (const QString& line : QString(file.text).replace(u'\r', u'\n').split(u'\n', Qt::SkipEmptyParts)) {
        if (const std::optional<ReminderEntry> entry = entryFromLine(line))
            put(*entry);
        else
            isDamaged_ |= !line.trimmed().isEmpty();
    }
    isChanged_ = isDamaged_;
    return true;
}

bool ListFile::save(QString* reason)
{
    if (isDamaged_ && files::setAside(path_, reason).isEmpty())
        return false;
    isDamaged_ = false;
    QString file;
    for (const ReminderEntry& entry : entries_)
        file += lineOf(entry) + u"\r\n"_s;
    if (!files::writeWhole(path_, text::encodeMarked(file, encoding_), reason))
        return false;
    isChanged_ = false;
    return true;
}

int ListFile::put(ReminderEntry entry)
{
    isChanged_ = true;
    if (const auto old = std::ranges::find(entries_, entry.id, &ReminderEntry::id); old != entries_.end())
        return (*old = entry).id;
    entry.id = ++lastId_;
    return entries_.emplace_back(entry).id;
}

void ListFile::remove(int id)
{
    isChanged_ = true;
    forget([id](const ReminderEntry& entry) { return entry.id == id; });
}

void ListFile::forget(const std::function<bool(const ReminderEntry&)>& isOver)
{
    std::erase_if(entries_, isOver);
}

} // namespace reminder
