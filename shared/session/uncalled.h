// Operations of this folder that nothing calls.
#pragma once

#include "shared/session/session.h"

namespace session {

void C__LISTAJ_FIRME_DBF(const DataFolder& data);
void TEST1(const QString& title, const DataFolder& data); // all that says where the data lie

#ifdef Q_OS_WIN
void SETAREA(int left, int top, int right, int bottom); // the work area of the desktop, in pixels
#endif

} // namespace session
