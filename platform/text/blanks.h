// Texts of tables and entry fields are filled up with blanks, which mean nothing. Those in front do.
#pragma once

namespace text {

// For QString, QByteArray and their views.
template <typename Text>
Text withoutTrailingBlanks(Text text)
{
    while (!text.isEmpty() && text.back() == ' ')
        text.chop(1);
    return text;
}

} // namespace text
