// The camera's settings in words.
#pragma once

#include "apps/galvina/jpeg/exif.h"
#include "apps/galvina/records/photo_info.h"

namespace galvina::jpeg {

// The wording does not depend on the user's language, since the catalog groups photos by it.
TTechInfo techInfo(const Exif& exif);

} // namespace galvina::jpeg
