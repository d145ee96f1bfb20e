// A field whose drop-down list offers what was typed into fields of its name before.
#pragma once

#include "apps/galvina/controls/typing_combo.h"
#include "apps/galvina/settings/histories.h"

#include <functional>

namespace galvina {

class HistoryCombo : public TypingCombo {
public:
    // `limit` (0 = none) holds for typing only: a longer text that the program sets, or that is chosen, stays whole.
    HistoryCombo(ValueHistories& histories, const QString& name, int limit = 0);

    QString text() const { return currentText(); }
    void setText(const QString& text);
    void RememberText(); // stored when a dialog or the program closes

    std::function<void()> onCtrlDoubleClick;

    void showPopup() override;

protected:
    void focusInEvent(QFocusEvent* event) override;
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    void Combo_Load();

    ValueHistories& histories_;
    int limit_;
};

} // namespace galvina
