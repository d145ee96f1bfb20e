// Serbian text between Latin in code page 1250, Cyrillic in code page 1251 and UTF-8. What is no Serbian letter keeps
// its bytes.
#pragma once

#include "libs/kalderixu/export.h"

#include <QByteArray>
#include <QList>

namespace kalderixu {

// LJ, NJ, DŽ and DJ become one letter wherever they stand; Q, W and X stand for Љ, Њ and Џ; Y stays Latin.
KALDERIXU_API QByteArray LATIN1250_TO_CYRILIC1251(const QByteArray& text);
KALDERIXU_API QByteArray CYRILIC1251_TO_LATIN1250(const QByteArray& text);

KALDERIXU_API QByteArray UTF8_TO__LATIN1250(const QByteArray& text);
KALDERIXU_API QByteArray UTF8_TO__CYRILIC1251(const QByteArray& text);          // the letters A to Z stay Latin
KALDERIXU_API QByteArray UTF8_TO_CYRILIC1251_LATIN1250(const QByteArray& text); // each letter keeps its script

// For callers that convert letter by letter: a table is filled once and handed to each call. Its lists are parallel,
// and the first row that matches wins.
struct ScriptTable {
    QList<QByteArray> a_lat, a_cir;
};
KALDERIXU_API ScriptTable TABLE_CONVERT_LATIN1250_TO_CYRILIC1251(const QByteArray& mode); // "C2L", else "L2C"
KALDERIXU_API QByteArray CHAR_LATIN1250_TO_CYRILIC1251(const ScriptTable& table, const QByteArray& letter);
KALDERIXU_API QByteArray CHAR_CYRILIC1251_TO_LATIN1250(const ScriptTable& table, const QByteArray& letter);

struct Utf8Table {
    QList<QByteArray> a_utf, a_cir; // a_cir is the one-byte side, whatever its script
};
KALDERIXU_API Utf8Table TABLE_CONVERT_UTF8_TO__LATIN1250();
KALDERIXU_API Utf8Table TABLE_CONVERT_UTF8_TO__CYRILIC1250(); // gives code page 1251
KALDERIXU_API Utf8Table TABLE_CONVERT_UTF8_TO_CYRILIC1251_LATIN1250();
KALDERIXU_API QByteArray CHAR_UTF8_TO__LATIN1250(const Utf8Table& table, const QByteArray& letter);
KALDERIXU_API QByteArray CHAR_UTF8_TO__CYRILIC1251(const Utf8Table& table, const QByteArray& letter);
KALDERIXU_API QByteArray CHAR_UTF8_TO_CYRILIC1251_LATIN1250(const Utf8Table& table, const QByteArray& letter);

} // namespace kalderixu
