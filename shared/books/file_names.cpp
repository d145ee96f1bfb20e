#include "shared/books/file_names.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"

namespace books {

using namespace database;

namespace {

// English letters, digits and `kept` stay, Serbian letters lose their marks, a colon goes, all else becomes `filler`.
QString inEnglishLetters(const QString& name, QStringView kept, QChar filler)
{
    constexpr QStringView marked = u"ŽĐŠĆČžđšćč";
    constexpr QStringView plain[] = {u"Z", u"DJ", u"S", u"C", u"C", u"z", u"dj", u"s", u"c", u"c"};
    QString cleaned;
    for (const QChar c : name.trimmed()) {
        if ((c.unicode() < 128 && c.isLetterOrNumber()) || kept.contains(c))
            cleaned += c;
        else if (const qsizetype place = marked.indexOf(c); place >= 0)
            cleaned += plain[place];
        else if (c != u':')
            cleaned += filler;
    }
    return cleaned;
}

} // namespace

QString html::SREDI_NAZIV(const QString& name, const QString& characterSet)
{
    if (!characterSet.startsWith(u"windows-1251"))
        return inEnglishLetters(name, u"[]()", u'_');
    // Tables are read as code page 1250; these hold Cyrillic letters.
    QString cleaned = text::decode(text::encode(name), text::CodePage::Cyrillic1251).trimmed();
    for (QChar& c : cleaned)
        if (QStringView(u",;.<>!'*%$#&/\\ :?\"|").contains(c) || c.category() == QChar::Other_Control)
            c = u'_';
    return cleaned;
}

QString txt::SREDI_NAZIV(const QString& name)
{
    return inEnglishLetters(name, u"[]()-=+", u' ').replace(u"  "_s, u" "_s).trimmed();
}

QString printFile(QStringView name)
{
    return files::GDE_EXE() + u"\\TXT\\"_s + name.toString();
}

QString cardFile(const tables::Row& machine, QStringView name)
{
    return printFile(files::safeName(machine.wholeText(ROBS_) + u'-' + name.toString()));
}

VenueFiles::VenueFiles(QString folder, Format format) : folder_(std::move(folder)), format_(format) {}

QString VenueFiles::part(const tables::Row& machine, Field field) const
{
    const QString name = machine.text(field);
    return u'[' + (format_ == Format::Html ? html::SREDI_NAZIV(name, characterSet_) : txt::SREDI_NAZIV(name)) + u']';
}

QString VenueFiles::cityFolder(const tables::Row& machine) const
{
    return folder_ + u'\\' + part(machine, MESTO_);
}

QString VenueFiles::next(const tables::Row& machine)
{
    const QStringList parts = {part(machine, OBJEKAT_), part(machine, MESTO_), part(machine, FIRMA_)};
    const QString stem = cityFolder(machine) + u'\\' + parts.join(format_ == Format::Html ? u"___"_s : u"---"_s);
    QString path = stem;
    for (int number = 2; taken_.contains(path.toCaseFolded()); ++number)
        path = stem + QString::number(number);
    taken_.insert(path.toCaseFolded());
    return path + (format_ == Format::Html ? u".HTML"_s : u".TXT"_s);
}

} // namespace books
