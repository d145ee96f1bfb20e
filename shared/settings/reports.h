// How the period reports are made, as the user sets it in the menu. Every report reads it anew when it runs.
#pragma once

#include <QString>

namespace settings {

struct ReportSwitches {
    bool protocolbroj = false;   // the protocol number is asked for
    bool protocolperiod = false; // so is the period that the protocol names
    bool protocolreport = false; // the protocol forms are printed, else the report forms
    bool protocolXML = false;    // the venue report also writes its account as XML and TXT
};
ReportSwitches reportSwitches();

// Each turns its switch over and says so; the result is what is stored now.
bool PROTOCOLBROJ();
bool PROTOCOLPERIOD();
bool PROTOCOLREPORT();
bool PROTOCOLXML();

// What the rows of the reports are ordered by.
enum class ReportOrder { Cabinet = 1, Computer, Software, Venue, Company, Manufacturer, Group, Code };
ReportOrder reportOrder(); // never chosen = by code

} // namespace settings
