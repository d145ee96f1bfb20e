#include "tools/ftp/system.h"

#include <cwchar>

#include <winsock2.h> // also windows.h, which has to come second

namespace ftp {

// Others read the one text behind all arguments, in which the password may stand quoted: all of it goes.
void hidePassword(int, char**)
{
    wchar_t* line = GetCommandLineW();
    std::wmemset(line, 0, std::wcslen(line));
}

void endSending(qintptr socket)
{
    ::shutdown(static_cast<SOCKET>(socket), SD_SEND);
}

void closeSocket(qintptr socket)
{
    ::closesocket(static_cast<SOCKET>(socket));
}

} // namespace ftp
