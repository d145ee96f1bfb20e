// What looks odd about many accounts as one text, for who imports packages or recalculates all accounts.
#pragma once

#include "platform/tables/row.h"

#include <QString>

#include <functional>
#include <map>
#include <span>

namespace accounts {

class DoubtfulReadings {
public:
    // `account`: all readings of the machine in their order, or its latest ones. The last look at a machine counts.
    void look(const QString& machine, std::span<const tables::Row> account);
    void add(const DoubtfulReadings& later);

    QString text() const; // a line for each reading, which ends with ";"; empty = nothing is odd

private:
    std::map<QString, QString> machines_;
};

// Of all live accounts. `step` runs for every machine.
DoubtfulReadings allDoubtfulReadings(const QString& folder, const std::function<void()>& step = {});

} // namespace accounts
