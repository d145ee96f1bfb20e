#include "shared/settings/choice_window.h"

#include "platform/text/literals.h"
#include "platform/windows/form.h"

namespace settings {

std::optional<QString> choose(const ChoiceWindow& window, const QString& present)
{
    using windows::cells;

    QString chosen = present;
    const double last = double(window.choices.size());
    windows::Form form({.title = window.title,
                        .cellsWide = 52,
                        .cellsHigh = last + 4.6,
                        .labelFont = u"8.Arial Bold"_s,
                        .resizable = false});
    double row = 0.8;
    for (const ChoiceWindow::Choice& choice : window.choices)
        form.add(windows::Choice{.at = cells(row++, 4, 46, 1),
                                 .caption = choice.caption,
                                 .value = choice.value,
                                 .read = [&chosen] { return chosen; },
                                 .store = [&chosen](const QString& value) { chosen = value; },
                                 .tooltip = choice.tooltip});
    form.add(windows::Button{
        .at = cells(last + 1.8, 4, 14, 2), .picture = u"b_hlp"_s, .action = window.help, .tooltip = u"Help - Pomoć"_s});
    form.add(windows::Button{.at = cells(last + 1.8, 34, 14, 2),
                             .picture = u"b_end"_s,
                             .keys = "Enter",
                             .action = [&form] { form.close(); },
                             .tooltip = u"Exit - Izlaz"_s});
    form.run();
    return chosen == present ? std::nullopt : std::optional(chosen);
}

} // namespace settings
