// A tree of names with small icons, as the folder panel shows them.
#pragma once

#include <QTimer>
#include <QTreeWidget>

#include <functional>

namespace galvina {

// Long and deep names are scrolled to, not cut, and a line can be clicked up to the edge.
class NameTree : public QTreeWidget {
public:
    NameTree();

    // The user has selected a line, or clicked the selected one again. What follows may move the lines or make new
    // ones, so it is told when the click has ended, and after a LongJob.
    std::function<void()> onSelected;

protected:
    void resizeEvent(QResizeEvent* event) override;

private:
    void tellSelected();

    QTimer tellSoon_;
};

} // namespace galvina
