// A tree of captions with pictures, such as company > city > venue > machine.
#pragma once

#include <QString>
#include <QVariant>
#include <QWidget>

#include <functional>
#include <memory>

namespace windows {

class TreeView : public QWidget {
public:
    TreeView();
    ~TreeView() override;

    using Node = int; // 0 = the root's parent
    // Pictures by name; the second shows while the node is the marked one. Nothing is expanded at the start.
    Node add(Node parent, const QString& caption, const QString& picture = {}, const QString& markedPicture = {},
             const QVariant& data = {});
    void clear();

    Node current() const; // the marked node; 0 = none yet
    QVariant data(Node node) const;
    QString caption(Node node) const;
    Node parent(Node node) const;
    void go(Node node);          // marks it and opens the way to it
    void setScale(double scale); // of texts and pictures

    std::function<void(Node)> onMark;   // the marked node changed
    std::function<void(Node)> onSelect; // double click or Enter

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    class Branches;
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

} // namespace windows
