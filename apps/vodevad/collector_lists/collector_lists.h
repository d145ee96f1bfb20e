// The lists that the collectors go out with: one for each venue, in the folder RODUZUVE of the program folder. `folder`
// holds the tables of the firm. Every failure ends in a box, and after one no list is offered.
#pragma once

#include "apps/vodevad/books/venue_folder.h"
#include "platform/tables/layout.h"

namespace collector_lists {

void RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1(const QString& folder); // with the logo
void RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML2(const QString& folder); // plain tables

// What these are made of.
enum class ListForm { WithLogo, Plain, Text };

QString listsFolder();

struct Forming {
    ListForm form;
    std::function<bool()> makeTable; // false after a box
    const tables::TableLayout& table;
    std::function<void()> INCASATOR; // lets the user choose among the lists
};
void viewOrForm(const Forming& forming);

} // namespace collector_lists
