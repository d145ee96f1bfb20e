#include "platform/files/text_report.h"

#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QFileInfo>

namespace files {

TextReport::TextReport(int margin, text::CodePage page) : lineStart_(u"\r\n"_s + QString(margin, u' ')), page_(page) {}

void TextReport::line(QStringView text)
{
    constexpr qsizetype piece = 1 << 16;
    if (newest_.size() > piece) {
        encoded_ += text::encode(newest_, page_);
        newest_.resize(0);
    }
    newest_ += lineStart_;
    newest_ += text;
}

void TextReport::append(QStringView text)
{
    newest_ += text;
}

bool TextReport::write(const QString& path, QString* reason) const
{
    makeFolder(QFileInfo(native(path)).path()); // where this fails the write tells why
    return writePieces(path, QByteArrayList(encoded_) << text::encode(newest_, page_), reason);
}

} // namespace files
