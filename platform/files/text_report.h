// Writes the text reports that are shown, printed and handed on as files.
#pragma once

#include "platform/text/code_page.h"

#include <QByteArrayList>

namespace files {

// Each line is CR LF, the left margin and the text; so a report begins with an empty line and has no final line end.
class TextReport {
public:
    explicit TextReport(int margin = 2, text::CodePage page = text::CodePage::Latin1250);

    void line(QStringView text = {});
    void append(QStringView text); // right behind what is there, without margin
    void formFeed() { append(u"\f"); }

    // Makes a missing folder; an older report of that name goes only when the new one is complete.
    [[nodiscard]] bool write(const QString& path, QString* reason = nullptr) const;

private:
    QString lineStart_;
    text::CodePage page_;
    QByteArrayList encoded_; // a book has tens of megabytes: it is kept as bytes, in pieces that never move
    QString newest_;
};

} // namespace files
