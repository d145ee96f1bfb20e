#include "apps/galvina/controls/name_tree.h"

#include <QHeaderView>

namespace galvina {

NameTree::NameTree()
{
    setHeaderHidden(true);
    setUniformRowHeights(true);
    setIconSize({18, 18});
    setIndentation(16);
    header()->setStretchLastSection(false);
    header()->setSectionResizeMode(QHeaderView::ResizeToContents);
}

void NameTree::resizeEvent(QResizeEvent* event)
{
    header()->setMinimumSectionSize(viewport()->width());
    QTreeWidget::resizeEvent(event);
}

} // namespace galvina
