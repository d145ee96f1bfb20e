#include "tools/ftp/command_line.h"

#include <cstring>

namespace ftp {

void hidePassword(int argc, char** argv)
{
    if (argc > 1)
        std::memset(argv[argc - 1], 0, std::strlen(argv[argc - 1]));
}

} // namespace ftp
