// The reminders and their file.
#pragma once

#include "platform/text/marked_text.h"
#include "tools/reminder/entry.h"

#include <functional>
#include <vector>

namespace reminder {

class ListFile {
public:
    explicit ListFile(QString path) : path_(std::move(path)) {}
    const QString& path() const { return path_; }

    [[nodiscard]] bool read(QString* reason = nullptr); // a missing file is an empty list
    // What was no reminder in the file is then in a copy of it alone.
    [[nodiscard]] bool save(QString* reason = nullptr);
    bool isChanged() const { return isChanged_; }

    const std::vector<ReminderEntry>& entries() const { return entries_; }
    int put(ReminderEntry entry); // in place of the one with its id, else at the end; gives the id
    void remove(int id);
    void forget(const std::function<bool(const ReminderEntry&)>& isOver); // these leave the file at the next save

    text::Encoding encoding() const { return encoding_; }

private:
    QString path_;
    std::vector<ReminderEntry> entries_;
    text::Encoding encoding_ = text::Encoding::Latin1250;
    int lastId_ = 0;
    bool isChanged_ = false;
    bool isDamaged_ = false;
};

} // namespace reminder
