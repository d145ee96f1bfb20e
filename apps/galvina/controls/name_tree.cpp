#include "apps/galvina/controls/name_tree.h"

#include "apps/galvina/controls/long_job.h"

#include <QGuiApplication>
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

    tellSoon_.setSingleShot(true);
    tellSoon_.callOnTimeout(this, [this] { tellSelected(); });
    connect(this, &QTreeWidget::itemSelectionChanged, this, [this] { tellSoon_.start(0); });
    connect(this, &QTreeWidget::itemClicked, this, [this] { tellSoon_.start(0); });
}

void NameTree::tellSelected()
{
    if (QGuiApplication::mouseButtons() & Qt::LeftButton || LongJob::running())
        tellSoon_.start(10);
    else if (onSelected && !selectedItems().isEmpty())
        onSelected();
}

void NameTree::resizeEvent(QResizeEvent* event)
{
    header()->setMinimumSectionSize(viewport()->width());
    QTreeWidget::resizeEvent(event);
}

} // namespace galvina
