// Names, codes and numbers have other widths in a machine's row, in a reading and in the registers of companies and
// venues. They are compared as far as the narrower side keeps them.
#pragma once

#include "platform/tables/row.h"

namespace database {

// What the field would hold of the text, without blanks around it.
QString keptIn(const tables::TableLayout& layout, tables::Field field, const QString& text);

// True when the field holds what it can keep of the text.
bool holds(const tables::Row& row, tables::Field field, const QString& text);

// The same number, or one of them is what the registers keep of the other.
bool isSameCompany(const QString& one, const QString& other);

} // namespace database
