#include "apps/package/exchange/import.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/messages.h"
#include "apps/package/exchange/package_check.h"
#include "platform/boxes/file_boxes.h"
#include "platform/tables/batch.h"
#include "platform/tables/lacking_fields.h"
#include "platform/text/blanks.h"
#include "platform/users/access.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/packages/received_readings.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"
#include "shared/session/later_year.h"
#include "shared/transfer/transfer.h"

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

// What the summary says of a machine.
constexpr QStringView notInRegister = u"not in the register - nije u registru";
constexpr QStringView elsewhere = u"read for another company or venue - čitano za drugu firmu ili objekat";
constexpr QStringView otherPercentages = u"other percentages than on the paper - drugi procenti nego na papiru";
constexpr QStringView doubtful = u"which reading of the day was first? - koje čitanje tog dana je prvo?";

// Its rows as they are to be stored, dead ones left out.
Result readPackage(const Table& target, const Table& package, const std::function<void(const Row& sent, Row row)>& take)
{
    Result result;
    package.forEach([&](const Row& sent) {
        Row row = target.blank();
        if (!row.copyFrom(sent))
            result = {Outcome::DoesNotFit,
                      u"%1: a number of machine %2 is too large"_s.arg(package.file(), sent.text(database::ROBS_))};
        row.setMarkedDeleted(false);
        if (!database::isDeadRow(row))
            take(sent, std::move(row));
        return bool(result);
    });
    return result;
}

Result addServiceLines(tables::Batch& batch, Table& books, const Table& package, const Table& cards, Imported& imported)
{
    using namespace database;
    return readPackage(books, package, [&](const Row&, Row line) {
        const QString machine = line.text(ROBS_);
        line.set(TEXT_, text::inOneLine(line.text(TEXT_)));
        bool isThere = false;
        books.forEach(books.orderBy(byCodeAndService).range({machine}), [&](const Row& each) {
            isThere = each.date(DAT0_) == line.date(DAT0_) && each.whole(FLAG_) == line.whole(FLAG_)
                      && each.text(TEXT_) == line.text(TEXT_);
            return !isThere;
        });
        ++(isThere ? imported.known : imported.rows);
        if (isThere)
            return;
        batch.append(books, line);
        if (cards.orderBy(byCode).seek({machine}) == 0)
            imported.remarks[machine] = {notInRegister.toString()};
    });
}

// Most tables have no dead row: then the accounts of the package's machines are read on the same way.
Result packAndRead(Table& items, const Table& package, accounts::Accounts& accounts)
{
    package.forEach([&](const Row& row) {
        accounts.try_emplace(row.text(database::ROBS_));
        return true;
    });
    if (accounts.size() > accounts::MostAccounts)
        accounts.clear(); // they are looked up
    bool isClean = true;
    accounts::readAccounts(items, accounts,
                           [&](const Row& row) { return isClean = !row.markedDeleted() && !database::isDeadRow(row); });
    const Result packed = isClean ? Result() : tables::pack(items, database::isDeadRow);
    if (packed && !isClean)
        accounts::readAccounts(items, accounts);
    return packed;
}

// Changed: half of the machines or more are not known here, and nobody was asked yet.
Result addReadings(tables::Batch& batch, Table& target, accounts::Accounts stored, const Table& package,
                   const Table& cards, const Table& companies, bool isConfirmed, Imported& imported)
{
    std::map<QString, std::vector<Row>> machines;
    QHash<QString, Row> onPaper; // where the worker's list has each machine
    const auto take = [&](const Row& sent, Row row) {
        const QString machine = row.text(database::ROBS_);
        onPaper.insert(machine, sent);
        machines[machine].push_back(std::move(row));
    };
    if (const Result read = readPackage(target, package, take); !read)
        return read;

    QSet<QString> numbers;
    companies.forEach([&](const Row& company) {
        numbers << accounts::companyOfItems(company.text(database::FMBR_));
        return true;
    });
    size_t unknown = 0;
    for (auto& [machine, readings] : machines) {
        const Row card = cards.row(cards.orderBy(database::byCode).seek({machine}));
        const QString stands = accounts::companyOfItems(card.text(database::JMBR_));
        imported.known += std::ssize(readings);
        const auto known = stored.find(machine);
        const accounts::Received received = accounts::receiveReadings(
            known == stored.end() ? accounts::readingsOf(target, machine) : std::move(known->second),
            std::move(readings), numbers, card.text(database::JMBR_));
        for (const Row& row : received.changed)
            batch.store(target, row);
        for (const Row& row : received.added)
            batch.append(target, row);
        imported.rows += std::ssize(received.added);
        imported.known -= std::ssize(received.added);
        imported.recounted += received.recounted;
        unknown += !received.isKnown;
        if (received.added.empty())
            continue;
        Row paper = onPaper[machine]; // its company may have got another number since
        paper.set(database::JMBR_, card.text(database::JMBR_));
        const bool isElsewhere = database::venueKey(paper) != database::venueKey(card)
                                 || std::ranges::any_of(received.added, [&](const Row& reading) {
                                        return accounts::companyOfItems(reading.text(database::VEZA_)) != stands;
                                    });
        if (!card.exists())
            imported.remarks[machine] << notInRegister.toString();
        else if (isElsewhere)
            imported.remarks[machine] << elsewhere.toString();
        if (received.hasOtherPercentages)
            imported.remarks[machine] << otherPercentages.toString();
        if (received.isDoubtful)
            imported.remarks[machine] << doubtful.toString();
        imported.doubts.look(machine, received.account);
    }
    const bool isStrange = unknown != 0 && 2 * unknown >= machines.size();
    return isStrange && !isConfirmed ? Outcome::Changed : Outcome::Ok;
}

