// Writes the text reports that are shown, printed and handed on as files.
#pragma once

#include "platform/text/code_page.h"

#include <memory>

namespace files {

class GrowingFile;

// Each line is CR LF, the left margin and the text; so a report begins with an empty line and has no final line end.
class TextReport {
public:
    explicit TextReport(int margin = 2, text::CodePage page = text::CodePage::Latin1250);

    void line(QStringView text = {});
    void append(QStringView text); // right behind what is there, without margin
    void formFeed() { append(u"\f"); }

    // For a book of tens of megabytes: the lines do not stay in memory. One write(), with this path, must follow.
    void spoolFor(const QString& path);

    // Makes a missing folder; an older report of that name goes only when the new one is complete.
    [[nodiscard]] bool write(const QString& path, QString* reason = nullptr) const;

private:
    QString lineStart_;
    text::CodePage page_;
    QString content_; // all that is not in the spool
    std::shared_ptr<GrowingFile> spool_;
};

} // namespace files
