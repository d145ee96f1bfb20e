#include "shared/machines/one_spelling.h"

#include "shared/database/fields.h"
#include "shared/database/widths.h"

namespace machines {

using namespace database;
using tables::Row;

void OneSpelling::apply(Row& machine)
{
    const auto spell = [&](const QString& key, Field field) {
        machine.setStored(field, first_.try_emplace(key, machine.stored(field).toByteArray()).first->second);
    };
    const QString venue = venueKey(machine), city = venueKey({}, machine.text(MESTO_), {});
    spell(companyKey(machine.text(JMBR_)), JMBR_);
    spell(city, MESTO_);
    spell(venue, OBJEKAT_);
}

} // namespace machines
