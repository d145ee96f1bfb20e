#include "shared/session/seat.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"

#include <QSysInfo>

namespace session {

using tables::Row;

// A row for each running program. Its lock falls with the program, also on a share; a lock file would stay.
struct Seat {
    tables::Table table;
    tables::RowLock place;
};

namespace {

constexpr tables::Field USER_{"USER_"};
constexpr tables::Field COMPUTER_{"COMPUTER_"};
constexpr tables::FieldSpec fields[] = {
    {USER_, tables::FieldType::Text, 60},
    {COMPUTER_, tables::FieldType::Text, 60},
};
constexpr tables::TableLayout SEAT{.file = "SEAT.DBF", .fields = fields};

} // namespace

std::shared_ptr<const Seat> takeSeat()
{
    const QString folder = files::native(u"DBF"_s);
    if (!tables::tableExists(folder, SEAT))
        (void)tables::createTable(folder, SEAT); // another one may just have made it
    auto seat = std::make_shared<Seat>(Seat{.table = {folder, SEAT}, .place = {}});
    tables::Table& table = seat->table;
    if (!table)
        return seat; // then nobody can be told
    Row own = table.blank(), other;
    own.set(USER_, files::system::userName());
    own.set(COMPUTER_, QSysInfo::machineHostName());
    for (tables::RecordNumber place = 1; place <= table.count(); ++place) {
        if (tables::RowLock free = table.lock(place))
            seat->place = std::move(free);
        else if (const Row there = table.row(place); there.bytes() != own.bytes())
            other = there;
    }
    if (Row row = table.row(seat->place.record()); row.exists() && row.copyFrom(own))
        (void)table.store(row);
    else if (table.append(own))
        seat->place = table.lock(own.record());
    if (other.exists())
        boxes::C_PORUKA(u"%1 (%2) works in this program folder now. Each workplace needs one of its own.;"
                        "U ovom folderu programa sada radi %1 (%2). Svako radno mesto treba svoj."_s.arg(
                            other.text(USER_), other.text(COMPUTER_)),
                        u"Folder programa je zauzet - Program folder in use"_s);
    return seat;
}

} // namespace session
