// The card of a company or of a venue: both have the same fields, each with its own words.
#pragma once

#include "platform/tables/table.h"

#include <QString>

#include <functional>

namespace clients {

struct CardWords {
    QStringView title;
    QStringView subject;               // what each caption begins with: "Company "
    QStringView number, code;          // captions of the first two fields
    QStringView notice, noticeSerbian; // when the name cannot be changed
    QStringView hint;                  // the same in both languages, on the captions concerned
    QStringView helpTitle, help;
    bool isVenue = false; // its code is given once, and its city goes the way of its name
};

// Shows the row and stores what is typed. `use` says in the frame whether anything hangs on it: "Has Objects".
void showCard(const CardWords& words, tables::Table& table, tables::RecordNumber record, const QString& use,
              bool nameIsFixed);

// Carries a changed name into the machine register as one change, and reports how it went.
void correctMachines(const QString& folder, const std::function<void(tables::Row& machine)>& change);

} // namespace clients
