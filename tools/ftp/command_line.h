// The command line as other programs on this computer see it.
#pragma once

namespace ftp {

// Overwrites the last argument, which is the password. Read the arguments first.
void hidePassword(int argc, char** argv);

} // namespace ftp
