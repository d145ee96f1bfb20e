// A temporary folder that is the program folder of the suite for one test.
#pragma once

#include "testing/temporary_folder.h"

inline void useProgramFolder(const QString& folder)
{
#ifdef Q_OS_WIN
    _wputenv_s(L"VODEVAD_FOLDER", folder.toStdWString().c_str()); // qputenv() loses what its code page lacks
#else
    qputenv("VODEVAD_FOLDER", folder.toUtf8());
#endif
}

class ProgramFolder : public TemporaryFolder {
public:
    ProgramFolder() { useProgramFolder(path()); }
    ~ProgramFolder() { qunsetenv("VODEVAD_FOLDER"); }
    ProgramFolder(const ProgramFolder&) = delete;
    ProgramFolder& operator=(const ProgramFolder&) = delete;
};
