// A window to which no menu leads.
#pragma once

namespace settings {

void PROTOCOLBROJ_(); // whether the protocol number is asked for

} // namespace settings
