// Operations of this folder that nothing calls.
// The list of the venues in which machines stand, as the machine register names them.
#pragma once

#include "platform/tables/table.h"

#include <QString>

namespace venues {

struct ListedVenue {
    QString code; // worked out from city and name; not the code that machines hold
    QString name;
};

// One row for each list code, by name: OBJCODE_ holds that code; OBJEKAT_, MESTO_, FIRMA_, JMBR_ and ADRESA_ are those
// of one of its machines. The second opens the register itself; not open = a box has shown why.
tables::Table LISTA_OBJEKATA_ARRAY1(const tables::Table& machines);
tables::Table LISTA_OBJEKATA_ARRAY2(const QString& folder);

// Both texts empty = none was taken. The list opens on the venue with this code.
ListedVenue LISTA_OBJEKATA(const QString& folder, const QString& code);

void _LISTA_OBJEKATA(const QString& folder, const tables::Row& machine); // opens on the machine's venue
void VIDI_LISTU_OBJEKATA_REGISTER(const QString& folder);                // on that of the first machine

} // namespace venues
