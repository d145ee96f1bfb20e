// What tells a reading apart from others: operation, company, date, time and reader, beside the reading before.
#pragma once

#include "apps/vodevad/entry/entry_work.h"

namespace entry {

void addHeader(EntryWork& work);

} // namespace entry
