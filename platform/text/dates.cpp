#include "platform/text/dates.h"

#include "platform/text/literals.h"

#include <algorithm>

namespace text {
namespace {

void putDigits(char* end, int number, int count)
{
    for (; count > 0; --count, number /= 10)
        *--end = char('0' + number % 10);
}

int digits(QByteArrayView bytes) // -1 = something else than digits
{
    int number = 0;
    for (const char c : bytes) {
        if (c < '0' || c > '9')
            return -1;
        number = number * 10 + (c - '0');
    }
    return number;
}

bool hasFourDigitYear(QDate date)
{
    return date.isValid() && date.year() >= 1 && date.year() <= 9999;
}

} // namespace

QString dateText(QDate date)
{
    if (!hasFourDigitYear(date))
        return u"  .  .    "_s;
    char out[] = "dd.mm.yyyy";
    putDigits(out + 2, date.day(), 2);
    putDigits(out + 5, date.month(), 2);
    putDigits(out + 10, date.year(), 4);
    return QString::fromLatin1(out, 10);
}

QDate dateFromText(QStringView text)
{
    text = text.trimmed();
    if (text.endsWith(u'.'))
        text.chop(1);
    const auto parts = text.split(u'.');
    if (parts.size() != 3)
        return {};
    int numbers[3];
    for (int i = 0; i < 3; ++i) {
        const QByteArray part = parts[i].trimmed().toLatin1();
        numbers[i] = part.size() <= 4 ? digits(part) : -1;
        if (i == 2 && part.size() != 4)
            return {};
    }
    return QDate::isValid(numbers[2], numbers[1], numbers[0]) ? QDate(numbers[2], numbers[1], numbers[0]) : QDate();
}

bool isEmptyDateText(QStringView text)
{
    return std::all_of(text.begin(), text.end(), [](QChar c) { return c == u'.' || c.isSpace(); });
}

QByteArray storedDate(QDate date)
{
    QByteArray out(8, ' ');
    int year = 0, month = 0, day = 0;
    date.getDate(&year, &month, &day); // each asked alone would be worked out anew
    if (year >= 1 && year <= 9999)
        putDigits(out.data() + 8, year * 10000 + month * 100 + day, 8);
    return out;
}

QDate dateFromStored(QByteArrayView yyyymmdd)
{
    const int number = yyyymmdd.size() == 8 ? digits(yyyymmdd) : -1;
    if (number <= 0)
        return {};
    return QDate(number / 10000, number / 100 % 100, number % 100);
}

} // namespace text
