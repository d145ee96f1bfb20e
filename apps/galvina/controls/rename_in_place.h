// A new name that was typed over a file or folder in a list or tree.
#pragma once

#include <QString>

#include <optional>

namespace galvina {

// The new path. Nothing = it keeps its name, and a box has said why. A name counts as taken in any letter case.
std::optional<QString> renameInPlace(const QString& path, const QString& typedName);

} // namespace galvina
