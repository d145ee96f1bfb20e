// Text files whose byte-order mark tells their encoding; without a mark they are in code page 1250.
#pragma once

#include <QByteArray>
#include <QString>

namespace text {

enum class Encoding { Latin1250, Utf8, Utf16 }; // UTF-16 with the low byte first

struct MarkedText {
    QString text = {};
    Encoding encoding = Encoding::Latin1250;
};

MarkedText decodeMarked(QByteArrayView bytes);

// With the mark. A text that code page 1250 cannot hold is written as UTF-8, so that no letter is lost.
QByteArray encodeMarked(const QString& text, Encoding encoding);

// The same for a field or line of code page 1250 that must hold any text, such as a path: its UTF-8 looks garbled
// there.
QString toLatin1250(const QString& text);
QString fromLatin1250(const QString& stored);

// False for a binary file and for broken UTF-8 or UTF-16: writing the decoded text back would change such a file.
bool isSoundText(QByteArrayView bytes);

} // namespace text
