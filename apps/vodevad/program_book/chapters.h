// The text of the manual. No line is longer than 97 characters, and all letters are those of code page 1250.
#pragma once

#include <QStringView>

namespace program_book {

extern const QStringView serbianChapters;
extern const QStringView englishChapters;

} // namespace program_book
