#include "apps/galvina/dialogs/list_editor.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/dialogs/dest_folder.h"
#include "apps/galvina/language/messages.h"

#include <QListWidget>
#include <QToolBar>
#include <QVBoxLayout>

namespace galvina {

TForm_ListEditor::TForm_ListEditor(TFullOptions& options, QWidget* owner)
    : Dialog(options, u"Form_ListEditor"_s, {}, owner), list_(new QListWidget)
{
    auto* bar = new QToolBar;
    bar->setToolButtonStyle(Qt::ToolButtonTextUnderIcon);
    bar->setIconSize({20, 20});
    const auto command = [&](const QString& caption, const QString& hint, const QString& drawing,
                             const QKeySequence& key, const std::function<void()>& work) {
        QAction* action = bar->addAction(icon(drawing), caption);
        action->setToolTip(hint);
        action->setShortcut(key);
        connect(action, &QAction::triggered, this, [this, work] {
            work();
            enableCommands();
        });
        return action;
    };
    command(u"New"_s, u"New Item"_s, u"new"_s, Qt::CTRL | Qt::Key_N, [this] { addItem(); });
    needSelection_ = {
        command(u"Edit"_s, u"Edit item"_s, u"edit"_s, Qt::CTRL | Qt::Key_E, [this] { editItem(); }),
        command(u"Delete"_s, u"Delete Item"_s, u"delete"_s, Qt::Key_Delete, [this] { delete list_->currentItem(); }),
        command(u"Move Up"_s, u"Move Up"_s, u"move_up"_s, {}, [this] { moveCurrentItem(*list_, -1); }),
        command(u"Move Down"_s, u"Move Down"_s, u"move_down"_s, {}, [this] { moveCurrentItem(*list_, 1); })};
    needEntries_ = {
        command(u"Clear All"_s, u"Clear All"_s, u"cancel"_s, Qt::CTRL | Qt::Key_D, [this] { list_->clear(); }),
        command(u"Sort"_s, u"Sort Items"_s, u"sort"_s, {}, [this] {
            list_->setSortingEnabled(true);
            list_->sortItems();
        })};

    list_->setObjectName(u"LBViewer"_s);
    connect(list_, &QListWidget::itemSelectionChanged, this, [this] { enableCommands(); });
    connect(list_, &QListWidget::itemDoubleClicked, this, [this] { editItem(); });
    body().addWidget(bar);
    body().addWidget(list_, 1);
    addAcceptButton(u"Ok"_s);
    addCancelButton();
    list_->setFocus();
    resize(500, 420);
}

void TForm_ListEditor::Form_Setup(const QString& title, const QString& description, Entries entries)
{
    setWindowTitle(title);
    setHeading(title, description, entries == Entries::Folders ? u"star"_s : u"list"_s);
    entries_ = entries;
    enableCommands();
}

void TForm_ListEditor::Form_Set_Items(const QStringList& items)
{
    list_->clear();
    list_->addItems(items);
    enableCommands();
}

QStringList TForm_ListEditor::items() const
{
    return itemTexts(*list_);
}

void TForm_ListEditor::addItem()
{
    const auto text = entries_ == Entries::Folders ? SelectFolderMy(options(), this, {}) : askText(u"Prompt"_s);
    if (text)
        list_->insertItem(0, *text);
}

void TForm_ListEditor::editItem()
{
    QListWidgetItem* item = list_->currentItem();
    if (const auto text = item ? askText(u"Edit Item"_s, item->text()) : std::nullopt)
        item->setText(*text);
}

void TForm_ListEditor::enableCommands()
{
    for (QAction* action : std::as_const(needSelection_))
        action->setEnabled(!list_->selectedItems().isEmpty());
    for (QAction* action : std::as_const(needEntries_))
        action->setEnabled(list_->count() > 0);
}

} // namespace galvina
