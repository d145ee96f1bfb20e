// "Rotate Files": each file gets its own turn, with a preview.
#pragma once

#include "apps/galvina/batch/batch_dialog.h"
#include "apps/galvina/batch/rotate.h"

class QCheckBox;
class QTreeWidget;

namespace galvina {

class TForm_RotateFiles : public BatchDialog {
public:
    TForm_RotateFiles(TFullOptions& options, QWidget* owner);

    void SetFilenames(const QStringList& files);

private:
    class Preview;

    QLayout* makePreviewPanel();
    Angle GetForm_Angel() const;
    void SetForm_Angel(Angle angle);
    int focusedRow() const; // -1 = none
    void showFocusedFile();
    void takePressedAngle();
    void showAngles();
    void Button_RotateClick();
    void accept() override { Button_RotateClick(); }

    std::vector<FileToRotate> files_;
    QTreeWidget* list_;
    Preview* preview_;
    QButtonGroup* angles_;
    QCheckBox* forAll_;
};

} // namespace galvina
