// The two dialogs around a folder with one file for each venue: whether to write them anew, and which to open.
#pragma once

#include <QString>

#include <functional>

namespace books {

enum class Wish { Cancel, View, Forming };
Wish askViewOrForming(const QString& text, const QString& title);

// Shows one chosen file after the other, until the user cancels. The window on top is minimized meanwhile, so that it
// does not cover the viewer.
void pickFiles(const QString& folder, const QString& title, const QString& filter,
               const std::function<void(const QString&)>& show);

} // namespace books
