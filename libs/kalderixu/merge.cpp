#include "libs/kalderixu/merge.h"

#include "libs/kalderixu/dialogs.h"

namespace kalderixu {

namespace {

constexpr QByteArrayView opening = "{\\rtf";

QByteArray valueOf(const Merge& merge, const QByteArray& name)
{
    for (const auto [known, value] : merge.values.asKeyValueRange()) {
        if (known.compare(name, Qt::CaseInsensitive) == 0)
            return value;
    }
    return {};
}

std::optional<QByteArray> merged(libraries::Host& host, const Merge& merge)
{
    const std::optional<QByteArray> source = host.readWhole(merge.file, nullptr);
    if (!source || merge.delimiters.size() != 4) {
        TDMSG(host, source ? u"Bad delimiters specified for merge file."_s
                           : u"Could not open primary merge file: "_s + PC_DOTFILE(merge.file) + u'.');
        return std::nullopt;
    }
    QByteArray output, field;
    qsizetype matched = 0; // delimiter characters so far
    for (qsizetype at = std::max<qsizetype>(merge.start, 0); at < source->size() - 1; ++at) {
        const char byte = source->at(at);
        if (byte != merge.delimiters[matched]) {
            QByteArray& target = matched < 2 ? output : field;
            if (matched % 2 == 1) // it was no delimiter after all
                target += merge.delimiters[--matched];
            target += byte;
        } else if (++matched == 4) {
            output += valueOf(merge, field.trimmed());
            field.clear();
            matched = 0;
        }
    }
    return output;
}

} // namespace

bool ISRTF(libraries::Host& host, const QString& file)
{
    return host.readWhole(file, nullptr).value_or("").startsWith(opening);
}

QByteArray RTFHEADER(libraries::Host& host, const QString& file)
{
    static const QList<QByteArray> headerWords = {"\\colortbl", "\\fonttbl",    "\\info",
                                                  "\\filetbl",  "\\stylesheet", "\\revtbl"};
    const QByteArray source = host.readWhole(file, nullptr).value_or("");
    if (!source.startsWith(opening))
        return {};
    QByteArray word;
    qsizetype end = 0, depth = 0, wordsSinceBrace = 0;
    for (qsizetype at = 0; at < source.size(); ++at) {
        const char byte = source[at];
        if (!"{}\\; "_ba.contains(byte)) {
            if (!word.isEmpty())
                word += byte;
            continue;
        }
        if (!word.isEmpty() && depth < 2 && wordsSinceBrace == 1 && !word.startsWith("\\rtf")
            && !headerWords.contains(word))
            break;
        word.clear();
        if (byte == '\\') {
            word = "\\";
            ++wordsSinceBrace;
        } else if (byte == '{' || byte == '}') {
            depth += byte == '{' ? 1 : -1;
            end = byte == '}' ? at + 1 : end;
            wordsSinceBrace = 0;
        }
    }
    return source.left(end);
}

bool RTFMERGE(libraries::Host& host, const Merge& merge, QIODevice& output)
{
    const std::optional<QByteArray> code = merged(host, merge);
    return code && output.write(*code) == code->size();
}

bool RTFMERGE(libraries::Host& host, const Merge& merge, RichText& output)
{
    const std::optional<QByteArray> code = merged(host, merge);
    return code && output.writeCode(*code).hFile >= 0;
}

} // namespace kalderixu
