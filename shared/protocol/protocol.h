// Shows the protocol of a venue, a city or a company.
//
//   const QString form = protocol::templateFor(protocol::Scope::Venue);
//   if (!reports::canRun(form))
//       return;
//   std::vector<protocol::WorkRow> rows = ...;    // workRow() for each machine
//   protocol::REPORT_PROTOCOL_INDEX(rows);
//   protocol::show(form, protocol::RADNADBF(rows), venue, protocol::askHeading(protocol::venueNumber(venue, 5, 2024)));
#pragma once

#include "shared/protocol/heading.h"
#include "shared/protocol/work_rows.h"
#include "shared/reports/runner.h"

namespace protocol {

enum class Scope { Venue, City, Company, AllCompanies };

// The protocol form, which is signed, or the report form, as the settings say.
QString templateFor(Scope scope);

// `period` says which readings were taken. False = a box has said why nothing is shown.
bool show(const QString& templateName, const tables::Table& rows, const Place& place, const Heading& heading,
          const QString& period = {});

} // namespace protocol
