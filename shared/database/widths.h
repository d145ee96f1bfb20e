// Names, codes and numbers have other widths in a machine's row, in a reading and in the registers of companies and
// venues. They are compared as far as the narrower side keeps them.
#pragma once

#include "platform/tables/row.h"

namespace database {

// What the field would hold of the text, without blanks around it.
QString keptIn(const tables::TableLayout& layout, tables::Field field, const QString& text);

// True when the field holds what it can keep of the text.
bool holds(const tables::Row& row, tables::Field field, const QString& text);

// A company is its number. Two rows name the same one when their keys are equal: blanks around the number and letter
// case do not count, nor what the registers cut off. A key is for comparing and grouping, the number is what is stored.
QString companyKey(const QString& number);
bool isSameCompany(const QString& one, const QString& other);

// A venue is its company, city and name, in the same way. Without a name it is the key of the city.
QString venueKey(const QString& companyNumber, const QString& city, const QString& name);
QString venueKey(const tables::Row& machine); // where it stands

} // namespace database
