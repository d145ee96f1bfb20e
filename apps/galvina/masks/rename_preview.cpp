#include "apps/galvina/masks/rename_preview.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/masks/mask_editor.h"
#include "apps/galvina/masks/rename.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QComboBox>
#include <QDir>
#include <QGroupBox>
#include <QPushButton>
#include <QTreeWidget>

namespace galvina {

TForm_Test_Rename::TForm_Test_Rename(TFullOptions& options, QWidget* owner, const QStringList& files,
                                     const QString& mask)
    : Dialog(options, u"Form_Test_Rename"_s, u"Test : Rename Files"_s, owner), paths_(files), TestView(new QTreeWidget),
      edMaskRename(new QComboBox), cbFull(new QCheckBox(u"Show Full path"_s))
{
    setHeading(u"Rename files"_s, {}, u"rename"_s);
    TestView->setHeaderLabels({translated(u"Before Rename"_s), translated(u"After Rename"_s)});
    TestView->setRootIsDecorated(false);
    TestView->setUniformRowHeights(true);
    TestView->setTextElideMode(Qt::ElideMiddle);
    TestView->setColumnWidth(0, 320);
    TestView->setColumnWidth(1, 400);
    body().addWidget(TestView, 1);
    body().addWidget(cbFull);
    body().addWidget(makeMaskGroup());
    addAcceptButton(u"Rename"_s);
    addCancelButton();
    keep(u"cbFull"_s, *cbFull);
    SetForm_Test_Rename_Mask(mask);

    connect(edMaskRename, &QComboBox::activated, this, [this] { showNames(); });
    connect(cbFull, &QCheckBox::toggled, this, [this] { showNames(); });

    edMaskRename->setFocus();
    setMinimumWidth(530);
    resize(780, 520);
    RefreshList();
}

QWidget* TForm_Test_Rename::makeMaskGroup()
{
    edMaskRename->setEditable(true);
    edMaskRename->setCompleter(nullptr);
    edMaskRename->setInsertPolicy(QComboBox::NoInsert);
    edMaskRename->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    edMaskRename->installEventFilter(this);
    auto* group = new QGroupBox(u"Rename Mask"_s);
    auto* row = new QHBoxLayout(group);
    row->addWidget(edMaskRename, 1);
    const auto button = [&](const QString& caption, const QString& drawing, const std::function<void()>& work) {
        auto* made = new QPushButton(icon(drawing), caption);
        connect(made, &QPushButton::clicked, this, [work] { work(); });
        row->addWidget(made);
    };
    button(u"Mask Editor"_s, u"rename_mask"_s, [this] {
        const QString mask = GetForm_Test_Rename_Mask();
        SetForm_Test_Rename_Mask(
            editMask(options(), this, u"Rename Mask Editor"_s, mask, options().MaskRename).value_or(mask));
        showNames();
    });
    button(u"Refresh"_s, u"refresh"_s, [this] { RefreshList(); });
    return group;
}

QString TForm_Test_Rename::GetForm_Test_Rename_Mask() const
{
    return edMaskRename->currentText();
}

void TForm_Test_Rename::SetForm_Test_Rename_Mask(const QString& mask)
{
    edMaskRename->clear();
    edMaskRename->addItems(options().MaskRename);
    edMaskRename->setEditText(mask);
}

void TForm_Test_Rename::RefreshList()
{
    std::vector<File> files;
    LongJob job(u"Load Tags"_s, paths_.size());
    for (const QString& path : std::as_const(paths_)) {
        if (!job.DoFileProcess(path))
            break;
        if (!IsSupportedFile(path))
            continue;
        const std::optional<TPhotoInfo> info = LoadTagFromFile(path);
        files.push_back({path, info ? std::optional(info->tags) : std::nullopt});
    }
    files_ = std::move(files);
    showNames();
}

void TForm_Test_Rename::showNames()
{
    const auto shown = [this](const QString& path) {
        return cbFull->isChecked() ? QDir::toNativeSeparators(path) : QFileInfo(path).fileName();
    };
    const QIcon warning = icon(u"warning"_s);
    RenamePlan plan(GetForm_Test_Rename_Mask());
    QList<QTreeWidgetItem*> rows;
    for (const auto& [path, tags] : files_) {
        QStringList after;
        QString remark = u"[tag not exists]"_s;
        if (tags) {
            const Renaming renaming = plan.preview(path, *tags);
            after += shown(renaming.target);
            remark = renaming.nameless ? u"[no name: stays as it is]"_s : renaming.undated ? u"[no date]"_s : QString();
        }
        auto* row = rows.emplace_back(new QTreeWidgetItem(QStringList{shown(path)}));
        if (!remark.isEmpty()) {
            after += translated(remark);
            row->setIcon(1, warning);
        }
        row->setText(1, after.join(u"   "_s));
        row->setBackground(0, palette().alternateBase());
    }
    TestView->clear();
    TestView->addTopLevelItems(rows);
}

bool TForm_Test_Rename::eventFilter(QObject* object, QEvent* event)
{
    if (object != edMaskRename || !isEnterPress(*event))
        return Dialog::eventFilter(object, event);
    showNames();
    return true;
}

} // namespace galvina
