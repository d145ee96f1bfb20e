// The multi-picture index (MPF), by which cameras and phones find the further pictures behind a photo's end: a large
// preview, a depth map, the second eye's view.
#pragma once

#include "apps/galvina/jpeg/segments.h"

namespace galvina::jpeg {

// The index counts bytes from its own place. After segments behind it have come or gone, it is set right here.
void keepPictureIndexTrue(const Segments& before, Segments& after);

} // namespace galvina::jpeg
