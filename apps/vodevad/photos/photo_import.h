// Photos of counters come into the database from the folder into which users copy them from the camera.
#pragma once

#include "shared/session/session.h"

namespace photos {

// Copies every JPG photo of C:\FOTO into the folder FOTO of the database and reports for each what became of it.
void PREUZMI_FOTOGRAFIJE(const session::DataFolder& data);

} // namespace photos
