#include "platform/windows/memo_field.h"

#include "platform/boxes/boxes.h"
#include "platform/text/code_page.h"

#include <QFocusEvent>
#include <QSignalBlocker>

namespace windows {

MemoField::MemoField(Memo memo, QWidget* parent) : TextEditor(parent), memo_(std::move(memo))
{
    setTabChangesFocus(true);
    connect(this, &TextEditor::textChanged, this, [this] { keepWidth(); });
}

void MemoField::keepWidth()
{
    // What has no room is dropped where it was typed, never at the end of the text.
    const QSignalBlocker quiet(this);
    const int most = std::max(memo_.value.width, int(start_.size()));
    const int over = std::min(int(toPlainText().size()) - most, textCursor().position());
    if (memo_.value.width <= 0 || over <= 0)
        return;
    QTextCursor cursor = textCursor();
    cursor.movePosition(QTextCursor::PreviousCharacter, QTextCursor::KeepAnchor, over);
    cursor.removeSelectedText();
    boxes::TON_GRESKE();
}

void MemoField::refresh()
{
    setReadOnly(memo_.locked() || !memo_.value.store);
    QPalette look = palette();
    const int ground = isReadOnly() ? 15 : white;
    look.setColor(QPalette::Base, colour(ground));
    look.setColor(QPalette::Text, textColour({readableText, ground}));
    setPalette(look);
    if (toPlainText() != start_)
        return;
    start_ = memo_.value.read();
    if (toPlainText() != start_)
        setPlainText(start_);
    start_ = toPlainText();
}

bool MemoField::storeTyped()
{
    if (isReadOnly() || toPlainText() == start_)
        return true;
    const QString typed = memo_.value.forTable ? text::composed(toPlainText()) : toPlainText();
    const QString unfit = memo_.value.forTable ? text::whyUnfit(typed) : QString();
    if (!unfit.isEmpty())
        boxes::C_GRESKA(unfit);
    if (!unfit.isEmpty() || !memo_.value.store(Typed(ValueKind::Text, typed, 0))) {
        setFocus();
        return false;
    }
    start_ = toPlainText();
    return true;
}

void MemoField::restoreOld()
{
    if (!isReadOnly() && toPlainText() != start_)
        setPlainText(start_);
}

void MemoField::focusOutEvent(QFocusEvent* event)
{
    TextEditor::focusOutEvent(event);
    if (event->reason() == Qt::ActiveWindowFocusReason || event->reason() == Qt::PopupFocusReason)
        return;
    QMetaObject::invokeMethod(
        this,
        [this] {
            if (!hasFocus())
                runAction([this] { storeTyped(); });
        },
        Qt::QueuedConnection);
}

} // namespace windows
