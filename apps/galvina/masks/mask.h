// The codes of rename masks and folder-structure masks: "<Make>", "<yyyy>". Letter case never matters in a code.
#pragma once

#include "apps/galvina/records/photo_info.h"

#include <span>

namespace galvina {

// One of the 25 codes that stand for the photo's date or a part of it.
struct DateCode {
    QStringView name;    // "MMM"
    QStringView pattern; // of QLocale::toString
};
std::span<const DateCode> dateCodes();

bool holdsCode(const QString& mask, QStringView name);
QString withCodeReplaced(QString mask, QStringView name, const QString& value);

// Other codes stay as they are. An undated photo counts as one of 30 December 1899, 00:00:00.
QString expandDateCodes(QString mask, QDate date, QTime time);
QString expandCodes(QString mask, const TTagInfo& tags); // the 23 tag codes, then the date codes

} // namespace galvina
