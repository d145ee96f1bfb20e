// What a start does, decided from what lies in the program folder. No file is touched here.
#pragma once

#include "shared/session/firms.h"
#include "shared/session/session_row.h"

#include <QDate>

namespace session {

struct FolderFacts {
    bool ADS = false;               // marker of the server mode
    bool ADSNO = false;             // marker: no check of the client files
    QStringList missingClientFiles; // full paths
    bool neverUsed = false;
};

struct StartPlan {
    Mode mode = Mode::Local;
    bool makeUsersFile = false;
    QStringList missingFiles = {}; // not empty: they are shown, and the program ends
};
StartPlan planStart(const FolderFacts& facts);

struct DataPlan {
    DataFolder data;      // without a folder: nobody knows where the data are
    bool mayMake = false; // the folder is the default one of a first start; any other must be there
};

// The firm and year of the session row; when that is lost, the lowest firm that has data, in its latest year; else the
// first firm and this year.
DataPlan planData(const StoredSession& stored, const std::vector<Firm>& firms, const QString& programFolder,
                  QDate today);

} // namespace session
