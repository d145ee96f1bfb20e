// Where everything of a message box stands, from the measured sizes of its parts alone.
#pragma once

#include <QRect>
#include <QSize>

#include <vector>

namespace boxes {

struct AlertParts {
    std::vector<QSize> lines = {};
    int buttons = 1;
    QSize caption;         // the longest one, by which all buttons are made
    int captionLength = 1; // in characters
    QSize picture;         // empty without one
    QSize screen;          // the most that the box may take
};

struct AlertLayout {
    QSize window;
    QRect picture;
    QRect view;               // shows the lines, scrolled when they are higher than the screen
    QSize content = {0, 0};   // of all lines together
    std::vector<QRect> lines; // within the content; centred, or beside a picture at the left
    std::vector<QRect> buttons;
};

AlertLayout layOutAlert(const AlertParts& parts);
int textLeft(QSize picture); // where the lines beside it begin

} // namespace boxes
