#include "apps/vodevad/maintenance/uncalled.h"

#include "platform/boxes/boxes.h"
#include "platform/tables/maintenance.h"
#include "platform/text/clock.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/counters.h"
#include "shared/accounts/steps/recalculation_boxes.h"
#include "shared/database/fields.h"
#include "shared/database/maintenance_boxes.h"
#include "shared/database/refusal.h"

namespace maintenance {

using namespace database;
using tables::Access;
using tables::RecordNumber;
using tables::Row;
using tables::Table;

namespace {

// False after a box.
bool changeAll(Table table, const std::function<void(Row&)>& change)
{
    if (!okOrReport(table.result()))
        return false;
    const boxes::EC_P wait;
    const tables::Result done = tables::rewrite(table, [&](Row& row) {
        change(row);
        return true;
    });
    return okOrReport(done ? table.close() : done);
}

struct Demonstration {
    QStringView group, groupName, cabinet, board, origin;
    QStringView games[3];
};
constexpr Demonstration demonstrations[] = {
    {u"01", u"Slot Mashine", u"UPRIGHT 22", u"BOARD S1", u"SRB 2012-03", {u"FRUIT 5", u"BELLS 7", u"STARS 9"}},
    {u"02", u"Roulette", u"WHEEL 8", u"BOARD R2", u"SVN 2013-06", {u"ROULETTE 37"}},
    {u"03", u"Black Jack", u"TABLE 5", u"BOARD B3", u"AUT 2014-09", {u"CARDS 21"}},
};

// A third of the register for each kind; the rows that are left over go with the last.
void demonstrate(Row& machine, RecordNumber count)
{
    const RecordNumber record = machine.record(), third = count / 3;
    const size_t pass = record <= third ? 0 : record <= 2 * third ? 1 : 2;
    const Demonstration& values = demonstrations[pass];
    const size_t game = pass > 0 || 9 * record <= count ? 0 : 9 * record <= 2 * count ? 1 : 2;
    const bool isServer = machine.text(TIP1_).startsWith(u"SERVER");
    const auto digits = [record](int width) { return QString::number(record).rightJustified(width, u'0'); };

    machine.set(TIP1_, isServer ? u"SERVER" : values.cabinet);
    machine.set(GRUP_, isServer ? u"04" : values.group);
    machine.set(OPIS1_, isServer ? u"Slot Sever" : values.groupName);
    machine.set(SERBR1_, digits(8));
    machine.set(TIP2_, values.board);
    machine.set(SERBR2_, digits(5));
    machine.set(OPIS2_, values.origin);
    machine.set(TIP3_, values.games[game]);
    machine.set(SERBR3_, QString(digits(3) + u'-' + text::today().toString(u"yyyyMMdd")));
    machine.set(OPIS3_, values.origin);
    machine.set(ROBN_, QStringList{machine.text(TIP1_), machine.text(SERBR1_), machine.text(TIP3_)}.join(u'-'));
}

} // namespace

void MAKE_PROFIT(const QString& folder)
{
    if (!boxes::F_ND(u"Deljenje svih brojača sa 3"_s, {}, u"?"_s, u"Deljenje"_s))
        return;
    qint64 before = 0, after = 0;
    const auto divide = [&](Row& item) {
        const auto third = [&](Field field, int decimals) {
            (void)item.setScaled(field, text::multiplyAndDivide(item.scaled(field, decimals), 1, 3), decimals);
        };
        before = text::add(before, item.hundredths(ULAZ1_));
        for (const accounts::CounterPair& pair : accounts::counterPairs) {
            third(pair.in, pair.decimals);
            third(pair.out, pair.decimals);
        }
        for (const Field field : {GAME_, GAME1_, MISTERY_, MISTERY1_})
            third(field, 2);
        after = text::add(after, item.hundredths(ULAZ1_));
    };
    if (!changeAll(Table(folder, APT, Access::Exclusive), divide))
        return;
    boxes::confirmation(text::numberText(before, 2) + u'\r' + text::numberText(after, 2) + u'\r', u"MAKE_PROFIT"_s);
    accounts::PRERACUNAJ_SVE_RACUNE(folder);
    if (NTX_NAPRAVI(folder).isEmpty())
        boxes::C_PORUKA(u"Gotovo"_s);
}

void TEST18(const QString& folder)
{
    Table machines(folder, APS, Access::Exclusive);
    const RecordNumber count = machines.count();
    if (!changeAll(std::move(machines), [count](Row& machine) { demonstrate(machine, count); })
        || !NTX_NAPRAVI(folder).isEmpty())
        return;
    boxes::C_PORUKA(u"Gotovo"_s);
    boxes::confirmation(u"END"_s, {});
}

void TEST111(const QString& folder)
{
    changeAll(Table(folder + u"/GK_1.DBF"_s, Access::Exclusive),
              [](Row& row) { row.set(Field{"NALO_"}, row.shown(Field{"NAHO_"})); });
}

} // namespace maintenance
