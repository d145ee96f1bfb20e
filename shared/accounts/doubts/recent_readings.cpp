#include "shared/accounts/doubts/recent_readings.h"

#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/database/fields.h"

#include <algorithm>
#include <vector>

namespace accounts {

using tables::Row;

RecentReadings::RecentReadings(std::span<const Row> account) : account_(account)
{
    // A clear memory or ZERO may stand beside each one that plays.
    std::vector<size_t> played;
    for (size_t place = 0; place < account.size(); ++place)
        if (kindOf(account[place].text(database::OPIS_)) == ReadingKind::Play)
            played.push_back(place);
    if (played.size() <= recentReadings)
        return;
    const auto last = played.end() - recentReadings;
    firstPlace_ = *last;
    const auto recordAt = [&](size_t place) { return placeOf(account[place]).second; };
    std::ranges::nth_element(played, last, {}, recordAt);
    firstRecord_ = recordAt(*last);
}

bool RecentReadings::holds(size_t place) const
{
    if (place >= firstPlace_)
        return true;
    const size_t first = place - std::min<size_t>(place, 1), end = std::min(place + 2, firstPlace_);
    return std::ranges::any_of(account_.subspan(first, end - first),
                               [this](const Row& beside) { return placeOf(beside).second >= firstRecord_; });
}

} // namespace accounts
