// What the windows of all boxes and prompts have in common.
#pragma once

#include <QDialog>
#include <QFont>
#include <QPushButton>

namespace boxes {

// Stands over its owner and inside the screen, and blocks every other window while it runs. Esc and the close box end
// it with 0. A key that is still held from before a window came does nothing in it, and the key that closed it
// nothing in the window below.
class BoxWindow : public QDialog {
public:
    BoxWindow(const QString& title, QWidget* owner, bool closeBox = true); // no owner = the window on top

    int run();

protected:
    int titleWidth() const; // what the title bar needs to show the title whole
    QSize room() const; // the most that the window's inside may take on its screen
    void setWindowSize(QSize inside);
};

QWidget* topWindow(); // that boxes belong to; nullptr before the first window

QFont boxFont();                                                // of everything but the message itself
QPushButton* boxButton(const QString& caption, QWidget* parent); // "&" is a character of the caption

} // namespace boxes
