// What the user sets in the menu for his papers. Every report reads it anew when it runs.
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

// The logo and the signature. They belong to the computer, whatever firm or year is open.
inline constexpr QStringView letterheadFolder = u"C:\\SOLVAR";
inline constexpr QStringView logoFile = u"C:\\SOLVAR\\LOG.BMP";
inline constexpr QStringView signatureFile = u"C:\\SOLVAR\\POTPIS.BMP";

} // namespace settings
