#include "apps/vodevad/maintenance/structure_change.h"

#include "apps/vodevad/maintenance/texts.h"
#include "platform/boxes/boxes.h"
#include "platform/tables/change_rows.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/fields.h"
#include "shared/database/maintenance_boxes.h"
#include "shared/database/refusal.h"

#include <map>
#include <set>
#include <span>

namespace maintenance {

using namespace database;
using tables::Access;
using tables::RecordNumber;
using tables::Result;
using tables::Row;
using tables::Table;

namespace {

struct Step {
    const TableLayout& layout;
    QStringView busyTitle;
};

const Step liveRegisters[] = {{APS, u"1.REGISTAR"},         {APC, u"2.REGISTAR"},
                              {APR, u"3.REGISTAR"},         {APX, u"4.SERVISNA KNJIŽICA"},
                              {APFIR, u"5.REGISTAR FIRMI"}, {APOBJ, u"6.REGISTAR OBJEKATA"}};
const Step historyRegisters[] = {{APSI, u"1.REGISTAR-HISTORY"},
                                 {APCI, u"2.REGISTAR"},
                                 {APRI, u"3.REGISTAR-HISTORY"},
                                 {APXI, u"4.SERVISNA KNJIŽICA-HISTORY"}};
const Step liveAccounts[] = {{APT, u"RAČUN"}};
const Step historyAccounts[] = {{APTI, u"RAČUN-HISTORY"}};

// A machine without a company number gets that of its record, or the next free one when another company has that.
Result fillCompanyNumbers(const QString& folder)
{
    std::set<QString> taken;
    for (const auto& [layout, number] :
         {std::pair(&APS, JMBR_), {&APSI, JMBR_}, {&APFIR, FMBR_}, {&APOBJ, FMBR_}, {&APT, VEZA_}, {&APTI, VEZA_}}) {
        const Table table(folder, *layout, Access::Reading);
        if (!table)
            return table.result();
        table.forEach([&](const Row& row) {
            taken.insert(row.text(number).trimmed());
            return true;
        });
    }
    std::map<RecordNumber, RecordNumber> ofMachines, ofHistory;
    const auto fill = [&](std::map<RecordNumber, RecordNumber>& numbers) {
        return [&](Row& machine) {
            if (!machine.isBlank(JMBR_))
                return;
            const auto [number, isNew] = numbers.try_emplace(machine.record(), machine.record());
            while (isNew && !taken.insert(QString::number(number->second)).second)
                ++number->second;
            machine.set(JMBR_, QString::number(number->second));
        };
    };
    return tables::changeRows(folder, {{APS, fill(ofMachines)}, {APSI, fill(ofHistory)}});
}

// All tables must be free before the first is changed.
bool areFree(const QString& folder, std::span<const Step> steps)
{
    std::vector<Table> held;
    for (const Step& step : steps) {
        held.emplace_back(folder, step.layout, Access::Exclusive);
        if (!okOrReport(held.back().result().named(step.busyTitle)))
            return false;
    }
    return true;
}

bool change(const QString& folder, std::span<const Step> steps, const QString& waitText)
{
    if (!areFree(folder, steps))
        return false;
    const boxes::EC_P wait(waitText);
    for (const Step& step : steps) {
        if (!okOrReport(tables::changeStructure(folder, step.layout).named(step.busyTitle)))
            return false;
        wait.step();
    }
    return true;
}

} // namespace

bool XX__MENJAJSTRUKTURU1(const QString& folder)
{
    if (!change(folder, liveRegisters, u"Izmena registra"_s)
        || !change(folder, historyRegisters, u"Izmena registra History"_s)
        || !okOrReport(fillCompanyNumbers(folder), liveRegisters[0].busyTitle.toString()))
        return false;
    if (!NTX_NAPRAVI(folder).isEmpty())
        return false;
    boxes::C_PORUKA(u"Ddatabase Register Units is changed\rBaza podataka aparata promenjena"_s, u"OK"_s);
    return true;
}

bool XX__MENJAJSTRUKTURU2(const QString& folder)
{
    if (!change(folder, liveAccounts, u"Izmena računa"_s)
        || !change(folder, historyAccounts, u"Izmena računa History"_s))
        return false;
    if (!NTX_NAPRAVI(folder).isEmpty())
        return false;
    boxes::C_PORUKA(u"Ddatabase account is changed\rBaza podataka računa promenjena"_s, u"OK"_s);
    return true;
}

void DBF_STRUCTURE(const QString& folder)
{
    const QString title = u"Change of structure database :: Promena strukture baze podataka"_s;
    if (!boxes::C__NEDA(structureWarning.toString(), title, {}, u"H"_s, u"R"_s)
        || !users::C__SIFRA(users::maintenanceLevel))
        return;
    const bool registers = XX__MENJAJSTRUKTURU1(folder);
    const bool accounts = XX__MENJAJSTRUKTURU2(folder);
    if (registers && accounts)
        return boxes::C_PORUKA(title, u"Completed:"_s);
    QString unfinished;
    if (!registers)
        unfinished += u"\rRegister Units - Registri aparata"_s;
    if (!accounts)
        unfinished += u"\rAccounts - Računi aparata"_s;
    boxes::C_GRESKA(
        "Nije završeno, ponovite kada tabele budu slobodne:\rNot completed, repeat when the tables are free:\r"
            + unfinished,
        title);
}

} // namespace maintenance
