// The card of a company or of a venue: both have the same fields, each with its own words.
#pragma once

#include "platform/tables/table.h"

#include <QString>

#include <functional>
#include <vector>

namespace clients {

struct CardWords {
    QStringView title;
    QStringView subject;               // what each caption begins with: "Company "
    QStringView number, code;          // captions of the first two fields
    QStringView notice, noticeSerbian; // what holds for a change of the name
    QStringView hint;                  // the same in both languages, on the captions concerned
    QStringView helpTitle, help;
    bool isVenue = false; // its code is given once, and its city goes the way of its name
};

// Shows the row and stores each field that is left; when the card has closed, the disk has them. `use` says in the
// frame whether anything hangs on it: "Has Objects". Returns the row as the card leaves it; none = it is open elsewhere
// or not stored, as a box has said.
tables::Row showCard(const CardWords& words, const QString& folder, const tables::TableLayout& layout,
                     tables::RecordNumber record, const QString& use, bool nameIsFixed);

// A field of the card that the rows of its machines repeat.
struct Repeated {
    tables::Field field, ofMachine;
};

// After the card has closed: what it says goes into the machines that `belong` to it, whether it was changed or not. A
// field that is empty on the card says nothing.
void correctMachines(const QString& folder, const tables::Row& card, const std::vector<Repeated>& repeated,
                     const std::function<bool(const tables::Row& machine)>& belongs);

} // namespace clients
