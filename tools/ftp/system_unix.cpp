#include "tools/ftp/system.h"

#include <cstring>

#include <sys/socket.h>
#include <unistd.h>

namespace ftp {

void hidePassword(int argc, char** argv)
{
    if (argc > 1)
        std::memset(argv[argc - 1], 0, std::strlen(argv[argc - 1]));
}

void endSending(qintptr socket)
{
    ::shutdown(static_cast<int>(socket), SHUT_WR);
}

void closeSocket(qintptr socket)
{
    ::close(static_cast<int>(socket));
}

} // namespace ftp