Result import(const QString& dataFolder, const QString& name, Table& target, bool isConfirmed, Imported& imported)
{
    const Table package(inPackageFolder(name), Access::Reading);
    const bool holdsReadings = transfer::packageKind(name) == PackageKind::CounterBook;
    const Table cards = Table::copyOf(dataFolder, database::APS);
    const Table companies(dataFolder, database::APFIR, Access::Reading);
    tables::Batch batch(dataFolder);
    Result result = checkPackage(package, holdsReadings ? SOLVAR_I : SOLSER_I);
    if (result)
        result = tables::hasAllFields(target, holdsReadings ? database::APT : database::APX);
    accounts::Accounts accounts;
    if (result)
        result = holdsReadings ? packAndRead(target, package, accounts) : tables::pack(target, database::isDeadRow);
    if (result)
        result = cards ? companies.result() : cards.result();
    if (result)
        result = holdsReadings
                     ? addReadings(batch, target, std::move(accounts), package, cards, companies, isConfirmed, imported)
                     : addServiceLines(batch, target, package, cards, imported);
    return result ? batch.commit() : result;
}

} // namespace

Imported RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(const QString& dataFolder, const QString& name)
{
    const PackageKind kind = transfer::packageKind(name);
    if (kind == PackageKind::None)
        return {};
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
        if (result != Outcome::Changed) {
            imported.isAdded = okOrReport(result, holdsReadings ? u"Units Accounts"_s : u"Units Services"_s);
            if (imported.isAdded)
                boxes::removeOrReport(inPackageFolder(name));
            return imported;
        }
        std::ignore = target.close(); // others can go on while the question is open
        if (!confirmRisk(
                u"%1:;half of its machines or more lack the readings that the;worker counted from, in;%2.;Is "
                u"it from here? Has he still to bring a file?; ;Polovina aparata ili više nema čitanja od "
                u"kojih je;inkasant računao. Da li je paket odavde?;Da li treba još da donese neki fajl?"_s.arg(
                    name, session::firmAndYear(dataFolder)),
                title, u"Add"))
            return {};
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
    if (!session::mayChange(dataFolder)
        || !confirm(u"SELECTED PACKAGES:; ;%1;being add into database;being deleted from list; ;%2"_s.arg(
                        selection, session::firmAndYear(dataFolder)),
                    title, u"Add")
        || !users::C__SIFRA(users::itemLevel))
        return;

    qint64 brr1 = 0, bss1 = 0;
    Imported all;
    QStringList notAdded;
    for (const QString& name : marked) {
        const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(dataFolder, name);
        if (imported.isAdded) {
            (transfer::packageKind(name) == PackageKind::CounterBook ? brr1 : bss1) += imported.rows;
            all.known += imported.known;
            all.recounted += imported.recounted;
            for (const auto& [machine, remarks] : imported.remarks)
                all.remarks[machine] << remarks;
            all.doubts.add(imported.doubts);
        } else {
            notAdded << name;
        }
        boxes::tone(1000);
    }
    QString summary = u"Add into database:;sum %1 roduzuve packages;and %2 data for counters;"
                      u"and %3 data for services; "_s.arg(marked.size())
                          .arg(brr1)
                          .arg(bss1);
    if (!notAdded.isEmpty())
        summary += u";NOT ADDED - NIJE DODATO: %1; "_s.arg(notAdded.join(u", "));
    if (all.known != 0)
        summary += u";there already - već dodato: %1"_s.arg(all.known);
    if (all.recounted != 0)
        summary += u";recounted - ponovo obračunato: %1"_s.arg(all.recounted);
    for (auto& [machine, remarks] : all.remarks) {
        remarks.removeDuplicates();
        summary += u";%1: %2"_s.arg(machine, remarks.join(u", "));
    }
    if (!all.doubts.text().isEmpty())
        summary += u';' + all.doubts.text();
    showSuccess(summary, title);
}

} // namespace package
