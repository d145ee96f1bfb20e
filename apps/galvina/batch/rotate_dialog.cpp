#include "apps/galvina/batch/rotate_dialog.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/language/language.h"

#include <QBoxLayout>
#include <QButtonGroup>
#include <QCheckBox>
#include <QFileInfo>
#include <QPainter>
#include <QTabWidget>
#include <QToolButton>
#include <QTreeWidget>

namespace galvina {
namespace {

struct Operation {
    Angle angle;
    QString onButton;
    QString inList;
    QString drawing;
};

const Operation operations[] = {{Angle::None, u"None"_s, u"0"_s, u"picture"_s},
                                {Angle::Right, u"90"_s, u"90"_s, u"rotate_right"_s},
                                {Angle::Left, u"-90"_s, u"-90"_s, u"rotate_left"_s},
                                {Angle::Half, u"180"_s, u"180"_s, u"rotate_half"_s},
                                {Angle::FlipVertical, u"Vert"_s, u"Vert"_s, u"flip_vertical"_s},
                                {Angle::FlipHorizontal, u"Hor"_s, u"Horiz"_s, u"flip_horizontal"_s}};

} // namespace

class TForm_RotateFiles::Preview : public QFrame {
public:
    Preview()
    {
        setObjectName(u"Preview"_s);
        setFrameShape(StyledPanel);
        setMinimumSize(300, 260);
    }

    // A file that cannot be read shows nothing, rather than the picture of another.
    void setFile(const QString& path)
    {
        const int side = qRound(std::max({width(), height(), 640}) * devicePixelRatio());
        const std::optional<Picture> picture = Get_Preview_BitMap(path, {side, side});
        image_ = picture ? picture->image : QImage();
        update();
    }

    void MakeRotate(Angle angle)
    {
        angle_ = angle;
        update();
    }

private:
    void paintEvent(QPaintEvent* event) override
    {
        QFrame::paintEvent(event);
        const QImage turned = Orientation(angle_).applied(image_);
        QRect place({}, turned.size().scaled(size().shrunkBy({8, 8, 8, 8}), Qt::KeepAspectRatio));
        place.moveCenter(rect().center());
        QPainter painter(this);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.drawImage(place, turned);
    }

    QImage image_;
    Angle angle_ = Angle::None;
};

TForm_RotateFiles::TForm_RotateFiles(TFullOptions& options, QWidget* owner)
    : BatchDialog(options, u"Form_RotateFiles"_s, u"Rotate Form"_s, owner), list_(new QTreeWidget)
{
    setHeading(u"Rotate Files"_s, {}, u"rotate_right"_s);
    list_->setHeaderLabels({translated(u"Angle"_s), translated(u"File name"_s)});
    list_->setRootIsDecorated(false);
    list_->setUniformRowHeights(true);
    list_->setColumnWidth(0, 70);
    connect(list_, &QTreeWidget::currentItemChanged, this, [this] { showFocusedFile(); });

    auto* optionsPage = new QWidget;
    auto* optionsColumn = new QVBoxLayout(optionsPage);
    optionsColumn->addWidget(makeFileOptions({u"_rotate"_s, u"_ror"_s, u"_modifed"_s}));
    optionsColumn->addStretch();
    auto* pages = new QTabWidget;
    pages->addTab(list_, u"Files"_s);
    pages->addTab(optionsPage, u"Options"_s);

    auto* halves = new QHBoxLayout;
    halves->setSpacing(12);
    halves->addLayout(makePreviewPanel(), 1);
    halves->addWidget(pages, 1);
    body().addLayout(halves, 1);
    body().addWidget(makeProgress());
    addAcceptButton(u"Rotate"_s);
    addCancelButton();
    list_->setFocus();
    resize(820, 540);
}

QLayout* TForm_RotateFiles::makePreviewPanel()
{
    angles_ = new QButtonGroup(this);
    auto* buttons = new QHBoxLayout;
    buttons->setSpacing(4);
    for (const Operation& operation : operations) {
        auto* button = new QToolButton;
        button->setText(operation.onButton);
        button->setIcon(icon(operation.drawing));
        button->setIconSize({24, 24});
        button->setToolButtonStyle(Qt::ToolButtonTextUnderIcon);
        button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
        button->setCheckable(true);
        angles_->addButton(button, int(operation.angle));
        buttons->addWidget(button);
    }
    connect(angles_, &QButtonGroup::idClicked, this, [this] { takePressedAngle(); });
    forAll_ = new QCheckBox(u"Apply for All files"_s);
    connect(forAll_, &QCheckBox::toggled, this, [this] { takePressedAngle(); });

    auto* panel = new QVBoxLayout;
    panel->setSpacing(8);
    panel->addWidget(preview_ = new Preview, 1);
    panel->addLayout(buttons);
    panel->addWidget(forAll_);
    SetForm_Angel(Angle::None);
    return panel;
}

void TForm_RotateFiles::SetFilenames(const QStringList& files)
{
    list_->clear();
    files_.clear();
    QList<QTreeWidgetItem*> rows;
    for (const QString& file : files) {
        files_.push_back({file});
        rows += new QTreeWidgetItem({QString(), QFileInfo(file).fileName()});
    }
    list_->addTopLevelItems(rows);
    showAngles();
    list_->setCurrentItem(rows.value(0));
}

Angle TForm_RotateFiles::GetForm_Angel() const
{
    return Angle(angles_->checkedId());
}

void TForm_RotateFiles::SetForm_Angel(Angle angle)
{
    angles_->button(int(angle))->setChecked(true);
    preview_->MakeRotate(angle);
}

int TForm_RotateFiles::focusedRow() const
{
    return list_->currentIndex().row();
}

void TForm_RotateFiles::showFocusedFile()
{
    if (focusedRow() < 0)
        return;
    preview_->setFile(files_[focusedRow()].path);
    SetForm_Angel(files_[focusedRow()].angle);
}

void TForm_RotateFiles::takePressedAngle()
{
    for (int row = 0; row < std::ssize(files_); ++row) {
        if (row == focusedRow() || forAll_->isChecked())
            files_[row].angle = GetForm_Angel();
    }
    preview_->MakeRotate(GetForm_Angel());
    showAngles();
}

void TForm_RotateFiles::showAngles()
{
    for (int row = 0; const FileToRotate& file : files_)
        list_->topLevelItem(row++)->setText(0, std::ranges::find(operations, file.angle, &Operation::angle)->inList);
}

void TForm_RotateFiles::Button_RotateClick()
{
    QStringList paths;
    for (const FileToRotate& file : files_)
        paths += file.path;
    runAndClose(u"Rotate Images"_s, paths, [this](Batch& batch) {
        batch.onWriting = [this, tell = batch.onWriting](const QString& source, const QString& target) {
            tell(source, target);
            preview_->setFile(source);
            preview_->MakeRotate(std::ranges::find(files_, source, &FileToRotate::path)->angle);
        };
        rotateFiles(files_, batch);
        showAngles();
    });
}

} // namespace galvina
