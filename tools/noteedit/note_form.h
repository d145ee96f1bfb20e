// The window in which one text file is edited and saved.
#pragma once

#include "shared/notes/note_editor.h"

#include <QRect>

namespace noteedit {

// Makes the file when it is missing and shows it until the user leaves the window.
void EEDITOR1(const notes::NoteWindow& note);

// The lower corners, the upper ones or the middle of an area; an unknown word means its lower left corner.
QPoint windowPlace(const QString& position, QSize window, QRect area);

} // namespace noteedit
