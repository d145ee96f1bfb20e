// The list of the venues of all companies, from which a machine gets its place.
#pragma once

#include "platform/tables/row.h"

#include <QString>

#include <optional>

namespace venues {

// All texts without the blanks around them. Those of the company are blank when it is not registered.
struct PickedVenue {
    QString sifra_objekta, naziv_objekta, zip_objekta, mesto_objekta, adresa_objekta;
    QString sifra_firme, naziv_firme, zip_firme, mesto_firme, adresa_firme;
};

// Opens on the venue of this machine; else on another one of its company, so that Enter never moves it to a stranger.
// Nothing = left without a choice.
std::optional<PickedVenue> CODE_OBJECTS(const QString& folder, const tables::Row& machine);

} // namespace venues
