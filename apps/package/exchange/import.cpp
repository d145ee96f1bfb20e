#include "apps/package/exchange/import.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/messages.h"
#include "apps/package/exchange/package_check.h"
#include "apps/package/exchange/received_service_lines.h"
#include "platform/files/folder_list.h"
#include "platform/files/paths.h"
#include "platform/files/remove_file.h"
#include "platform/files/write_whole.h"
#include "platform/tables/batch.h"
#include "platform/tables/lacking_fields.h"
#include "platform/users/access.h"
#include "shared/accounts/packages/received_readings.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"
#include "shared/session/later_year.h"
#include "shared/transfer/transfer.h"

#include <QDir>
#include <QHash>
#include <QSet>
#include <QUuid>

#include <span>
#include <stdexcept>

namespace package {

using database::okOrReport;
using tables::Access;
using tables::Outcome;
using tables::Result;
using tables::Row;
using tables::Table;
using transfer::PackageKind;

namespace {

constexpr QStringView title = u"Add into database";

// What the summary says of machines and packages.
constexpr QStringView notAdded = u"NOT ADDED:";
constexpr QStringView damaged =
    u"NOT ADDED, THE PACKAGE IS DAMAGED. Whoever sent it has a good copy with the;same name in the folder RODUZUVE of "
    u"his program. Put that copy into the folder;RODUZUVE of this program, and add it again:";
constexpr QStringView unconfirmed = u"NOT CONFIRMED: if it has left the list, it is added:";
constexpr QStringView notRemoved =
    u"ADDED, BUT STILL IN THE LIST: the file can not be deleted.;Delete it yourself in the folder RODUZUVE of this "
    u"program.;DODATO, A JOŠ NA SPISKU: fajl ne može da se obriše.;Obrišite ga sami u folderu RODUZUVE ovog programa:";
constexpr QStringView gone = u"NO LONGER IN THE FOLDER: another computer has added it.;NIJE VIŠE U FOLDERU: dodat je "
                             u"na drugom računaru:";
constexpr QStringView notInRegister =
    u"NOT IN THE REGISTER: nobody sees what was added.;Add the machine again with the same code:";
constexpr QStringView notKnown =
    u"TO BE CHECKED, added as sent: the account has not;the reading that the worker counted "
    u"from.;Compare the readings, then press CALCULATION:";
constexpr QStringView doubtful =
    u"TO BE CHECKED, the order of several readings of one day.;One that is mistyped, or that you had corrected and that "
    u"has come again:;delete it. One that stands wrong: delete it and;enter it again behind the others. Then press "
    u"CALCULATION.;PROVERITE redosled više čitanja istog dana.;Obrišite pogrešno ukucano, i ono koje ste ispravili pa je "
    u"stiglo ponovo.;Ono koje stoji na pogrešnom mestu obrišite i upišite;ponovo iza ostalih. Zatim pritisnite CALCULATION:";
constexpr QStringView elsewhere =
    u"READ FOR ANOTHER COMPANY than where the machine stands now.;If it had moved before: open "
    u"the reading, Alt+B, choose the company, Alt+M:";
constexpr QStringView otherObject =
    u"READ IN ANOTHER OBJECT than where the machine stands now, whose bill gets it.;If it still stood there, then before "
    u"its next reading: choose that object in its;register card, Transfer in history, and choose the present one "
    u"again.;PROČITANO U DRUGOM OBJEKTU, a na računu je onog gde aparat sada stoji.;Ako je tada još bio tamo, pre sledećeg "
    u"čitanja: na registar kartici izaberite;taj objekat, Transfer in history, pa ponovo izaberite sadašnji:";
constexpr QStringView otherPercentages =
    u"OTHER PERCENTAGES than on the paper at the venue: those of the account hold.;If the paper is right, open the "
    u"reading and press COMMISSION.;DRUGI PROCENTI nego na papiru u objektu: važe oni iz računa.;Ako je papir tačan, "
    u"otvorite čitanje i pritisnite COMMISSION:";
constexpr QStringView recounted =
    u"RECOUNTED, as the account had a reading that the worker did not know:;one paper, his or that of a later reading, has "
    u"another figure. If both are;the same reading, which you had corrected, delete the wrong one. Then press;CALCULATION.;"
    u"PONOVO OBRAČUNATO, jer je račun imao čitanje za koje inkasant nije znao:;jedan papir, njegov ili od kasnijeg čitanja, "
    u"ima drugi iznos. Ako su oba;isto čitanje, koje ste ispravili, obrišite pogrešno. Zatim pritisnite;CALCULATION:";
constexpr QStringView wereThere = u"ADDED BEFORE, and not again:";
constexpr QStringView shortLists[] = {notAdded, damaged,   unconfirmed, notRemoved,      gone, notInRegister, notKnown,
                                      doubtful, elsewhere, otherObject, otherPercentages};
constexpr QStringView longLists[] = {recounted, wereThere}; // they may name every machine

QStringView remarkOn(Imported::Fate fate)
{
    return fate == Imported::PackageDamaged ? damaged : fate == Imported::Unconfirmed ? unconfirmed : notAdded;
}

// One row for each import, stored in the same batch as the package's rows: the proof that they are there. Who imports
// holds this table alone.
constexpr tables::Field RECEIPT_{"RECEIPT_"};
constexpr tables::FieldSpec receiptFields[] = {{RECEIPT_, tables::FieldType::Text, 32}};
constexpr tables::TableLayout IMPORTS{"IMPORTS.DBF", receiptFields};

// A note there, named like the package, holds the receipt and the data folder of an import that has begun.
QString notesFolder()
{
    return packageFolder() + u"\\IMPORTING"_s;
}

QString noteOf(const QString& name)
{
    return notesFolder() + u'\\' + name;
}

// Without the program folder, which other stations may reach under another path, and which may be moved.
QString forNote(const QString& dataFolder)
{
    const QString below = QDir(files::GDE_EXE()).relativeFilePath(files::native(dataFolder));
    return below.startsWith(u"..") ? dataFolder : below;
}

QString packageFile(const QString& name)
{
    return packageFolder() + u'\\' + name;
}

// The package first: without the note nobody would know that it is imported.
void removeImported(const QString& name, Imported& imported)
{
    imported.fate = Imported::Added;
    if (files::removeFile(packageFile(name)))
        files::removeFile(noteOf(name));
    else
        imported.remarks[notRemoved] << name;
}

Result forget(const QString& name)
{
    return files::removeFile(noteOf(name)) ? Result()
                                           : Result(Outcome::Failed, u"Not removed - Nije obrisano:;"_s + noteOf(name));
}

// Added: an import that was stopped, here or at another station, has stored the package. Any other outcome but Ok says
// why this is not known; Missing: the data are not found.
Result settle(const QString& name, Imported& imported)
{
    if (!files::exists(noteOf(name)))
        return {};
    QString reason;
    const std::optional<QByteArray> note = files::readWhole(noteOf(name), &reason);
    if (!note)
        return {Outcome::Failed, noteOf(name) + u": "_s + reason};
    if (note->isEmpty()) // it is on the disk before anything is stored
        return forget(name);
    const qsizetype end = note->indexOf('\n');
    const QString dataFolder = files::native(QString::fromUtf8(note->mid(end + 1)));
    if (tables::tableExists(dataFolder, IMPORTS)) {
        const Table receipts(dataFolder, IMPORTS, Access::Exclusive);
        if (!receipts)
            return receipts.result();
        bool isStored = false;
        receipts.forEach([&](const Row& row) {
            isStored = row.stored(RECEIPT_) == note->left(end);
            return !isStored;
        });
        if (isStored) {
            removeImported(name, imported);
            return {};
        }
    } else if (!tables::tableExists(dataFolder, database::APT)) {
        return {Outcome::Missing, dataFolder};
    } // else a backup from before the first import has taken their place
    return forget(name);
}

// The same after a question where the data are not found: they may be gone for good. False after a box.
bool settleOrAsk(const QString& name, Imported& imported)
{
    const Result settled = settle(name, imported);
    if (settled != Outcome::Missing)
        return okOrReport(settled, name);
    return confirmRisk(
               u"%1 WAS BEING ADDED when the program was stopped, into:;%2; ;That database is not found now, and the "
               u"package may be;added there. Press Cancel, connect the drive or the;network, and try again. Press Add "
               u"only if that database;is gone for good.; ;Ta baza podataka sada nije nađena, a paket je možda u;njoj "
               u"već dodat. Pritisnite Cancel, priključite disk ili;mrežu i pokušajte ponovo. Pritisnite Add samo ako te "
               u"baze;više nema."_s.arg(name, settled.detail()),
               title, u"Add")
           && okOrReport(forget(name));
}

Result tooLarge(const Table& package, const QString& machine)
{
    return {Outcome::DoesNotFit, u"%1: a number of machine %2 is too large"_s.arg(package.file(), machine)};
}

// Its rows as they are to be stored, dead ones left out.
Result readPackage(const Table& target, const Table& package, const std::function<void(Row row)>& take)
{
    Result result;
    package.forEach([&](const Row& sent) {
        Row row = target.blank();
        if (!row.copyFrom(sent))
            result = tooLarge(package, sent.text(database::ROBS_));
        row.setMarkedDeleted(false);
        if (!database::isDeadRow(row))
            take(std::move(row));
        return bool(result);
    });
    return result;
}

Result addServiceLines(tables::Batch& batch, const Table& target, const Table& package, ReceivedServiceLines& lines,
                       Imported& imported)
{
    if (!lines.result())
        return lines.result();
    return readPackage(target, package, [&](const Row& line) {
        const bool isAdded = lines.add(batch, line);
        imported.rows += isAdded;
        if (!isAdded)
            imported.remarks[wereThere] << line.text(database::ROBS_);
        else if (!lines.isRegistered(line))
            imported.remarks[notInRegister] << line.text(database::ROBS_);
    });
}

// The machines that moved within their company since the worker got his package. Their transfer bears the day of the
// last reading in the account, so what he has read after it counts as read in the new object.
QSet<QString> movedWithinCompany(const Table& package, const QString& dataFolder)
{
    using namespace database;
    const Table machines(dataFolder, APS, Access::Reading), history(dataFolder, APSI, Access::Reading);
    const tables::Order present = machines.orderBy(byCode), former = history.orderBy(byCode);
    QSet<QString> moved;
    package.forEach([&](const Row& sent) {
        const QString code = sent.text(ROBS_);
        const Row machine = machines.row(present.seek({code}));
        Row last;
        history.forEach(former.range({code}), [&](const Row& card) {
            if (!last.exists() || last.date(DATOTP_) < card.date(DATOTP_))
                last = card;
            return true;
        });
        const auto isAt = [&](const Row& card) {
            return card.text(MESTO_) == sent.text(MESTO_) && card.text(OBJEKAT_) == sent.text(OBJEKAT_);
        };
        if (machine.exists() && last.exists() && last.date(DATOTP_) <= sent.date(DAT1_) && isAt(last) && !isAt(machine)
            && isSameCompany(machine.text(JMBR_), last.text(JMBR_))
            && machine.text(OBJCODE_) != last.text(OBJCODE_)) // else the object has another name
            moved += code;
        return true;
    });
    return moved;
}

// Changed: half of the machines or more are not known here, and nobody was asked yet.
Result addReadings(tables::Batch& batch, Table& target, const Table& package, const QString& dataFolder,
                   bool isConfirmed, Imported& imported)
{
    std::vector<std::pair<QString, std::vector<Row>>> machines; // as they come in the package
    QHash<QString, size_t> numberOf;                            // from 1
    const auto take = [&](Row row) {
        const QString machine = row.text(database::ROBS_);
        size_t& number = numberOf[machine];
        if (number == 0) {
            machines.emplace_back(machine, std::vector<Row>());
            number = machines.size();
        }
        machines[number - 1].second.push_back(std::move(row));
    };
    if (const Result read = readPackage(target, package, take); !read)
        return read;

    accounts::MachineCompanies companies(dataFolder);
    if (!companies.result())
        return companies.result();
    for (const auto& [machine, readings] : machines)
        companies.readFor(readings.back().text(database::VEZA_).trimmed(), machine);
    const QSet<QString> moved = movedWithinCompany(package, dataFolder);
    size_t unknown = 0;
    for (auto& [machine, readings] : machines) {
        accounts::Received received;
        try {
            received = accounts::receiveReadings(target, machine, std::move(readings), companies);
        } catch (const std::overflow_error&) { // the packages behind this one are still to be added
            return tooLarge(package, machine);
        }
        for (const Row& row : received.changed)
            batch.store(target, row);
        for (const Row& row : received.added)
            batch.append(target, row);
        imported.rows += std::ssize(received.added);
        unknown += !received.isKnown;
        for (const auto& [isSo, remark] : {std::pair(received.isRecounted, recounted),
                                           {received.wasThere, wereThere},
                                           {received.isDoubtful, doubtful},
                                           {received.hasOtherPercentages, otherPercentages},
                                           {!received.isInRegister, notInRegister},
                                           {received.isElsewhere, elsewhere},
                                           {!received.added.empty() && moved.contains(machine), otherObject},
                                           {!received.isKnown, notKnown}})
            if (isSo)
                imported.remarks[remark] << machine;
        if (!received.added.empty())
            imported.doubts.look(machine, received.account);
    }
    const bool isStrange = unknown != 0 && 2 * unknown >= machines.size();
    return isStrange && !isConfirmed ? Outcome::Changed : Outcome::Ok;
}

Result import(const QString& dataFolder, const QString& name, Table& target, bool isConfirmed, Imported& imported)
{
    if (const Result made =
            tables::tableExists(dataFolder, IMPORTS) ? Result() : tables::createTable(dataFolder, IMPORTS);
        !made)
        return made;
    Table receipts(dataFolder, IMPORTS, Access::Exclusive);
    if (!receipts)
        return receipts.result();
    if (files::exists(noteOf(name))) // another station was stopped in this import
        return Outcome::Held;

    std::optional<ReceivedServiceLines> serviceLines;
    tables::Batch batch(dataFolder);
    {
        const Table package(packageFile(name), Access::Reading);
        const bool holdsReadings = transfer::packageKind(name) == PackageKind::CounterBook;
        Result result = checkPackage(package, holdsReadings ? SOLVAR_I : SOLSER_I);
        if (result == Outcome::Damaged)
            imported.fate = Imported::PackageDamaged;
        if (result)
            result = tables::hasAllFields(target, holdsReadings ? database::APT : database::APX);
        if (!result || !(result = tables::pack(target, database::isDeadRow))
            || !(result = holdsReadings ? addReadings(batch, target, package, dataFolder, isConfirmed, imported)
                                        : addServiceLines(batch, target, package,
                                                          serviceLines.emplace(dataFolder, target), imported)))
            return result;
    }
    Row receipt = receipts.blank();
    const QString id = QUuid::createUuid().toString(QUuid::Id128);
    receipt.set(RECEIPT_, id);
    batch.append(receipts, receipt);
    files::makeFolder(notesFolder());
    if (QString reason; !files::writeWhole(noteOf(name), (id + u'\n' + forNote(dataFolder)).toUtf8(), &reason))
        return {Outcome::Failed, noteOf(name) + u": "_s + reason};
    if (const Result stored = batch.commit(); !stored) {
        if (stored == Outcome::Failed)
            imported.fate = Imported::Unconfirmed;
        return stored;
    }
    removeImported(name, imported);
    return {};
}

} // namespace

void finishInterruptedImports()
{
    Imported imported;
    for (const files::FolderFile& note : files::folderList(notesFolder()))
        std::ignore = settle(note.name, imported); // where it is not known, who adds the package hears why
}

Imported RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(const QString& dataFolder, const QString& name)
{
    const PackageKind kind = transfer::packageKind(name);
    if (kind == PackageKind::None)
        return {};
    Imported before;
    if (!settleOrAsk(name, before) || before.fate == Imported::Added)
        return before;
    if (!files::exists(packageFile(name)))
        return {.fate = Imported::Added, .remarks = {{gone, {name}}}};
    const bool holdsReadings = kind == PackageKind::CounterBook;
    for (const bool isConfirmed : {false, true}) {
        Imported imported;
        Table target(dataFolder, holdsReadings ? database::APT : database::APX, Access::Exclusive);
        if (target.result() == Outcome::Missing) {
            boxes::C_GRESKA(holdsReadings ? u"UNIT ACCOUNTS"_s : u"UNIT SERVICES"_s, u"File not found"_s);
            return {};
        }
        const Result result = [&] {
            const boxes::EC_P wait;
            return target ? import(dataFolder, name, target, isConfirmed, imported) : target.result();
        }();
        if (result == Outcome::Changed) { // others can go on while the question is open
            std::ignore = target.close();
            if (!confirmRisk(
                    u"%1:;half of its machines or more lack the readings that the;worker counted from, in;%2.; ;If the package "
                    u"belongs to another firm or year, press Cancel.;If it is from here, press Add, and check the machines;"
                    u"that the summary names.; ;Polovina aparata ili više nema čitanja od kojih je;inkasant računao. Ako je "
                    u"paket iz druge firme ili godine,;pritisnite Cancel. Ako je odavde, pritisnite Add i;proverite aparate "
                    u"koje odgovor navodi."_s.arg(name, session::firmAndYear(dataFolder)),
                    title, u"Add"))
                return {};
            continue;
        }
        okOrReport(result, holdsReadings ? u"Units Accounts"_s : u"Units Services"_s);
        return imported;
    }
    return {};
}

void RODUZUVE_PACKAGES_APPEND_IN_DATABASE(const QString& dataFolder, const QMap<int, QString>& marked)
{
    if (marked.isEmpty()) {
        showBox(u"No mark package selections"_s, title, {cancelButton.toString()}, boxes::icons::question, Ink::Red);
        return;
    }
    QString selection;
    for (const auto [number, name] : marked.asKeyValueRange())
        selection += u"%1 -> %2;"_s.arg(QString::number(number).rightJustified(2), name);
    if (!session::isYearForPackages(dataFolder, title)
        || !confirm(u"SELECTED PACKAGES:; ;%1;being add into database;being deleted from list; ;%2"_s.arg(
                        selection, session::firmAndYear(dataFolder)),
                    title, u"Add")
        || !users::C__SIFRA(users::itemLevel))
        return;

    qint64 brr1 = 0, bss1 = 0;
    std::map<QStringView, QStringList> remarks;
    accounts::DoubtfulReadings doubts;
    for (const QString& name : marked) {
        const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(dataFolder, name);
        if (imported.fate == Imported::Added) {
            (transfer::packageKind(name) == PackageKind::CounterBook ? brr1 : bss1) += imported.rows;
            for (const auto& [remark, machines] : imported.remarks)
                remarks[remark] << machines;
            doubts.add(imported.doubts);
        } else {
            remarks[remarkOn(imported.fate)] << name;
        }
        boxes::tone(1000);
    }
    QString summary = u"Add into database:;sum %1 roduzuve packages;and %2 data for counters;"
                      u"and %3 data for services; "_s.arg(marked.size())
                          .arg(brr1)
                          .arg(bss1);
    const auto addRemarks = [&](std::span<const QStringView> lists) {
        for (const QStringView remark : lists) {
            if (const auto found = remarks.find(remark); found != remarks.end()) {
                found->second.removeDuplicates();
                summary += u";%1;%2; "_s.arg(remark, found->second.join(u", "));
            }
        }
    };
    addRemarks(shortLists);
    if (!doubts.text().isEmpty())
        summary += u';' + doubts.text();
    addRemarks(longLists);
    if (remarks.empty() && doubts.text().isEmpty())
        showSuccess(summary, title);
    else if (remarks.contains(notAdded) || remarks.contains(damaged) || remarks.contains(unconfirmed))
        showFailure(summary, title);
    else
        showBox(summary, title, {okButton.toString()}, boxes::icons::warning, Ink::Red);
}

} // namespace package
