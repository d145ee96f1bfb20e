// Separate programs that each work for one venue of the firm: a shop, a warehouse, a service desk ...
#pragma once

#include "platform/text/literals.h"
#include "shared/session/session.h"

#include <QString>
#include <QStringList>

namespace launch {

struct Venue {
    QString code = u"  "_s;
    QString name = u"Rad sa objektom isključen"_s;
    QString kind = u"  "_s; // two characters, "R1"
};
Venue OBJEKAT___OTIP(); // the one that is worked for now

QString USERNAME_OBJEKTA(const QString& kind); // "MAGACIN MATERIJALA"

enum class VenueCheck { Fits = 0, UnknownKind = 1, NoList = 2, ListHeld = 3, NoVenue = 4 };
// Makes a venue of the wanted kind the present one when the present one is of another kind.
VenueCheck REFERAT_OTVARA_OBJEKAT(session::Session& session, const QString& kind, const QString& shownName);

} // namespace launch
