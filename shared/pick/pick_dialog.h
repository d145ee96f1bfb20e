// A list from which one row is taken, with Enter, a double click or its button.
//
//   PickDialog dialog({.title = "Venues", .width = 71, .help = [] { HELP12(); }}, venues, byName, columns(...));
//   dialog.add({.at = cells(0, 0, 20), .caption = "List of Units", .action = [&] { show(dialog.list().row()); }});
//   if (const Row taken = dialog.run(); taken.exists()) ...
#pragma once

#include "platform/text/literals.h"
#include "platform/windows/browse.h"
#include "platform/windows/form.h"

namespace pick {

void addRow(tables::Table& list, tables::Row row); // to a list in memory, which refuses nothing

// What to do before companies or venues can be picked from the machine register.
void reportNothingToPick(QStringView what);

struct PickOptions {
    QString title;
    QString heading = {}; // above the list
    double width = 71;    // of the list, in cells
    double height = 11;
    tables::RecordNumber start = 0; // the row that it opens on; 0 = the first
    windows::Action help = {};
    QString takeHint = u" [Enter] Take data : Preuzmi podatke "_s;
    QString helpHint = u" [F1] Help "_s;
    QString cancelHint = u" [Esc] Cancel taking : Odustani od preuzimanja "_s;
};

class PickDialog {
public:
    // The rows may be a table in memory that holds only this list.
    PickDialog(PickOptions options, tables::Table& rows, tables::Order order,
               std::vector<windows::BrowseColumn> columns);

    void add(windows::Button button); // beside the take button; of its place only the width counts
    void addKey(const char* key, windows::Action action);
    windows::BrowseView& list() { return list_; }

    tables::Row run(); // the row that was taken; one that does not exist = cancelled

private:
    PickOptions options_;
    windows::BrowseView list_;
    std::vector<windows::Button> buttons_, keys_;
};

} // namespace pick
