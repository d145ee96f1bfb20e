// Turns the bytes of tables and files into text and back; inside the program all text is Unicode.
#pragma once

#include <QByteArray>
#include <QString>

namespace text {

enum class CodePage { Latin1250, Cyrillic1251, Dos852, Utf8 };

// In the three 8-bit pages every byte, undefined ones included, is one character and survives a round trip.
// In Utf8 a byte that is no valid UTF-8 becomes U+FFFD.
QString decode(QByteArrayView bytes, CodePage page = CodePage::Latin1250);

// A character that the page does not have becomes "?"; ask fits() first where that would lose something.
QByteArray encode(QStringView text, CodePage page = CodePage::Latin1250);
bool fits(QStringView text, CodePage page = CodePage::Latin1250);
QString composed(const QString& pasted); // without signs that nobody sees, and each letter as one character
QString whyUnfit(QStringView typed);     // what to tell who typed it; empty = tables can hold it

// The one upper-case rule of the suite, letter by letter, so that the length never changes.
QString upper(const QString& text);
QByteArray upperBytes(QByteArrayView latin1250); // the same rule on stored text: index keys with UPPER()

} // namespace text
