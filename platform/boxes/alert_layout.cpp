#include "platform/boxes/alert_layout.h"

#include <algorithm>

namespace boxes {
namespace {

constexpr int lineGap = 2;
constexpr int scrollBar = 16;

} // namespace

int textLeft(QSize picture)
{
    return picture.width() * 7 / 4;
}

AlertLayout layOutAlert(const AlertParts& parts)
{
    AlertLayout layout;
    const bool hasPicture = !parts.picture.isEmpty();
    const QSize picture = hasPicture ? parts.picture : QSize(0, 0);
    const QSize button(parts.caption.width() * 3 / 2, parts.caption.height() * 2);
    const int gap = button.width() / parts.captionLength;
    const int row = parts.buttons * (button.width() + gap);

    for (const QSize& line : parts.lines)
        layout.content = {std::max(layout.content.width(), line.width()),
                          layout.content.height() + line.height() + lineGap};
    const int below = 2 * button.height() + 10;
    QSize view = layout.content;
    if (view.height() + below > parts.screen.height())
        view = {view.width() + scrollBar, parts.screen.height() - below};
    layout.window = {std::max(row, view.width()) + std::max(20 + picture.width() * 3 / 2, textLeft(picture) + 10),
                     std::max(view.height() + below, hasPicture ? picture.height() + 16 : 0)};

    const int left = hasPicture ? textLeft(picture) : (layout.window.width() - view.width()) / 2;
    layout.view = {{left, layout.window.height() - button.height() * 9 / 4 - view.height()}, view};
    int y = 0;
    for (const QSize& line : parts.lines) {
        layout.lines.emplace_back(QPoint(hasPicture ? 0 : (layout.content.width() - line.width()) / 2, y), line);
        y += line.height() + lineGap;
    }
    if (hasPicture)
        layout.picture = {{picture.width() / 4, 8}, picture};

    int x = !hasPicture          ? (layout.window.width() - row + gap) / 2
            : row < view.width() ? (view.width() - row + gap) / 2 + picture.width() * 3 / 2
                                 : textLeft(picture);
    for (int i = 0; i < parts.buttons; ++i, x += button.width() + gap)
        layout.buttons.emplace_back(QPoint(x, layout.window.height() - button.height() * 3 / 2), button);
    return layout;
}

} // namespace boxes
