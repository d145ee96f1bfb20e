// Separate programs that each work for one venue of the firm: a shop, a warehouse, a service desk ...
#pragma once

#include "shared/session/session.h"

#include <QString>
#include <QStringList>

namespace session {

struct Venue {
    QString code = QStringLiteral("  ");
    QString name = QStringLiteral("Rad sa objektom isključen");
    QString kind = QStringLiteral("  "); // two characters, "R1"
};
Venue OBJEKAT___OTIP(); // the one that is worked for now

QString USERNAME_OBJEKTA(const QString& kind); // "MAGACIN MATERIJALA"

enum class VenueCheck { Fits = 0, UnknownKind = 1, NoList = 2, ListHeld = 3, NoVenue = 4 };
// Makes a venue of the wanted kind the present one when the present one is of another kind.
VenueCheck REFERAT_OTVARA_OBJEKAT(Session& session, const QString& kind, const QString& shownName);

// Starts such a program; the last argument is the kind of its venue.
void STARTUJ_REFERAT(Session& session, const QString& program, const QStringList& arguments,
                     const QString& shownName = {}, bool beside = true);

} // namespace session
