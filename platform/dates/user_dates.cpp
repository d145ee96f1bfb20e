#include "platform/dates/user_dates.h"

#include "platform/text/literals.h"

#include <QRegularExpression>

#include <algorithm>
#include <array>

namespace dates {

QLocale userLocale()
{
    const QLocale locale;
    // Qt overlooks the script in "sr_RS@latin".
    if (locale.language() == QLocale::Serbian && (qgetenv("LC_ALL") + qgetenv("LANG")).contains("@latin"))
        return {QLocale::Serbian, QLocale::LatinScript, locale.territory()};
    return locale.language() == QLocale::C ? QLocale(QLocale::English) : locale;
}

QString formatDate(QDate date, const QString& picture)
{
    return userLocale().toString(date, picture);
}

QString formatTime(QTime time, const QString& picture)
{
    const QString halfOfDay = time.hour() < 12 ? userLocale().amText() : userLocale().pmText();
    QString written;
    bool quoted = false;
    for (qsizetype at = 0; at < picture.size(); ++at) {
        const QChar letter = picture[at];
        if (letter == u'\'') {
            quoted = !quoted;
        } else if (quoted || !QStringView(u"hHmst").contains(letter)) {
            written += letter;
        } else {
            const qsizetype first = at;
            while (at + 1 < picture.size() && picture[at + 1] == letter)
                ++at;
            const int number = letter == u'h'   ? (time.hour() + 11) % 12 + 1
                               : letter == u'H' ? time.hour()
                               : letter == u'm' ? time.minute()
                                                : time.second();
            if (letter == u't')
                written += at > first ? halfOfDay : halfOfDay.left(1);
            else
                written += QString::number(number).rightJustified(at > first ? 2 : 1, u'0');
        }
    }
    return written;
}

QString shortDatePicture()
{
    return userLocale().dateFormat(QLocale::ShortFormat);
}

QString longDatePicture()
{
    return userLocale().dateFormat(QLocale::LongFormat);
}

QString timePicture()
{
    // Qt's own pictures name the time zone by "t" and the half of the day by "AP".
    QString picture = userLocale().timeFormat(QLocale::LongFormat);
    picture.remove(QRegularExpression(uR"(\s*[(\[]?t+[)\]]?\s*)"_s));
    return picture.replace(u"AP"_s, u"tt"_s, Qt::CaseInsensitive);
}

QString withWholeYear(QString picture)
{
    return picture.contains(u"yyyy") ? picture : picture.replace(u"yy"_s, u"yyyy"_s, Qt::CaseInsensitive);
}

QDate typedDate(const QString& typed, const QString& picture, QDate today)
{
    QStringList numbers = typed.split(QRegularExpression(u"[^0-9]+"_s), Qt::SkipEmptyParts);
    const bool beginsWithYear = numbers.size() == 3 && numbers[0].size() == 4;
    const QString written = beginsWithYear ? u"yMd"_s : typed.contains(u'.') ? u"dMy"_s : picture;
    std::array order = {u'd', u'M', u'y'};
    std::ranges::stable_sort(order, {}, [&](char16_t letter) { return written.indexOf(letter); });
    const auto placeOf = [&](char16_t letter) { return std::ranges::find(order, letter) - order.begin(); };

    if (numbers.size() == 1 && (numbers[0].size() == 6 || numbers[0].size() == 8)) {
        const QString digits = numbers.takeFirst();
        qsizetype at = 0;
        for (const char16_t letter : order) {
            numbers += digits.mid(at, letter == u'y' ? digits.size() - 4 : 2);
            at += numbers.last().size();
        }
    }
    if (numbers.size() != 3)
        return {};
    const QString& yearDigits = numbers[placeOf(u'y')];
    int year = yearDigits.toInt();
    if (yearDigits.size() == 2)
        year += (today.year() + 50 - year) / 100 * 100;
    else if (yearDigits.size() != 4)
        return {};
    const QDate date(year, numbers[placeOf(u'M')].toInt(), numbers[placeOf(u'd')].toInt());
    return date > QDate(1601, 1, 1) ? date : QDate(); // an earlier one is a slip of the finger
}

} // namespace dates
