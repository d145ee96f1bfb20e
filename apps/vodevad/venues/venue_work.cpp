#include "apps/vodevad/venues/venue_work.h"

#include "platform/tables/batch.h"
#include "platform/tables/maintenance.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <algorithm>

namespace venues {

using namespace database;
using tables::Access;
using tables::Outcome;
using tables::Result;
using tables::Row;
using tables::Table;

VenueWork::VenueWork(const QString& folder, const QString& companyNumber)
    : folder_(folder), companyNumber_(companyNumber.trimmed()), work_(Table::inMemory(APOBJ))
{
    const Table venues(folder, APOBJ, Access::Reading);
    result_ = venues.result();
    if (!result_)
        return;
    for (const Row& venue : storedRows(venues)) {
        Row copy = work_.blank();
        copy.copyFrom(venue);
        result_ = work_.append(copy);
        if (!result_)
            return;
        copied_.push_back(venue.bytes());
    }
    changesAtCopy_ = work_.changeNumber();
}

bool VenueWork::isChanged() const
{
    return work_.changeNumber() != changesAtCopy_;
}

std::vector<Row> VenueWork::storedRows(const Table& venues) const
{
    std::vector<Row> rows;
    venues.forEach([&](const Row& venue) {
        if (venue.text(FMBR_).trimmed() == companyNumber_)
            rows.push_back(venue);
        return true;
    });
    return rows;
}

// The edited venues take the places of the stored ones in their order. Further ones are appended; places that are left
// over must go, and only for that the table is needed alone.
Result VenueWork::store() const
{
    const bool fewer = work_.count() < copied_.size();
    Table venues(folder_, APOBJ, fewer ? Access::Exclusive : Access::Shared);
    if (!venues)
        return venues.result();
    std::vector<Row> rows = storedRows(venues);
    if (!std::ranges::equal(rows, copied_, {}, &Row::bytes))
        return Outcome::Changed;

    for (size_t i = 0; i < rows.size() && i < work_.count(); ++i)
        rows[i].copyFrom(work_.row(tables::RecordNumber(i + 1)));
    Result done;
    if (fewer) {
        auto next = rows.cbegin();
        const auto kept = next + work_.count();
        done = tables::rewrite(venues, [&](Row& venue) {
            if (next == rows.cend() || next->record() != venue.record())
                return true;
            const bool stays = next < kept;
            venue = *next++;
            return stays;
        });
    } else {
        tables::Batch batch(folder_);
        for (size_t i = 0; i < rows.size(); ++i)
            if (rows[i].bytes() != copied_[i])
                batch.store(venues, rows[i], true);
        for (tables::RecordNumber record = tables::RecordNumber(rows.size()) + 1; record <= work_.count(); ++record) {
            Row added = venues.blank();
            added.copyFrom(work_.row(record));
            batch.append(venues, added);
        }
        done = batch.commit();
    }
    return done ? venues.close() : done;
}

} // namespace venues
