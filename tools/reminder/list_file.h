// The reminders and their file. Several stations may share it: a save keeps what the others have changed.
#pragma once

#include "platform/text/marked_text.h"
#include "tools/reminder/entry.h"

#include <QHash>

#include <functional>
#include <vector>

namespace reminder {

class ListFile {
public:
    explicit ListFile(QString path) : path_(std::move(path)) {}
    const QString& path() const { return path_; }
    QString damagedCopy() const; // a name that is still free

    // Takes in what has changed in the file since it was last read or written. A missing file is no failure, and
    // takes nothing away.
    [[nodiscard]] bool read(QString* reason = nullptr);

    enum class Saved { Yes, Failed, Damaged };
    enum class IfDamaged { Leave, ReplaceAndKeepCopy }; // the file holds something that is no reminder
    [[nodiscard]] Saved save(IfDamaged ifDamaged, QString* reason = nullptr);
    bool isChanged() const { return isChanged_; }

    const std::vector<ReminderEntry>& entries() const { return entries_; }
    const ReminderEntry* find(int id) const;
    int put(ReminderEntry entry); // in place of the one with its id, else at the end; gives the id
    void remove(int id);
    void forget(const std::function<bool(const ReminderEntry&)>& isOver); // these leave the file at the next save

    text::Encoding encoding() const { return encoding_; }

private:
    using LineCounts = QHash<QString, int>;

    QString path_;
    std::vector<ReminderEntry> entries_;
    LineCounts inFile_; // as last seen
    text::Encoding encoding_ = text::Encoding::Latin1250;
    int lastId_ = 0;
    bool isChanged_ = false;
    bool isDamaged_ = false;
};

} // namespace reminder
