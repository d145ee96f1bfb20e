#include "tools/reminder/list_file.h"

#include "platform/files/lock_file.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QLockFile>

namespace reminder {

QString ListFile::damagedCopy() const
{
    for (int number = 1;; ++number)
        if (const QString name = path_ + u".damaged"_s + QString::number(number); !files::exists(name))
            return name;
}

bool ListFile::read(QString* reason)
{
    isDamaged_ = false;
    if (!files::exists(path_))
        return true;
    const std::optional<QByteArray> bytes = files::readWhole(path_, reason);
    if (!bytes)
        return false;
    const text::MarkedText file = text::decodeMarked(*bytes);
    encoding_ = file.encoding;
    isDamaged_ = !text::isSoundText(*bytes);

    // A line that was not there before is new; one that is left over in `gone` was deleted or changed by another.
    LineCounts gone = std::exchange(inFile_, {});
    for (const QString& line : QString(file.text).replace(u'\r', u'\n').split(u'\n', Qt::SkipEmptyParts)) {
        std::optional<ReminderEntry> entry = entryFromLine(line);
        if (!entry) {
            isDamaged_ |= !line.trimmed().isEmpty();
            continue;
        }
        const QString written = lineOf(*entry);
        ++inFile_[written];
        if (gone.value(written) > 0) {
            --gone[written];
        } else {
            entry->id = ++lastId_;
            entries_.push_back(*entry);
        }
    }
    gone.removeIf([](LineCounts::iterator line) { return *line == 0; });
    if (isDamaged_) // damage deletes nothing
        for (const auto& [line, count] : gone.asKeyValueRange())
            inFile_[line] += count;
    else if (!gone.isEmpty())
        std::erase_if(entries_, [&](const ReminderEntry& entry) { return gone[lineOf(entry)]-- > 0; });
    isChanged_ |= isDamaged_;
    return true;
}

ListFile::Saved ListFile::save(IfDamaged ifDamaged, QString* reason)
{
    QLockFile lock(files::native(path_) + u".lock"_s);
    // A kill can leave a lock without a name in it, which only its age frees. A save takes milliseconds.
    lock.setStaleLockTime(2000);
    if (!files::tryLock(lock, 4000) && lock.error() == QLockFile::LockFailedError) {
        if (reason)
            *reason = u"Fajl je zauzet / The file is in use"_s;
        return Saved::Failed;
    }
    if (!read(reason))
        return Saved::Failed;
    if (isDamaged_ && ifDamaged == IfDamaged::Leave)
        return Saved::Damaged;
    if (isDamaged_ && !files::copyFile(path_, damagedCopy(), reason))
        return Saved::Failed;

    QString file;
    LineCounts written;
    for (const ReminderEntry& entry : entries_) {
        const QString line = lineOf(entry);
        ++written[line];
        file += line + u"\r\n"_s;
    }
    if (!files::writeWhole(path_, text::encodeMarked(file, encoding_), reason))
        return Saved::Failed;
    inFile_ = written;
    isChanged_ = false;
    return Saved::Yes;
}

const ReminderEntry* ListFile::find(int id) const
{
    const auto found = std::ranges::find(entries_, id, &ReminderEntry::id);
    return found == entries_.end() ? nullptr : &*found;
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
