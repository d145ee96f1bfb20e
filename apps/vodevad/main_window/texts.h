// The long texts of the main window's help boxes.
#pragma once

#include <QStringView>

namespace main_window {

extern const QStringView reportRules;
extern const QStringView madeOnRequest;

} // namespace main_window
