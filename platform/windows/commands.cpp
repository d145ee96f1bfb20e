#include "platform/windows/commands.h"

#include "platform/windows/browse.h"

namespace windows {

Item CommandItems::addList(Place at, BrowseView& list)
{
    list_ = &list;
    listItem_ = form_.add(at, list);
    form_.focus(*listItem_);
    return *listItem_;
}

Button CommandItems::button(const BoundCommand& command) const
{
    Button button = command.button;
    if (!button.action && !command.closes) { // a label
        button.colour = Colours{white, toolbarRed};
        return button;
    }
    button.action = [&form = form_, list = listItem_, run = command.button.action, closes = command.closes] {
        if (list)
            form.focus(*list); // first, so that a cell editor which the command opens keeps the focus
        if (run)
            run();
        closes ? form.close() : form.refresh();
    };
    return button;
}

void CommandItems::linkToList(const BoundCommand& command, Item button)
{
    if (command.onRow && list_)
        list_->onEnter = [&form = form_, button] { form.press(button); };
}

Item CommandItems::addToolbar(Toolbar bar, const std::vector<BoundCommand>& commands)
{
    double shares = 0;
    for (const BoundCommand& command : commands)
        shares += command.button.at.width;
    bar.buttons.clear();
    for (const BoundCommand& command : commands) {
        bar.buttons.push_back(button(command));
        bar.buttons.back().at.width *= bar.at.width / shares;
    }
    if (bar.ground == Colours{})
        bar.ground = {toolbarRed, toolbarRed};
    const Item added = form_.add(std::move(bar));
    Item next = added;
    for (const BoundCommand& command : commands)
        linkToList(command, ++next);
    return added;
}

void CommandItems::addKeys(const std::vector<BoundCommand>& commands)
{
    for (const BoundCommand& command : commands) {
        const Button whole = button(command);
        linkToList(command, form_.add(Button{.keys = whole.keys, .enabled = whole.enabled, .action = whole.action}));
    }
}

std::vector<MenuEntry> CommandItems::menu(const std::vector<BoundCommand>& commands) const
{
    std::vector<MenuEntry> entries;
    for (const BoundCommand& command : commands) {
        const Button whole = button(command);
        if (whole.caption().isEmpty())
            entries.emplace_back();
        else
            entries.push_back({.caption = whole.caption,
                               .action = whole.action,
                               .enabled = whole.enabled,
                               .checked = command.checked,
                               .picture = whole.picture,
                               .hint = whole.tooltip()});
    }
    return entries;
}

} // namespace windows
