// The windows in which the user sets how the period reports are made.
#pragma once

namespace settings {

void SORTSPISAK();    // the order of their rows
void PROTOCOLBROJ_(); // whether the protocol number is asked for

} // namespace settings
