// The administrator's window with the operations that change a whole database.
#pragma once

#include <QString>

#include <functional>

namespace maintenance {

// Opens only where the marker file "___" lies in the program folder; else it shows the instructions alone. Deleting the
// whole history belongs to the machine register and is handed over.
void MENI_DBF_SPECIAL_OPERATIONS(const QString& folder, const std::function<void()>& deleteHistory);

void TXT_UPUTSTVO_ZA_RAD(const QString& folder); // make a copy first, and how

} // namespace maintenance
