#include "apps/galvina/controls/drop_mark.h"

#include <QRubberBand>
#include <QScrollBar>

namespace galvina {

void markDropTarget(QAbstractItemView& view, const QModelIndex& folder)
{
    auto* mark = view.viewport()->findChild<QRubberBand*>();
    if (!mark) {
        mark = new QRubberBand(QRubberBand::Rectangle, view.viewport());
        for (const QScrollBar* bar : {view.horizontalScrollBar(), view.verticalScrollBar()})
            QObject::connect(bar, &QScrollBar::valueChanged, mark, &QWidget::hide); // another folder lies there now
    }
    mark->setGeometry(view.visualRect(folder));
    mark->setVisible(folder.isValid());
}

} // namespace galvina
