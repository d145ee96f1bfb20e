#include "apps/galvina/controls/history_combo.h"

#include <QAbstractItemView>
#include <QLineEdit>
#include <QMouseEvent>
#include <QValidator>

#include <algorithm>

namespace galvina {

class ListLimit : public QValidator {
public:
    ListLimit(int limit, QObject* parent) : QValidator(parent), limit_(limit), longest_(limit) {}

    void admit(const QString& text)
    {
        longest_ = limit_;
        for (const QString& value : text.split(u','))
            longest_ = std::max(longest_, value.trimmed().size());
    }

    // What has no room is the end of what was just typed or pasted.
    State validate(QString& text, int& cursor) const override
    {
        const QString before = text.left(cursor).section(u',', -1);
        const QString value = before + text.mid(cursor).section(u',', 0, 0);
        const qsizetype excess = std::min(value.trimmed().size() - longest_, before.size());
        if (excess > 0) {
            cursor -= int(excess);
            text.remove(cursor, excess);
        }
        return Acceptable;
    }

private:
    qsizetype limit_;
    qsizetype longest_;
};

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
    if (listLimit_)
        listLimit_->admit(text);
    setEditText(text);
    lineEdit()->setCursorPosition(0);
}

void HistoryCombo::limitEachValue(int limit)
{
    listLimit_ = new ListLimit(limit, this);
    lineEdit()->setValidator(listLimit_);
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
