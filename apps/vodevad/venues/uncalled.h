// Operations of this folder that nothing calls.
// The list of the venues in which machines stand, as the machine register names them.
#pragma once

#include "platform/tables/row.h"

#include <QString>

namespace venues {

struct ListedVenue {
    QString code; // worked out from city and name; not the code that machines hold
    QString name;
};

// Both texts empty = none was taken. The list opens on the venue with this code.
ListedVenue LISTA_OBJEKATA(const QString& folder, const QString& code);

void _LISTA_OBJEKATA(const QString& folder, const tables::Row& machine); // opens on the machine's venue
void VIDI_LISTU_OBJEKATA_REGISTER(const QString& folder);                // on that of the first machine

} // namespace venues
