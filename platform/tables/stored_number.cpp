#include "platform/tables/stored_number.h"

#include <limits>

namespace tables {

std::optional<qint64> readNumber(QByteArrayView bytes, int decimals)
{
    constexpr quint64 limit = std::numeric_limits<qint64>::max();
    const char* at = bytes.data();
    const char* const end = at + bytes.size();
    while (at < end && *at == ' ')
        ++at;
    const bool negative = at < end && *at == '-';
    if (at < end && (*at == '-' || *at == '+'))
        ++at;

    quint64 value = 0;
    const auto addDigit = [&value](unsigned digit) {
        if (value > (limit - digit) / 10)
            value = limit + 1; // stays too large whatever follows
        else
            value = value * 10 + digit;
    };
    const auto digitAt = [end](const char* place) { return place < end ? unsigned(*place) - '0' : 10u; };

    while (digitAt(at) < 10)
        addDigit(digitAt(at++));
    const bool fraction = at < end && *at == '.';
    if (fraction)
        ++at;
    for (int i = 0; i < decimals; ++i) {
        const unsigned digit = fraction ? digitAt(at) : 10;
        addDigit(digit < 10 ? (++at, digit) : 0);
    }
    if (fraction && digitAt(at) < 10 && digitAt(at) >= 5)
        ++value;
    if (value > limit)
        return std::nullopt;
    return negative ? -qint64(value) : qint64(value);
}

} // namespace tables
