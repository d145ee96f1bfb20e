#include "tools/ftp/command_line.h"

#include <cwchar>

#include <windows.h>

namespace ftp {

// Others read the one text behind all arguments, in which the password may stand quoted: all of it goes.
void hidePassword(int, char**)
{
    wchar_t* line = GetCommandLineW();
    std::wmemset(line, 0, std::wcslen(line));
}

} // namespace ftp
