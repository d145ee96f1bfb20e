// The fields of the photo records as tables, so that readers, editors, the catalog and the masks loop over them.
#pragma once

#include "apps/galvina/records/photo_info.h"

#include <span>

namespace galvina {

// One of the 23 text tags.
struct TagField {
    Tag tag;
    QStringView name; // as in masks and, with "a" in front, in the catalog
    QString TTagInfo::*text;
    int dataset; // of IPTC record 2; 0 for Make and Model, which come from EXIF
    int limit;   // the width that the standard allows, for each value of a repeatable tag
    bool repeatable = false;
};
std::span<const TagField> tagFields(); // in the order of TTagInfo
const TagField& tagField(Tag tag);     // of a text tag: not Date, Time or KeywordsAdd

// One of the 19 technical tags.
struct TechField {
    QStringView name;
    QString TTechInfo::*text;
    quint16 exifTag;
};
std::span<const TechField> techFields(); // in the order of TTechInfo

enum class FieldKind { Number = 1, Text, Date, Time, DateTime };

// A code that a mask can hold ("<" + TagName + ">"), or the heading of a group of them.
struct TPhotoFields {
    int ID;
    int ParentID; // 0 = top level
    QStringView TagName;
    QStringView Caption;
    FieldKind Kind;
    bool InCatalog; // the catalog has the column "a" + TagName
    bool IsGroup = false;
    bool InMaskEditor = true;
};
std::span<const TPhotoFields> PhotoFields(); // parents before their children

} // namespace galvina
