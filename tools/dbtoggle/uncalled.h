// Operations of this folder that nothing calls.
#pragma once

namespace dbtoggle {

void ADS_VERZIJA(int mode = 0);

} // namespace dbtoggle
