#include "platform/boxes/alert_layout.h"

#include <algorithm>

namespace boxes {
namespace {

constexpr int margin = 20;  // around everything
constexpr int besides = 16; // between the picture and the text
constexpr int lineGap = 2;
constexpr int buttonGap = 10;
constexpr int aboveButtons = 20;
constexpr int scrollBar = 16;

} // namespace

AlertLayout layOutAlert(const AlertParts& parts)
{
    AlertLayout layout;

    // All buttons are as large as the widest caption wants, in as many rows as the screen asks for.
    QSize button = parts.usualCaption;
    for (const QSize& caption : parts.captions)
        button = button.expandedTo(caption);
    const int widest = parts.screen.width() - 2 * margin;
    button = {std::min(std::max(button.width() * 3 / 2, 84), widest), button.height() * 2};
    const int count = int(parts.captions.size());
    const int inRow = std::clamp((widest + buttonGap) / (button.width() + buttonGap), 1, std::max(count, 1));
    const int rows = (count + inRow - 1) / inRow;
    const int rowWidth = inRow * (button.width() + buttonGap) - buttonGap;
    const int buttonsHeight = rows * (button.height() + buttonGap) - buttonGap;

    for (const QSize& line : parts.lines) {
        layout.content.setWidth(std::max(layout.content.width(), line.width()));
        layout.content.setHeight(std::max(layout.content.height(), 0) + line.height() + lineGap);
    }
    layout.content = layout.content.expandedTo({0, 0});

    const int textLeft = parts.picture.isEmpty() ? margin : margin + parts.picture.width() + besides;
    const int mostHeight = parts.screen.height() - 2 * margin - aboveButtons - buttonsHeight;
    QSize view = layout.content;
    if (view.height() > mostHeight)
        view = {view.width() + scrollBar, mostHeight};
    view.setWidth(std::min(view.width(), parts.screen.width() - textLeft - margin));

    // Beside a picture that is higher, a short text stands at its middle.
    const int upperHeight = std::max(view.height(), parts.picture.isEmpty() ? 0 : parts.picture.height());
    const int width = std::max(
        {textLeft + view.width() + margin, rowWidth + 2 * margin, std::min(parts.title, parts.screen.width())});
    const int buttonsTop = margin + upperHeight + (upperHeight ? aboveButtons : 0);
    layout.window = {width, buttonsTop + buttonsHeight + margin};
    if (!parts.picture.isEmpty())
        layout.picture = {{margin, margin}, parts.picture};

    const bool atLeft = parts.linesAtLeft || !parts.picture.isEmpty();
    const int left = atLeft ? textLeft : (width - view.width()) / 2;
    layout.view = {{left, margin + (upperHeight - view.height()) / 2}, view};

    int y = 0;
    for (const QSize& line : parts.lines) {
        layout.lines.emplace_back(QPoint(atLeft ? 0 : (layout.content.width() - line.width()) / 2, y), line);
        y += line.height() + lineGap;
    }

    for (int i = 0; i < count; ++i) {
        const int row = i / inRow;
        const int here = std::min(inRow, count - row * inRow);
        const int start = (width - here * (button.width() + buttonGap) + buttonGap) / 2;
        layout.buttons.emplace_back(
            QPoint(start + i % inRow * (button.width() + buttonGap), buttonsTop + row * (button.height() + buttonGap)),
            button);
    }
    return layout;
}

} // namespace boxes
