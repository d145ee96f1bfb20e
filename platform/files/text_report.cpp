#include "platform/files/text_report.h"

#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QFileInfo>

namespace files {
namespace {

std::shared_ptr<GrowingFile> newFile(const QString& path)
{
    makeFolder(QFileInfo(native(path)).path()); // where this fails the file tells why
    return std::make_shared<GrowingFile>(path);
}

} // namespace

TextReport::TextReport(int margin, text::CodePage page) : lineStart_(u"\r\n"_s + QString(margin, u' ')), page_(page) {}

void TextReport::line(QStringView text)
{
    constexpr qsizetype piece = 1 << 16;
    if (spool_ && content_.size() > piece) {
        spool_->add(text::encode(content_, page_));
        content_.resize(0);
    }
    content_ += lineStart_;
    content_ += text;
}

void TextReport::append(QStringView text)
{
    content_ += text;
}

void TextReport::spoolFor(const QString& path)
{
    spool_ = newFile(path);
}

bool TextReport::write(const QString& path, QString* reason) const
{
    const std::shared_ptr<GrowingFile> file = spool_ ? spool_ : newFile(path);
    file->add(text::encode(content_, page_));
    return file->finish(reason);
}

} // namespace files
