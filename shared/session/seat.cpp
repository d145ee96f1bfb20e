#include "shared/session/seat.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"

#include <QSysInfo>

#include <array>

namespace session {

struct Seat {
    tables::Table table;
    tables::RowLock place; // its row names who sits there
};

namespace {

using tables::Row;
using tables::Table;

constexpr tables::Field USER_{"USER_"};
constexpr tables::Field COMPUTER_{"COMPUTER_"};
constexpr tables::FieldSpec fields[] = {
    {USER_, tables::FieldType::Text, 60},
    {COMPUTER_, tables::FieldType::Text, 60},
};
constexpr tables::TableLayout SEAT{.file = "SEAT.DBF", .fields = fields};

// How a further program folder is made; in English and in Serbian.
std::array<QString, 2> installation()
{
    if (QSysInfo::kernelType() == u"winnt")
        return {u"Copy the folder of programs there, new, as you got it"_s,
                u"kopirajte tamo nov folder programa, kakav ste dobili"_s};
    return {u"Install the program there:  ./run FOLDER"_s, u"instalirajte ga sa ./run FOLDER"_s};
}

void reportOther(const Row& other, bool ofWorker)
{
    const auto [install, instaliraj] = installation();
    const QString ownFolder =
        ofWorker ? u"Each worker needs a program folder of his own:;"
                   "The office copies him one from the folder WORKERS.; ;"
                   "U ovom folderu programa sada radi neko drugi: podešavanja, godina, period i;"
                   "izveštaji jednog postaju i drugog. Svaki radnik treba svoj folder programa:;"
                   "kancelarija mu kopira jedan iz foldera WORKERS."_s
                 : u"Each workplace needs a program folder of its own:;"
                   "1. %1;"
                   "2. In it: Company > Location Database > Other folder leads to the common FIRME.; ;"
                   "U ovom folderu programa sada radi neko drugi: podešavanja, godina, period i;"
                   "izveštaji jednog postaju i drugog. Svako radno mesto treba svoj folder programa:;"
                   "%2, a zatim u njemu preko;"
                   "Company > Location Database > Other folder izaberite zajednički folder FIRME."_s.arg(install,
                                                                                                         instaliraj);
    boxes::C__PROCITAJ(u"%1 (%2) works in this program folder now:;%3; ;"
                       "Settings, year, period and reports of one become those of the other.;"_s.arg(
                           other.text(USER_).trimmed(), other.text(COMPUTER_).trimmed(), files::GDE_EXE())
                           + ownFolder,
                       u"Folder programa je zauzet - Program folder in use"_s, {}, u"H"_s, u"R"_s);
}

} // namespace

std::shared_ptr<const Seat> takeSeat(bool ofWorker)
{
    const QString folder = files::native(u"DBF"_s);
    if (!tables::tableExists(folder, SEAT))
        (void)tables::createTable(folder, SEAT); // another one may just have made it
    auto seat = std::make_shared<Seat>(Seat{.table = {folder, SEAT}, .place = {}});
    Table& table = seat->table;
    if (!table)
        return seat; // then nobody can be told

    Row own = table.blank();
    own.set(USER_, files::system::userName());
    own.set(COMPUTER_, QSysInfo::machineHostName());
    Row other;
    for (tables::RecordNumber place = 1; place <= table.count(); ++place) {
        tables::RowLock lock = table.lock(place);
        const Row there = table.row(place);
        const bool isOwn = there.text(USER_) == own.text(USER_) && there.text(COMPUTER_) == own.text(COMPUTER_);
        if (!lock && !isOwn)
            other = there;
        else if (lock && !seat->place)
            seat->place = std::move(lock);
    }
    if (seat->place) {
        Row row = table.row(seat->place.record());
        row.set(USER_, own.text(USER_));
        row.set(COMPUTER_, own.text(COMPUTER_));
        (void)table.store(row);
    } else if (table.append(own)) {
        seat->place = table.lock(own.record());
    }
    if (other.exists())
        reportOther(other, ofWorker);
    return seat;
}

} // namespace session
