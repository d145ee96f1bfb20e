#include "platform/windows/typing.h"

#include "platform/dates/user_dates.h"
#include "platform/text/blanks.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"

#include <algorithm>

namespace windows {

namespace {

bool isDigit(QChar c)
{
    return c >= u'0' && c <= u'9';
}

int digitsBefore(const QString& text, QChar point)
{
    const qsizetype end = text.indexOf(point);
    return int(std::count_if(text.begin(), end < 0 ? text.end() : text.begin() + end, isDigit));
}

} // namespace

Typing::Typing(ValueKind kind, int width, int decimals, const QString& picture)
    : kind_(kind), decimals_(decimals), picture_(kind == ValueKind::Date ? u"99.99.9999"_s : picture)
{
    if (kind == ValueKind::Number) {
        const qsizetype point = picture_.indexOf(u'.');
        if (picture_.isEmpty()) {
            fraction_ = decimals;
            whole_ = std::max(1, width - (decimals > 0 ? decimals + 1 : 0));
            characters_ = width;
        } else {
            fraction_ = point < 0 ? 0 : int(picture_.size() - point - 1);
            whole_ = digitsBefore(picture_, u'.');
            characters_ = int(picture_.size());
        }
        return;
    }
    groups_ = picture_.contains(u'9')
              && std::any_of(picture_.begin(), picture_.end(), [](QChar c) { return !c.isLetterOrNumber(); });
    characters_ = groups_ ? int(picture_.size()) : width;
}

QString Typing::blank() const
{
    return groups_ ? QString(picture_).replace(u'9', u' ') : QString();
}

QString Typing::shown(const QString& stored) const
{
    if (kind_ == ValueKind::Number && !picture_.isEmpty())
        if (const auto number = text::writtenNumber(stored, decimals_))
            return text::pictured(*number, decimals_, picture_).trimmed();
    if (groups_ && start(stored).isEmpty())
        return blank();
    return kind_ == ValueKind::Text ? text::withoutTrailingBlanks(stored) : stored.trimmed();
}

QString Typing::start(const QString& stored) const
{
    if (kind_ == ValueKind::Number) {
        const auto number = text::writtenNumber(stored, decimals_);
        if (!number)
            return stored.trimmed();
        // Decimals that the picture does not show stay in the value as long as nobody types.
        return text::numberText(text::withDecimals(*number, decimals_, fraction_), fraction_);
    }
    if (groups_ && std::none_of(stored.begin(), stored.end(), isDigit))
        return {};
    return text::withoutTrailingBlanks(stored);
}

bool Typing::accept(QString& text, int& cursor, const QString& start) const
{
    // A blank that was to answer a message, pressed a little too early, must not take the old number or date away.
    if ((kind_ == ValueKind::Number || groups_) && !text.isEmpty() && text.trimmed().isEmpty())
        return false;
    if (kind_ == ValueKind::Number)
        return acceptNumber(text, cursor, start);
    if (groups_)
        return acceptGroups(text, cursor);
    // A pasted line break or tab: the field has one line, and so have the lists and papers that show it.
    text = text::inOneLine(text);
    const int over = int(text.size()) - std::max(characters_, int(start.size()));
    if (over > 0) {
        if (over > cursor)
            return false;
        text.remove(cursor - over, over);
        cursor -= over;
    }
    return true;
}

bool Typing::acceptNumber(QString& text, int& cursor, const QString& start) const
{
    const auto isPoint = [&](int at) {
        return at >= 0 && at < text.size() && (text.at(at) == u'.' || text.at(at) == u',');
    };
    if (isPoint(cursor - 1) && isPoint(cursor))
        text.remove(cursor - 1, 1); // typed in front of the point: the cursor steps over it
    // A pasted number may have both signs: the last one is the point then, the others part thousands.
    const bool both = text.contains(u'.') && text.contains(u',');
    const qsizetype last = std::max(text.lastIndexOf(u'.'), text.lastIndexOf(u','));
    if (both && last == text.size() - 1)
        return false; // a second sign typed behind "1.5"
    QString result;
    int place = 0;
    for (int i = 0; i < text.size(); ++i) {
        const QChar c = text.at(i) == u',' ? QChar(u'.') : text.at(i);
        if (c.isSpace() || (c == u'.' && both && i != last))
            continue;
        if (!isDigit(c) && !(c == u'-' && result.isEmpty()) && !(c == u'.' && !result.contains(u'.')))
            return false;
        result += c;
        place += i < cursor;
    }
    const qsizetype point = result.indexOf(u'.');
    if (const qsizetype over = result.size() - point - 1 - fraction_; point >= 0 && over > 0) {
        if (place <= point || result.size() - place < over)
            return false;
        result.remove(place, over); // decimals are typed over
    }
    if (digitsBefore(result, u'.') > std::max(whole_, digitsBefore(start, u'.')))
        return false;
    text = result;
    cursor = place;
    return true;
}

bool Typing::acceptGroups(QString& text, int& cursor) const
{
    QString result;
    int place = 0;
    qsizetype at = 0; // in the picture
    for (int i = 0; i < text.size(); ++i) {
        const QChar c = text.at(i);
        if (isDigit(c)) {
            if (at < picture_.size() && picture_.at(at) != u'9')
                result += picture_.at(at++); // the fixed sign comes by itself
            if (at >= picture_.size())
                return false;
            result += c;
            ++at;
        } else if (!c.isSpace()) {
            // Any sign parts two groups; a short group is filled up when the field is left.
            qsizetype sign = at;
            while (sign < picture_.size() && picture_.at(sign) == u'9')
                ++sign;
            if (sign >= picture_.size() && i == text.size() - 1)
                break; // "1.2.2024."
            if (sign >= picture_.size() || result.isEmpty() || !isDigit(result.back()))
                return false;
            result += picture_.at(sign);
            at = sign + 1;
        }
        if (i < cursor)
            place = int(result.size());
    }
    text = result;
    cursor = place;
    return true;
}

std::optional<QString> Typing::finished(const QString& text, const QString& start) const
{
    if (kind_ == ValueKind::Number) {
        const auto number = text::typedNumber(text, std::max(decimals_, fraction_));
        if (!number || text == u'.') // a key that was touched, no 0
            return {};
        return text::numberText(*number, std::max(decimals_, fraction_));
    }
    if (!groups_)
        return text::withoutTrailingBlanks(text);
    if (std::none_of(text.begin(), text.end(), isDigit))
        return kind_ == ValueKind::Date ? blank() : QString();
    if (kind_ == ValueKind::Date) {
        // What is missing comes from the date that stood there. Without a year it is the nearest one: tables hold what
        // has happened, and in January 29.12 is last year's.
        const QDate old = text::dateFromText(start);
        const qsizetype groups = text.split(u'.', Qt::SkipEmptyParts).size();
        const QString missing = groups == 1 ? u".M.yyyy"_s : groups == 2 ? u".yyyy"_s : QString();
        QDate date = dates::typedDate(text + old.toString(missing), u"d.M.yyyy"_s, text::today());
        if (const qint64 later = old.daysTo(date); groups == 2 && std::abs(later) > 183)
            date = date.addYears(later > 0 ? -1 : 1);
        return date.isValid() ? std::optional(text::dateText(date)) : std::nullopt;
    }
    // Each group at its full width: "9:30" is "09:30".
    QString result;
    qsizetype from = 0;
    for (qsizetype at = 0; at < picture_.size();) {
        qsizetype end = at;
        while (end < picture_.size() && picture_.at(end) == u'9')
            ++end;
        qsizetype to = from;
        while (to < text.size() && isDigit(text.at(to)))
            ++to;
        result += text.mid(from, to - from).rightJustified(end - at, u'0');
        if (end < picture_.size())
            result += picture_.at(end);
        from = to + 1;
        at = end + 1;
    }
    return result;
}

QString Typing::rule() const
{
    if (kind_ == ValueKind::Date)
        return u"Datum nije ispravan\nThe date is not valid"_s;
    return u"Upiši ponovo, bez tačke za hiljade; najviše cifara: %1, decimala: %2\n"
           "Type it again, without a point for thousands; at most %1 digits, decimals: %2"_s.arg(whole_)
               .arg(fraction_);
}

bool Typing::same(const QString& text, const QString& start) const
{
    if (text == start)
        return true;
    const auto one = finished(text, start);
    return one && one == finished(start, start);
}

} // namespace windows
