#include "platform/tables/stored_number.h"

#include <array>
#include <cstring>
#include <limits>

namespace tables {

namespace {

constexpr auto powersOfTen = [] {
    std::array<quint64, 20> powers{1};
    for (size_t i = 1; i < powers.size(); ++i)
        powers[i] = 10 * powers[i - 1];
    return powers;
}();

} // namespace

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

    for (int digits = 0; digits < 18 && digitAt(at) < 10; ++digits) // so many always fit
        value = value * 10 + digitAt(at++);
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

bool isNumber(QByteArrayView bytes)
{
    const char* at = bytes.data();
    const char* end = at + bytes.size();
    while (at < end && (end[-1] == ' ' || end[-1] == '\0'))
        --end;
    while (at < end && *at == ' ')
        ++at;
    if (at < end && (*at == '-' || *at == '+'))
        ++at;
    const auto passDigits = [&] {
        while (at < end && unsigned(*at) - '0' < 10)
            ++at;
    };
    passDigits();
    if (at < end && *at == '.')
        ++at;
    passDigits();
    return at == end;
}

bool writeNumber(qint64 value, int decimals, std::span<char> field)
{
    quint64 rest = value < 0 ? 0 - quint64(value) : quint64(value);
    int digits = decimals + 1;
    while (digits < int(powersOfTen.size()) && rest >= powersOfTen[size_t(digits)])
        ++digits;
    if (digits + (decimals > 0) + (value < 0) > int(field.size()))
        return false;

    std::memset(field.data(), ' ', field.size());
    char* at = field.data() + field.size();
    const auto put = [&](int count) {
        for (; count > 0; --count, rest /= 10)
            *--at = char('0' + rest % 10);
    };
    put(decimals);
    if (decimals > 0)
        *--at = '.';
    put(digits - decimals);
    if (value < 0)
        *--at = '-';
    return true;
}

} // namespace tables
