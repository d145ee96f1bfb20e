#include "tools/desk/days.h"

#include "platform/text/literals.h"

#include <QRegularExpression>

namespace desk {
namespace {

constexpr qint64 firstJulianDay = 2305814;

} // namespace

Day dayOf(QDate date)
{
    return date.isValid() && date.toJulianDay() > firstJulianDay ? Day(date.toJulianDay() - firstJulianDay) : 0;
}

QDate dateOf(Day day)
{
    return QDate::fromJulianDay(firstJulianDay + day);
}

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

} // namespace desk
