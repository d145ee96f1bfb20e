#include "shared/session/firms.h"

#include "platform/files/move_file.h"
#include "platform/files/paths.h"
#include "platform/files/remove_file.h"
#include "platform/files/write_whole.h"
#include "platform/tables/maintenance.h"
#include "platform/tables/turn.h"
#include "platform/text/literals.h"
#include "shared/database/database.h"
#include "shared/session/database_address.h"

#include <QDir>

#include <algorithm>
#include <array>
#include <filesystem>

namespace session {
namespace {

using tables::Access;
using tables::Field;
using tables::FieldType;
using tables::Outcome;
using tables::Result;
using tables::Row;
using tables::Table;

constexpr Field FBRO_{"FBRO_"}; // number
constexpr Field FIME_{"FIME_"}; // name
constexpr Field PG00_{"PG00_"}; // present business year

constexpr tables::FieldSpec fields[] = {
    {FBRO_, FieldType::Text, 2},
    {FIME_, FieldType::Text, 100},
    {PG00_, FieldType::Number, 4},
};
constexpr tables::TableLayout FIRME{.file = "FIRME.DBF", .fields = fields};

QStringList foldersIn(const QString& folder, const QString& mask)
{
    return QDir(files::native(folder)).entryList({mask}, QDir::Dirs | QDir::NoDotAndDotDot, QDir::Name);
}

bool isEmptyFolder(const QString& folder)
{
    return QDir(folder).isEmpty(QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot);
}

// All tables of a year, for nobody else to use: counters and accounts must agree.
struct HeldYear {
    Result result;
    std::vector<Table> tables = {};
};

HeldYear hold(const QString& folder)
{
    HeldYear held;
    for (const database::DatabaseTable& table : database::databaseTables) {
        Table open(folder, table.layout, Access::Exclusive);
        if (open)
            held.tables.push_back(std::move(open));
        else if (!(open.result() == Outcome::Missing))
            return {open.result().named(table.busyText)};
    }
    return held;
}

Result copyTables(const std::vector<Table>& held, const QString& to)
{
    for (const Table& table : held) {
        QString reason;
        if (!files::copyFile(table.file(), to + '/' + QFileInfo(table.file()).fileName(), &reason))
            return {Outcome::Failed, reason};
    }
    return Outcome::Ok;
}

// The columns of the register, and who signs the reports.
Result copySettings(const QString& from, const QString& to)
{
    for (const QString& file : {u"/KOLONE.CFG"_s, u"/potpis.cfg"_s})
        if (QString reason; files::exists(from + file) && !files::copyFile(from + file, to + file, &reason))
            return {Outcome::Failed, reason};
    return Outcome::Ok;
}

// Photos are never written again, only replaced, so both years can share them on the disk.
Result sharePhotos(const QString& from, const QString& to)
{
    const QDir photos(files::native(from + u"/FOTO"_s));
    const QStringList names = photos.exists() ? photos.entryList(QDir::Files) : QStringList();
    const QString target = to + u"/FOTO"_s;
    if (!names.isEmpty() && !files::makeFolder(target))
        return {Outcome::Failed, target};
    for (const QString& name : names) {
        const QString copy = target + '/' + name;
        std::error_code refused;
        std::filesystem::create_hard_link(QFileInfo(photos.filePath(name)).filesystemFilePath(),
                                          QFileInfo(copy).filesystemFilePath(), refused);
        QString reason;
        if (refused && !files::copyFile(photos.filePath(name), copy, &reason))
            return {Outcome::Failed, reason};
    }
    return Outcome::Ok;
}

// An empty year makes room for the new one.
Result setAside(const QString& folder, const QString& aside)
{
    if (const Result free = hold(folder).result; !free)
        return free;
    QString reason = folder + u": is there"_s;
    return isUnusedYear(folder) && files::moveFolder(folder, aside, &reason) ? Outcome::Ok
                                                                             : Result(Outcome::Failed, reason);
}

Result putInPlace(const QString& finished, const QString& folder)
{
    QString aside;
    if (QFileInfo::exists(folder)) {
        aside = folder + u".OLD"_s;
        for (int number = 2; QFileInfo::exists(aside); ++number)
            aside = folder + u".OLD"_s + QString::number(number);
        if (const Result free = setAside(folder, aside); !free)
            return free;
    }
    QString reason;
    if (files::moveFolder(finished, folder, &reason))
        return Outcome::Ok;
    if (!aside.isEmpty())
        std::ignore = files::moveFolder(aside, folder);
    return {Outcome::Failed, reason};
}

// Makes the folder under another name first, so that a stop in between leaves no half database behind. The caller
// keeps other stations away by locks of tables, which the system ends together with a program that is killed.
template <typename Fill>
Created makeDatabase(DataFolder data, const Fill& fill)
{
    const QString started = data.folder + u".NEW"_s;
    QString reason;
    // Left by a stop. Empty it serves again, since somebody may still look into it.
    if (!files::removeFolder(started, &reason) && !isEmptyFolder(started))
        return {{Outcome::Failed, reason}};
    Result result = files::makeFolder(started) ? fill(started) : Result(Outcome::Failed, started);
    if (result)
        result = database::XX__INIT(started);
    if (result)
        result = putInPlace(started, data.folder);
    if (!result) {
        files::removeFolder(started);
        return {result};
    }
    // The list only helps people to choose; a database is found without it.
    (void)listFirm(data, Listed::Firm);
    return {Outcome::Ok, std::move(data)};
}

} // namespace

std::vector<Firm> firmsIn(const QString& firmsFolder)
{
    std::vector<Firm> firms;
    for (const QString& folder : foldersIn(firmsFolder, u"FIRMA-*"_s)) {
        Firm firm{.number = folder.sliced(6), .name = {}, .years = {}, .emptyYears = {}};
        firm.years = yearsIn(firmsFolder + '/' + folder);
        for (const QString& year : firm.years)
            if (!tables::tableExists(files::native(firmsFolder + '/' + folder + '/' + year), database::APS))
                firm.emptyYears += year;
        firms.push_back(std::move(firm));
    }
    std::ranges::stable_sort(firms, {}, [](const Firm& firm) { return firm.number.toInt(); });

    if (const Table list(files::native(firmsFolder), FIRME, Access::Reading); list)
        list.forEach([&](const Row& row) {
            const auto firm = std::ranges::find(firms, row.text(FBRO_).trimmed(), &Firm::number);
            if (firm != firms.end())
                firm->name = row.text(FIME_);
            return true;
        });
    return firms;
}

QStringList yearsIn(const QString& firmFolder)
{
    QStringList years = foldersIn(firmFolder, u"20??"_s);
    years.removeIf([](const QString& year) { return year.toInt() <= 2000; });
    return years;
}

bool isUnusedYear(const QString& dataFolder)
{
    return std::ranges::all_of(std::array{&database::APS, &database::APSI, &database::APT, &database::APTI},
                               [&](const tables::TableLayout* layout) {
                                   const Table table(dataFolder, *layout, Access::Reading);
                                   return table ? table.count() == 0 : table.result() == Outcome::Missing;
                               });
}

Firm firmOf(const QString& dataFolder)
{
    const DatabaseAddress address(dataFolder);
    const std::vector<Firm> firms = firmsIn(address.firmsFolder());
    const auto firm = std::ranges::find(firms, address.firm(), &Firm::number);
    return firm == firms.end() ? Firm{.number = address.firm(), .name = {}, .years = {}, .emptyYears = {}} : *firm;
}

DataFolder inYear(const DataFolder& data, const QString& year)
{
    DataFolder other = data;
    other.year = year;
    other.folder = files::native(DatabaseAddress(data.folder).withYear(year).text());
    if (const QString name = firmOf(data.folder).name; !name.isEmpty())
        other.firmName = name;
    return other;
}

Result listFirm(const DataFolder& data, Listed how)
{
    const bool add = how != Listed::Year;
    const QString folder = files::native(DatabaseAddress(data.folder).firmsFolder());
    if (add && !tables::tableExists(folder, FIRME))
        if (const Result made = tables::createTable(folder, FIRME); !made)
            return made;
    Table list(folder, FIRME);
    if (!list)
        return list.result();

    const auto enter = [&](Row& row) {
        if (how == Listed::Name || row.isBlank(FIME_))
            row.set(FIME_, data.firmName);
        return row.setWhole(PG00_, data.year.toInt());
    };
    tables::Cursor firm(list);
    if (firm.locate([&](const Row& row) { return row.text(FBRO_).trimmed() == data.firm; })) {
        Row row = firm.row();
        return enter(row) ? list.store(row) : Outcome::DoesNotFit;
    }
    Row row = list.blank();
    row.set(FBRO_, data.firm);
    return add && enter(row) ? list.append(row) : Outcome::Missing;
}

Created newFirm(const QString& firmsFolder, const QString& name, int year)
{
    const QString firms = files::native(firmsFolder);
    if (!files::makeFolder(firms))
        return {{Outcome::Failed, firms}};
    const tables::Turn alone(firms); // two firms would get the same number
    if (!alone.result())
        return {alone.result().named(firms)};
    int highest = 0;
    for (const Firm& firm : firmsIn(firmsFolder)) // an empty folder is left of one that could not be made
        if (!firm.name.isEmpty() || !isEmptyFolder(firms + u"/FIRMA-"_s + firm.number))
            highest = std::max(highest, firm.number.toInt());
    const QString number = QString::number(highest + 1).rightJustified(2, u'0');
    if (number.size() > 2)
        return {{Outcome::DoesNotFit, number}};
    const QString folder = firms + u"/FIRMA-"_s + number;
    if (!files::makeFolder(folder))
        return {{Outcome::Failed, folder}};
    Created made = makeDatabase({.folder = folder + '/' + QString::number(year),
                                 .firm = number,
                                 .year = QString::number(year),
                                 .firmName = name,
                                 .venue = {}},
                                [](const QString&) { return Result(Outcome::Ok); });
    if (!made.result)
        files::removeFile(folder); // it is empty
    return made;
}

Created newYear(const DataFolder& from, int year)
{
    // Until the new year is there: nobody enters a reading that it would lack, or makes the same year.
    const HeldYear held = hold(from.folder);
    if (!held.result)
        return {held.result};
    const DataFolder next = inYear(from, QString::number(year));
    if (QFileInfo::exists(next.folder) && !isUnusedYear(next.folder))
        return {{Outcome::Failed, u"Godina %1 je već tu. - The year %1 is there already."_s.arg(year)}};
    return makeDatabase(next, [&](const QString& folder) {
        Result copied = sharePhotos(from.folder, folder);
        if (copied)
            copied = copySettings(from.folder, folder);
        return copied ? copyTables(held.tables, folder) : copied;
    });
}

} // namespace session
