// A field into which text is typed, or chosen from its drop-down list.
#pragma once

#include <QComboBox>

namespace galvina {

class TypingCombo : public QComboBox {
public:
    explicit TypingCombo(const QString& name);

protected:
    void keyPressEvent(QKeyEvent* event) override;
};

} // namespace galvina
