// Which client of the database server this computer has, for people who look after the installation.
#pragma once

#include <QString>

namespace dbtoggle {

struct ClientVersion { // as the client library reports it; as it stands here without one
    quint32 major = 0;
    quint32 minor = 0;
    char letter = ' ';
    QString description;

    QString token() const; // "11.10b"
};
ClientVersion ADSGETVERSION();

// 0 the token, 1 the date of the library file, 2 its time, 3 everything in five lines; any other mode: nothing
QString AX_VERSION(int mode = 0);

// The same facts in a box; the switch shows them in its question.
void VERZIJA1();

} // namespace dbtoggle
