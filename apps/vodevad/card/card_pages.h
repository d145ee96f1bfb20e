// The register card as data: which fields stand on which of its pages, and how.
#pragma once

#include "platform/look/colour_numbers.h"
#include "shared/machines/card_items.h"

namespace card {

struct FieldLook {
    double gap = 0;                     // rows left free above it
    bool shownOnly = false;             // changed elsewhere
    int colour = windows::readableText; // of its text
    const char* font = "";              // of the field
    double width = 0;                   // of the field, where something stands beside it
};

struct CardField {
    // By its name on the card, which has both languages, or with a caption in the language of the screens.
    constexpr CardField(tables::Field of, FieldLook is = {}) : field(of), look(is) {}
    constexpr CardField(tables::Field of, QStringView inEnglish, QStringView inSerbian, FieldLook is = {})
        : field(of), english(inEnglish), serbian(inSerbian), look(is)
    {
    }

    tables::Field field;
    QStringView english, serbian;
    FieldLook look;
};

struct CardPage {
    QStringView title;
    machines::Source source;
    std::span<const CardField> fields;
    double firstRow;
    QStringView busy = {}; // shown when the table is held elsewhere
    QStringView busyHistory = {};
    QStringView locked = u"Stop in network"; // the row is
    QStringView changedElsewhere = {};       // hint of the fields that are only shown
};

// Of the card that the register opens.
extern const CardPage identity, RK_COMPONENTS, RK_MONITORS, RK_DEVICES, RK_EXTRAS, RK_COUNTERS, RK_STOCK;

// Of the card that the account opens.
extern const CardPage REGISTER_CARD11, REGISTER_CARD12, REGISTER_CARD13;

} // namespace card
