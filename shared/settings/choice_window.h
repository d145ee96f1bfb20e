// A small settings window: choices of which one holds, Help (F1) and Exit (Esc). There is no cancel: what is chosen
// when the window closes, in whatever way, is the answer.
#pragma once

#include <QString>

#include <functional>
#include <optional>
#include <vector>

namespace settings {

struct ChoiceWindow {
    struct Choice {
        QString value;
        QString caption;
        QString tooltip = {};
    };
    QString title;
    std::vector<Choice> choices;
    std::function<void()> help;
};

// Nothing = the present value stays, and need not be stored: another program may have changed it meanwhile.
std::optional<QString> choose(const ChoiceWindow& window, const QString& present);

} // namespace settings
