// Takes the rows of received packages into the accounts and service books. Whenever the program is stopped, a package
// is afterwards either imported and gone, or untouched and still waiting (docs/formats.md).
#pragma once

#include "shared/accounts/doubts/doubtful_readings.h"

#include <QMap>
#include <QString>

#include <map>

namespace package {

// Asks, imports the marked packages of the package folder one by one, and shows a summary. They are given by their
// numbers in the list.
void RODUZUVE_PACKAGES_APPEND_IN_DATABASE(const QString& dataFolder, const QMap<int, QString>& marked);

struct Imported {
    enum Fate {
        Added,
        NotAdded,       // a box has said why, and the package goes on waiting
        PackageDamaged, // the same; a good copy can help
        Unconfirmed,    // the same, but its rows may turn out to be stored; finishInterruptedImports() finds out
    } fate = NotAdded;
    qint64 rows = 0;
    std::map<QStringView, QStringList> remarks = {}; // what the summary says, and of which machines
    accounts::DoubtfulReadings doubts = {};          // in the accounts that have changed
};
Imported RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(const QString& dataFolder, const QString& name);

// Removes the packages whose rows an interrupted import has stored. Where that is not known or not possible now, the
// package alone goes on waiting: who adds it hears why.
void finishInterruptedImports();

} // namespace package
