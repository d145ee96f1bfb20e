#include "apps/galvina/files/file_texts.h"

#include "platform/text/literals.h"

#include <QLocale>

namespace galvina {
namespace {

qsizetype extensionStart(const QString& path)
{
    const qsizetype dot = path.lastIndexOf(u'.');
    return dot > path.lastIndexOf(u'/') ? dot : path.size();
}

} // namespace

QString Num_Zero_Format(qint64 value, int width)
{
    return u"%1"_s.arg(value, width, 10, QChar(u'0'));
}

QString MakeSizeString(qint64 bytes)
{
    constexpr qint64 kilo = 1024;
    if (bytes < kilo)
        return u"%1 byte"_s.arg(bytes);
    const bool mega = bytes >= kilo * kilo;
    const double rounded = double(qRound64(double(bytes) * 100 / double(mega ? kilo * kilo : kilo))) / 100;
    QLocale locale;
    locale.setNumberOptions(QLocale::OmitGroupSeparator);
    return locale.toString(rounded, 'f', QLocale::FloatingPointShortest) + (mega ? u" MByte"_s : u" KByte"_s);
}

QString TXT_TextByNum(const QString& singular, const QString& plural, qint64 count)
{
    return count == 1 ? singular : plural;
}

QString Text_Filter_Filename(const QString& text, bool keepDots, bool extraSet)
{
    QString replaced = u"_ ,/<>?:;\"{}~`!$%^&*|\\"_s;
    if (extraSet)
        replaced += u"-+=()";
    if (!keepDots)
        replaced += u'.';
    QString result;
    for (const QChar character : text) {
        if (!replaced.contains(character))
            result += character;
        else if (!result.endsWith(u'_'))
            result += u'_';
    }
    return result;
}

QString Filter_BadSymbols(const QString& text, QStringView removed, QStringView replaced, QStringView replacement)
{
    QString result;
    for (const QChar character : text) {
        if (removed.contains(character))
            continue;
        if (replaced.contains(character))
            result += replacement;
        else
            result += character;
    }
    return result;
}

QString MyFile_Name(const QString& path)
{
    return path.mid(path.lastIndexOf(u'/') + 1);
}

QString nameOfCopy(const QString& path)
{
    const QString name = MyFile_Name(path);
    return name.isEmpty() ? path.left(1) : name;
}

QString FileExt(const QString& path)
{
    return path.mid(extensionStart(path)).toLower();
}

QString withoutExtension(const QString& path)
{
    return path.left(extensionStart(path));
}

} // namespace galvina
