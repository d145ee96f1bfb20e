// The help of the account screen in both languages.
#pragma once

#include <QStringView>

namespace account_window {

extern const QStringView englishHelp;
extern const QStringView serbianHelp;

} // namespace account_window
