#include "shared/pick/pick_dialog.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"

#include <stdexcept>

namespace pick {

using namespace windows;

void addRow(tables::Table& list, tables::Row row)
{
    if (const tables::Result result = list.append(row); !result)
        throw std::runtime_error("list: " + result.detail().toStdString());
}

void reportNothingToPick(QStringView what)
{
    boxes::C_GRESKA(what.toString()
                        + u" not found. Perform operations:\r"
                          "1. Menu Companies - Register Companies\r"
                          "2. New Companies - Objects - New objects\r"
                          "3. Menu Unit Registry - New Unit aparatus)\r"
                          "4. Unit register card - Code Unit, Name Unit\r"
                          "5. Unit: Changing data company and object"_s,
                    u"Stop"_s);
}

PickDialog::PickDialog(PickOptions options, tables::Table& rows, tables::Order order, std::vector<BrowseColumn> columns)
    : options_(std::move(options)), list_(rows, std::move(order), std::move(columns))
{
    if (options_.start)
        list_.go(options_.start);
}

void PickDialog::add(Button button)
{
    buttons_.push_back(std::move(button));
}

void PickDialog::addKey(const char* key, Action action)
{
    keys_.push_back({.keys = key, .action = std::move(action)});
}

tables::Row PickDialog::run()
{
    tables::Row taken;
    const double top = options_.heading.isEmpty() ? 0.3 : 1.8;
    const double below = top + options_.height + 0.3;
    Form form({.title = options_.title, .cellsWide = options_.width + 1, .cellsHigh = below + 2});
    const Action take = [&] {
        taken = list_.row();
        if (taken.exists())
            form.close();
    };
    list_.onEnter = take;
    if (!options_.heading.isEmpty())
        form.add(Label{.at = cells(0.3, 0.5),
                       .text = options_.heading,
                       .font = u"14.Arial Bold"_s,
                       .colour = Colours{darkRed, windowGround}});
    form.focus(form.add(cells(top, 0.5, options_.width, options_.height), list_));

    std::vector<Button> buttons{
        {.at = cells(0, 0, 7), .picture = u"3345"_s, .keys = "Enter", .action = take, .tooltip = options_.takeHint}};
    buttons.insert(buttons.end(), buttons_.begin(), buttons_.end());
    buttons.push_back({.at = cells(0, 0, 7),
                       .picture = u"3309"_s,
                       .keys = "F1",
                       .action = options_.help,
                       .tooltip = options_.helpHint});
    buttons.push_back({.at = cells(0, 0, 7),
                       .picture = u"3317"_s,
                       .keys = "Esc",
                       .action = [&] { form.close(); },
                       .tooltip = options_.cancelHint});
    form.add(Toolbar{.at = cells(below, 0.5, options_.width, 1.7), .buttons = std::move(buttons)});
    for (const Button& key : keys_)
        form.add(key);
    form.run();
    list_.onEnter = {};
    return taken;
}

} // namespace pick
