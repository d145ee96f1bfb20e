// What differs between operating systems.
#pragma once

#include <QtGlobal>

namespace ftp {

// Overwrites the last argument, which is the password, where other programs on this computer see the command line. Read
// the arguments first.
void hidePassword(int argc, char** argv);

void endSending(qintptr socket); // it still receives
void closeSocket(qintptr socket);

} // namespace ftp
