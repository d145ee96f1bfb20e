#include "apps/vodevad/control_tables/control_work.h"

#include "apps/vodevad/account_window/account_screen.h"
#include "apps/vodevad/card/register_card.h"
#include "apps/vodevad/control_tables/control_columns.h"
#include "apps/vodevad/control_tables/row_values.h"
#include "apps/vodevad/control_tables/text_lists.h"
#include "apps/vodevad/register/machine_search.h"
#include "platform/boxes/boxes.h"
#include "platform/tables/remake.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/machine_tables/builders.h"
#include "shared/machine_tables/rows.h"
#include "shared/machines/machine_rows.h"
#include "shared/service/service_book.h"
#include "shared/session/database_status.h"

namespace control_tables {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

tables::Order orderOf(const Table& table, OrderName name)
{
    return table.orderBy(AISPIS_KOLONA_1[name].key, AISPIS_KOLONA_1[name].descending);
}

} // namespace

ControlWork::ControlWork(const session::Session& session, Table& table, Kind kind)
    : session_(session), table_(table), period_(tables::labelOf(machine_tables::tablesFolder(), layoutOf(kind))),
      isOfThisFirm_(machine_tables::isMadeFrom(session.data.folder, layoutOf(kind))),
      order_(orderOf(table, uredjenje_)), browse_(table, order_, windows::columns(controlColumns, uredjenje_))
{
}

QString ControlWork::B_TITLE() const
{
    return u"| UNITS CONTROL | KONTROLA APARATA | Unit = "_s + QString::number(table_.count());
}

QString ControlWork::REGISTAR() const
{
    return u"CONTROL TABLE UNIT | "_s + period_;
}

bool ControlWork::UREDI(OrderName order)
{
    try {
        const tables::Order next = orderOf(table_, order);
        next.first(); // sorts now, while the old order can still stay
        browse_.setOrder(next);
        browse_.goFirst();
        order_ = next;
        uredjenje_ = order;
        return true;
    } catch (const tables::ReadFailure& failure) {
        boxes::C_GRESKA(table_.file() + u'\r' + QString::fromUtf8(failure.what()));
        return false;
    }
}

void ControlWork::GATA()
{
    boxes::C_PORUKA(orderCaption(), u"OK"_s);
}

// -- the screens of one machine

// No row for a table of another firm or year: here its codes may be those of other machines.
Row ControlWork::machineToOpen() const
{
    const Row row = browse_.row();
    if (isOfThisFirm_ || !row.exists())
        return row;
    boxes::C_GRESKA(u"The Table was made for another firm or year. Make it again.\r"
                    "Tabela je napravljena za drugu firmu ili godinu. Napravi je ponovo."_s);
    return {};
}

void ControlWork::IZMENI_SLOG()
{
    if (const Row row = machineToOpen(); row.exists() && card::RK(session_, row))
        takeFromRegister(row);
}

// The card has worked on the register; the table shows what stands there now.
void ControlWork::takeFromRegister(Row row)
{
    const Table registered(session_.data.folder, APS, tables::Access::Reading);
    if (!okOrReport(registered.result(), u"APS List of unit"_s))
        return;
    const Row machine = registered.row(machines::machineRow(registered, row, Records::Live));
    if (!machine.exists()) // another station has just removed it
        return;
    const QByteArray before = row.bytes();
    machine_tables::copyMachine(machine, row);
    if (row.bytes() != before)
        reportRefusal(table_.store(row), u"CONTROL TABLE UNITS"_s);
}

void ControlWork::RACUN_APARATA()
{
    const Row row = machineToOpen();
    if (!row.exists())
        return;
    account_window::MachineAccount account = account_window::MachineAccount::of(row);
    account.protect = true;
    account.odnos = row.whole(ODNOS_);
    account_window::APT_RACUN(session_, account);
}

void ControlWork::SERVISNA_KNJIZICA()
{
    if (const Row row = machineToOpen(); row.exists())
        service::XX_SERVISNA_KARTICA(session_, service::MachineBook::of(row, Records::Live, true));
}

void ControlWork::compareCounters()
{
    if (const Row row = browse_.row(); row.exists())
        COUNTER_SLAGANJE(row);
}

// -- the whole table

void ControlWork::viewSums()
{
    ZBIR(table_, period_, ShownIn::Box);
}

void ControlWork::printSums()
{
    ZBIR(table_, period_, ShownIn::Viewer);
}

void ControlWork::listUnits()
{
    UNITLIST(table_, order_, period_);
}

void ControlWork::NADJI_NAZIV()
{
    if (const QString wanted = register_list::askPartOfName(); !wanted.isEmpty())
        register_list::goToName(browse_, table_, order_, wanted);
}

void ControlWork::NADJI_SIFRU()
{
    const QString code = register_list::askCode();
    if (!code.isEmpty() && !browse_.go(table_.orderBy(byCode).seek({code})))
        browse_.goPastEnd();
}

void ControlWork::showMode()
{
    session::showMode(session_.mode);
}

} // namespace control_tables
