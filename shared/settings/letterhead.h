// The logo and the signature of printed documents. They belong to the computer, whatever firm or year is open.
#pragma once

#include <QStringView>

namespace settings {

inline constexpr QStringView letterheadFolder = u"C:\\SOLVAR";
inline constexpr QStringView logoFile = u"C:\\SOLVAR\\LOG.BMP";
inline constexpr QStringView signatureFile = u"C:\\SOLVAR\\POTPIS.BMP";

} // namespace settings
