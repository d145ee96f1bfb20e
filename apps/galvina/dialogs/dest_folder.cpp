#include "apps/galvina/dialogs/dest_folder.h"

#include "apps/galvina/controls/folder_tree.h"
#include "apps/galvina/controls/widgets.h"

#include <QComboBox>
#include <QDir>
#include <QFormLayout>
#include <QGroupBox>
#include <QListWidget>
#include <QTabWidget>

namespace galvina {

TForm_DestFolder::TForm_DestFolder(TFullOptions& options, QWidget* owner)
    : Dialog(options, u"Form_DestFolder"_s, u"Select Folder"_s, owner), tree_(new FolderTree),
      group_(new QGroupBox(u"Options"_s)), folder_(new QComboBox), overwrite_(new QComboBox)
{
    tree_->onSelected = [this] { folder_->setEditText(QDir::toNativeSeparators(tree_->selectedPath())); };
    auto* pages = new QTabWidget;
    pages->addTab(tree_, icon(u"folder"_s), u"Folders"_s);
    pages->addTab(folderList(options.Favorites, u"star"_s), icon(u"star"_s), u"Favorites"_s);
    pages->addTab(folderList(options.History, u"folder"_s), icon(u"clock"_s), u"History"_s);

    folder_->setObjectName(u"folder"_s);
    folder_->setEditable(true);
    folder_->setCompleter(nullptr);
    folder_->setInsertPolicy(QComboBox::NoInsert);
    folder_->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    folder_->addItems(options.Favorites);
    overwrite_->setObjectName(u"overwrite"_s);
    keepOverwriteMode(*overwrite_);
    auto* fields = new QFormLayout(group_);
    fields->addRow(u"Folder:"_s, folder_);
    fields->addRow(u"Overwrite:"_s, overwrite_);

    body().addWidget(pages, 1);
    body().addWidget(group_);
    addAcceptButton();
    addCancelButton(u"Close"_s);
    setMinimumSize(320, 360);
    resize(440, 520);
}

QWidget* TForm_DestFolder::folderList(const QStringList& folders, const QString& drawing)
{
    auto* list = new QListWidget;
    for (const QString& folder : folders)
        list->addItem(new QListWidgetItem(icon(drawing), folder));
    connect(list, &QListWidget::itemSelectionChanged, this, [this, list] {
        if (const QListWidgetItem* item = list->selectedItems().value(0)) {
            tree_->browseTo(item->text());
            folder_->setEditText(item->text());
        }
    });
    return list;
}

void TForm_DestFolder::Form_Setup(const QString& caption, bool showOptions, const QString& folder)
{
    if (!caption.isEmpty())
        setWindowTitle(caption);
    group_->setVisible(showOptions);
    folder_->setEditText(QDir::toNativeSeparators(folder));
    tree_->browseTo(folder);
    tree_->setFocus();
}

QString TForm_DestFolder::GetForm_DestFolder() const
{
    return folder_->currentText();
}

int TForm_DestFolder::overwriteMode() const
{
    return overwrite_->currentIndex();
}

std::optional<QString> SelectFolderMy(TFullOptions& options, QWidget* owner, const QString& start,
                                      const QString& caption)
{
    TForm_DestFolder dialog(options, owner);
    dialog.Form_Setup(caption, false, start);
    if (!dialog.run() || dialog.GetForm_DestFolder().isEmpty())
        return std::nullopt;
    return dialog.GetForm_DestFolder();
}

} // namespace galvina
