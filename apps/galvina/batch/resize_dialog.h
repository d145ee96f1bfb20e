// "Resize Images".
#pragma once

#include "apps/galvina/batch/batch_dialog.h"
#include "apps/galvina/batch/resize.h"

class QCheckBox;

namespace galvina {

class TForm_Resize : public BatchDialog {
public:
    TForm_Resize(TFullOptions& options, QWidget* owner);

    void SetFilenames(const QStringList& files) { files_ = files; }

private:
    QWidget* makeTypeGroup();
    QWidget* makePercentagePage();
    QWidget* makePixelPage();
    QSpinBox* numberField(const QString& key, int usual);
    QComboBox* choiceList(const QString& key, const QStringList& choices, int usual = 0);
    ResizeOptions resizeOptions() const;
    void StartResize();
    void accept() override { StartResize(); }
    void Options_Save() override;

    QStringList files_;
    QButtonGroup* type_;
    QSpinBox* percent_;
    QComboBox* applyTo_;
    QSpinBox* width_;
    QSpinBox* height_;
    QComboBox* direction_;
    QCheckBox* lockRatio_;
    QComboBox* filter_;
};

} // namespace galvina
