// Shows the folder into which dragged files would fall.
#pragma once

#include <QModelIndex>

class QAbstractItemView;

namespace galvina {

void markDropTarget(QAbstractItemView& view, const QModelIndex& folder); // an invalid one takes the mark away

} // namespace galvina
