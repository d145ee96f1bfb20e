// Where a desk tool lies and where it keeps its data, and the paths that users write into its settings.
#pragma once

#include <QString>

namespace desk {

struct Folders {
    QString program; // both without a separator at the end
    QString data;
};

QString expandVariables(const QString& text);                 // "%NAME%"; an unknown one stays
QString fullPath(const QString& path, const QString& folder); // a relative one starts in the folder

// The folder that a word of the command line names; empty = it names none.
QString namedFolder(const QString& argument, const QString& currentFolder);

} // namespace desk
