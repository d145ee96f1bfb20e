#include "apps/galvina/jpeg/exif.h"

#include "apps/galvina/jpeg/iptc.h"

#include <algorithm>

namespace galvina::jpeg {
namespace {

constexpr qsizetype tiffStart = 6; // behind "Exif" and two zeros; all offsets count from here
constexpr qsizetype entrySize = 12;
constexpr qsizetype dateLength = 19;

enum Type : quint16 {
    Byte = 1,
    Ascii,
    Short,
    Long,
    Rational,
    SignedByte,
    Undefined,
    SignedShort,
    SignedLong,
    SignedRational,
    Directory = 13
};

constexpr quint16 makeTag = 0x010F;
constexpr quint16 modelTag = 0x0110;
constexpr quint16 orientationTag = 0x0112;
constexpr quint16 exifDirectoryTag = 0x8769;
constexpr quint16 pixelWidthTag = 0xA002;
constexpr quint16 pixelHeightTag = 0xA003;
constexpr quint16 thumbnailTag = 0x0201;
constexpr quint16 dateTags[] = {0x9003, 0x9004, 0x0132}; // shot, digitized, last edited

int sizeOf(quint16 type)
{
    switch (type) {
    case Byte:
    case Ascii:
    case SignedByte:
    case Undefined: return 1;
    case Short:
    case SignedShort: return 2;
    case Long:
    case SignedLong:
    case Directory: return 4;
    case Rational:
    case SignedRational: return 8;
    default: return 0;
    }
}

} // namespace

Exif::Exif(QByteArray segmentData) : data_(std::move(segmentData))
{
    const QByteArray order = data_.mid(tiffStart, 2);
    if (data_.size() < tiffStart + 8 || (order != "II" && order != "MM"))
        return;
    bigEndian_ = order == "MM";
    readDirectory(read(tiffStart + 4, 4));
    if (const auto pointer = entries_.constFind(exifDirectoryTag); pointer != entries_.cend() && pointer->size == 4)
        readDirectory(read(pointer->at, 4));
}

void Exif::readDirectory(qsizetype offset)
{
    qsizetype at = tiffStart + offset;
    if (at + 2 > data_.size())
        return;
    int count = int(read(at, 2));
    for (at += 2; count > 0 && at + entrySize <= data_.size(); --count, at += entrySize) {
        const auto tag = quint16(read(at, 2));
        const auto type = quint16(read(at + 2, 2));
        const qint64 size = qint64(read(at + 4, 4)) * sizeOf(type);
        const qint64 value = size <= 4 ? at + 8 : tiffStart + qint64(read(at + 8, 4));
        if (size > 0 && value + size <= data_.size() && !entries_.contains(tag))
            entries_.insert(tag, {type, value, size});
    }
}

quint32 Exif::read(qsizetype at, int size) const
{
    quint32 value = 0;
    for (int i = 0; i < size; ++i)
        value = value << 8 | quint8(data_[at + (bigEndian_ ? i : size - 1 - i)]);
    return value;
}

QByteArray Exif::bytes(quint16 tag) const
{
    const auto entry = entries_.find(tag);
    if (entry == entries_.end())
        return {};
    const QByteArray value = data_.mid(entry->at, entry->size);
    return value.contains('\0') ? value.left(value.indexOf('\0')) : value;
}

bool Exif::isText(quint16 tag) const
{
    const auto entry = entries_.find(tag);
    return entry != entries_.end() && (entry->type == Ascii || entry->type == Undefined);
}

std::optional<double> Exif::number(quint16 tag) const
{
    const auto entry = entries_.find(tag);
    if (entry == entries_.end() || isText(tag))
        return std::nullopt;
    const quint32 first = read(entry->at, std::min(sizeOf(entry->type), 4));
    switch (entry->type) {
    case SignedByte: return qint8(first);
    case SignedShort: return qint16(first);
    case SignedLong: return qint32(first);
    case Rational:
    case SignedRational: {
        const quint32 divisor = read(entry->at + 4, 4);
        if (divisor == 0)
            return std::nullopt;
        return entry->type == Rational ? double(first) / divisor : double(qint32(first)) / qint32(divisor);
    }
    default: return first;
    }
}

QString Exif::make() const
{
    return tagText(bytes(makeTag)).trimmed();
}

QString Exif::model() const
{
    return tagText(bytes(modelTag)).trimmed();
}

int Exif::orientation() const
{
    const double value = number(orientationTag).value_or(0);
    return value >= 1 && value <= 8 ? int(value) : 0;
}

QDateTime Exif::taken() const
{
    const auto* tag = std::ranges::find_if(dateTags, [this](quint16 date) { return momentOf(date).isValid(); });
    return tag == std::end(dateTags) ? QDateTime() : momentOf(*tag);
}

QDateTime Exif::momentOf(quint16 dateTag) const
{
    const QByteArray written = bytes(dateTag); // "2008:06:05 14:03:09", by some programs with other signs between
    const auto part = [&](int at, int length) {
        bool isNumber = false;
        const int value = written.mid(at, length).toInt(&isNumber);
        return isNumber ? value : -1;
    };
    const QDate date(part(0, 4), part(5, 2), part(8, 2));
    const QTime time(part(11, 2), part(14, 2), part(17, 2));
    return date.isValid() && date.year() > 0 && time.isValid() ? QDateTime(date, time, Qt::UTC) : QDateTime();
}

void Exif::setDateTime(const NewMoment& moment)
{
    for (const quint16 tag : dateTags) {
        const QDateTime present = momentOf(tag);
        if (!present.isValid() && !moment.isNewDate)
            continue;
        const QDate date = present.isValid() && !moment.isNewDate ? present.date() : moment.date;
        const QTime time = present.isValid() && !moment.isNewTime ? present.time() : moment.time;
        const QByteArray written = (date.toString(u"yyyy:MM:dd ") + time.toString(u"HH:mm:ss")).toLatin1();
        if (const Entry entry = entries_.value(tag); entry.size >= dateLength && written.size() == dateLength)
            data_.replace(entry.at, dateLength, written);
    }
}

void Exif::setOrientation(int value)
{
    setNumber(orientationTag, quint32(value));
}

void Exif::setPixelSize(QSize size)
{
    setNumber(pixelWidthTag, quint32(size.width()));
    setNumber(pixelHeightTag, quint32(size.height()));
}

void Exif::dropThumbnail()
{
    if (entries_.isEmpty())
        return;
    const qsizetype directory = tiffStart + qsizetype(read(tiffStart + 4, 4));
    const qsizetype next = directory + 2 + entrySize * qsizetype(read(directory, 2));
    if (next + 4 > data_.size())
        return;
    // Some programs leave out the place of the next directory: then these are the bytes of something else.
    Exif thumbnail = *this;
    thumbnail.entries_.clear();
    thumbnail.readDirectory(read(next, 4));
    if (thumbnail.entries_.contains(thumbnailTag))
        data_.replace(next, 4, QByteArray(4, '\0'));
}

void Exif::setNumber(quint16 tag, quint32 value)
{
    const Entry entry = entries_.value(tag);
    if (entry.type != Short && entry.type != Long && entry.type != SignedLong)
        return;
    const int size = sizeOf(entry.type);
    for (int i = 0; i < size; ++i)
        data_[entry.at + (bigEndian_ ? size - 1 - i : i)] = char(value >> (8 * i));
}

} // namespace galvina::jpeg
