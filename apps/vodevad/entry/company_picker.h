// The companies: one is taken from their list and then written into readings.
#pragma once

#include "platform/windows/value.h"
#include "shared/database/layouts.h"

namespace entry {

struct Company {
    QString veza___firme; // its number
    QString naziv___firme;
};

// Each company that has machines there, to be read by FIRMA_. A closed table = the register is busy, which has been
// reported.
tables::Table LISTA_FIRMI_ARRAY2(const QString& folder, database::Records records = database::Records::Live);

// The company that was taken; both texts empty = none. The list opens on the one with this number.
Company LISTA_FIRMI(const QString& folder, database::Records records, const QString& veza);

// The same, and ALT_M offers what was taken until the list is opened again.
void _LISTA_FIRMI(const QString& folder, database::Records records, const QString& veza);

// After a question, the row gets the number of the company that was taken last.
void ALT_M(windows::RowEditor& item);

} // namespace entry
