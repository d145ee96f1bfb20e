#include "apps/vodevad/companies/registers_from_machines.h"

#include "apps/vodevad/venues/venue_code.h"
#include "platform/boxes/boxes.h"
#include "platform/tables/batch.h"
#include "platform/tables/change_rows.h"
#include "platform/tables/table.h"
#include "platform/text/code_page.h"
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

// Companies of old data may share a number.
QString numberAndName(const Row& company)
{
    return companyKey(company.text(FMBR_)) + u'\n' + text::upper(keptIn(APS, FIRMA_, company.text(FNAME_)));
}

QString cityAndCode(const Row& venue)
{
    return venueKey(venue.text(FMBR_), venue.text(FCITY_), {}) + keptIn(APS, OBJCODE_, venue.text(FPIB_));
}

QString keyOfVenue(const Row& venue)
{
    return venueKey(venue.text(FMBR_), venue.text(FCITY_), venue.text(FNAME_));
}

// The codes that venues have, and new ones for those without: never one that another venue has, whatever its company.
class VenueCodes {
public:
    void add(const QString& venue, const QString& code)
    {
        const QString kept = keptIn(APS, OBJCODE_, code.trimmed());
        if (kept.isEmpty())
            return;
        taken_.insert(kept);
        if (!codes_.contains(venue))
            codes_[venue] = kept;
    }

    void fillMachine(Row& machine)
    {
        if (!machine.isBlank(OBJCODE_))
            return;
        const QString company = machine.text(JMBR_), city = machine.text(MESTO_), name = machine.text(OBJEKAT_);
        const QString venue = venueKey(company, city, name);
        if (!codes_.contains(venue)) {
            QString code = venues::OBJECTCODE(company, city, name);
            while (taken_.contains(code))
                code = QString::number(code.toInt() + 1);
            add(venue, code);
        }
        machine.set(OBJCODE_, codes_[venue]);
    }

    void fillKnown(Row& row, Field code, const QString& venue) const
    {
        if (row.isBlank(code))
            row.set(code, codes_.value(venue));
    }

private:
    QHash<QString, QString> codes_;
    QSet<QString> taken_;
};

tables::Result fillVenueCodes(const QString& folder)
{
    VenueCodes codes;
    {
        const Table venues(folder, APOBJ, tables::Access::Reading);
        if (!venues)
            return venues.result().named(u"List of objects");
        venues.forEach([&](const Row& venue) {
            codes.add(keyOfVenue(venue), venue.text(FPIB_));
            return true;
        });
        const Table machines(folder, APS, tables::Access::Reading);
        machines.forEach([&](const Row& machine) {
            codes.add(venueKey(machine.text(JMBR_), machine.text(MESTO_), machine.text(OBJEKAT_)),
                      machine.text(OBJCODE_));
            return true;
        });
    }
    // By its code the history follows a venue that gets another name.
    return tables::changeRows(folder, {{APS, [&](Row& machine) { codes.fillMachine(machine); }},
                                       {APOBJ, [&](Row& venue) { codes.fillKnown(venue, FPIB_, keyOfVenue(venue)); }},
                                       {APSI, [&](Row& card) { codes.fillKnown(card, OBJCODE_, venueKey(card)); }}});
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
        Register companies(folder, APFIR, numberAndName);
        if (!okOrReport(companies.result(), u"List of firms"_s))
            return;
        Register venues(folder, APOBJ, cityAndCode);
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
