// What tells a reading apart from others: operation, company, date, time and reader, beside the reading before.
#pragma once

#include "apps/vodevad/entry/entry_work.h"

namespace entry {

windows::Item addHeader(EntryWork& work); // returns the field of the reading date

// False: the account could not hold the reading under this date, which has been reported.
bool isReadingDate(QDate day);

} // namespace entry
