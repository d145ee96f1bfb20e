// The colour profile of a JPEG file, which can stand in several segments.
#pragma once

#include "apps/galvina/jpeg/segments.h"

namespace galvina::jpeg {

QByteArray colourProfile(const Segments& segments); // empty = none
void addColourProfile(Segments& segments, const QByteArray& profile);

} // namespace galvina::jpeg
