#include "apps/galvina/controls/drop_mark.h"

#include <QCoreApplication>
#include <QDir>
#include <QRubberBand>
#include <QScrollBar>
#include <QStatusTipEvent>

namespace galvina {

void markDropTarget(QAbstractItemView& view, const QRect& place, const QString& folder)
{
    auto* mark = view.viewport()->findChild<QRubberBand*>();
    if (!mark) {
        mark = new QRubberBand(QRubberBand::Rectangle, view.viewport());
        for (const QScrollBar* bar : {view.horizontalScrollBar(), view.verticalScrollBar()}) // another lies there now
            QObject::connect(bar, &QScrollBar::valueChanged, mark, [&view] { markDropTarget(view, {}, {}); });
    }
    mark->setGeometry(place);
    mark->setVisible(!folder.isEmpty());
    mark->setStatusTip(folder);
    QStatusTipEvent tip(QDir::toNativeSeparators(folder));
    QCoreApplication::sendEvent(&view, &tip);
}

bool isDropTarget(const QAbstractItemView& view, const QString& folder)
{
    const auto* mark = view.viewport()->findChild<QRubberBand*>();
    return mark && !folder.isEmpty() && mark->statusTip() == folder;
}

} // namespace galvina
