#include "apps/galvina/controls/tag_row.h"

#include <QCheckBox>
#include <QHBoxLayout>
#include <QLabel>
#include <QMouseEvent>
#include <QPlainTextEdit>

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
    connect(tick_, &QCheckBox::clicked, edit_, [this](bool checked) {
        edit_->setFocus(Qt::TabFocusReason); // selects the text of the one photo, for a new one to replace it
        if (auto* memo = qobject_cast<QPlainTextEdit*>(edit_); memo && checked)
            memo->selectAll();
    });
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
    connect(button2_, &QCheckBox::clicked, tick_, [this](bool checked) {
        if (checked && !Checked())
            tick_->click(); // without the text it does nothing
    });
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

// Who clicks into a field means to type there. Otherwise the keys would go on to the list and select another photo.
void TMTEPanel::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton && !edit_->isEnabled() && edit_->geometry().contains(event->pos()))
        tick_->click();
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
