#include "apps/vodevad/period_reports/source_reports.h"

#include "apps/vodevad/period_reports/source_rows.h"
#include "platform/boxes/boxes.h"
#include "platform/tables/change_rows.h"
#include "platform/tables/maintenance.h"
#include "platform/tables/must_work.h"
#include "platform/tables/remake.h"
#include "platform/text/numbers.h"
#include "shared/database/refusal.h"
#include "shared/machine_tables/builders.h"
#include "shared/reports/runner.h"
#include "shared/settings/period_dialogs.h"

#include <QElapsedTimer>

namespace period_reports {

using namespace database;
using machine_tables::tablesFolder;
using settings::Period;
using tables::Row;
using tables::Table;

namespace {

const QString sourceTitle = u"DATA SOURCE FOR UNITS"_s;

struct Grouping {
    QStringView word; // in the names of its two templates
    const char* machineOrder;
    const char* groupKey;
    QStringView machinesTitle, groupsTitle;
};

// In the order of GroupKey.
const Grouping groupings[] = {
    {u"COMPANY", "JMBR_+OBJEKAT_+MESTO_", "JMBR_", u"1.1. ALL UNIT IN ALL COMPANIES", u"1.2. ALL COMPANIES"},
    {u"OBJECT", "OBJEKAT_+JMBR_+MESTO_", "OBJEKAT_+JMBR_+MESTO_", u"2.1. ALL UNIT IN ALL OBJECTS", u"2.2. ALL OBJECTS"},
    {u"CABINET", "TIP1_", "TIP1_", u"3.1. ALL UNIT IN ALL CABINETS", u"3.2. ALL CABINETS"},
    {u"GAME", "TIP3_", "TIP3_", u"4.1. ALL UNIT IN ALL GAMES", u"4.2. ALL GAMES"},
    {u"COMPUTER", "TIP2_", "TIP2_", u"5.1. ALL UNIT IN ALL COMPUTERS", u"5.2. ALL COMPUTERS"},
    {u"MANUFACTURER", "ROBK_", "ROBK_", u"6.1. ALL UNIT IN ALL MANUFACTURERS", u"6.2. ALL MANUFACTURERS"},
    {u"GROUP", "GRUP_", "GRUP_", u"7.1. ALL UNIT IN ALL GROUPS", u"7.2. ALL GROUPS"},
};

enum class RowFor { Machine, Group };

struct List {
    RowFor rowFor;
    GroupKey key;

    const Grouping& grouping() const { return groupings[int(key)]; }
    QString templateName() const
    {
        return (rowFor == RowFor::Machine ? u"ALL_UNIT__%1.FR3"_s : u"ALL_UNITGROUP__%1.FR3"_s).arg(grouping().word);
    }
};

bool canList(const List& list)
{
    if (tables::tableExists(tablesFolder(), UNITS_B))
        return reports::canRun(list.templateName());
    boxes::C_GRESKA(
        u"Execute operation: Create data source for period\rIzvrši operaciju: Napravi izvor podataka za period"_s,
        u"Data source does not exist :: Nema podataka"_s);
    return false;
}

// A copy, so that nobody waits for the data source while a preview is open.
struct Source {
    Table machines;
    QString period;
};

std::optional<Source> readSource(const std::optional<QString>& cabinet)
{
    const Table stored(tablesFolder(), UNITS_B, tables::Access::Reading);
    if (!okOrReport(stored.result(), sourceTitle))
        return {};
    Source source{Table::inMemory(paperLayout()), tables::labelOf(tablesFolder(), UNITS_B)};
    tables::mustWork(tables::appendRows(source.machines, stored, [&](Row& machine) {
        setValuesPerDay(machine);
        return !cabinet || machine.text(TIP1_) == *cabinet;
    }));
    return source;
}

void ALL__FR3(const List& list, const QString& title, const std::optional<QString>& cabinet = {})
{
    const std::optional<Source> source = readSource(cabinet);
    if (!source)
        return;
    const QString name = list.templateName();
    const reports::Values values = {{u"glavninaslov"_s, title}, {u"podnaslov"_s, name}, {u"c_BILL"_s, source->period}};
    const Table& machines = source->machines;
    if (list.rowFor == RowFor::Machine)
        reports::run({.name = name,
                      .table = machines,
                      .order = machines.orderBy(list.grouping().machineOrder),
                      .values = values});
    else
        reports::run({.name = name, .table = groupTotals(machines, list.grouping().groupKey), .values = values});
}

// The values per day also go into the file, for other programs that read it.
void listAll(const List& list, QStringView title)
{
    if (canList(list) && okOrReport(tables::changeRows(tablesFolder(), {{UNITS_B, setValuesPerDay}}), sourceTitle))
        ALL__FR3(list, title.toString());
}

bool askCabinet(const List& list, QString& zadaj)
{
    constexpr qsizetype TypeWidth = 15;
    if (!canList(list))
        return false;
    zadaj = boxes::EZADAJ(zadaj.leftJustified(TypeWidth, u' ', true), u"Cabinet type:"_s);
    return !zadaj.isEmpty();
}

} // namespace

void ALL_UNIT__BILL(const QString& folder, Period::Kind kind)
{
    const std::optional<Period> period = settings::SET_BILL();
    if (!period)
        return;
    QElapsedTimer clock;
    clock.start();
    const tables::TableLayout& layout = kind == Period::Kind::Full    ? UNITS_A
                                        : kind == Period::Kind::Dates ? UNITS_P
                                                                      : UNITS_B;
    if (!machine_tables::makeTotalsTable(
            folder, *period,
            {layout,
             {u"1. List of unit account", u"APC :: List of unit", u"APR :: List of unit", u"APS :: List of unit"}}))
        return;
    boxes::C__PROCITAJ(u"Data source for period is create for "_s + text::numberText(clock.elapsed() / 10, 2)
                           + u" sec"_s,
                       u"DATA SOURCE"_s, {}, u"H"_s, u"B"_s);
}

void ALL_UNIT(GroupKey key)
{
    const List list{RowFor::Machine, key};
    listAll(list, list.grouping().machinesTitle);
}

void ALL_UNITGROUP(GroupKey key)
{
    const List list{RowFor::Group, key};
    listAll(list, list.grouping().groupsTitle);
}

void ALL_UNIT_1(GroupKey key, QString& zadaj)
{
    const List list{RowFor::Machine, key};
    if (!askCabinet(list, zadaj))
        return;
    const QString title = key == GroupKey::Game ? u"8.2. ALL GAMES IN UNIT WITH TYPE CABINET :: "_s
                                                : u"8.1. ALL UNIT WITH TYPE CABINET :: "_s;
    ALL__FR3(list, title + zadaj.trimmed(), zadaj);
}

void ALL_UNITGROUP_1(GroupKey key, QString& zadaj)
{
    const List list{RowFor::Group, key};
    if (!askCabinet(list, zadaj))
        return;
    const QString byGame = u"8.3 ALL GAMES WITH TYPE CABINET :: "_s + zadaj.trimmed();
    ALL__FR3(list, key == GroupKey::Game ? byGame : u"8.1.1. ALL CABINETS"_s, zadaj);
}

} // namespace period_reports
