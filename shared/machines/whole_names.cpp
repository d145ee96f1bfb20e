#include "shared/machines/whole_names.h"

#include "platform/tables/table.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/widths.h"

#include <algorithm>

namespace machines {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

QString onCard(tables::Field field, const QString& whole)
{
    return text::upper(keptIn(APS, field, whole.trimmed()));
}

QString companyName(const QString& number, const QString& name)
{
    return companyKey(number) + u'\n' + onCard(FIRMA_, name);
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
        companies_.insert(companyName(company.text(FMBR_), company.text(FNAME_)), company.text(FNAME_));
        return true;
    });
    Table(dataFolder, APOBJ, tables::Access::Reading).forEach([this](const Row& venue) {
        venues_.insert(venueKey(venue.text(FMBR_), venue.text(FCITY_), venue.text(FNAME_)),
                       {.MESTO = venue.text(FCITY_), .OBJEKAT = venue.text(FNAME_), .ADRESA = venue.text(FADDR_)});
        return true;
    });
}

Place WholeNames::of(Place place) const
{
    if (const QString name = companies_.value(companyName(place.JMBR, place.FIRMA)); !name.isEmpty())
        place.FIRMA = name;

    // Venues whose names begin alike are told apart by their address; where that is no help, the name stays cut. Old
    // data have one venue twice.
    QList<Place> venues = venues_.values(venueKey(place.JMBR, place.MESTO, place.OBJEKAT));
    const auto isThere = [&](const Place& venue) {
        return onCard(ADRESA_, venue.ADRESA) == onCard(ADRESA_, place.ADRESA);
    };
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

QStringList WholeNames::venuesOf(const Place& onCard) const
{
    QStringList names;
    for (const Place& venue : venues_.values(venueKey(onCard.JMBR, onCard.MESTO, onCard.OBJEKAT)))
        names += venue.OBJEKAT.trimmed();
    names.sort();
    const auto [end, last] = std::ranges::unique(names, {}, text::upper);
    names.erase(end, last);
    return names;
}

} // namespace machines
