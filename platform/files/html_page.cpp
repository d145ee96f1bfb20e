#include "platform/files/html_page.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <stdexcept>

namespace files {
namespace {

QString escaped(QString value, bool inTag)
{
    value.replace(u'&', u"&amp;"_s).replace(u'<', u"&lt;"_s).replace(u'>', u"&gt;"_s);
    return inTag ? value.replace(u'"', u"&quot;"_s).replace(u'\'', u"&#39;"_s) : value;
}

// Looks for one character, which is many times quicker than looking for two; a book has a million lines.
qsizetype placeOfValue(QStringView markup)
{
    qsizetype place = markup.indexOf(u'{');
    while (place >= 0 && !markup.sliced(place).startsWith(u"{}"))
        place = markup.indexOf(u'{', place + 1);
    return place;
}

} // namespace

QString LANGUAGE()
{
    for (const QString& marker : {u"UTF-8"_s, u"ISO-8859-1"_s, u"windows-1251bg"_s, u"windows-1251sr"_s})
        if (exists(marker))
            return marker;
    return u"x"_s;
}

// Under a Cyrillic marker the tables hold bytes of code page 1251. They were read as 1250, so they are written as 1250.
HtmlPage::HtmlPage(int margin, const QString& characterSet)
    : characterSet_(characterSet),
      text_(margin, characterSet_ == u"UTF-8" ? text::CodePage::Utf8 : text::CodePage::Latin1250)
{
}

void HtmlPage::line(QStringView markup, const QStringList& values)
{
    text_.line();
    append(markup, values);
}

void HtmlPage::append(QStringView markup, const QStringList& values)
{
    QStringView rest = markup;
    qsizetype used = 0;
    qsizetype place = placeOfValue(rest);
    for (; place >= 0 && used < values.size(); place = placeOfValue(rest)) {
        appendMarkup(rest.first(place));
        text_.append(escaped(values[used++], inTag_));
        rest = rest.sliced(place + 2);
    }
    if (place >= 0 || used < values.size())
        throw std::logic_error("The values do not fit the markup: " + markup.toString().toStdString());
    appendMarkup(rest);
}

void HtmlPage::appendMarkup(QStringView markup)
{
    const qsizetype opened = markup.lastIndexOf(u'<');
    const qsizetype closed = markup.lastIndexOf(u'>');
    if (opened != closed)
        inTag_ = opened > closed;
    for (qsizetype end; (end = markup.indexOf(u'\n')) >= 0; markup = markup.sliced(end + 1)) {
        text_.append(markup.first(end));
        text_.line();
    }
    text_.append(markup);
}

void HtmlPage::declareCharacterSet()
{
    if (characterSet_ == u"UTF-8" || characterSet_ == u"ISO-8859-1")
        return line(uR"( <meta http-equiv="content-type" content="text/html; charset={}" >)", {characterSet_});
    line(uR"( <meta http-equiv="Content-Language" content="{}">)", {characterSet_.endsWith(u"bg") ? u"bg"_s : u"sr"_s});
    line(uR"( <meta http-equiv="Content-Type" content="text/html; charset={}">)",
         {characterSet_ == u"x" ? u"windows-1250"_s : u"windows-1251"_s});
}

bool HtmlPage::write(const QString& path, QString* reason) const
{
    return text_.write(path, reason);
}

} // namespace files
