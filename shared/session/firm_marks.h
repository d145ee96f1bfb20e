// What the user's own firm is called and registered as; it stands on documents and in the status bar.
#pragma once

#include "shared/session/session.h"

namespace session {

struct FirmMarks {      // always texts, empty while unknown
    QString P_NAZIV;    // name
    QString P_LICE;     // responsible person
    QString P_MESTO;    // city
    QString P_ADR;      // address
    QString P_TEL;      // telephone
    QString P_ZIRORN;   // bank account
    QString P_PORRN;    // tax number
    QString P_MG_MA_BR; // company number
    QString P_MG_RE_BR; // registration number
    QString P_MG_OS_BR; // activity code, as on the cover page of the firm document
    QString P_GKDIR;    // director
};

// One file for each firm, for all its years.
FirmMarks firmMarks(const DataFolder& data);

// The firm as the head of a paper names it: name, address, city and telephone, as far as they are known.
QString issuerOf(const QString& dataFolder);

// Lets the user edit them. The name also becomes that of the session and of the list of firms. False = nothing changed.
bool XC_KEDIT(Session& session);

} // namespace session
