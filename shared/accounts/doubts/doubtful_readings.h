// The doubts of many accounts as one text, for who imports packages or recalculates all accounts.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/doubts/doubts.h"

#include <functional>
#include <map>

namespace accounts {

class DoubtfulReadings {
public:
    // `account`: all readings of the machine in their order, or its latest ones. The last look at a machine counts.
    void look(const QString& machine, std::span<const tables::Row> account);
    void add(const DoubtfulReadings& later);

    // Below each heading the machines, with the dates of their readings. Lines end with ";". Empty = nothing is
    // doubtful.
    QString text() const;

private:
    std::map<QString, std::vector<std::pair<Doubt::Kind, QDate>>> machines_;
};

// Of all live accounts. `step` runs for every machine.
DoubtfulReadings allDoubtfulReadings(const QString& folder, const std::function<void()>& step = {});

} // namespace accounts
