// What the dialogs of the batch tools share: the "File options", and running the work.
#pragma once

#include "apps/galvina/batch/batch.h"
#include "apps/galvina/controls/dialog.h"

class QButtonGroup;
class QProgressBar;

namespace galvina {

class DataLabel;
class LongJob;

class BatchDialog : public Dialog {
public:
    // Where the files lie: offered for "Move to folder:", unless the user has one already.
    void Form_SetFolder(const QString& folder);
    TChangeFileOptions GetForm_File_Options() const;

    std::function<void(LongJob& job)> onWorkEnded; // finishes the job in place of the dialog

protected:
    using Dialog::Dialog;

    QWidget* makeFileOptions(const QStringList& renameTexts); // each is to be made once; the first text is the default
    QWidget* makeProgress(); // and the button "Stop"; both show only while the work runs

    // Runs the work and closes the dialog. It stays open when the folder is of no use.
    void runAndClose(const QString& caption, const QStringList& files, const std::function<void(Batch&)>& work);

    void Options_Save() override;
    void reject() override; // Esc stops the work

private:
    void enableEditors();

    QButtonGroup* mode_ = nullptr;
    QComboBox* renameText_ = nullptr;
    QLineEdit* folder_ = nullptr;
    QPushButton* chooseFolder_ = nullptr;
    QComboBox* overwrite_ = nullptr;
    QWidget* work_ = nullptr;
    QProgressBar* bar_ = nullptr;
    QPushButton* stop_ = nullptr;
    DataLabel* oldName_ = nullptr;
    DataLabel* newName_ = nullptr;
    QString offeredFolder_;
};

} // namespace galvina
