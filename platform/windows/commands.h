// What the user can ask of a screen, as a table; the same rows make toolbar buttons, bare keys and menu entries.
//
//   const Command<RegisterWork> lowerRow[] = {
//       {.caption = u"New", .picture = "xNEW", .tooltip = u" [INSERT] New item ", .keys = "Insert",
//        .run = &RegisterWork::DODAJ_SLOG, .enabled = &RegisterWork::mayChange},
//       {.caption = u"Exit", .picture = "xEXIT", .keys = "Esc", .share = 0.5, .closes = true},
//   };
//   Commands commands(form, work);
//   commands.addList(cells(1, 2, 98, 15), work.browse());
//   commands.addToolbar({.at = cells(17, 2, 98, 2)}, lowerRow);
#pragma once

#include "platform/windows/form.h"
#include "platform/windows/menu.h"

#include <functional>
#include <optional>
#include <span>
#include <vector>

namespace windows {

// Actions and rules are member functions of the screen's work, or functions of it.
template <class Work>
struct Command {
    QStringView caption = {}; // in a menu, empty = separator
    const char* picture = "";
    QStringView tooltip = {};
    Keys keys = {};                      // only for addToolbar() and addKeys(); a menu entry takes none
    double share = 1;                    // the buttons fill their bar, each in proportion to its share
    std::function<void(Work&)> run = {}; // without it and `closes`: a label
    std::function<bool(const Work&)> enabled = {};
    std::function<bool(const Work&)> present = {}; // asked once; an absent command has no button, key or entry
    std::function<bool(const Work&)> checked = {}; // the check mark of a menu entry
    const char* font = "";                         // empty = the bar's
    bool onRow = false;                            // a double click or Enter in the list presses its button
    bool closes = false;                           // the window, after `run` if there is one
};

// A command with its work bound.
struct BoundCommand {
    Button button; // its width is the share
    std::function<bool()> checked;
    bool onRow = false;
    bool closes = false;
};

// The part of Commands that does not depend on the kind of work.
class CommandItems {
public:
    explicit CommandItems(Form& form) : form_(form) {}

    // Call it before adding commands. The list has the focus at first, and every command gives it back to the list.
    Item addList(Place at, BrowseView& list);

protected:
    Item addToolbar(Toolbar bar, const std::vector<BoundCommand>& commands);
    void addKeys(const std::vector<BoundCommand>& commands);
    std::vector<MenuEntry> menu(const std::vector<BoundCommand>& commands) const;

private:
    Button button(const BoundCommand& command) const;
    void linkToList(const BoundCommand& command, Item button);

    Form& form_;
    BrowseView* list_ = nullptr;
    std::optional<Item> listItem_;
};

// After every command the form is refreshed. Form and work must outlive the window; this object need not.
template <class Work>
class Commands : public CommandItems {
public:
    using Table = std::span<const Command<Work>>;

    Commands(Form& form, Work& work) : CommandItems(form), work_(work) {}

    // A bar without a ground of its own is dark red.
    Item addToolbar(Toolbar bar, Table table) { return CommandItems::addToolbar(std::move(bar), bound(table)); }
    void addKeys(Table table) { CommandItems::addKeys(bound(table)); } // commands without a button
    std::vector<MenuEntry> menu(Table table) const { return CommandItems::menu(bound(table)); } // see menu.h

private:
    std::vector<BoundCommand> bound(Table table) const
    {
        std::vector<BoundCommand> commands;
        for (const Command<Work>& row : table) {
            if (row.present && !row.present(work_))
                continue;
            BoundCommand command{.button = {.at = {.width = row.share},
                                            .caption = row.caption.toString(),
                                            .picture = QString::fromLatin1(row.picture),
                                            .keys = row.keys,
                                            .tooltip = row.tooltip.toString(),
                                            .font = QString::fromLatin1(row.font)},
                                 .checked = {},
                                 .onRow = row.onRow,
                                 .closes = row.closes};
            if (row.run)
                command.button.action = std::bind_front(row.run, std::ref(work_));
            if (row.enabled)
                command.button.enabled = std::bind_front(row.enabled, std::cref(work_));
            if (row.checked)
                command.checked = std::bind_front(row.checked, std::cref(work_));
            commands.push_back(std::move(command));
        }
        return commands;
    }

    Work& work_;
};

} // namespace windows
