// The dialog in which one reminder is entered or changed.
#pragma once

#include "tools/desk/language_table.h"
#include "tools/reminder/entry.h"
#include "tools/reminder/settings.h"

#include <functional>

class QWidget;

namespace reminder {

struct Editing {
    QWidget& owner;
    int textColumnWidth; // the dialog stands over that column
    const Settings& settings;
    const desk::LanguageTable& texts;
    std::function<void()> help;
};

std::optional<ReminderEntry> edit(const ReminderEntry& entry, const Editing& editing); // nothing = cancelled

} // namespace reminder
