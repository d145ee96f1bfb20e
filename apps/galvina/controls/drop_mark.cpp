#include "apps/galvina/controls/drop_mark.h"

#include <QAbstractItemView>
#include <QRubberBand>

namespace galvina {

void markDropTarget(QAbstractItemView& view, const QModelIndex& folder)
{
    auto* mark = view.viewport()->findChild<QRubberBand*>();
    if (!mark)
        mark = new QRubberBand(QRubberBand::Rectangle, view.viewport());
    mark->setGeometry(view.visualRect(folder));
    mark->setVisible(folder.isValid());
}

} // namespace galvina
