// Writes tags into files, or removes them, as a job of the main window.
#pragma once

#include "apps/galvina/records/photo_info.h"

#include <QStringList>

namespace galvina {

class TForm_main;

// True = at least one photo has taken them.
bool SaveTag_TagInfo(TForm_main& window, const QStringList& paths, const TTagInfo& values, const TTagInfo_Bool& apply);
void deleteTags(TForm_main& window, const QStringList& paths); // asks first

} // namespace galvina
