// The account of a venue for other programs: an XML file and a tagged text with the same items, in the folder ZIP.
#pragma once

#include "platform/tables/table.h"
#include "shared/protocol/heading.h"
#include "shared/settings/period.h"

namespace period_reports {

struct VenueAccount {
    const tables::Table& rows; // of the layout RADNA, in the order of the report
    protocol::Place venue;
    protocol::Heading heading; // its dates stand in for those of the period
    settings::Period period;
};

// An older file of the same company, venue and number is replaced. False = a box has said why it was not written.
bool XML_RACUN(const VenueAccount& account);
bool TXT_RACUN(const VenueAccount& account);

} // namespace period_reports
