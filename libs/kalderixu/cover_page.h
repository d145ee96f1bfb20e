// What the firm document and the library's sample document have in common.
#pragma once

#include "libs/kalderixu/rich_text.h"

namespace kalderixu {

// Whoever publishes the suite puts the own name and addresses here.
namespace publisher {
inline constexpr QStringView name = u"VODEVAD";
inline constexpr QStringView webAddress = u"";
inline constexpr QStringView mailAddress = u"";
} // namespace publisher

inline constexpr QStringView purposeOfDossier =
    u"Ovaj dokument služi za vođenje dosijea firme. Dosije firme može biti bilo šta što smatrate potrebnim za čuvanje u "
    u"formi RTF tekst fajla zbog naknadne upotrebe za pregled, štampu i slanje preko interneta, kao i zbog arhiviranja "
    u"tekstova i različitih dokumenata na jedom mestu - u jednom RTF fajlu radi brze pretrage teksta po zadatoj reči ili "
    u"po zadatoj sekvenci teksta. ";

// A new document with the fonts and the page of a dossier. Asks before it replaces a file.
KALDERIXU_API RichText SETUP_RTF(libraries::Host& host, const QString& path, const QByteArray& SERBIANCYRILIC);

// Letters that are not Serbian stay what they are.
KALDERIXU_API QString inCyrillic(QStringView latin);

inline ParagraphFormat coverTitle(double points)
{
    return {.font = 1, .size = points, .appearance = "\\b", .alignment = "CENTER", .reset = true};
}

inline ParagraphFormat coverText()
{
    return {.font = 3, .size = 10, .appearance = "\\b0", .reset = true};
}

} // namespace kalderixu
