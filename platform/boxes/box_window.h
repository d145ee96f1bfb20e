// What the windows of all boxes and prompts have in common.
#pragma once

#include "platform/modal/modal.h"

#include <QPushButton>

#include <memory>

namespace boxes {

// Stands over its owner and inside the screen. Esc and the close box end it with 0.
class BoxWindow : public windows::ModalWindow {
public:
    BoxWindow(const QString& title, QWidget* owner, bool closeBox = true); // no owner = the window on top

    int run(); // what the window was finished with

protected:
    void finish(int result);
    bool keyPressed(QKeyEvent& event) override;

    int titleWidth() const; // what the title bar needs to show the title whole
    QSize room() const;     // the most that the window's inside may take on its screen

private:
    QWidget* owner_;
    int result_ = 0;
};

// Holds a box while it runs. Keys that are on their way to it when it ends go to the next window, see retire().
struct Retire {
    void operator()(BoxWindow* window) const { windows::retire(window); }
};
template <typename Window>
using Box = std::unique_ptr<Window, Retire>;

QPushButton* boxButton(const QString& caption, QWidget* parent); // "&" is a character of the caption

} // namespace boxes
