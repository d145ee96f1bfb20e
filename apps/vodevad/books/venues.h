// What the service books and the collector lists have in common where they are written venue by venue.
#pragma once

#include "platform/files/text_report.h"
#include "shared/books/cards.h"

#include <functional>

namespace books {

struct Grouping {
    const char* key;                   // the order of the machines; it begins with the fields below
    std::vector<tables::Field> fields; // a change in one of them begins another venue
};
extern const Grouping byCityVenueAndCompany; // two companies can have a venue of the same name

// Each venue with its machines, of which there is at least one. False = `write` returned false, which ends the walk.
bool forEachVenue(const tables::Table& machines, const Grouping& grouping,
                  const std::function<bool(const Rows&)>& write);

void venueHead(files::TextReport& report, const Rows& venue); // company, venue, city and address
void venueFoot(files::TextReport& report, const Rows& venue); // the number of machines

} // namespace books
