// A tree of names with small icons, as the folder panel shows them.
#pragma once

#include <QTreeWidget>

namespace galvina {

// Long and deep names are scrolled to, not cut, and a line can be clicked up to the edge.
class NameTree : public QTreeWidget {
public:
    NameTree();

protected:
    void resizeEvent(QResizeEvent* event) override;
};

} // namespace galvina
