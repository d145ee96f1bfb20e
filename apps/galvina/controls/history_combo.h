// A field whose drop-down list offers what was typed into fields of its name before.
#pragma once

#include "apps/galvina/settings/histories.h"

#include <QComboBox>

#include <functional>

namespace galvina {

class HistoryCombo : public QComboBox {
public:
    // `limit` (0 = none) holds for typing only: a longer text that the program sets stays whole.
    HistoryCombo(ValueHistories& histories, const QString& name, int limit = 0);

    QString text() const { return currentText(); }
    void setText(const QString& text);
    void RememberText(); // stored when a dialog or the program closes

    std::function<void()> onCtrlDoubleClick;

    void showPopup() override;

protected:
    void focusInEvent(QFocusEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    void Combo_Load();

    ValueHistories& histories_;
};

} // namespace galvina
