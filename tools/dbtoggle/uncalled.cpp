#include "tools/dbtoggle/uncalled.h"

#include "platform/boxes/boxes.h"
#include "tools/dbtoggle/client_version.h"

namespace dbtoggle {

void ADS_VERZIJA(int mode)
{
    boxes::confirmation(AX_VERSION(mode), u"ADS verzija"_s);
}

} // namespace dbtoggle
