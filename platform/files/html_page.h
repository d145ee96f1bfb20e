// Writes the HTML pages that the suite prints: fixed markup as it stands, values always escaped.
#pragma once

#include "platform/files/text_report.h"

#include <QStringList>

namespace files {

// The character set of all pages, chosen by a marker file of that name in the program folder: "windows-1251sr",
// "windows-1251bg", "ISO-8859-1" or "UTF-8"; of several the last one. "x" = none, which means code page 1250.
QString LANGUAGE();

// Lines are those of a TextReport. The bytes are those of the tables, except under the marker "UTF-8".
//
//   page.line(u" <html>\n <head>");
//   page.declareCharacterSet();
//   page.line(u"\t\t<td>{}</td><td>{}</td>", {code, name});
class HtmlPage {
public:
    explicit HtmlPage(int margin = 2, const QString& characterSet = LANGUAGE());

    // Each "{}" takes the next value; each "\n" of the markup begins another line. Whatever comes from a table or from
    // the user is a value, never a part of the markup. Throws std::logic_error unless there is one value for each "{}".
    void line(QStringView markup = {}, const QStringList& values = {});
    void append(QStringView markup, const QStringList& values = {}); // goes on in the last line

    void declareCharacterSet(); // the meta lines

    // As those of TextReport.
    void spoolFor(const QString& path) { text_.spoolFor(path); }
    [[nodiscard]] bool write(const QString& path, QString* reason = nullptr) const;

private:
    void appendMarkup(QStringView markup);

    QString characterSet_;
    TextReport text_;
    bool inTag_ = false;
};

} // namespace files
