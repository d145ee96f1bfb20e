// The dialog that edits all tags, of one file or of many at once.
#pragma once

#include <QStringList>

class QWidget;

namespace galvina {

class TForm_main;

// Opens it over `owner` with the values of one of the files, and saves. For several files no field is ticked yet: one
// that was ticked for others would write the shown file's text into all of these.
void editTags(TForm_main& window, QWidget* owner, const QString& shown, const QStringList& files);

} // namespace galvina
