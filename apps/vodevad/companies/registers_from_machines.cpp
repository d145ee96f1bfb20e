#include "apps/vodevad/companies/registers_from_machines.h"

#include "apps/vodevad/maintenance/company_numbers.h"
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

// What tells a row from the others: as the machines of today name it, and as the history does, which keeps former
// names.
struct RowKeys {
    QString now, then;
};

// A register that is being filled up. Nobody else adds to it meanwhile, so that nothing gets into it twice.
class Register {
public:
    using KeysOf = RowKeys (*)(const Row&);

    Register(const QString& folder, const TableLayout& layout, KeysOf keysOf)
        : table_(folder, layout, tables::Access::Exclusive), keysOf_(keysOf)
    {
        table_.forEach([&](const Row& row) {
            remember(keysOf_(row));
            return true;
        });
    }

    const tables::Result& result() const { return table_.result(); }

    void add(const Row& machine, bool isHistory, std::initializer_list<FromMachine> values, tables::Batch& batch)
    {
        Row row = table_.blank();
        for (const auto& [field, ofMachine] : values)
            row.set(field, machine.text(ofMachine).trimmed());
        const RowKeys keys = keysOf_(row); // as it will be stored: a long number is cut
        if (known_.contains(isHistory ? keys.then : keys.now))
            return;
        remember(keys);
        batch.append(table_, row);
    }

private:
    void remember(const RowKeys& keys) { known_ << keys.now << keys.then; }

    Table table_;
    KeysOf keysOf_;
    QSet<QString> known_;
};

// Companies of old data may share a number.
RowKeys keysOfCompany(const Row& company)
{
    const QString number = companyKey(company.text(FMBR_));
    return {.now = number + u'\n' + text::upper(keptIn(APS, FIRMA_, company.text(FNAME_))), .then = number};
}

RowKeys keysOfVenue(const Row& venue)
{
    const QString code = companyKey(venue.text(FMBR_)) + u'\n' + keptIn(APS, OBJCODE_, venue.text(FPIB_));
    return {.now = code + venueKey({}, venue.text(FCITY_), venue.text(FNAME_)), .then = code};
}

// The codes of venues: one for each company, city and name. Venues without one get a new code, and so do all but the
// first of those that share one in their company: by its code the history follows a venue that gets another name.
class VenueCodes {
public:
    struct Fields {
        Field code, company, city, name;
    };
    static constexpr Fields ofMachines{OBJCODE_, JMBR_, MESTO_, OBJEKAT_}, ofVenues{FPIB_, FMBR_, FCITY_, FNAME_};

    void read(const Table& rows, const Fields& fields)
    {
        rows.forEach([&](const Row& row) {
            const QString code = keptIn(APS, OBJCODE_, row.text(fields.code).trimmed()), venue = keyOf(row, fields);
            if (code.isEmpty())
                return true;
            taken_.insert(code);
            QString& owner = owners_[codeKeyOf(row, fields)];
            if (owner.isEmpty())
                owner = venue;
            if (owner == venue && !codes_.contains(venue))
                codes_[venue] = code;
            return true;
        });
    }

    void fill(Row& row, const Fields& fields, bool isHistory = false)
    {
        const QString venue = keyOf(row, fields);
        if (!codes_.contains(venue)) {
            QString code = venues::OBJECTCODE(row.text(fields.company), row.text(fields.city), row.text(fields.name));
            while (taken_.contains(code))
                code = QString::number(code.toInt() + 1);
            taken_.insert(code);
            codes_[venue] = code;
            if (!isHistory)
                withoutCode_ += venue;
        }
        if (row.isBlank(fields.code) || !isOwn(row, fields))
            row.set(fields.code, codes_[venue]);
    }

    // Its names may be former ones, which another venue has today. So only a venue that had no code of its own until
    // now takes cards from the one whose code they have.
    void fillHistory(Row& card)
    {
        if (card.isBlank(OBJCODE_) || withoutCode_.contains(keyOf(card, ofMachines)))
            fill(card, ofMachines, true);
    }

private:
    static QString keyOf(const Row& row, const Fields& fields)
    {
        return venueKey(row.text(fields.company), row.text(fields.city), row.text(fields.name));
    }

    static QString codeKeyOf(const Row& row, const Fields& fields)
    {
        return companyKey(row.text(fields.company)) + u'\n' + keptIn(APS, OBJCODE_, row.text(fields.code).trimmed());
    }

    bool isOwn(const Row& row, const Fields& fields) const
    {
        return owners_.value(codeKeyOf(row, fields)) == keyOf(row, fields);
    }

    QHash<QString, QString> codes_, owners_; // by venue; by company and code
    QSet<QString> taken_, withoutCode_;      // codes; venues of today
};

tables::Result fillVenueCodes(const QString& folder)
{
    VenueCodes codes;
    {
        const Table venues(folder, APOBJ, tables::Access::Reading);
        if (!venues)
            return venues.result().named(u"List of objects");
        codes.read(venues, VenueCodes::ofVenues);
        for (const TableLayout* cards : {&APS, &APSI})
            codes.read(Table(folder, *cards, tables::Access::Reading), VenueCodes::ofMachines);
    }
    return tables::changeRows(folder, {{APS, [&](Row& machine) { codes.fill(machine, VenueCodes::ofMachines); }},
                                       {APOBJ, [&](Row& venue) { codes.fill(venue, VenueCodes::ofVenues); }},
                                       {APSI, [&](Row& card) { codes.fillHistory(card); }}});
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
        if (!okOrReport(maintenance::fillCompaniesOfMachines(folder), busyMachines)
            || !okOrReport(fillVenueCodes(folder), busyMachines))
            return;
    }
    {
        Register companies(folder, APFIR, keysOfCompany);
        if (!okOrReport(companies.result(), u"List of firms"_s))
            return;
        Register venues(folder, APOBJ, keysOfVenue);
        if (!okOrReport(venues.result(), u"List of objects"_s))
            return;
        const Table machines(folder, APS, tables::Access::Reading), history(folder, APSI, tables::Access::Reading);
        if (!okOrReport(machines.result(), busyMachines))
            return;
        boxes::Progress progress(machines.count() + history.count());
        tables::Batch batch(folder);
        for (const Table* cards : {&machines, &history}) {
            const bool isHistory = cards == &history; // its last names hold
            cards->forEach(isHistory ? cards->orderBy("DATOTP_", true) : cards->recordOrder(), [&](const Row& machine) {
                companies.add(machine, isHistory, {{FMBR_, JMBR_}, {FNAME_, FIRMA_}}, batch);
                venues.add(machine, isHistory,
                           {{FMBR_, JMBR_}, {FPIB_, OBJCODE_}, {FNAME_, OBJEKAT_}, {FCITY_, MESTO_}, {FADDR_, ADRESA_}},
                           batch);
                progress.step();
                return true;
            });
        }
        if (!okOrReport(batch.commit(), u"List of firms"_s))
            return;
    }
    boxes::C_PORUKA(u"RECONSTRUCTION COMPLETED"_s, u"OK"_s);
}

} // namespace companies
