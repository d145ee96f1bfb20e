// Fonts and colours as the settings hold them, and the dialogs that choose them.
#pragma once

#include <QColor>
#include <QFont>

#include <optional>

class QWidget;

namespace desk {

QColor colourOf(int number); // 0xBBGGRR; -1 gives no colour

struct TextStyle {
    QFont font;
    QColor colour;
};
TextStyle styleOf(const QString& setting); // "Arial,9,1,$FF0000": face, points, 1 bold + 2 italic, colour

std::optional<int> chooseColour(QWidget* owner, const QString& title, const QColor& current);
std::optional<QString> chooseFont(QWidget* owner, const QString& title, const QString& setting);

} // namespace desk
