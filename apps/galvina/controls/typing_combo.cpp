#include "apps/galvina/controls/typing_combo.h"

#include <QKeyEvent>

namespace galvina {

TypingCombo::TypingCombo(const QString& name)
{
    setObjectName(name);
    setEditable(true);
    setCompleter(nullptr); // it would change the letter case of what is typed
    setInsertPolicy(NoInsert);
    setSizeAdjustPolicy(AdjustToMinimumContentsLengthWithIcon);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    setFocusPolicy(Qt::StrongFocus); // a passing wheel would take the keys away from the list of photos
}

// An arrow key that was meant for the list of photos must not change the text: it opens the drop-down list.
void TypingCombo::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (key == Qt::Key_Up || key == Qt::Key_Down || key == Qt::Key_PageUp || key == Qt::Key_PageDown)
        showPopup();
    else
        QComboBox::keyPressEvent(event);
}

} // namespace galvina
