// Operations of this folder that nothing calls.
#pragma once

#include "shared/session/session.h"

#include <optional>

namespace session {

// A part of a database address by its name: "GODINA", "FIRMA", "DIRFIRME", "DIRFIRMI", "DIRBAZE", "DIR", "DRAJV"; any
// other name gives the whole address. In capitals: for showing and comparing, never for making files.
QString FI_SERVER_PARSIRAJ(const QString& part, const QString& address);
QString FI_GODINA(const QString& address);
QString FI_FIRMA(const QString& address);

void C__LISTAJ_FIRME_DBF(const DataFolder& data);
void TEST1(const QString& title, const DataFolder& data); // all that says where the data lie
void TEST__DATABASE__STATUS(int code);         // 1 to 3: levels of the local database, 4 to 6: of the server's
std::optional<DataFolder> FI_SERVER_CITANJE(); // the session row; a refusal is shown in a box

#ifdef Q_OS_WIN
void SETAREA(int left, int top, int right, int bottom); // the work area of the desktop, in pixels
#endif

} // namespace session
