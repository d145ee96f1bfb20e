#include "platform/tables/stored_number.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <limits>

namespace tables {

std::optional<qint64> readNumber(QByteArrayView bytes, int decimals)
{
    constexpr quint64 limit = std::numeric_limits<qint64>::max();
    const char* at = bytes.data();
    const char* const end = at + bytes.size();
    while (end - at >= 4 && std::memcmp(at, "    ", 4) == 0) // most of a number field is blank
        at += 4;
    while (at < end && *at == ' ')
        ++at;
    const bool negative = at < end && *at == '-';
    if (at < end && (*at == '-' || *at == '+'))
        ++at;

    quint64 value = 0;
    const auto addDigit = [&value](unsigned digit) {
        if (value >= limit / 10 && value > (limit - digit) / 10)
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

bool writeNumber(qint64 value, int decimals, std::span<char> field)
{
    std::array<char, 24> text; // 19 digits, point and sign
    char* at = text.data() + text.size();
    char* const end = at;
    quint64 rest = value < 0 ? 0 - quint64(value) : quint64(value);
    for (int written = 0; rest != 0 || written <= decimals; ++written, rest /= 10) {
        if (written == decimals && decimals > 0)
            *--at = '.';
        *--at = char('0' + rest % 10);
    }
    if (value < 0)
        *--at = '-';
    const size_t length = size_t(end - at);
    if (length > field.size())
        return false;
    std::copy(at, end, std::fill_n(field.begin(), field.size() - length, ' '));
    return true;
}

} // namespace tables
