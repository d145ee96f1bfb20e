// The list of the venues of all companies, from which a machine gets its place.
#pragma once

#include <QString>

#include <optional>

namespace venues {

// All texts without the blanks around them. Those of the company are blank when it is not registered.
struct PickedVenue {
    QString sifra_objekta, naziv_objekta, zip_objekta, mesto_objekta, adresa_objekta;
    QString sifra_firme, naziv_firme, zip_firme, mesto_firme, adresa_firme;
};

// Opens on the venue of this code, else on the first one. Nothing = left without a choice.
std::optional<PickedVenue> CODE_OBJECTS(const QString& folder, const QString& csifra);

} // namespace venues
