#include "platform/windows/memo_field.h"

#include "platform/text/code_page.h"

#include <QFocusEvent>
#include <QSignalBlocker>

namespace windows {

MemoField::MemoField(Memo memo, QWidget* parent) : TextEditor(parent), memo_(std::move(memo))
{
    setTabChangesFocus(true);
    connect(this, &TextEditor::textChanged, this, [this] { keepStorable(); });
}

void MemoField::keepStorable()
{
    // What cannot be stored is dropped where it was typed, never at the end of the text.
    const QSignalBlocker quiet(this);
    const auto dropBefore = [this](int place, int count) {
        QTextCursor cursor(document());
        cursor.setPosition(place);
        cursor.movePosition(QTextCursor::PreviousCharacter, QTextCursor::KeepAnchor, count);
        cursor.removeSelectedText();
    };
    const QString text = toPlainText();
    if (memo_.value.forTable && !text::fits(text))
        for (int at = int(text.size()); at > 0; --at)
            if (!text::fits(QStringView(text).mid(at - 1, 1)))
                dropBefore(at, 1);
    const int most = std::max(memo_.value.width, int(start_.size()));
    const int over = int(toPlainText().size()) - most;
    if (memo_.value.width > 0 && over > 0)
        dropBefore(textCursor().position(), std::min(over, textCursor().position()));
}

void MemoField::refresh()
{
    setReadOnly(memo_.locked() || !memo_.value.store);
    const Colours colours = memo_.colour();
    QPalette look = palette();
    const int ground = colours.ground != windowGround ? colours.ground : isReadOnly() ? 15 : white;
    look.setColor(QPalette::Base, colour(ground));
    look.setColor(QPalette::Text, textColour({colours.text, ground}));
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
    if (!memo_.value.store(Typed(ValueKind::Text, toPlainText(), 0))) {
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
