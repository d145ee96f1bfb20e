#include "platform/boxes/file_window.h"

#include "platform/boxes/service.h"
#include "platform/boxes/wait_screen.h"
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/modal/modal.h"
#include "platform/text/literals.h"

#include <QFileDialog>
#include <QHeaderView>
#include <QLayout>
#include <QScreen>
#include <QStandardPaths>
#include <QToolButton>
#include <QTreeView>

namespace boxes {
namespace {

void offerPlaces(QFileDialog& dialog)
{
    QStringList folders = files::system::openShares();
    if (const QString desktop = QStandardPaths::writableLocation(QStandardPaths::DesktopLocation);
        QFileInfo::exists(desktop))
        folders.prepend(desktop);
    QList<QUrl> places = dialog.sidebarUrls();
    for (const QString& folder : folders)
        if (const QUrl place = QUrl::fromLocalFile(folder); !places.contains(place))
            places += place;
    dialog.setSidebarUrls(places);
}

// Qt keeps the places for the next time, and one whose computer is switched off would delay every dialog.
void forgetShares(QFileDialog& dialog)
{
    QList<QUrl> places = dialog.sidebarUrls();
    places.removeIf([](const QUrl& place) { return !place.host().isEmpty(); });
    dialog.setSidebarUrls(places);
}

void makeFolderIn(QFileDialog& dialog)
{
    QString made;
    const auto make = [&](const QStringList& values) {
        QString reason;
        made = dialog.directory().filePath(values.first());
        files::exact::makeFolder(made, &reason);
        return reason;
    };
    if (service().ask({.title = u"New folder - Novi folder"_s,
                       .fields = {{.label = u"Name - Naziv"_s, .width = 40}},
                       .store = make}))
        dialog.setDirectory(made);
}

// In the place of Qt's own button, which wants to rename the new folder, and so is grey here.
void offerNewFolder(QFileDialog& dialog)
{
    auto* const grey = dialog.findChild<QToolButton*>(u"newFolderButton"_s);
    if (!grey)
        return;
    auto* button = new QToolButton;
    button->setObjectName(u"makeFolder"_s);
    button->setIcon(grey->icon());
    button->setFixedSize(grey->size());
    button->setAutoRaise(true);
    button->setToolTip(u"New folder - Novi folder"_s);
    QObject::connect(button, &QToolButton::clicked, &dialog, [&dialog] { makeFolderIn(dialog); });
    delete grey->parentWidget()->layout()->replaceWidget(grey, button);
    grey->hide();
}

} // namespace

QString showFileDialog(const FileChoice& choice)
{
    const PauseWaits pause;
    const QString start = choice.start.isEmpty() ? files::GDE_EXE() : files::native(choice.start);
    QWidget* const top = windows::ModalWindow::top(); // a minimized owner would hide the dialog with it
    QFileDialog dialog(top && !top->isMinimized() ? top : nullptr, choice.title, start, choice.filter);
    // The desktop's own dialog cannot be kept from renaming and deleting, and may lie in a folder of tables.
    dialog.setOption(QFileDialog::DontUseNativeDialog);
    dialog.setOption(QFileDialog::ReadOnly);
    offerPlaces(dialog);
    if (choice.kind != FileChoice::Kind::Open)
        offerNewFolder(dialog);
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
    const bool isChosen = dialog.exec() == QDialog::Accepted;
    forgetShares(dialog);
    return isChosen ? dialog.selectedFiles().value(0) : QString();
}

} // namespace boxes
