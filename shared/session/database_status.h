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

QString levelText(Mode database, DatabaseStatus::Level level);
void showStatus(Mode working, const QStringList& lines);

DatabaseStatus XSTATUS_BAZE_PODATAKA(const DataFolder& data);
void __DATABASE__STATUS(const DataFolder& data);

void showMode(Mode mode); // and how it is changed

} // namespace session
