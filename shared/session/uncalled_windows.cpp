// What nothing calls and only Windows can do.
#include "shared/session/uncalled.h"

#include <qt_windows.h>

namespace session {

void SETAREA(int left, int top, int right, int bottom)
{
    RECT area{left, top, right, bottom};
    SystemParametersInfoW(SPI_SETWORKAREA, 0, &area, 0);
}

} // namespace session
