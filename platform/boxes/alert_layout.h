// Where everything of a message box stands, from the measured sizes of its parts alone.
#pragma once

#include <QRect>
#include <QSize>

#include <vector>

namespace boxes {

struct AlertParts {
    std::vector<QSize> lines = {};
    std::vector<QSize> captions = {}; // of the buttons, at most 5
    QSize usualCaption;               // of "  OK  ": the least size of a button
    QSize picture;                    // empty without one
    int title = 0;                    // width of the title bar's text
    QSize screen;                     // the most that the box may take
    bool linesAtLeft = false;         // long texts; beside a picture lines always stand at the left
};

struct AlertLayout {
    QSize window;
    QRect picture;
    QRect view;               // shows the lines, scrolled when they are higher or wider than this
    QSize content = {0, 0};   // of all lines together
    std::vector<QRect> lines; // within the content
    std::vector<QRect> buttons;
};

AlertLayout layOutAlert(const AlertParts& parts);

} // namespace boxes
