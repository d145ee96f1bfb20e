#include "shared/accounts/doubts/doubtful_readings.h"

#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

namespace accounts {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

QStringView headingOf(Doubt::Kind kind)
{
    switch (kind) {
    case Doubt::Date: return u"DATE MISSING OR AFTER TODAY - DATUM NEDOSTAJE ILI JE POSLE DANAŠNJEG:";
    case Doubt::Profit: return u"OLD PROFIT - STARA ZARADA:";
    case Doubt::Start: return u"START COUNTERS MISSING - NEDOSTAJU POČETNI BROJAČI:";
    case Doubt::Lower: return u"COUNTER LOWER THAN BEFORE - BROJAČ NIŽI NEGO PRE:";
    case Doubt::Jump: return u"COUNTERS NOT LIKE THIS MACHINE - BROJAČI NE LIČE NA OVAJ APARAT:";
    case Doubt::Unbilled: return u"NOT BILLED, THOUGH THE COUNTERS WENT ON - NIJE OBRAČUNATO, A BROJAČI SU IŠLI DALJE:";
    case Doubt::NoMonth:
    case Doubt::Month: return u"BILLING MONTH UNLIKE THE DATE - OBRAČUNSKI MESEC NE ODGOVARA DATUMU:";
    case Doubt::NoPercentages:
    case Doubt::Percentages: return u"OTHER PERCENTAGES - DRUGI PROCENTI:";
    case Doubt::NoCounters: return u"READING WITHOUT COUNTERS - ČITANJE BEZ BROJAČA:";
    }
    return {};
}

} // namespace

void DoubtfulReadings::look(const QString& machine, std::span<const Row> account)
{
    auto& readings = machines_[machine];
    readings.clear();
    for (const Doubt& doubt : doubtsOf(account, text::today()))
        readings.emplace_back(doubt.kind, doubt.day);
}

void DoubtfulReadings::add(const DoubtfulReadings& later)
{
    for (const auto& [machine, readings] : later.machines_)
        machines_[machine] = readings;
}

QString DoubtfulReadings::text() const
{
    std::map<Doubt::Kind, QStringList> kinds;
    for (const auto& [machine, readings] : machines_)
        for (const auto& [kind, day] : readings)
            kinds[kind] += machine + u' ' + text::dateText(day);
    QString text;
    for (const auto& [kind, readings] : kinds)
        text += headingOf(kind).toString() + u';' + readings.join(u", ") + u"; ;"_s;
    if (!kinds.empty())
        text += u"Open the account of each machine: above its readings stands what helps.;"
                "Otvorite račun svakog aparata: iznad čitanja piše šta pomaže.; ;"_s;
    return text;
}

DoubtfulReadings allDoubtfulReadings(const QString& folder, const std::function<void()>& step)
{
    DoubtfulReadings doubtful;
    const Table machines(folder, APS, tables::Access::Reading), items(folder, APT, tables::Access::Reading);
    if (!machines || !items)
        return doubtful;
    const tables::Order order = items.orderBy(byCodeAndReading);
    machines.forEach([&](const Row& machine) {
        if (step)
            step();
        std::vector<Row> readings;
        items.forEach(order.range({machine.text(ROBS_)}), [&](const Row& reading) {
            readings.push_back(reading);
            return true;
        });
        doubtful.look(machine.text(ROBS_), readings);
        return true;
    });
    return doubtful;
}

} // namespace accounts
