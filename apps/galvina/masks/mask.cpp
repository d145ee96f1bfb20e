#include "apps/galvina/masks/mask.h"

#include "apps/galvina/records/fields.h"

#include <QLocale>

namespace galvina {
namespace {

// clang-format off
constexpr DateCode dateTable[] = {
    {u"DateTime", u"yyyy:MM:dd HH.mm.ss"}, {u"Date", u"yyyy:MM:dd"}, {u"Time", u"HH.mm.ss"},
    {u"Year", u"yyyy"}, {u"YY", u"yy"}, {u"YYYY", u"yyyy"},
    {u"Month", u"MM"}, {u"M", u"M"}, {u"MM", u"MM"}, {u"MMM", u"MMM"}, {u"MMMM", u"MMMM"},
    {u"Day", u"dd"}, {u"D", u"d"}, {u"DD", u"dd"}, {u"DDD", u"ddd"}, {u"DDDD", u"dddd"},
    {u"Hour", u"HH"}, {u"H", u"H"}, {u"HH", u"HH"},
    {u"Min", u"mm"}, {u"N", u"m"}, {u"NN", u"mm"},
    {u"Sec", u"ss"}, {u"S", u"s"}, {u"SS", u"ss"}};
// clang-format on

// Values may hold further codes, so a hostile photo could multiply its texts with each of them. No path is this long.
constexpr qsizetype longestText = 4096;

QString codeOf(QStringView name)
{
    return u'<' + name.toString() + u'>';
}

} // namespace

std::span<const DateCode> dateCodes()
{
    return dateTable;
}

bool holdsCode(const QString& mask, QStringView name)
{
    return mask.contains(codeOf(name), Qt::CaseInsensitive);
}

QString withCodeReplaced(QString mask, QStringView name, const QString& value)
{
    return mask.replace(codeOf(name), value.left(longestText), Qt::CaseInsensitive).left(longestText);
}

QString expandDateCodes(QString mask, QDate date, QTime time)
{
    // UTC, because there every hour exists.
    const QDateTime taken(date.isValid() ? date : QDate(1899, 12, 30), time.isValid() ? time : QTime(0, 0), Qt::UTC);
    for (const DateCode& code : dateTable) {
        if (holdsCode(mask, code.name))
            mask = withCodeReplaced(mask, code.name, QLocale().toString(taken, code.pattern));
    }
    return mask;
}

QString expandCodes(QString mask, const TTagInfo& tags)
{
    for (const TagField& field : tagFields())
        mask = withCodeReplaced(mask, field.name, tags.*field.text);
    return expandDateCodes(mask, tags.Date, tags.Time);
}

} // namespace galvina
