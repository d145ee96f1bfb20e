// Photos of counters: which reading of a machine a file in the folder FOTO belongs to.
#pragma once

#include <QDate>
#include <QSet>
#include <QString>

namespace accounts {

// The photos of one machine, from a single look into the folder, which may hold many thousands.
class CounterPhotos {
public:
    CounterPhotos(const QString& dataFolder, const QString& machine);

    bool has(QDate reading) const { return readings_.contains(reading); }

    // All photos of one reading, as the viewer is asked for them: "...\FOTO\00123-20121124??.JPG", where each "?" is
    // one character or none.
    static QString pattern(const QString& dataFolder, const QString& machine, QDate reading);

private:
    QSet<QDate> readings_;
};

} // namespace accounts
