// The tags among the segments of a JPEG file.
#pragma once

#include "apps/galvina/jpeg/segments.h"
#include "apps/galvina/records/photo_info.h"

namespace galvina::jpeg {

TPhotoInfo photoInfo(const Segments& segments);         // all but name, size and date of the file
int exifOrientation(const Segments& segments);          // 0 = none
void setExifOrientation(Segments& segments, int value); // one that has none stays without

// The segments with the wanted tags; only what differs from the present ones is touched, and a null Date or Time
// differs from nothing. The order is then EXIF (or else JFIF), IPTC, the comment, and the others as they were.
// A time without any date has no place there. Nothing = too long, or the present IPTC block is damaged.
std::optional<Segments> withTags(Segments segments, const TTagInfo& wanted, QString* reason = nullptr);

// Whether a file of another format would lose something that withTagsOf() carries.
bool hasTags(const Segments& segments);

// The segments of a newly encoded picture with the EXIF, IPTC, comment, XMP, colour profile and resolution of its
// source. Extended XMP belongs to the source's pixels and can have megabytes: a picture of another size goes without
// it.
Segments withTagsOf(const Segments& source, Segments encoded);

} // namespace galvina::jpeg
