// Goes through a folder and what lies below it.
#pragma once

#include <QFileInfo>

#include <functional>

namespace galvina {

enum class Subfolders { None, Visible, All };

// Visits the entries of a folder, hidden ones too, then those of its subfolders, depth first, until `visit` returns
// false. Links to folders are not followed.
void walkFolder(const QString& folder, Subfolders subfolders, const std::function<bool(const QFileInfo& entry)>& visit);

} // namespace galvina
