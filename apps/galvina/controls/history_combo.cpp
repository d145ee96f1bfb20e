#include "apps/galvina/controls/history_combo.h"

#include <QAbstractItemView>
#include <QLineEdit>
#include <QMouseEvent>

#include <algorithm>

namespace galvina {

HistoryCombo::HistoryCombo(ValueHistories& histories, const QString& name, int limit)
    : TypingCombo(name), histories_(histories), limit_(limit > 0 ? limit : 1 << 20)
{
    setMinimumContentsLength(6);
    lineEdit()->setMaxLength(limit_);
    lineEdit()->installEventFilter(this);
    connect(this, &QComboBox::textActivated, this, &HistoryCombo::setText); // a long one was cut by the limit
}

void HistoryCombo::setText(const QString& text)
{
    lineEdit()->setMaxLength(std::max(limit_, int(text.size())));
    setEditText(text);
    lineEdit()->setCursorPosition(0);
}

void HistoryCombo::RememberText()
{
    histories_.Combo_Remembertext(objectName(), text());
}

// Another window may have added values, so the list is read whenever it can be needed.
void HistoryCombo::Combo_Load()
{
    const QStringList values = histories_.values(objectName());
    QStringList offered;
    for (int i = 0; i < count(); ++i)
        offered += itemText(i);
    if (offered == values)
        return;
    const QSignalBlocker quiet(this);
    const QString typed = text();
    clear();
    addItems(values);
    setCurrentIndex(int(values.indexOf(typed)));
    setEditText(typed);
}

void HistoryCombo::showPopup()
{
    Combo_Load();
    QComboBox::showPopup();
    if (currentIndex() < 0) // the keys begin on the first line, which has to show
        view()->setCurrentIndex(model()->index(0, modelColumn()));
}

void HistoryCombo::focusInEvent(QFocusEvent* event)
{
    if (event->reason() != Qt::PopupFocusReason)
        Combo_Load();
    QComboBox::focusInEvent(event);
}

bool HistoryCombo::eventFilter(QObject* object, QEvent* event)
{
    if (event->type() != QEvent::MouseButtonDblClick || !onCtrlDoubleClick
        || !(static_cast<QMouseEvent*>(event)->modifiers() & Qt::ControlModifier))
        return QComboBox::eventFilter(object, event);
    onCtrlDoubleClick();
    return true;
}

} // namespace galvina
