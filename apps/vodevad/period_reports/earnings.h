// What the machines earned in a period, each at the places where it was read.
#pragma once

#include "shared/accounts/account/account_totals.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/protocol/heading.h"
#include "shared/settings/period.h"

#include <functional>
#include <map>
#include <set>
#include <vector>

namespace period_reports {

using protocol::Place;
using settings::Period;

// What all rows of a report have in common.
enum class Common { Company, City, Venue };

// Whether the report of a place takes a machine.
bool standsIn(const Place& machine, const Place& place, Common common);

struct Earned {
    QString machine;
    Place place;      // as the register names it now
    tables::Row card; // that of the machine's last reading there; does not exist when no register knows it
    accounts::AccountTotals totals;
    bool hasLeft; // it stands at another company, or nobody knows where it stood
};

// In each period a machine stands where it was read last; one that was not read, where it stood at the end. In the full
// period it stands where it is now. So what happens later changes no month.
class Earnings {
public:
    explicit Earnings(const Period& period) : period_(period) {}

    bool open(const QString& folder); // false = a box has said why not

    // One row for each machine and place: where it was read, and where it stands.
    std::vector<Earned> all();
    std::vector<Earned> at(const Place& place, Common common); // few machines: through the index

    // With number and name, by number: those with earnings, and those whose machines were all cancelled.
    std::vector<Place> companies(const std::vector<Earned>& earned) const;

    // Where machines were read in the period and none stands now: the card of one of them, with the names of today.
    std::vector<tables::Row> formerPlaces() const;

private:
    struct Stay {
        Place place;
        const accounts::MachineCard* card; // of the last reading
        QString company;
        std::pair<QDate, tables::RecordNumber> last;
        accounts::ItemSums sums;
    };
    struct Company {
        Place place; // with number and name alone
        bool hasMachines = false;
    };
    using Visit = std::function<bool(const tables::Row&)>;
    using VenueCode = std::pair<QString, QString>; // companyKey(), and the venue's code

    void readRegister(const QString& folder);
    void read(const std::function<void(const Visit&)>& eachReading);
    bool counts(const tables::Row& reading) const;
    void add(const tables::Row& reading);
    // By its code, as it is called now: another venue may have the former name.
    void nameVenue(Place& place, const tables::Row& card) const;
    const Place* onlyVenueOf(const VenueCode& code) const; // nullptr: the code leads to none, or to several
    Place placeOf(const accounts::MachineCard* card, const QString& company) const;
    tables::Row readingAt(const accounts::MachineCard& card, const QString& machine) const;
    std::vector<Earned> earnedBy(const std::set<QString>& machines);

    const Period period_;
    tables::Table machines_, history_, items_;
    std::optional<accounts::MachineCards> cards_;
    std::map<QString, Company> registered_; // by companyKey()
    std::map<QString, Place> companies_;    // by companyOfItems(), with number and name alone
    std::set<QString> venues_;              // where machines stand now: venueKey()
    // What machines there call them now, and what the list of venues does. Old data have several venues of one code.
    std::map<VenueCode, std::vector<Place>> withMachines_, listed_;
    std::map<QString, std::vector<Stay>> stays_; // by machine
};

} // namespace period_reports
