#include "tools/desk/ini_store.h"

#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <algorithm>
#include <limits>

namespace desk {
namespace {

bool same(const QString& one, const QString& other)
{
    return one.compare(other, Qt::CaseInsensitive) == 0;
}

} // namespace

int leadingNumber(QStringView text)
{
    text = text.trimmed();
    if (text.startsWith(u'$'))
        return int(text.sliced(1).toULongLong(nullptr, 16));
    const bool isNegative = text.startsWith(u'-');
    qint64 number = 0;
    for (const QChar digit : text.sliced(isNegative || text.startsWith(u'+') ? 1 : 0)) {
        if (digit < u'0' || digit > u'9')
            break;
        number = std::min<qint64>(number * 10 + digit.digitValue(), std::numeric_limits<int>::max());
    }
    return int(isNegative ? -number : number);
}

QString hexNumber(int number)
{
    return u'$' + QString::number(quint64(qint64(number)), 16).toUpper();
}

QStringList trimmedLines(const QString& text)
{
    QStringList lines = text.split(u'\n');
    for (QString& line : lines)
        line = line.trimmed();
    return lines;
}

IniStore::IniStore(QString path) : path_(std::move(path))
{
    reload();
}

void IniStore::reload()
{
    entries_.clear();
    sections_ = {QString()};
    selected_ = 0;
    unreadable_.clear();
    encoding_ = text::Encoding::Utf8;
    if (!files::exists(path_))
        return;
    const std::optional<QByteArray> bytes = files::readWhole(path_, &unreadable_);
    if (!bytes)
        return;
    if (!text::isSoundText(*bytes))
        unreadable_ = u"Fajl je oštećen. Obrišite ga, i program pravi novi.\r"
                      "The file is damaged. Delete it, and the program makes a new one."_s;
    const text::MarkedText file = text::decodeMarked(*bytes);
    encoding_ = file.encoding;
    for (const QString& line : trimmedLines(file.text)) {
        const qsizetype equals = line.indexOf(u'=');
        if (line.startsWith(u'[') && line.contains(u']'))
            select(line.first(line.indexOf(u']')).sliced(1));
        else if (equals > 0 && !line.startsWith(u';'))
            entries_.push_back({selected_, line.first(equals).trimmed(), line.sliced(equals + 1).trimmed()});
        else if (!line.isEmpty())
            entries_.push_back({selected_, line, {}});
    }
    selected_ = 0;
}

bool IniStore::save(QString* reason) const
{
    if (!unreadable_.isEmpty()) {
        if (reason)
            *reason = unreadable_;
        return false;
    }
    QString file;
    qsizetype section = 0;
    for (const Entry& entry : entries_) {
        if (entry.section != section)
            file += u"\r\n["_s + sections_[entry.section] + u"]\r\n"_s;
        section = entry.section;
        // A line that begins with "=" has no key; it would grow by one "=" at every save.
        const bool isWholeLine = entry.key.startsWith(u';') || entry.key.startsWith(u'=');
        file += (isWholeLine ? entry.key : entry.key + u'=' + entry.value) + u"\r\n"_s;
    }
    return files::writeWhole(path_, text::encodeMarked(file, encoding_), reason);
}

void IniStore::select(const QString& section)
{
    selected_ = std::find_if(sections_.cbegin() + 1, sections_.cend(),
                             [&](const QString& known) { return same(known, section); })
                - sections_.cbegin();
    if (selected_ == sections_.size())
        sections_ += section;
}

qsizetype IniStore::find(const QString& key) const
{
    const auto found = std::ranges::find_if(
        entries_, [&](const Entry& entry) { return entry.section == selected_ && same(entry.key, key); });
    return found == entries_.end() ? -1 : found - entries_.begin();
}

QString IniStore::read(const QString& key, const QString& otherwise) const
{
    if (const qsizetype at = find(key); at >= 0)
        return entries_[size_t(at)].value;
    if (key != u"?")
        return otherwise;
    QStringList keys = otherwise.isEmpty() ? QStringList() : QStringList{otherwise};
    for (const Entry& entry : entries_)
        if (entry.section == selected_ && !entry.key.startsWith(u';'))
            keys += entry.key;
    return keys.join(u';');
}

int IniStore::readNumber(const QString& key, int otherwise) const
{
    return find(key) < 0 ? otherwise : leadingNumber(read(key));
}

void IniStore::write(const QString& key, const QString& value)
{
    if (const qsizetype at = find(key); at >= 0) {
        entries_[size_t(at)].value = value;
        return;
    }
    const auto inSection = [&](const Entry& entry) { return entry.section == selected_; };
    const auto run = std::ranges::find_if(entries_, inSection);
    entries_.insert(std::find_if_not(run, entries_.end(), inSection), {selected_, key, value});
}

QRect IniStore::readPlace(const PlaceKeys& keys, const QRect& otherwise) const
{
    constexpr int beyondAnyScreen = 30'000;
    const auto pixels = [&](size_t key, int usual, int least) {
        return std::clamp(readNumber(keys[key], usual), least, beyondAnyScreen);
    };
    return {pixels(0, otherwise.x(), -beyondAnyScreen), pixels(1, otherwise.y(), -beyondAnyScreen),
            pixels(2, otherwise.width(), 1), pixels(3, otherwise.height(), 1)};
}

void IniStore::writePlace(const PlaceKeys& keys, const QRect& place)
{
    writeNumber(keys[0], place.x());
    writeNumber(keys[1], place.y());
    writeNumber(keys[2], place.width());
    writeNumber(keys[3], place.height());
}

void IniStore::remove(const QString& key)
{
    if (const qsizetype at = find(key); at >= 0)
        entries_.erase(entries_.begin() + at);
}

void IniStore::rename(const QString& key, const QString& newKey)
{
    if (const qsizetype at = find(key); at >= 0)
        entries_[size_t(at)].key = newKey;
}

} // namespace desk
