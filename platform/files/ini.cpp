#include "platform/files/ini.h"

#include "platform/files/lock_file.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"

#include <QLockFile>

namespace files {
namespace {

constexpr int lockPatience = 5000; // milliseconds; a write takes a few

bool same(QStringView a, QStringView b)
{
    return a.compare(b, Qt::CaseInsensitive) == 0;
}

QString onOneLine(QStringView text)
{
    QString line = text.toString();
    for (QChar& c : line) {
        if (c == u'\r' || c == u'\n' || c == u'\0')
            c = u' ';
    }
    return line;
}

bool isQuoted(const QString& value)
{
    return value.size() >= 2 && value.startsWith(u'"') && value.endsWith(u'"');
}

QString fileName(const QString& file)
{
    return file.trimmed().isEmpty() ? GDE_EXE() + u"\\KALDERIX.INI"_s : file;
}

} // namespace

struct IniFile::Line {
    qsizetype begin = 0;
    qsizetype end = 0;   // before the line end
    qsizetype next = 0;  // after it
    qsizetype value = 0; // where the value begins
    bool isBlank = false;
    QStringView section; // in which it lies; a header lies in its own
    QStringView key;     // empty = a header, a comment, a blank line or something foreign
};

QList<IniFile::Line> IniFile::lines() const
{
    QList<Line> lines;
    const QStringView text(text_);
    QStringView section = u"";
    // Other editors begin a file with a mark of UTF-8, which code page 1250 shows as letters.
    const qsizetype mark = text.startsWith(u'\uFEFF') ? 1 : text.startsWith(u"ď»ż") ? 3 : 0;
    for (qsizetype begin = mark; begin < text.size();) {
        const qsizetype lineFeed = text.indexOf(u'\n', begin);
        Line line;
        line.begin = begin;
        line.next = lineFeed < 0 ? text.size() : lineFeed + 1;
        line.end = lineFeed < 0 ? text.size() : lineFeed;
        while (line.end > begin && text[line.end - 1] == u'\r')
            --line.end;

        const QStringView content = text.sliced(begin, line.end - begin).trimmed();
        line.isBlank = content.isEmpty();
        const qsizetype bracket = content.indexOf(u']');
        const qsizetype equals = text.sliced(begin, line.end - begin).indexOf(u'=');
        if (content.startsWith(u'[') && bracket > 0) {
            section = content.sliced(1, bracket - 1).trimmed();
        } else if (equals > 0 && !content.startsWith(u';')) {
            line.key = text.sliced(begin, equals).trimmed();
            line.value = begin + equals + 1;
            while (line.value < line.end && text[line.value].isSpace())
                ++line.value;
        }
        line.section = section;
        lines += line;
        begin = line.next;
    }
    return lines;
}

std::optional<IniFile::Line> IniFile::find(const QString& section, const QString& key) const
{
    for (const Line& line : lines()) {
        if (!line.key.isEmpty() && same(line.section, section) && same(line.key, key))
            return line;
    }
    return std::nullopt;
}

QStringList IniFile::keys(const QString& section) const
{
    QStringList keys;
    for (const Line& line : lines()) {
        if (!line.key.isEmpty() && same(line.section, section))
            keys += line.key.toString();
    }
    return keys;
}

std::optional<QString> IniFile::value(const QString& section, const QString& key) const
{
    const auto line = find(section, key);
    return line ? std::optional(text_.sliced(line->value, line->end - line->value)) : std::nullopt;
}

void IniFile::set(const QString& section, const QString& key, const QString& value)
{
    if (const auto line = find(section, key)) {
        text_.replace(line->value, line->end - line->value, onOneLine(value));
        return;
    }
    qsizetype place = section.isEmpty() ? 0 : -1;
    for (const Line& line : lines()) {
        if (same(line.section, section) && !line.isBlank)
            place = line.next;
    }
    QString added;
    if (place < 0) {
        place = text_.size();
        added = '[' + onOneLine(section) + u"]\r\n"_s;
    }
    if (place > 0 && text_[place - 1] != u'\n')
        added.prepend(u"\r\n"_s);
    text_.insert(place, added + onOneLine(key) + '=' + onOneLine(value) + u"\r\n"_s);
}

void IniFile::setChanged(const QString& section, const QString& key, const QString& before, const QString& after)
{
    if (after != before || !find(section, key))
        set(section, key, after);
}

void IniFile::remove(const QString& section, const QString& key)
{
    if (const auto line = find(section, key))
        text_.remove(line->begin, line->next - line->begin);
}

bool updateIni(const QString& path, const std::function<void(IniFile&)>& change)
{
    const QString name = native(path);
    QLockFile lock(name + u".lock"_s);
    if (!tryLock(lock, lockPatience))
        return false;
    const auto content = readWhole(name);
    if (!content && exists(name))
        return false;
    const QString before = text::decode(content.value_or(QByteArray()));
    IniFile ini(before);
    change(ini);
    if (content && ini.text() == before)
        return true;
    return text::fits(ini.text()) && writeWhole(name, text::encode(ini.text()));
}

QString iniText(const QString& section, const QString& key, const QString& file)
{
    const IniFile ini(text::decode(readWhole(fileName(file)).value_or(QByteArray())));
    const QString value = ini.value(section, key).value_or(QString()).trimmed();
    return isQuoted(value) ? value.sliced(1, value.size() - 2) : value;
}

qint64 iniNumber(const QString& section, const QString& key, const QString& file)
{
    return text::typedNumber(iniText(section, key, file), 0).value_or(0);
}

bool iniSwitch(const QString& section, const QString& key, const QString& file)
{
    static const QStringList on = {"1", "T", ".T.", "TRUE", "Y", "YES", "ON", "DA"};
    return on.contains(iniText(section, key, file), Qt::CaseInsensitive);
}

bool writeIniText(const QString& section, const QString& key, const QString& value, const QString& file)
{
    // Quotes keep blanks at the ends, and quotes that belong to the value itself.
    const bool quote = value.size() != value.trimmed().size() || isQuoted(value);
    const QString written = quote ? '"' + value + '"' : value;
    return updateIni(fileName(file), [&](IniFile& ini) { ini.set(section, key, written); });
}

bool writeIniNumber(const QString& section, const QString& key, qint64 value, const QString& file)
{
    return writeIniText(section, key, QString::number(value), file);
}

bool writeIniSwitch(const QString& section, const QString& key, bool value, const QString& file)
{
    return writeIniText(section, key, QString(value ? u'1' : u'0'), file);
}

} // namespace files
