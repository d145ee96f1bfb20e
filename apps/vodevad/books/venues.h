// What the service books and the collector lists have in common where they are written venue by venue.
#pragma once

#include "platform/files/text_report.h"
#include "shared/books/cards.h"

#include <functional>

namespace books {

inline constexpr const char* byCityVenueAndCompany = "MESTO_+OBJEKAT_+JMBR_+ROBN_";

// Each venue with its machines, of which there is at least one: in the given order, where each venue has the place of
// its first machine. False = `write` returned false, which ends the walk.
bool forEachVenue(const tables::Table& machines, const char* order, const std::function<bool(const Rows&)>& write);

void venueHead(files::TextReport& report, const Rows& venue); // company, venue, city and address
void venueFoot(files::TextReport& report, const Rows& venue); // the number of machines

} // namespace books
