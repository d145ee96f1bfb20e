// Asks for the name under which a picture is to be saved, and tells when that failed.
#pragma once

#include <QString>

namespace galvina {

// A name typed without an extension gets that of the proposed path. A name that is taken, also in another letter
// case, comes back only when the user wants that file replaced. Empty = cancelled.
QString chooseTargetFile(const QString& englishTitle, const QString& proposed, const QString& filter = {});

void showNotSaved(const QString& path, const QString& englishReason);

} // namespace galvina
