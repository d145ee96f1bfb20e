// What all windows of the register card share: the machine they show, the row they work on, captions and fields.
#pragma once

#include "apps/vodevad/card/card_pages.h"
#include "platform/windows/form.h"
#include "shared/machines/machine_rows.h"
#include "shared/service/service_book.h"
#include "shared/settings/language.h"

namespace card {

struct OpenCard {
    const session::Session& session;
    windows::RowEditor& machine; // its row in the register
    database::Records records;
    bool protect;              // nothing can be changed
    service::MachineBook book; // as the machine stood when the card was opened
    settings::Language language = settings::LANGUAGE_READ();

    bool isHistory() const { return records == database::Records::History; }
};

// Runs `show` with the row that the page works on. A counter or stock card stays locked meanwhile; a machine that has
// none gets it with the first value that is entered. Held elsewhere: a box says so, and nothing is shown.
void withRow(const OpenCard& card, const CardPage& page, const std::function<void(windows::RowEditor&)>& show);

// Where the columns of a page stand, in cells.
struct CardGrid {
    double caption;
    double field;
    double fieldWidth;
    double height;
    double step;            // from row to row
    bool onPicture = false; // where only the face of a button can be read
};

void addFields(windows::Form& form, const CardPage& page, const CardGrid& grid, windows::RowEditor& row,
               const settings::Language& language);

// What both kinds of the card have on their toolbars.
windows::Button dossierButton(const OpenCard& card);
windows::Button serviceBookButton(const OpenCard& card);
windows::Button helpButton(double width, windows::Action show, const QString& tooltip = u" [F1] ; Help ; Pomoć "_s);
windows::Button exitButton(double width, windows::Form& form);

} // namespace card
