#include "platform/files/text_report.h"

#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QFileInfo>

namespace files {

TextReport::TextReport(int margin, text::CodePage page) : margin_(margin, u' '), page_(page) {}

void TextReport::line(QStringView text)
{
    content_ += u"\r\n"_s + margin_;
    content_ += text;
}

void TextReport::append(QStringView text)
{
    content_ += text;
}

bool TextReport::write(const QString& path, QString* reason) const
{
    makeFolder(QFileInfo(native(path)).path()); // where this fails the write tells why
    return writeWhole(path, text::encode(content_, page_), reason);
}

} // namespace files
