#include "apps/galvina/masks/mask_editor.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/records/fields.h"

#include <QGroupBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QListWidget>
#include <QSplitter>
#include <QToolBar>
#include <QTreeWidget>
#include <QVBoxLayout>

namespace galvina {
namespace {

constexpr int codeRole = Qt::UserRole;

// Codes are inserted at the caret, so it stays where it was when the focus comes back.
class MaskLine : public QLineEdit {
    void focusInEvent(QFocusEvent* event) override
    {
        const int caret = cursorPosition();
        QLineEdit::focusInEvent(event);
        setCursorPosition(caret);
    }
};

QString drawingOf(int id)
{
    const auto within = [id](int first, int last) { return id >= first && id <= last; };
    if (within(1, 9) || id == 500)
        return u"picture"_s;
    if (within(17, 18) || within(60, 78) || id == 502)
        return u"camera"_s;
    if (within(10, 22) || id == 501)
        return u"tag"_s;
    if (id == 23)
        return u"history"_s;
    return within(24, 37) ? u"calendar"_s : within(38, 50) ? u"clock"_s : u"page"_s;
}

void fillWithCodes(QTreeWidget& tree)
{
    QHash<int, QTreeWidgetItem*> byId = {{0, tree.invisibleRootItem()}};
    QFont bold = tree.font();
    bold.setBold(true);
    for (const TPhotoFields& field : PhotoFields()) {
        if (!field.InMaskEditor)
            continue;
        auto* node = new QTreeWidgetItem(byId.value(field.ParentID));
        byId[field.ID] = node;
        const QString caption = translated(field.Caption.toString());
        const QString code = u"<%1>"_s.arg(field.TagName);
        node->setIcon(0, icon(drawingOf(field.ID)));
        node->setText(0, field.IsGroup ? u"[%1]"_s.arg(caption) : code + u" - "_s + caption);
        if (field.IsGroup)
            node->setFont(0, bold);
        else
            node->setData(0, codeRole, code);
    }
}

struct Command {
    QString caption;
    QString drawing;
    std::function<void()> work;
};

QWidget* panel(const QString& heading, const std::vector<Command>& commands, QWidget* content, int leastWidth)
{
    auto* bar = new QToolBar;
    bar->setToolButtonStyle(Qt::ToolButtonTextUnderIcon);
    bar->setIconSize({20, 20});
    for (const Command& command : commands)
        bar->addAction(icon(command.drawing), command.caption, bar, command.work);
    auto* group = new QGroupBox(heading);
    group->setMinimumWidth(leastWidth);
    auto* column = new QVBoxLayout(group);
    column->addWidget(bar);
    column->addWidget(content);
    return group;
}

} // namespace

TForm_Mask_Structure::TForm_Mask_Structure(TFullOptions& options, QWidget* owner)
    : Dialog(options, u"Form_Mask_Structure"_s, u"Mask Editor"_s, owner), MaskEditor(new MaskLine),
      TREE_FIELDS(new QTreeWidget), LBViewer(new QListWidget)
{
    MaskEditor->setObjectName(u"MaskEditor"_s);
    enlargeFont(*MaskEditor, 1.2, false);
    auto* halves = new QSplitter;
    halves->setChildrenCollapsible(false);
    halves->addWidget(makeTagsPanel());
    halves->addWidget(makeLibraryPanel());
    halves->setSizes({480, 320});
    body().addWidget(MaskEditor);
    body().addWidget(halves, 1);
    addAcceptButton();
    addCancelButton(u"Close"_s);
    MaskEditor->setFocus();
    resize(840, 520);
}

QWidget* TForm_Mask_Structure::makeTagsPanel()
{
    TREE_FIELDS->setHeaderHidden(true);
    TREE_FIELDS->installEventFilter(this);
    fillWithCodes(*TREE_FIELDS);
    connect(TREE_FIELDS, &QTreeWidget::itemDoubleClicked, this, [this] { insertSelectedCode(); });
    return panel(u"Mask Fields"_s,
                 {{u"Field"_s, u"tag"_s, [this] { insertSelectedCode(); }},
                  {u"Folder"_s, u"folder"_s, [this] { insert(u"\\"_s); }},
                  {u"Spacer 1"_s, u"spacer_blank"_s, [this] { insert(u" "_s); }},
                  {u"Spacer 2"_s, u"spacer_dash"_s, [this] { insert(u" - "_s); }},
                  {u"Clear"_s, u"cancel"_s, [this] { MaskEditor->clear(); }}},
                 TREE_FIELDS, 120);
}

QWidget* TForm_Mask_Structure::makeLibraryPanel()
{
    connect(LBViewer, &QListWidget::itemDoubleClicked, this,
            [this](const QListWidgetItem* entry) { MaskEditor->setText(entry->text()); });
    return panel(u"Mask Lib"_s,
                 {{u"Up"_s, u"move_up"_s, [this] { moveCurrentItem(*LBViewer, -1); }},
                  {u"Down"_s, u"move_down"_s, [this] { moveCurrentItem(*LBViewer, 1); }},
                  {u"Add"_s, u"new"_s, [this] { LBViewer->insertItem(0, MaskEditor->text()); }},
                  {u"Delete"_s, u"delete"_s, [this] { qDeleteAll(LBViewer->selectedItems()); }}},
                 LBViewer, 200);
}

void TForm_Mask_Structure::SetForm_Mask(const QString& mask)
{
    MaskEditor->setText(mask);
    MaskEditor->setCursorPosition(0);
}

QString TForm_Mask_Structure::GetForm_Mask() const
{
    return MaskEditor->text().trimmed();
}

void TForm_Mask_Structure::Form_SetItems(const QStringList& library)
{
    LBViewer->clear();
    LBViewer->addItems(library);
}

QStringList TForm_Mask_Structure::library() const
{
    return itemTexts(*LBViewer);
}

void TForm_Mask_Structure::insert(const QString& text)
{
    MaskEditor->deselect();
    MaskEditor->insert(text);
    MaskEditor->setFocus();
}

void TForm_Mask_Structure::insertSelectedCode()
{
    const QTreeWidgetItem* node = TREE_FIELDS->currentItem();
    if (node && node->data(0, codeRole).isValid())
        insert(node->data(0, codeRole).toString());
}

bool TForm_Mask_Structure::eventFilter(QObject* object, QEvent* event)
{
    if (object != TREE_FIELDS || !isEnterPress(*event))
        return Dialog::eventFilter(object, event);
    insertSelectedCode();
    return true;
}

std::optional<QString> editMask(TFullOptions& options, QWidget* owner, const QString& title, const QString& mask,
                                QStringList& library)
{
    TForm_Mask_Structure editor(options, owner);
    editor.setWindowTitle(title);
    editor.SetForm_Mask(mask);
    editor.Form_SetItems(library);
    if (!editor.run())
        return std::nullopt;
    library = editor.library();
    return editor.GetForm_Mask();
}

} // namespace galvina
