// The dialog that edits all tags, of one file or of many at once.
#pragma once

#include "apps/galvina/records/photo_info.h"

#include <QStringList>

class QWidget;

namespace galvina {

class TForm_main;

// Opens it over `owner` with the values of the first file, and saves. `ticks` are the fields chosen for several files:
// they come back as the user left them, also after Cancel.
void editTags(TForm_main& window, QWidget* owner, const QStringList& paths, TTagInfo_Bool& ticks);

void addTagEditor(TForm_main& window);

} // namespace galvina
