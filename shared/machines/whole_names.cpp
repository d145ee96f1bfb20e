#include "shared/machines/whole_names.h"

#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/widths.h"

namespace machines {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

// The card's field would hold this of the whole text.
bool isCutFrom(const QString& whole, tables::Field field, const QString& onCard)
{
    return keptIn(APS, field, whole) == onCard.trimmed();
}

QString key(const QString& companyNumber, tables::Field field, const QString& name)
{
    return keptIn(APFIR, FMBR_, companyNumber.trimmed()) + u'\n' + keptIn(APS, field, name);
}

} // namespace

Place Place::of(const Row& machine)
{
    return {machine.wholeText(JMBR_), machine.wholeText(FIRMA_), machine.wholeText(MESTO_), machine.wholeText(OBJEKAT_),
            machine.wholeText(ADRESA_)};
}

WholeNames::WholeNames(const QString& dataFolder)
{
    Table(dataFolder, APFIR, tables::Access::Reading).forEach([this](const Row& company) {
        companies_.insert(key(company.text(FMBR_), FIRMA_, company.text(FNAME_)), company.text(FNAME_));
        return true;
    });
    Table(dataFolder, APOBJ, tables::Access::Reading).forEach([this](const Row& venue) {
        venues_.insert(key(venue.text(FMBR_), OBJEKAT_, venue.text(FNAME_)),
                       {.MESTO = venue.text(FCITY_), .OBJEKAT = venue.text(FNAME_), .ADRESA = venue.text(FADDR_)});
        return true;
    });
}

Place WholeNames::of(Place place) const
{
    if (const QString name = companies_.value(key(place.JMBR, FIRMA_, place.FIRMA)); !name.isEmpty())
        place.FIRMA = name;

    // Venues whose names begin alike are told apart by their address; where that is no help, the name stays cut. Old
    // data have one venue twice.
    QList<Place> venues = venues_.values(key(place.JMBR, OBJEKAT_, place.OBJEKAT));
    venues.removeIf([&](const Place& venue) { return !isCutFrom(venue.MESTO, MESTO_, place.MESTO); });
    const auto isThere = [&](const Place& venue) { return isCutFrom(venue.ADRESA, ADRESA_, place.ADRESA); };
    if (venues.size() > 1)
        venues.removeIf(std::not_fn(isThere));
    if (venues.isEmpty() || venues.count(venues[0]) != venues.size() || venues[0].OBJEKAT.isEmpty())
        return place;
    if (isThere(venues[0]))
        place.ADRESA = venues[0].ADRESA;
    place.MESTO = venues[0].MESTO;
    place.OBJEKAT = venues[0].OBJEKAT;
    return place;
}

} // namespace machines
