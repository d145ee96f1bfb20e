// Texts of tables and entry fields are filled up with blanks, which mean nothing. Those in front do.
#pragma once

#include <QString>

#include <algorithm>

namespace text {

// For QString, QByteArray and their views.
template <typename Text>
Text withoutTrailingBlanks(Text text)
{
    while (!text.isEmpty() && text.back() == ' ')
        text.chop(1);
    return text;
}

// A line break or tab, which mostly was pasted, becomes a blank.
inline QString inOneLine(QString text)
{
    std::ranges::replace_if(
        text, [](QChar c) { return c.category() == QChar::Other_Control; }, u' ');
    return text;
}

} // namespace text
