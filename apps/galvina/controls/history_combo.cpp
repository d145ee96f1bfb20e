#include "apps/galvina/controls/history_combo.h"

#include <QLineEdit>
#include <QMouseEvent>
#include <QValidator>

namespace galvina {

namespace {

// Refuses what would make a text longer than both the limit and the text that the program has set.
class TypingLimit : public QValidator {
public:
    TypingLimit(int limit, QObject* parent) : QValidator(parent), limit_(limit) {}

    void allow(qsizetype length) const { allowed_ = length; }
    State validate(QString& text, int&) const override
    {
        return text.size() <= std::max(limit_, allowed_) ? Acceptable : Invalid;
    }

private:
    qsizetype limit_;
    mutable qsizetype allowed_ = 0;
};

} // namespace

HistoryCombo::HistoryCombo(ValueHistories& histories, const QString& name, int limit)
    : TypingCombo(name), histories_(histories)
{
    setMinimumContentsLength(6);
    lineEdit()->setMaxLength(1 << 20);
    lineEdit()->installEventFilter(this);
    if (limit > 0)
        setValidator(new TypingLimit(limit, this));
}

void HistoryCombo::setText(const QString& text)
{
    if (const auto* limit = dynamic_cast<const TypingLimit*>(validator()))
        limit->allow(text.size());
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
