#include "apps/galvina/batch/batch_dialog.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/dialogs/dest_folder.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "platform/files/paths.h"

#include <QButtonGroup>
#include <QComboBox>
#include <QDir>
#include <QFormLayout>
#include <QGroupBox>
#include <QLineEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QRadioButton>

namespace galvina {

QWidget* BatchDialog::makeFileOptions(const QStringList& renameTexts)
{
    mode_ = new QButtonGroup(this);
    const auto choice = [this](const QString& caption, TChangeFileOptions::Mode mode) {
        auto* button = new QRadioButton(caption);
        mode_->addButton(button, mode);
        return button;
    };
    auto* group = new QGroupBox(u"File options"_s);
    auto* rows = new QFormLayout(group);
    rows->addRow(choice(u"Remove / replace original files"_s, TChangeFileOptions::Replace));
    rows->addRow(choice(u"Rename modifed images"_s, TChangeFileOptions::Rename));

    renameText_ = new QComboBox;
    renameText_->setObjectName(u"RenameText"_s);
    renameText_->setEditable(true);
    renameText_->setCompleter(nullptr);
    renameText_->addItems(renameTexts);
    auto* renameLabel = new QLabel(u"Rename text:"_s);
    renameLabel->setIndent(22);
    rows->addRow(renameLabel, renameText_);

    folder_ = new QLineEdit;
    folder_->setObjectName(u"MoveFolder"_s);
    chooseFolder_ = new QPushButton(u"..."_s);
    chooseFolder_->setFixedWidth(34);
    connect(chooseFolder_, &QPushButton::clicked, this, [this] {
        if (const auto chosen = SelectFolderMy(options(), this, folder_->text(), u"Select Folder"_s))
            folder_->setText(*chosen);
    });
    auto* folderRow = new QHBoxLayout;
    folderRow->addWidget(folder_);
    folderRow->addWidget(chooseFolder_);
    rows->addRow(choice(u"Move to folder:"_s, TChangeFileOptions::Move), folderRow);

    overwrite_ = new QComboBox;
    overwrite_->setObjectName(u"OverWriteMode"_s);
    rows->addRow(u"Overwrite existing files:"_s, overwrite_);

    keep(u"RenameText"_s, *renameText_);
    keepOverwriteMode(*overwrite_);
    folder_->setText(loadValue(u"MoveFolder"_s, QString()));
    const int stored = loadValue(u"FileMode"_s, int(TChangeFileOptions::Rename));
    mode_->button(mode_->button(stored) ? stored : TChangeFileOptions::Rename)->setChecked(true);
    connect(mode_, &QButtonGroup::idToggled, this, [this] { enableEditors(); });
    enableEditors();
    return group;
}

QWidget* BatchDialog::makeProgress()
{
    work_ = new QWidget;
    auto* rows = new QFormLayout(work_);
    rows->setContentsMargins({});
    rows->addRow(u"Old:"_s, oldName_ = new DataLabel(u"lb_old"_s, Qt::ElideMiddle));
    rows->addRow(u"New:"_s, newName_ = new DataLabel(u"lb_new"_s, Qt::ElideMiddle));
    rows->addRow(bar_ = new QProgressBar);
    work_->hide();
    stop_ = addButton(u"Stop"_s, [] { LongJob::running()->SET_STOP_BREAK(); });
    stop_->hide();
    return work_;
}

void BatchDialog::enableEditors()
{
    const int mode = mode_->checkedId();
    renameText_->setEnabled(mode == TChangeFileOptions::Rename);
    folder_->setEnabled(mode == TChangeFileOptions::Move);
    chooseFolder_->setEnabled(mode == TChangeFileOptions::Move);
    overwrite_->setEnabled(mode != TChangeFileOptions::Replace);
}

void BatchDialog::Form_SetFolder(const QString& folder)
{
    if (folder_->text().isEmpty())
        folder_->setText(offeredFolder_ = QDir::toNativeSeparators(folder));
}

TChangeFileOptions BatchDialog::GetForm_File_Options() const
{
    const QString folder = folder_->text().trimmed();
    return {.FileMode = TChangeFileOptions::Mode(mode_->checkedId()),
            .MoveFolder = folder.isEmpty() ? folder : files::native(folder),
            .OverWriteMode = OverwriteMode(overwrite_->currentIndex()),
            .RenameText = renameText_->currentText()};
}

void BatchDialog::Options_Save()
{
    saveValue(u"FileMode"_s, mode_->checkedId());
    saveValue(u"MoveFolder"_s, folder_->text() == offeredFolder_ ? QString() : folder_->text());
}

void BatchDialog::runAndClose(const QString& caption, const QStringList& files, const std::function<void(Batch&)>& work)
{
    const TChangeFileOptions chosen = GetForm_File_Options();
    if (chosen.FileMode == TChangeFileOptions::Move
        && (chosen.MoveFolder.isEmpty() || !files::exact::makeFolder(chosen.MoveFolder))) {
        showError(chosen.MoveFolder.isEmpty() ? u"Choose the folder for the new files."_s
                                              : translated(u"The folder cannot be made: %1"_s).arg(folder_->text()));
        folder_->setFocus();
        return;
    }
    for (QWidget* part : findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
        part->setEnabled(part == work_ || part == stop_);
    work_->show();
    stop_->show();
    LongJob job(caption, files.size(), bar_);
    Batch batch(chosen, files, job);
    batch.onWriting = [this](const QString& source, const QString& target) {
        oldName_->setData(QDir::toNativeSeparators(source));
        newName_->setData(QDir::toNativeSeparators(target));
        work_->repaint(); // events are handled next when this file is done
    };
    work(batch);
    if (onWorkEnded)
        onWorkEnded(job);
    else
        job.finish();
    done(Accepted);
}

void BatchDialog::reject()
{
    if (LongJob* job = LongJob::running())
        job->SET_STOP_BREAK();
    else
        Dialog::reject();
}

} // namespace galvina
