// Reads a number as table files hold it: decimal text in a field.
#pragma once

#include <QByteArrayView>

#include <optional>

namespace tables {

// The number that the bytes begin with, in units of its last wanted decimal, halves away from zero; what is no number
// is 0. Nothing = more digits than 64 bits hold.
std::optional<qint64> readNumber(QByteArrayView bytes, int decimals);

} // namespace tables
