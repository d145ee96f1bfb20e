#include "apps/galvina/jpeg/iptc.h"

#include "apps/galvina/jpeg/segments.h"
#include "platform/text/code_page.h"

#include <QtEndian>

#include <algorithm>

namespace galvina::jpeg {
namespace {

constexpr QByteArrayView signature("Photoshop 3.0\0", 14);
constexpr QByteArrayView utf8Mark = "\x1B%G";
constexpr quint16 iptcResource = 0x0404;
constexpr quint16 linkResource = 0x040B; // comes last, empty where there is no web address
constexpr char datasetStart = 0x1C;
constexpr int encodingDataset = 90;       // of record 1
constexpr qsizetype longestValue = 32767; // above it the length field has another form

bool isUtf8(const QByteArray& bytes)
{
    return QByteArrayView(bytes).isValidUtf8();
}

bool onlyZeros(const QByteArray& bytes, qsizetype from)
{
    return std::all_of(bytes.begin() + std::min(from, bytes.size()), bytes.end(), [](char byte) { return byte == 0; });
}

QByteArray bigEndian(qint64 value, int size)
{
    QByteArray bytes;
    while (size-- > 0)
        bytes += char(value >> (8 * size));
    return bytes;
}

QByteArray dataset(int record, int number, const QByteArray& value)
{
    const QByteArray length =
        value.size() <= longestValue ? bigEndian(value.size(), 2) : bigEndian(0x8004, 2) + bigEndian(value.size(), 4);
    return datasetStart + bigEndian(record, 1) + bigEndian(number, 1) + length + value;
}

QByteArray resource(quint16 id, const QByteArray& content)
{
    return "8BIM" + bigEndian(id, 2) + bigEndian(0, 2) + bigEndian(content.size(), 4) + content
           + QByteArray(content.size() % 2, '\0');
}

} // namespace

QString tagText(const QByteArray& bytes)
{
    return text::decode(bytes, isUtf8(bytes) ? text::CodePage::Utf8 : text::CodePage::Latin1250);
}

Iptc::Iptc(const std::vector<QByteArray>& segmentData)
{
    QByteArray resources;
    for (const QByteArray& data : segmentData)
        resources += data.mid(signature.size());
    readResources(resources);
}

void Iptc::readResources(const QByteArray& resources)
{
    const auto even = [](qint64 size) { return size + size % 2; };
    bool found = false;
    qint64 at = 0;
    while (at + 7 <= resources.size() && !onlyZeros(resources.mid(at, 4), 0)) {
        const qint64 sizeAt = at + 6 + even(1 + quint8(resources[at + 6]));
        if (sizeAt + 4 > resources.size())
            break;
        const qint64 size = qFromBigEndian<quint32>(resources.data() + sizeAt);
        const qint64 end = sizeAt + 4 + even(size);
        const quint16 id = qFromBigEndian<quint16>(resources.data() + at + 4);
        if (id == linkResource)
            link_ = resources.mid(sizeAt + 4, size);
        else if (id != iptcResource)
            otherResources_ += resources.mid(at, end - at);
        else if (!std::exchange(found, true))
            readDatasets(resources.mid(sizeAt + 4, size));
        at = end;
    }
    if (!onlyZeros(resources, at))
        otherResources_ += resources.mid(at); // others may still make sense of it
    // A wrong length in front of the block hides it from us, though perhaps not from other programs.
    if (!found && resources.contains("8BIM\x04\x04"))
        damaged_ = true;
}

void Iptc::readDatasets(const QByteArray& block)
{
    qint64 at = 0;
    while (at + 5 <= block.size() && block[at] == datasetStart) {
        const int record = quint8(block[at + 1]);
        const int number = quint8(block[at + 2]);
        qint64 size = qFromBigEndian<quint16>(block.data() + at + 3);
        qint64 value = at + 5;
        if (size > longestValue) { // the number of bytes that hold the length
            const qint64 end = value + (size & longestValue);
            if (end - value > 4 || end > block.size())
                break;
            for (size = 0; value < end; ++value)
                size = size << 8 | quint8(block[value]);
        }
        if (value + size > block.size())
            break;
        const QByteArray stored = block.mid(value, size);
        if (record == 1 && number == encodingDataset)
            markedUtf8_ = stored == utf8Mark;
        else if ((record == 2 && number != 0) || record == 8)
            datasets_.push_back({record, number, stored});
        foundUtf8_ = foundUtf8_ || (record == 2 && tagText(stored) != text::decode(stored));
        at = value + size;
    }
    damaged_ = !onlyZeros(block, at);
}

QString Iptc::textOf(const Dataset& dataset) const
{
    return dataset.newText ? *dataset.newText : tagText(dataset.stored);
}

QStringList Iptc::values(int number) const
{
    QStringList values;
    for (const Dataset& dataset : datasets_) {
        if (dataset.record == 2 && dataset.number == number)
            values += textOf(dataset).remove(QChar(0));
    }
    return values;
}

void Iptc::setValues(int number, const QStringList& values)
{
    const auto isOld = [number](const Dataset& dataset) { return dataset.record == 2 && dataset.number == number; };
    auto place = std::ranges::find_if(datasets_, isOld) - datasets_.begin();
    std::erase_if(datasets_, isOld);
    for (const QString& value : values)
        datasets_.insert(datasets_.begin() + place++, {2, number, {}, value});
}

bool Iptc::needsUtf8() const
{
    // Also for the rare text whose bytes in 1250 would be read back as UTF-8.
    return markedUtf8_ || foundUtf8_ || std::ranges::any_of(datasets_, [](const Dataset& dataset) {
               return dataset.newText && tagText(text::encode(*dataset.newText)) != *dataset.newText;
           });
}

std::optional<std::vector<QByteArray>> Iptc::segmentData() const
{
    const bool utf8 = needsUtf8();
    QByteArray block;
    if (utf8)
        block = dataset(1, 0, bigEndian(4, 2)) + dataset(1, encodingDataset, utf8Mark.toByteArray());
    block += dataset(2, 0, bigEndian(2, 2));
    for (const Dataset& each : datasets_) {
        QByteArray value = each.stored;
        if (each.newText || (utf8 && !markedUtf8_ && each.isText()))
            value = text::encode(textOf(each), utf8 ? text::CodePage::Utf8 : text::CodePage::Latin1250);
        block += dataset(each.record, each.number, value);
    }
    if (block.size() % 2 != 0)
        block += '\0';
    const QByteArray start = signature.toByteArray();
    std::vector<QByteArray> segments = {start + resource(iptcResource, block) + resource(linkResource, link_)};
    if (segments.front().size() > Segment::largest)
        return std::nullopt;
    constexpr qsizetype room = Segment::largest - signature.size();
    for (qsizetype at = 0; at < otherResources_.size(); at += room)
        segments.push_back(start + otherResources_.mid(at, room));
    return segments;
}

} // namespace galvina::jpeg
