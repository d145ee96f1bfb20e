// Believable data for tests, benchmarks and pictures of screens: companies, venues, machines and their readings, which
// obey the rules of the suite. The same size and seed always give the same rows.
#pragma once

#include <QDate>
#include <QString>

namespace samples {

struct Size {
    int companies = 4;
    int venues = 3;    // of each company
    int machines = 60; // of all
    int readings = 30; // of each machine, one a week, the last one on `lastReading`
    unsigned seed = 1;
    QDate lastReading = QDate(2026, 12, 21);
};

// Fills a firm/year folder; its tables must be missing or empty. Throws std::runtime_error when it cannot.
void fill(const QString& folder, const Size& size = {});

} // namespace samples
