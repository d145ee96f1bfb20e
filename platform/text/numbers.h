// Exact numbers: money as whole hundredths, mechanical counters as whole steps. A number is a qint64 of units
// of its last decimal (12.50 with 2 decimals is 1250), so that sums that are equal on paper compare equal.
#pragma once

#include <QString>

#include <optional>

namespace text {

// These throw std::overflow_error rather than give a wrong result.
qint64 add(qint64 a, qint64 b);
qint64 subtract(qint64 a, qint64 b);
qint64 multiply(qint64 a, qint64 b);
qint64 multiplyAndDivide(qint64 value, qint64 factor, qint64 divisor); // value × factor / divisor, rounded once

// The same value with another number of decimals (0 to 18). All rounding here takes halves away from zero.
qint64 withDecimals(qint64 value, int from, int to);

// "-1250.00"; a width pads with blanks on the left and never cuts.
QString numberText(qint64 value, int decimals, int width = 0);

// The value written through a picture such as "9,999,999,999,999.99": as long as the picture, "," only between
// digits, rounded to the picture's decimals. A value too wide for its picture is written whole and so longer.
QString pictured(qint64 value, int decimals, QStringView picture);

// What a person typed: "," counts as "."; blanks around are dropped and no text at all is 0. With both signs in
// one text the last is the decimal point and the others part thousands. Nothing = not a number, or too large.
std::optional<qint64> typedNumber(QStringView text, int decimals);

// What the program wrote itself, a picture or a table field: "." is the decimal point and "," parts thousands.
std::optional<qint64> writtenNumber(QStringView text, int decimals);

} // namespace text
