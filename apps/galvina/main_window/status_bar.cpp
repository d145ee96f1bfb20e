#include "apps/galvina/main_window/status_bar.h"

#include "apps/galvina/controls/widgets.h"
#include "platform/text/literals.h"

#include <QHBoxLayout>
#include <QProgressBar>

namespace galvina {

StatusBar::StatusBar(int count, int wideItem) : items_(count), wideItem_(wideItem), progress_(new QProgressBar)
{
    setObjectName(u"StatusBarMain"_s);
    setSizeGripEnabled(false);
    auto* all = new QWidget;
    auto* row = new QHBoxLayout(all);
    row->setContentsMargins(6, 2, 6, 2);
    row->setSpacing(5);
    for (int i = 0; i < count; ++i) {
        items_[i] = {new QLabel, new DataLabel(u"Status0%1"_s.arg(i + 1)), {}, {}};
        items_[i].picture->setFixedSize(16, 16);
        row->addWidget(items_[i].picture);
        row->addWidget(items_[i].label, i == wideItem);
        row->addSpacing(12);
        Status_Info(i, {});
    }
    progress_->setTextVisible(false);
    progress_->setFixedSize(110, 8);
    progress_->hide();
    row->addWidget(progress_);
    row->addStrut(18);
    addWidget(all, 1);
}

void StatusBar::Status_Info(int item, const QString& text, const QString& drawing)
{
    Item& shown = items_.at(item);
    shown.text = text;
    shown.label->setData(text);
    if (std::exchange(shown.drawing, drawing) != drawing)
        shown.picture->setPixmap(icon(drawing).pixmap(16, 16));
    shown.picture->setVisible(!drawing.isEmpty() && !text.isEmpty());
}

QString StatusBar::text(int item) const
{
    return items_.at(item).text;
}

void StatusBar::OnHint(const QString& hint)
{
    items_[wideItem_].label->setData(hint.isEmpty() ? items_[wideItem_].text : hint);
}

void StatusBar::Setprogress(int done, int count)
{
    progress_->setVisible(done < count);
    progress_->setMaximum(std::max(count, 1));
    progress_->setValue(done);
}

} // namespace galvina
