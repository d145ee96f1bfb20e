// RTF files that are there already: their header, and a copy with its fields filled in.
#pragma once

#include "libs/kalderixu/rich_text.h"

#include <QIODevice>
#include <QMap>

namespace kalderixu {

KALDERIXU_API bool ISRTF(libraries::Host& host, const QString& file);

// Up to the end of the last group before the body; empty where there is none.
KALDERIXU_API QByteArray RTFHEADER(libraries::Host& host, const QString& file);

struct Merge {
    QString file;
    qsizetype start = 0;                      // the length of RTFHEADER() leaves the header out
    QMap<QByteArray, QByteArray> values = {}; // names in any letter case; the texts are RTF code
    QByteArray delimiters = "<[]>";           // two open a field, two close it
};

// Copies the file without its last byte, the closing brace. A field without a value vanishes. False = not all is
// written.
KALDERIXU_API bool RTFMERGE(libraries::Host& host, const Merge& merge, QIODevice& output);
KALDERIXU_API bool RTFMERGE(libraries::Host& host, const Merge& merge, RichText& output);

} // namespace kalderixu
