// Writes tags into files, or removes them, as a job of the main window.
#pragma once

#include "apps/galvina/records/photo_info.h"

#include <QStringList>

namespace galvina {

class TForm_main;

// False = none of the photos that could take them has, and the user knows why.
bool SaveTag_TagInfo(TForm_main& window, const QStringList& paths, const TTagInfo& values, TTagInfo_Bool apply,
                     bool endsChoice = true);
void deleteTags(TForm_main& window, const QStringList& paths); // asks first

} // namespace galvina
