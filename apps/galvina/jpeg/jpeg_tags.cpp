#include "apps/galvina/jpeg/jpeg_tags.h"

#include "apps/galvina/files/reason.h"
#include "apps/galvina/jpeg/exif_texts.h"
#include "apps/galvina/jpeg/iptc.h"
#include "apps/galvina/jpeg/picture_index.h"
#include "apps/galvina/records/fields.h"
#include "platform/text/literals.h"

#include <algorithm>

namespace galvina::jpeg {
namespace {

constexpr int dateCreated = 55;
constexpr int timeCreated = 60;
constexpr quint16 resolutionTag = 0x011A;

std::optional<Exif> exifOf(const Segments& segments)
{
    const auto segment = std::ranges::find_if(segments, &Segment::isExif);
    return segment == segments.end() ? std::nullopt : std::optional(Exif(segment->data));
}

void changeExif(Segments& segments, const std::function<void(Exif&)>& change)
{
    const auto segment = std::ranges::find_if(segments, &Segment::isExif);
    if (segment == segments.end())
        return;
    Exif exif(segment->data);
    change(exif);
    segment->data = exif.segmentData();
}

Iptc iptcOf(const Segments& segments)
{
    std::vector<QByteArray> data;
    for (const Segment& segment : segments) {
        if (segment.isIptc())
            data.push_back(segment.data);
    }
    return Iptc(data);
}

void Parse_EXTINF(const Exif& exif, TPhotoInfo& info)
{
    info.image.ImageType = u"JPEG Image"_s;
    info.tags.Make = exif.make().left(tagField(Tag::Make).limit);
    info.tags.Model = exif.model().left(tagField(Tag::Model).limit);
    const QDateTime taken = exif.taken();
    info.tags.Date = taken.date();
    info.tags.Time = taken.time();
    info.tech = techInfo(exif);
}

void Parse_IPTC(const Iptc& iptc, TTagInfo& tags)
{
    for (const TagField& field : tagFields()) {
        if (field.dataset == 0)
            continue;
        const QStringList values = iptc.values(field.dataset);
        tags.*field.text = field.repeatable ? values.join(u',') : values.value(0);
    }
}

QDate iptcDate(const Iptc& iptc)
{
    const QDate noDate(1899, 12, 30); // day 0 of Windows programs
    const QDate date = QDate::fromString(iptc.values(dateCreated).value(0), u"yyyyMMdd");
    return date == noDate ? QDate() : date;
}

// EXIF entries cannot be added, so a date given to a photo without them stands only here.
void takeIptcDate(const Iptc& iptc, TTagInfo& tags)
{
    tags.Date = iptcDate(iptc);
    if (!tags.Date.isValid())
        return;
    const QTime time = QTime::fromString(iptc.values(timeCreated).value(0).left(6), u"HHmmss");
    tags.Time = time.isValid() ? time : QTime(0, 0);
}

void SaveIPTCTagItem(Iptc& iptc, const TagField& field, const QString& text)
{
    QStringList values;
    for (const QString& piece : field.repeatable ? text.split(u',') : QStringList{text}) {
        if (!piece.trimmed().isEmpty())
            values += piece.trimmed();
    }
    // Other programs repeat further datasets, such as the authors; the user saw and changed only the first.
    if (!field.repeatable && !values.isEmpty())
        values += iptc.values(field.dataset).mid(1);
    iptc.setValues(field.dataset, values);
}

QString zoneText(const QDateTime& moment)
{
    const int minutes = QDateTime(moment.date(), moment.time()).offsetFromUtc() / 60;
    return (minutes < 0 ? u'-' : u'+') + QTime(0, 0).addSecs(60 * std::abs(minutes)).toString(u"HHmm");
}

// The dates of the camera, of a later edit and in IPTC can differ, and each keeps the half that is not new.
void setMoment(Segments& segments, Iptc& iptc, const Exif::NewMoment& moment)
{
    changeExif(segments, [&](Exif& exif) { exif.setDateTime(moment); });
    const std::optional<Exif> exif = exifOf(segments);
    QDateTime taken = exif ? exif->taken() : QDateTime();
    if (!taken.isValid())
        taken = QDateTime(moment.date, moment.time, Qt::UTC);
    if (moment.isNewDate || !iptcDate(iptc).isValid())
        iptc.setValues(dateCreated, {taken.date().toString(u"yyyyMMdd")});
    if (moment.isNewTime || iptc.values(timeCreated).isEmpty())
        iptc.setValues(timeCreated, {taken.time().toString(u"HHmmss") + zoneText(taken)});
}

bool isComment(const Segment& segment)
{
    return segment.marker == COM;
}

bool isJfif(const Segment& segment)
{
    return segment.marker == APP0;
}

// Moves the first segment of a kind to the end of `to`.
bool moveFirst(Segments& from, Segments& to, const std::function<bool(const Segment&)>& isWanted)
{
    const auto segment = std::ranges::find_if(from, isWanted);
    if (segment == from.end())
        return false;
    to.push_back(*segment);
    from.erase(segment);
    return true;
}

Segments arranged(Segments segments)
{
    // A JFIF segment tells decoders that the colours are YCbCr, so it may neither come nor go where another says else.
    const bool coloursStatedOtherwise =
        std::ranges::any_of(segments, [](const Segment& s) { return s.marker == APP14; });
    Segments head, jfif;
    if (!segments.empty() && isJfif(segments.front()))
        moveFirst(segments, jfif, isJfif);
    if (moveFirst(segments, head, &Segment::isExif)) {
        // A block over 64 KB goes on in the segments right behind it.
        while (!segments.empty() && segments.front().isExif())
            moveFirst(segments, head, &Segment::isExif);
        const bool tellsResolution = Exif(head.front().data).number(resolutionTag).has_value();
        if (tellsResolution && !coloursStatedOtherwise)
            jfif.clear();
    } else if (jfif.empty() && !moveFirst(segments, jfif, isJfif) && !coloursStatedOtherwise) {
        jfif.push_back({APP0, QByteArray("JFIF\0\x01\x02\x01\x01\x2C\x01\x2C\0\0", 14)});
    }
    head.insert(head.end(), jfif.begin(), jfif.end());
    while (moveFirst(segments, head, &Segment::isIptc)) {
    }
    moveFirst(segments, head, isComment);
    head.insert(head.end(), segments.begin(), segments.end());
    return head;
}

} // namespace

TPhotoInfo photoInfo(const Segments& segments)
{
    TPhotoInfo info;
    if (const Frame frame = frameOf(segments); frame.marker == SOF0 || frame.marker == SOF1) {
        info.image.Size_X = frame.size.width();
        info.image.Size_Y = frame.size.height();
    }
    if (const std::optional<Exif> exif = exifOf(segments))
        Parse_EXTINF(*exif, info);
    const Iptc iptc = iptcOf(segments);
    Parse_IPTC(iptc, info.tags);
    if (!info.tags.Date.isValid())
        takeIptcDate(iptc, info.tags);
    return info;
}

int exifOrientation(const Segments& segments)
{
    const std::optional<Exif> exif = exifOf(segments);
    return exif ? exif->orientation() : 0;
}

void setExifOrientation(Segments& segments, int value)
{
    changeExif(segments, [value](Exif& exif) { exif.setOrientation(value); });
}

std::optional<Segments> withTags(Segments segments, const TTagInfo& wanted, QString* reason)
{
    const TTagInfo present = photoInfo(segments).tags;
    Iptc iptc = iptcOf(segments);
    bool changed = false;
    for (const TagField& field : tagFields()) {
        if (field.dataset != 0 && wanted.*field.text != present.*field.text) {
            SaveIPTCTagItem(iptc, field, wanted.*field.text);
            changed = true;
        }
    }

    const QDate date = wanted.Date.isValid() ? wanted.Date : present.Date;
    const QTime time = wanted.Time.isValid() ? wanted.Time : present.Time.isValid() ? present.Time : QTime(0, 0);
    const bool isNewDate = date != present.Date;
    const bool isNewTime = present.Time.isValid() ? time.secsTo(present.Time) != 0 : wanted.Time.isValid();
    if (date.isValid() && (isNewDate || isNewTime)) {
        if (date.year() < 1 || date.year() > 9999)
            return nothing(reason, u"The date cannot be stored."_s);
        setMoment(segments, iptc, {date, time, isNewDate, isNewTime});
        changed = true;
    }
    if (!changed)
        return segments;

    if (iptc.damaged())
        return nothing(reason, u"The tags of this file are damaged."_s);
    const std::optional<std::vector<QByteArray>> blocks = iptc.segmentData();
    if (!blocks)
        return nothing(reason, u"The tags are too long for a JPEG file."_s);
    Segments result;
    std::ranges::remove_copy_if(segments, std::back_inserter(result), &Segment::isIptc);
    for (const QByteArray& block : *blocks)
        result.push_back({APP13, block});
    result = arranged(std::move(result));
    keepPictureIndexTrue(segments, result);
    return result;
}

bool hasTags(const Segments& segments)
{
    return std::ranges::any_of(segments, [](const Segment& segment) {
        return segment.isExif() || segment.isIptc() || segment.isXmp() || segment.isColourProfile();
    });
}

Segments withTagsOf(const Segments& source, Segments encoded)
{
    const Frame frame = frameOf(encoded);
    // The profile of a grey or a four-colour picture does not describe the new pixels.
    const bool sameColours = frameOf(source).components == frame.components;
    const bool sameSize = frame.hasSizeOf(frameOf(source));
    Segments carried;
    std::ranges::copy_if(source, std::back_inserter(carried), [&](const Segment& segment) {
        return segment.isExif() || segment.isIptc() || isComment(segment)
               || (segment.isXmp() && (sameSize || !segment.isExtendedXmp()))
               || (segment.isColourProfile() && sameColours);
    });
    changeExif(carried, [&](Exif& exif) {
        exif.setPixelSize(frame.size);
        exif.dropThumbnail(); // it shows the old pixels
    });
    const auto tellsOnlyResolution = [](const Segment& segment) { // a longer one has a thumbnail of the old pixels
        return segment.marker == APP0 && segment.data.startsWith("JFIF") && segment.data.size() == 14;
    };
    if (const auto jfif = std::ranges::find_if(source, tellsOnlyResolution); jfif != source.end())
        std::ranges::replace_if(encoded, tellsOnlyResolution, *jfif);
    encoded.insert(std::ranges::find_if_not(encoded, isJfif), carried.begin(), carried.end());
    return arranged(std::move(encoded));
}

} // namespace galvina::jpeg
