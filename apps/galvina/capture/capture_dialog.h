// "Screen capture": where a capture goes, and the key that takes it.
#pragma once

#include "apps/galvina/capture/system_hot_key.h"
#include "apps/galvina/controls/dialog.h"

class QButtonGroup;

namespace galvina {

class TForm_ScreenCapture : public Dialog {
public:
    TForm_ScreenCapture(TFullOptions& options, const SystemHotKey& system, QWidget* owner);

    void SetForm_SC_Options(const TOptionsScreenCapture& capture);
    void GetForm_SC_Options(TOptionsScreenCapture& capture) const; // a group without a choice leaves its value

    void accept() override;

protected:
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    QWidget* addChoice(const QString& title, QButtonGroup& group, const QString& first, const QString& second);
    void setHotKey(HotKey hotKey);

    const SystemHotKey& system_;
    QButtonGroup* destination_;
    QButtonGroup* format_;
    QLineEdit* keyField_;
    HotKey hotKey_;
};

} // namespace galvina
