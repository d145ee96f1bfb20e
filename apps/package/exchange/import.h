// Takes the rows of received packages into the accounts and service books. Whenever the program is stopped, a package
// is afterwards either imported and gone, or untouched and still waiting (docs/formats.md).
#pragma once

#include <QMap>
#include <QString>

#include <optional>

namespace package {

// Asks, imports the marked packages of the package folder one by one, and shows a summary. They are given by their
// numbers in the list.
void RODUZUVE_PACKAGES_APPEND_IN_DATABASE(const QString& dataFolder, const QMap<int, QString>& marked);

// The number of its rows; nothing after a box, and the package goes on waiting.
std::optional<qint64> RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(const QString& dataFolder, const QString& name);

// Removes the packages whose rows an interrupted import has stored. False after a box: it is not known for all.
bool finishInterruptedImports();

} // namespace package
