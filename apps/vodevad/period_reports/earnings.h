// What the machines earned in a period, each where its cards say that it was read.
#pragma once

#include "shared/accounts/account/account_totals.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/protocol/heading.h"
#include "shared/settings/period.h"

#include <map>
#include <optional>
#include <vector>

namespace period_reports {

using protocol::Place;
using settings::Period;

// What all rows of a report have in common.
enum class Common { Nothing, Company, City, Venue };

struct Earned {
    QString machine;
    Place place;
    tables::Row card; // does not exist when no register knows it
    accounts::AccountTotals totals;
    bool hasLeft; // it no longer stands at that company
};

class Earnings {
public:
    explicit Earnings(const Period& period) : period_(period) {}

    bool open(const QString& folder); // false = a box has said why not

    // One row for each machine and place, by machine: where it was read in the period, and where it stands.
    std::vector<Earned> at(const Place& place, Common common) const;

    // Of the register, by companyKey(), each with number and name alone. Also those whose machines were all cancelled.
    const std::map<QString, Place>& companies() const { return companies_; }

private:
    struct Stay;
    using Stays = std::map<QString, std::vector<Stay>>; // by machine

    static Stay& stayAt(const Place& place, const tables::Row& card, std::vector<Stay>& stays);
    Place placeOf(const accounts::MachineCard* card, const QString& company) const;
    void add(const tables::Row& reading, Stays& stays) const;
    void readAccounts(Stays& stays) const;

    const Period period_;
    tables::Table machines_, history_, items_;
    std::optional<accounts::MachineCards> cards_;
    std::map<QString, Place> companies_;
};

} // namespace period_reports
