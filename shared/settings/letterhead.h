// The logo and the signature of printed documents. They belong to the computer, whatever firm or year is open.
#pragma once

#include <QString>

namespace settings {

inline constexpr QStringView letterheadFolder = u"C:\\SOLVAR";
inline constexpr QStringView logoFile = u"LOG.BMP";
inline constexpr QStringView signatureFile = u"POTPIS.BMP";

// Paths of the suite; empty where none is installed. A file in the program folder comes first.
QString installedLogo();
QString installedSignature();

} // namespace settings
