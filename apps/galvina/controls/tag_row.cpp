#include "apps/galvina/controls/tag_row.h"

#include <QCheckBox>
#include <QHBoxLayout>
#include <QLabel>

namespace galvina {

TMTEPanel::TMTEPanel(const QString& caption, QWidget* edit)
    : label_(new QLabel(caption)), tick_(new QCheckBox(caption)), edit_(edit)
{
    label_->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    label_->setFixedHeight(tick_->sizeHint().height() + 4);
    tick_->setFixedHeight(label_->height());
    edit_->setAccessibleName(caption);
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins({});
    row->setSpacing(6);
    row->addWidget(label_, 0, Qt::AlignTop);
    row->addWidget(tick_, 0, Qt::AlignTop);
    row->addWidget(edit_, 1);
    setTabOrder(tick_, edit_);
    connect(tick_, &QCheckBox::toggled, this, [this] { Set_Enabled(); });
    connect(tick_, &QCheckBox::clicked, edit_, [this] { edit_->setFocus(Qt::TabFocusReason); });
    RefreshData();
}

void TMTEPanel::setMulti(bool multi)
{
    multi_ = multi;
    RefreshData();
}

bool TMTEPanel::Checked() const
{
    return tick_->isChecked();
}

void TMTEPanel::setChecked(bool checked)
{
    tick_->setChecked(checked);
}

void TMTEPanel::addButton2(const QString& caption)
{
    button2_ = new QCheckBox(caption);
    button2_->setFocusPolicy(Qt::TabFocus); // a click leaves the cursor in the text
    layout()->addWidget(button2_);
    RefreshData();
}

bool TMTEPanel::Checked2() const
{
    return button2_ && button2_->isChecked();
}

void TMTEPanel::setChecked2(bool checked)
{
    if (button2_)
        button2_->setChecked(checked);
}

void TMTEPanel::alignCaptions(std::span<TMTEPanel* const> column)
{
    int width = 0;
    for (const TMTEPanel* row : column)
        width = std::max(width, row->tick_->sizeHint().width());
    for (TMTEPanel* row : column) {
        row->label_->setFixedWidth(width);
        row->tick_->setFixedWidth(width);
    }
}

void TMTEPanel::RefreshData()
{
    // Hidden first: while both are there the window would have to grow.
    QWidget* const captions[] = {label_, tick_};
    captions[!multi_]->hide();
    captions[multi_]->show();
    if (button2_)
        button2_->setVisible(multi_);
    Set_Enabled();
}

void TMTEPanel::Set_Enabled()
{
    edit_->setEnabled(!multi_ || Checked());
}

} // namespace galvina
