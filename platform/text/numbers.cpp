#include "platform/text/numbers.h"

#include <QtNumeric>

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace text {
namespace {

[[noreturn]] void tooLarge()
{
    throw std::overflow_error("a sum is larger than the program can hold");
}

qint64 powerOfTen(int exponent)
{
    if (exponent < 0 || exponent > 18)
        tooLarge();
    qint64 power = 1;
    while (exponent-- > 0)
        power *= 10;
    return power;
}

quint64 magnitude(qint64 value)
{
    return value < 0 ? 0 - quint64(value) : quint64(value);
}

qint64 divideRounded(qint64 value, qint64 divisor)
{
    if (divisor == 0)
        throw std::domain_error("division by zero");
    if (divisor == -1)
        return subtract(0, value);
    const qint64 quotient = value / divisor;
    const quint64 rest = quint64(std::abs(value % divisor));
    const quint64 size = magnitude(divisor);
    if (rest < size - rest)
        return quotient;
    return (value < 0) == (divisor < 0) ? quotient + 1 : quotient - 1;
}

std::optional<qint64> parse(QStringView text, int decimals, QChar point)
{
    text = text.trimmed();
    const bool negative = text.startsWith(u'-');
    if (negative || text.startsWith(u'+'))
        text = text.sliced(1).trimmed();
    qint64 value = 0;
    int decimalsSeen = -1; // -1 = still before the point
    int groupDigits = -1;  // digits since the last thousands sign; -1 = there was none
    bool roundUp = false;
    bool anyDigit = false;
    for (const QChar c : text) {
        const bool groupComplete = groupDigits < 0 || groupDigits == 3;
        if (c >= u'0' && c <= u'9') {
            const int digit = c.unicode() - u'0';
            anyDigit = true;
            if (decimalsSeen >= 0 && ++decimalsSeen > decimals) {
                roundUp = roundUp || (decimalsSeen == decimals + 1 && digit >= 5);
                continue;
            }
            if (decimalsSeen < 0 && groupDigits >= 0)
                ++groupDigits;
            if (qMulOverflow(value, qint64(10), &value) || qAddOverflow(value, qint64(digit), &value))
                return std::nullopt;
        } else if ((c != u',' && c != u'.') || decimalsSeen >= 0 || !groupComplete) {
            return std::nullopt;
        } else if (c == point) {
            decimalsSeen = 0;
        } else {
            groupDigits = 0;
        }
    }
    if (decimalsSeen < 0 && groupDigits >= 0 && groupDigits != 3)
        return std::nullopt;
    if (!anyDigit) // an emptied field still shows the point of its picture
        return negative ? std::nullopt : std::optional<qint64>(0);
    for (int missing = decimals - std::clamp(decimalsSeen, 0, decimals); missing > 0; --missing) {
        if (qMulOverflow(value, qint64(10), &value))
            return std::nullopt;
    }
    if (roundUp && qAddOverflow(value, qint64(1), &value))
        return std::nullopt;
    return negative ? -value : value;
}

} // namespace

qint64 add(qint64 a, qint64 b)
{
    qint64 result;
    if (qAddOverflow(a, b, &result))
        tooLarge();
    return result;
}

qint64 subtract(qint64 a, qint64 b)
{
    qint64 result;
    if (qSubOverflow(a, b, &result))
        tooLarge();
    return result;
}

qint64 multiply(qint64 a, qint64 b)
{
    qint64 result;
    if (qMulOverflow(a, b, &result))
        tooLarge();
    return result;
}

qint64 multiplyAndDivide(qint64 value, qint64 factor, qint64 divisor)
{
    if (divisor == 0)
        throw std::domain_error("division by zero");
    if (qint64 product; !qMulOverflow(value, factor, &product))
        return divideRounded(product, divisor);

    // The product is built bit by bit of the factor, as a quotient and a rest, so that only the result must fit.
    const quint64 by = magnitude(divisor);
    const quint64 wholes = magnitude(value) / by, part = magnitude(value) % by;
    quint64 quotient = 0, rest = 0;
    const auto increase = [&](quint64 quotientBy, quint64 restBy) {
        rest += restBy; // both are below 2^63
        const bool carry = rest >= by;
        rest -= carry ? by : 0;
        if (qAddOverflow(quotient, quotientBy, &quotient) || qAddOverflow(quotient, quint64(carry), &quotient))
            tooLarge();
    };
    for (int bit = 63; bit >= 0; --bit) {
        increase(quotient, rest);
        if (magnitude(factor) >> bit & 1)
            increase(wholes, part);
    }
    increase(rest >= by - rest, 0);
    if (quotient > quint64(std::numeric_limits<qint64>::max()))
        tooLarge();
    return ((value < 0) != (factor < 0)) != (divisor < 0) ? -qint64(quotient) : qint64(quotient);
}

qint64 withDecimals(qint64 value, int from, int to)
{
    return to >= from ? multiply(value, powerOfTen(to - from)) : divideRounded(value, powerOfTen(from - to));
}

QString numberText(qint64 value, int decimals, int width)
{
    QString text = QString::number(value);
    const int sign = value < 0;
    if (decimals > 0) {
        while (text.size() - sign <= decimals)
            text.insert(sign, u'0');
        text.insert(text.size() - decimals, u'.');
    }
    return text.rightJustified(width);
}

QString pictured(qint64 value, int decimals, QStringView picture)
{
    const qsizetype point = picture.indexOf(u'.');
    const int pictureDecimals = point < 0 ? 0 : int(picture.size() - point - 1);
    QString text = numberText(withDecimals(value, decimals, pictureDecimals), pictureDecimals);
    if (picture.contains(u',')) {
        const qsizetype first = text.startsWith(u'-') ? 1 : 0;
        qsizetype end = text.size() - (pictureDecimals > 0 ? pictureDecimals + 1 : 0);
        while ((end -= 3) > first)
            text.insert(end, u',');
    }
    return text.rightJustified(picture.size());
}

std::optional<qint64> typedNumber(QStringView text, int decimals)
{
    const qsizetype comma = text.lastIndexOf(u',');
    return parse(text, decimals, comma > text.lastIndexOf(u'.') ? u',' : u'.');
}

std::optional<qint64> writtenNumber(QStringView text, int decimals)
{
    return parse(text, decimals, u'.');
}

} // namespace text
