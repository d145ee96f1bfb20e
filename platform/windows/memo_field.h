// The widget of a multi-line text: stored when it is left after a change.
#pragma once

#include "platform/look/text_editor.h"
#include "platform/modal/typed_field.h"
#include "platform/windows/form.h"

namespace windows {

class MemoField : public TextEditor, public TypedField {
public:
    MemoField(Memo memo, QWidget* parent);

    void refresh(); // what is being typed stays
    bool storeTyped() override;
    void restoreOld() override;

protected:
    void focusOutEvent(QFocusEvent* event) override;

private:
    void keepWidth();

    Memo memo_;
    QString start_;
};

} // namespace windows
