#include "platform/windows/browse.h"
#include "platform/windows/browse_editor.h"
#include "platform/windows/entry_field.h"
#include "platform/windows/form_impl.h"

#include <QCheckBox>
#include <QMenuBar>
#include <QPlainTextEdit>
#include <QRadioButton>

#include <algorithm>

namespace windows {

namespace {

bool isTextEditor(const QWidget* widget)
{
    if (!widget || !widget->testAttribute(Qt::WA_InputMethodEnabled))
        return false;
    const QVariant readOnly = widget->property("readOnly");
    return readOnly.isValid() && !readOnly.toBool();
}

bool isMark(const QWidget* widget)
{
    return qobject_cast<const QCheckBox*>(widget) || qobject_cast<const QRadioButton*>(widget);
}

// Enter, Down and Up leave it. Lists and long texts keep these keys.
bool isSingleField(const QWidget* widget)
{
    return isMark(widget) || (dynamic_cast<const TypedField*>(widget) && !qobject_cast<const QPlainTextEdit*>(widget));
}

bool mayGoOnFrom(QWidget* widget)
{
    auto* entry = dynamic_cast<EntryField*>(widget);
    return !entry || entry->mayGoOn();
}

bool takesFocus(const FormItem& item)
{
    const QWidget* widget = item.widget();
    return widget && !widget->isHidden() && widget->isEnabled() && widget->focusPolicy() & Qt::TabFocus;
}

bool isField(const FormItem& item)
{
    return takesFocus(item) && (isMark(item.widget()) || !qobject_cast<const QAbstractButton*>(item.widget()));
}

} // namespace

void Form::Impl::focusFirst() const
{
    const FormItem* first = firstFocus >= 0 ? items.at(size_t(firstFocus)).get() : nullptr;
    for (const auto suits : {isField, takesFocus})
        for (const auto& item : items)
            if (!first && suits(*item))
                first = item.get();
    if (!first || !first->widget())
        return;
    // Of a group of choices, the one that is set.
    if (qobject_cast<QRadioButton*>(first->widget()) && firstFocus < 0)
        for (const auto& item : items)
            if (const auto* choice = qobject_cast<QRadioButton*>(item->widget()); choice && choice->isChecked()) {
                first = item.get();
                break;
            }
    first->widget()->setFocus(Qt::TabFocusReason);
}

const FormItem* Form::Impl::buttonFor(const QKeyEvent& event, bool editing) const
{
    const bool text = editing && belongsToText(event);
    for (const auto& item : items) {
        const Button* button = item->button();
        if (button && button->action && button->keys.matches(event) && (!text || button->keysWhileEditing)
            && button->enabled() && !button->hidden())
            return item.get();
    }
    return nullptr;
}

void Form::Impl::press(const FormItem& item)
{
    const Action action = item.button()->action; // the form may be gone when it returns
    runAction(action);
}

bool Form::Impl::keyPressed(QKeyEvent& event)
{
    bool done = false;
    guarded([&] { done = handleKey(event); });
    return done;
}

bool Form::Impl::handleKey(QKeyEvent& event)
{
    QWidget* focus = window->focusWidget();
    if (menu && focus == menu && menu->activeAction())
        return false; // Alt has led there, and Esc leads back
    const bool escape = event.key() == Qt::Key_Escape && !event.modifiers();
    if (auto* cell = dynamic_cast<CellEditor*>(focus); cell && escape) {
        cell->giveUp();
        return true;
    }
    const FormItem* item = buttonFor(event, isTextEditor(focus));
    if (item) {
        if (event.isAutoRepeat())
            return true; // a key held down would add a dozen rows
        if (item->isCancel())
            dropTyped();
        if (const Action help = item->button()->action; event.key() == Qt::Key_F1 && !event.modifiers())
            help(); // only shows something: what is being typed goes on behind it
        else
            press(*item);
        return true;
    }
    const bool taken = std::any_of(items.begin(), items.end(), [&](const auto& item) {
        return item->button() && item->button()->keys.matches(event);
    });
    if (escape && !taken) {
        tryToClose();
        return true;
    }
    return moveFocus(event, focus);
}

void Form::Impl::dropTyped() const
{
    restoreOldValues(*window);
}

bool Form::Impl::moveFocus(const QKeyEvent& event, QWidget* focus)
{
    const Qt::KeyboardModifiers held = event.modifiers() & ~Qt::KeypadModifier;
    const bool tab = event.key() == Qt::Key_Tab && !held;
    const bool backTab = event.key() == Qt::Key_Backtab;
    const bool next = event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter || event.key() == Qt::Key_Down;
    const bool before = event.key() == Qt::Key_Up;
    if (!tab && !backTab && !(isSingleField(focus) && !held && (next || before)))
        return false;
    if (qobject_cast<const QRadioButton*>(focus) && (before || event.key() == Qt::Key_Down)) {
        chooseNext(focus, !before);
        return true;
    }
    auto* entry = dynamic_cast<EntryField*>(focus);
    if (!storeTypedField() && !(entry && entry->leaveRefused()))
        return true;
    if (!mayGoOnFrom(window->focusWidget()))
        return true;
    if (window->focusWidget() != focus)
        return true; // the field's action has chosen where to go on
    if (tab || backTab)
        window->focusNextPrevChild(tab);
    else
        goToField(focus, next);
    return true;
}

// Enter and Down walk the fields, past buttons that stand beside them. Behind the last field comes a button, such as
// OK; where there is none, the first field again.
void Form::Impl::goToField(const QWidget* from, bool forward) const
{
    const auto here =
        std::find_if(items.begin(), items.end(), [&](const auto& item) { return item->widget() == from; });
    const auto go = [](const auto& begin, const auto& end, bool (*suits)(const FormItem&)) {
        const auto found = std::find_if(begin, end, [&](const auto& item) { return suits(*item); });
        if (found != end)
            (*found)->widget()->setFocus(Qt::TabFocusReason);
        return found != end;
    };
    if (here == items.end())
        return;
    if (!forward)
        go(std::make_reverse_iterator(here), items.rend(), isField);
    else
        go(here + 1, items.end(), isField) || go(here + 1, items.end(), takesFocus) || go(items.begin(), here, isField);
}

// The arrows choose in a group, as a click does.
void Form::Impl::chooseNext(const QWidget* from, bool forward) const
{
    const QList<QRadioButton*> choices = area->findChildren<QRadioButton*>();
    if (QRadioButton* next = choices.value(choices.indexOf(from) + (forward ? 1 : -1))) {
        next->setFocus(Qt::TabFocusReason);
        next->click();
    }
}

bool Form::Impl::mousePressed(QWidget& on)
{
    const QWidget* field = window->focusWidget();
    if (std::ranges::any_of(items, [&](const auto& item) { return item->widget() == &on && item->isCancel(); }))
        dropTyped();
    bool stored = true;
    const bool isOwnList = dynamic_cast<const CellEditor*>(field) && &on == field->parentWidget(); // it ends the cell
    if (field && &on != field && !field->isAncestorOf(&on) && !isOwnList)
        guarded([&] {
            stored = false;
            const bool takesFocus = on.focusPolicy() != Qt::NoFocus; // the buttons of a toolbar leave it where it is
            stored = storeTypedField() && (!takesFocus || mayGoOnFrom(window->focusWidget()));
        });
    return !stored;
}

} // namespace windows
