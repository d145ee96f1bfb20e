#include "platform/boxes/file_window.h"

#include "platform/boxes/wait_screen.h"
#include "platform/files/paths.h"
#include "platform/modal/modal.h"

#include <QFileDialog>
#include <QHeaderView>
#include <QScreen>
#include <QTreeView>

namespace boxes {

QString showFileDialog(const FileChoice& choice)
{
    const PauseWaits pause;
    const QString start = choice.start.isEmpty() ? files::GDE_EXE() : files::native(choice.start);
    QWidget* const top = windows::ModalWindow::top(); // a minimized owner would hide the dialog with it
    QFileDialog dialog(top && !top->isMinimized() ? top : nullptr, choice.title, start, choice.filter);
    // The desktop's own dialog cannot be kept from renaming and deleting, and may lie in a folder of tables.
    dialog.setOption(QFileDialog::DontUseNativeDialog);
    dialog.setOption(QFileDialog::ReadOnly);
    // The names of lists are long, and often differ only in their middle.
    dialog.resize(QSize(900, 540).boundedTo(dialog.screen()->availableSize()));
    if (const auto* list = dialog.findChild<QTreeView*>()) {
        list->header()->setStretchLastSection(false);
        list->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
        list->header()->setSectionResizeMode(0, QHeaderView::Stretch);
    }
    switch (choice.kind) {
    case FileChoice::Kind::Open: dialog.setFileMode(QFileDialog::ExistingFile); break;
    case FileChoice::Kind::Save:
        dialog.setAcceptMode(QFileDialog::AcceptSave);
        dialog.setDefaultSuffix(choice.ending);
        break;
    case FileChoice::Kind::Folder:
        dialog.setFileMode(QFileDialog::Directory);
        dialog.setOption(QFileDialog::ShowDirsOnly);
        break;
    }
    return dialog.exec() == QDialog::Accepted ? dialog.selectedFiles().value(0) : QString();
}

} // namespace boxes
