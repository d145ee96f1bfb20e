// A temporary folder that is the program folder of the suite for one test.
#pragma once

#include "testing/temporary_folder.h"

class ProgramFolder : public TemporaryFolder {
public:
    ProgramFolder() { qputenv("VODEVAD_FOLDER", path().toUtf8()); }
    ~ProgramFolder() { qunsetenv("VODEVAD_FOLDER"); }
    ProgramFolder(const ProgramFolder&) = delete;
    ProgramFolder& operator=(const ProgramFolder&) = delete;
};
