// The buttons that set the counters of a reading to zero after the machine's memory was cleared. On a reading of
// another kind they take away the date of clearing.
#pragma once

#include "apps/vodevad/entry/entry_work.h"

namespace entry {

void _LISTA_DATUMA_NULIRANJA(EntryWork& work);          // the electronic counters
void _LISTA_DATUMA_NULIRANJA_MECHANIC(EntryWork& work); // the mechanical ones, after an operator code

} // namespace entry
