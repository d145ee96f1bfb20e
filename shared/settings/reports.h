// How the user sets in the menu what the period reports look like. Every report reads it anew when it runs.
#pragma once

#include <QString>

namespace settings {

// Each turns its switch (settings.h) over and says so; the result is what is stored now.
bool PROTOCOLBROJ();
bool PROTOCOLPERIOD();
bool PROTOCOLREPORT();
bool PROTOCOLXML();

// What the rows of the reports are ordered by.
enum class ReportOrder { Cabinet = 1, Computer, Software, Venue, Company, Manufacturer, Group, Code };
ReportOrder reportOrder(); // never chosen = by code

} // namespace settings
