// Takes the rows of received packages into the accounts and service books. Whenever the program is stopped, the package
// is there to be added once more, and what the tables have already is not added again.
#pragma once

#include <QMap>
#include <QStringList>

#include <map>

namespace package {

// Asks, imports the marked packages of the package folder one by one, and shows a summary. They are given by their
// numbers in the list.
void RODUZUVE_PACKAGES_APPEND_IN_DATABASE(const QString& dataFolder, const QMap<int, QString>& marked);

struct Imported {
    bool isAdded = false;                        // else a box has said why, and the package goes on waiting
    qint64 rows = 0;                             // those that the tables did not have
    std::map<QString, QStringList> remarks = {}; // why somebody has to look at a machine
};
Imported RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(const QString& dataFolder, const QString& name);

} // namespace package
