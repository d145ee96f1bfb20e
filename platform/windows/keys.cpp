#include "platform/windows/keys.h"

#include <QKeySequence>
#include <QStringList>

namespace windows {

namespace {

// One name for each key, whichever way the system reports it.
int plainKey(const QKeyEvent& event)
{
    switch (event.key()) {
    case Qt::Key_Return: return Qt::Key_Enter;
    case Qt::Key_Backtab: return Qt::Key_Tab;
    default: return event.key();
    }
}

Qt::KeyboardModifiers plainModifiers(const QKeyEvent& event)
{
    return event.modifiers() & (Qt::ShiftModifier | Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier);
}

bool isCharacter(int key)
{
    return key > Qt::Key_Space && key < 0x1000000;
}

} // namespace

Keys::Keys(const char* key) : Keys({key}) {}

Keys::Keys(std::initializer_list<const char*> keys)
{
    for (const char* name : keys)
        add(name);
}

void Keys::add(const char* name)
{
    if (!name || !*name)
        return;
    const QKeySequence sequence = QKeySequence::fromString(QString::fromUtf8(name), QKeySequence::PortableText);
    Q_ASSERT_X(sequence.count() == 1 && sequence[0].key() != Qt::Key_unknown, "Keys", name);
    const int key = sequence[0].key() == Qt::Key_Return ? int(Qt::Key_Enter) : int(sequence[0].key());
    keys_.push_back({key, sequence[0].keyboardModifiers()});
}

bool Keys::matches(const QKeyEvent& event) const
{
    const int pressed = plainKey(event);
    Qt::KeyboardModifiers held = plainModifiers(event);
    for (const Key& key : keys_) {
        // Shift is part of how a character is typed, not of its name.
        const bool shiftCounts = !isCharacter(key.key) || key.modifiers;
        if (key.key == pressed && key.modifiers == (shiftCounts ? held : held & ~Qt::ShiftModifier))
            return true;
    }
    return false;
}

QString Keys::name() const
{
    if (keys_.empty())
        return {};
    return QKeySequence(QKeyCombination(keys_.front().modifiers, Qt::Key(keys_.front().key)))
        .toString(QKeySequence::PortableText);
}

bool belongsToText(const QKeyEvent& event)
{
    const Qt::KeyboardModifiers held = plainModifiers(event) & ~Qt::ShiftModifier;
    const QString typed = event.text();
    const bool printable = !typed.isEmpty() && typed.at(0).isPrint();
    // AltGr arrives as Ctrl+Alt on one system and as a modifier of its own on the other.
    if (printable && (!held || held == (Qt::ControlModifier | Qt::AltModifier)))
        return true;
    if (held == Qt::ControlModifier) {
        static constexpr QKeySequence::StandardKey editing[] = {QKeySequence::Copy,
                                                                QKeySequence::Cut,
                                                                QKeySequence::Paste,
                                                                QKeySequence::Undo,
                                                                QKeySequence::Redo,
                                                                QKeySequence::SelectAll,
                                                                QKeySequence::MoveToNextWord,
                                                                QKeySequence::MoveToPreviousWord,
                                                                QKeySequence::SelectNextWord,
                                                                QKeySequence::SelectPreviousWord,
                                                                QKeySequence::DeleteStartOfWord,
                                                                QKeySequence::DeleteEndOfWord,
                                                                QKeySequence::MoveToStartOfDocument,
                                                                QKeySequence::MoveToEndOfDocument};
        for (const QKeySequence::StandardKey key : editing)
            if (event.matches(key))
                return true;
        return false;
    }
    if (held)
        return false;
    switch (plainKey(event)) {
    case Qt::Key_Tab:
    case Qt::Key_Enter:
    case Qt::Key_Insert:
    case Qt::Key_Delete:
    case Qt::Key_Backspace:
    case Qt::Key_Left:
    case Qt::Key_Right:
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_Home:
    case Qt::Key_End:
    case Qt::Key_PageUp:
    case Qt::Key_PageDown: return true;
    default: return false;
    }
}

} // namespace windows
