// Tells whether the program works with the database of its own folder or with the one of the file server.
#pragma once

#include "shared/session/session.h"

namespace session {

struct DatabaseStatus {
    enum Level { NotFound, NotActive, Working };
    Level local = NotFound;
    Level server = NotFound;
    QString localText, serverText;
    int localPicture = 1056;
    int serverPicture = 1058;
};

DatabaseStatus XSTATUS_BAZE_PODATAKA(const DataFolder& data);
void __DATABASE__STATUS(const DataFolder& data);

void showMode(Mode mode); // and how it is changed; for ADS_SERVER and LOC_SERVER of the menus

void TEST__DATABASE__STATUS(int code); // 1 to 3: levels of the local database, 4 to 6: of the server's

} // namespace session
