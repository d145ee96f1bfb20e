#include "apps/galvina/batch/resize_dialog.h"

#include "apps/galvina/batch/format_dialogs.h"
#include "apps/galvina/language/language.h"

#include <QButtonGroup>
#include <QCheckBox>
#include <QComboBox>
#include <QFormLayout>
#include <QGroupBox>
#include <QLabel>
#include <QMenu>
#include <QPushButton>
#include <QRadioButton>
#include <QSpinBox>
#include <QStackedWidget>

namespace galvina {
namespace {

constexpr ResizeOptions defaults;

constexpr QSize separator;
constexpr QSize templates[] = {{320, 240}, {640, 480}, {800, 600}, {1024, 768}, {1280, 960}, {1600, 1200},
                               separator,  {64, 64},   {90, 90},   {100, 100},  {128, 128},  {200, 200}};

} // namespace

TForm_Resize::TForm_Resize(TFullOptions& options, QWidget* owner)
    : BatchDialog(options, u"Form_Resize"_s, u"Resize Images"_s, owner)
{
    setHeading(u"Resize Images"_s, {}, u"resize"_s);
    body().addWidget(makeTypeGroup());

    filter_ = choiceList(u"Resizefilter"_s,
                         {u"Nearest"_s, u"Draft"_s, u"Linear"_s, u"Cosine"_s, u"Spline"_s, u"Lanczos"_s, u"Mitchell"_s},
                         int(defaults.filter));
    auto* formats = new QPushButton(u"Formats options"_s);
    connect(formats, &QPushButton::clicked, this, [this] { Encode_Setup_Format(-1, this->options(), this); });
    auto* filterRow = new QHBoxLayout;
    filterRow->addWidget(new QLabel(u"Resize Filter:"_s));
    filterRow->addWidget(filter_, 1);
    filterRow->addWidget(formats);
    body().addLayout(filterRow);

    body().addWidget(makeFileOptions({u"_resize"_s}));
    body().addWidget(makeProgress());
    addAcceptButton();
    addCancelButton();
    (type_->checkedId() == 0 ? percent_ : width_)->setFocus();
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

QWidget* TForm_Resize::makeTypeGroup()
{
    auto* group = new QGroupBox(u"Resize type"_s);
    auto* grid = new QGridLayout(group);
    type_ = new QButtonGroup(this);
    for (const QString& caption : {u"Percentage of original"_s, u"Size in pixels"_s}) {
        const int id = int(type_->buttons().size());
        type_->addButton(new QRadioButton(caption), id);
        grid->addWidget(type_->button(id), 0, id);
        grid->setColumnMinimumWidth(id, 200);
    }
    auto* pages = new QStackedWidget;
    pages->addWidget(makePercentagePage());
    pages->addWidget(makePixelPage());
    grid->addWidget(pages, 1, 0, 1, 2);
    connect(type_, &QButtonGroup::idToggled, pages, [this, pages] { pages->setCurrentIndex(type_->checkedId()); });
    type_->button(loadValue(u"ResizeType"_s, int(defaults.type)) == 0 ? 0 : 1)->setChecked(true);
    return group;
}

QWidget* TForm_Resize::makePercentagePage()
{
    auto* page = new QWidget;
    auto* rows = new QFormLayout(page);
    rows->setContentsMargins(0, 6, 0, 0);
    rows->addRow(u"Percent:"_s, percent_ = numberField(u"ResizePercent"_s, defaults.percent));
    rows->addRow(u"Apply to:"_s,
                 applyTo_ = choiceList(u"ApplyTo"_s, {u"Width and Height"_s, u"Width only"_s, u"Height only"_s}));
    return page;
}

QWidget* TForm_Resize::makePixelPage()
{
    width_ = numberField(u"ED_Width"_s, defaults.box.width());
    height_ = numberField(u"ED_Height"_s, defaults.box.height());
    direction_ = choiceList(u"ResizeInfo"_s, {u"Enlarge or Reduce"_s, u"Enlarge only"_s, u"Reduce only"_s});
    lockRatio_ = new QCheckBox(u"Lock Ratio"_s);
    lockRatio_->setChecked(defaults.lockRatio);
    keep(u"LockRatio"_s, *lockRatio_);

    auto* page = new QWidget;
    auto* menu = new QMenu(page);
    for (const QSize size : templates) {
        if (size == separator) {
            menu->addSeparator();
            continue;
        }
        menu->addAction(u"%1x%2"_s.arg(size.width()).arg(size.height()), this, [this, size] {
            width_->setValue(size.width());
            height_->setValue(size.height());
        });
    }
    page->addActions(menu->actions());
    page->setContextMenuPolicy(Qt::ActionsContextMenu);
    auto* templatesButton = new QPushButton(u"Templates..."_s);
    templatesButton->setMenu(menu);

    auto* grid = new QGridLayout(page);
    grid->setContentsMargins(0, 6, 0, 0);
    grid->setColumnStretch(1, 1);
    const std::pair<QString, QWidget*> rows[] = {
        {u"Width:"_s, width_}, {u"Height:"_s, height_}, {u"Resize:"_s, direction_}};
    for (int row = 0; const auto& [label, field] : rows) {
        grid->addWidget(new QLabel(label), row, 0);
        grid->addWidget(field, row++, 1);
    }
    grid->addWidget(templatesButton, 0, 2);
    grid->addWidget(lockRatio_, 2, 2);
    return page;
}

QSpinBox* TForm_Resize::numberField(const QString& key, int usual)
{
    auto* field = new QSpinBox;
    field->setObjectName(key);
    field->setRange(1, 99999);
    field->setValue(usual);
    keep(key, *field);
    return field;
}

QComboBox* TForm_Resize::choiceList(const QString& key, const QStringList& choices, int usual)
{
    auto* list = new QComboBox;
    list->setObjectName(key);
    for (const QString& choice : choices)
        list->addItem(translated(choice));
    list->setCurrentIndex(usual);
    keep(key, *list);
    return list;
}

ResizeOptions TForm_Resize::resizeOptions() const
{
    return {.type = ResizeOptions::Type(type_->checkedId()),
            .percent = percent_->value(),
            .applyTo = ResizeOptions::Sides(applyTo_->currentIndex()),
            .box = {width_->value(), height_->value()},
            .direction = ResizeOptions::Direction(direction_->currentIndex()),
            .lockRatio = lockRatio_->isChecked(),
            .filter = Filter(filter_->currentIndex())};
}

void TForm_Resize::StartResize()
{
    runAndClose(u"Resize Images"_s, files_, [this](Batch& batch) { resizeFiles(files_, resizeOptions(), batch); });
}

void TForm_Resize::Options_Save()
{
    BatchDialog::Options_Save();
    saveValue(u"ResizeType"_s, type_->checkedId());
}

} // namespace galvina
