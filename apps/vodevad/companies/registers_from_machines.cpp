#include "apps/vodevad/companies/registers_from_machines.h"

#include "apps/vodevad/venues/venue_code.h"
#include "platform/boxes/boxes.h"
#include "platform/tables/batch.h"
#include "platform/tables/change_rows.h"
#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"

#include <QHash>
#include <QSet>

namespace companies {

using namespace database;
using tables::Field;
using tables::Row;
using tables::Table;

namespace {

using FromMachine = std::pair<Field, Field>; // a field of a register, and that of the machine that it comes from

// A register that is being filled up. Nobody else adds to it meanwhile, so that nothing gets into it twice.
class Register {
public:
    using KeyOf = QString (*)(const Row&);

    Register(const QString& folder, const TableLayout& layout, KeyOf keyOf)
        : table_(folder, layout, tables::Access::Exclusive), keyOf_(keyOf)
    {
        table_.forEach([&](const Row& row) {
            known_.insert(keyOf_(row));
            return true;
        });
    }

    const tables::Result& result() const { return table_.result(); }

    void add(const Row& machine, std::initializer_list<FromMachine> values, tables::Batch& batch)
    {
        Row row = table_.blank();
        for (const auto& [field, ofMachine] : values)
            row.set(field, machine.text(ofMachine).trimmed());
        const QString key = keyOf_(row); // as it will be stored: a long number is cut
        if (known_.contains(key))
            return;
        known_.insert(key);
        batch.append(table_, row);
    }

private:
    Table table_;
    KeyOf keyOf_;
    QSet<QString> known_;
};

QString keyOfCompany(const Row& company)
{
    return companyKey(company.text(FMBR_)) + u'\n' + keptIn(APS, FIRMA_, company.text(FNAME_));
}

QString keyOfVenue(const Row& venue)
{
    return companyKey(venue.text(FMBR_)) + u'\n' + keptIn(APS, OBJCODE_, venue.text(FPIB_)) + u'\n'
           + keptIn(APS, MESTO_, venue.text(FCITY_));
}

// The sums of two names may be equal: a code that another venue has goes up to the next free one.
tables::Result fillVenueCodes(const QString& folder)
{
    QHash<QString, QString> venueOf; // by code
    {
        const Table venues(folder, APOBJ, tables::Access::Reading), machines(folder, APS, tables::Access::Reading);
        if (!venues)
            return venues.result().named(u"List of objects");
        venues.forEach([&](const Row& venue) {
            venueOf[keptIn(APS, OBJCODE_, venue.text(FPIB_))] =
                venueKey(venue.text(FMBR_), venue.text(FCITY_), venue.text(FNAME_));
            return true;
        });
        machines.forEach([&](const Row& machine) {
            venueOf[machine.text(OBJCODE_).trimmed()] = venueKey(machine);
            return true;
        });
    }
    return tables::changeRows(folder, {{APS, [&](Row& machine) {
                                            if (!machine.isBlank(OBJCODE_))
                                                return;
                                            const QString venue = venueKey(machine);
                                            QString code = venues::OBJECTCODE(machine.text(JMBR_), machine.text(MESTO_),
                                                                              machine.text(OBJEKAT_));
                                            while (venueOf.value(code, venue) != venue)
                                                code = QString::number(code.toInt() + 1);
                                            venueOf[code] = venue;
                                            machine.set(OBJCODE_, code);
                                        }}});
}

} // namespace

void PREUZMI_FIRME_IZ___APS(const QString& folder)
{
    const QString title = u"RECONSTRUCTION"_s;
    if (!boxes::F_ND(u"RECONSTRUCTION:\r- REGISTER COMPANIES,\r- LIST COMPANIES,\r- LIST OBJECTS"_s, {}, u"?"_s, title)
        || !users::C__SIFRA(users::registerLevel))
        return;
    const QString busyMachines = u"List of mashines"_s;
    {
        const boxes::EC_P wait;
        if (!okOrReport(fillVenueCodes(folder), busyMachines))
            return;
    }
    {
        Register companies(folder, APFIR, keyOfCompany);
        if (!okOrReport(companies.result(), u"List of firms"_s))
            return;
        Register venues(folder, APOBJ, keyOfVenue);
        if (!okOrReport(venues.result(), u"List of objects"_s))
            return;
        const Table machines(folder, APS, tables::Access::Reading);
        if (!okOrReport(machines.result(), busyMachines))
            return;
        boxes::Progress progress(machines.count());
        tables::Batch batch(folder);
        machines.forEach([&](const Row& machine) {
            companies.add(machine, {{FMBR_, JMBR_}, {FNAME_, FIRMA_}}, batch);
            venues.add(machine,
                       {{FMBR_, JMBR_}, {FPIB_, OBJCODE_}, {FNAME_, OBJEKAT_}, {FCITY_, MESTO_}, {FADDR_, ADRESA_}},
                       batch);
            progress.step();
            return true;
        });
        if (!okOrReport(batch.commit(), u"List of firms"_s))
            return;
    }
    boxes::C_PORUKA(u"RECONSTRUCTION COMPLETED"_s, u"OK"_s);
}

} // namespace companies
