#include "apps/galvina/controls/history_combo.h"

#include <QKeyEvent>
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

HistoryCombo::HistoryCombo(ValueHistories& histories, const QString& name, int limit) : histories_(histories)
{
    setObjectName(name);
    setEditable(true);
    setCompleter(nullptr); // it would change the letter case of what is typed
    setInsertPolicy(NoInsert);
    setSizeAdjustPolicy(AdjustToMinimumContentsLengthWithIcon);
    setMinimumContentsLength(6);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    lineEdit()->setMaxLength(1 << 20);
    lineEdit()->installEventFilter(this);
    setFocusPolicy(Qt::StrongFocus); // with the focus from a passing wheel, the next arrow key would change the text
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

// A wheel that passes over the field must not put an old value in the place of a photo's text.
void HistoryCombo::wheelEvent(QWheelEvent* event)
{
    event->ignore();
}

// Nor must an arrow key that was meant for the list of photos: it opens the list of old values.
void HistoryCombo::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (key == Qt::Key_Up || key == Qt::Key_Down || key == Qt::Key_PageUp || key == Qt::Key_PageDown)
        showPopup();
    else
        QComboBox::keyPressEvent(event);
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
