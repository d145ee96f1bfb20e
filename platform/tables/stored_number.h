// Numbers as table files hold them: decimal text in a field.
#pragma once

#include <QByteArrayView>

#include <optional>
#include <span>

namespace tables {

// The number that the bytes begin with, in units of its last wanted decimal, halves away from zero; what is no number
// is 0. Nothing = more digits than 64 bits hold.
std::optional<qint64> readNumber(QByteArrayView bytes, int decimals);

// Whether all of the field is one number, or blank: other programs leave "*****" where one did not fit.
bool isNumber(QByteArrayView bytes);

// The value with all its decimals (0 to 18) at the end of the field, blanks before it. False = it does not fit, and the
// field is as it was.
bool writeNumber(qint64 value, int decimals, std::span<char> field);

} // namespace tables
