// The code that a venue gets when nobody has given it one.
#pragma once

#include <QString>

namespace venues {

// A sum over the characters of the three texts: blanks around them and letter case do not count. Codes that are stored
// rely on it, so it never changes.
QString OBJECTCODE(const QString& companyNumber, const QString& city, const QString& venue);

} // namespace venues
