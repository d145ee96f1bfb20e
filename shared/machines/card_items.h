// What is recorded of a machine, as the numbered items of its register card. Screens and prints name them alike.
#pragma once

#include "shared/database/fields.h"

#include <QStringView>

#include <span>

namespace machines {

enum class Source { Register, Counters, Stock }; // the table that holds the item

struct CardItem {
    QStringView name; // "1. Code Unit : Šifra aparata": its number, then both languages
    Source source;
    tables::Field field;
    QStringView hint = {}; // more about it, in both languages
};

std::span<const CardItem> cardItems(); // in the order of the card; 40a and 40b stand before 40

const CardItem& cardItem(tables::Field field); // of a field that is on the card

} // namespace machines
