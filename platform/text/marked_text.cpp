#include "platform/text/marked_text.h"

#include "platform/text/code_page.h"

#include <QtEndian>

namespace text {
namespace {

constexpr char utf8Mark[] = "\xEF\xBB\xBF";
constexpr char utf16Mark[] = "\xFF\xFE";

} // namespace

MarkedText decodeMarked(QByteArrayView bytes)
{
    if (bytes.startsWith(utf8Mark))
        return {decode(bytes.sliced(3), CodePage::Utf8), Encoding::Utf8};
    if (!bytes.startsWith(utf16Mark))
        return {decode(bytes), Encoding::Latin1250};
    QString text(bytes.size() / 2 - 1, Qt::Uninitialized);
    qFromLittleEndian<char16_t>(bytes.data() + 2, text.size(), text.data());
    return {text, Encoding::Utf16};
}

QByteArray encodeMarked(const QString& text, Encoding encoding)
{
    if (encoding == Encoding::Utf16) {
        QByteArray bytes(2 * text.size(), Qt::Uninitialized);
        qToLittleEndian<char16_t>(text.data(), text.size(), bytes.data());
        return utf16Mark + bytes;
    }
    return encoding == Encoding::Latin1250 && fits(text) ? encode(text) : utf8Mark + text.toUtf8();
}

QString toLatin1250(const QString& text)
{
    return decode(encodeMarked(text, Encoding::Latin1250));
}

QString fromLatin1250(const QString& stored)
{
    return decodeMarked(encode(stored)).text;
}

bool isSoundText(QByteArrayView bytes)
{
    const MarkedText read = decodeMarked(bytes);
    return !read.text.contains(QChar(0)) && encodeMarked(read.text, read.encoding) == bytes;
}

} // namespace text
