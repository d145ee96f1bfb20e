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
constexpr QStringView elsewhere = u"read for another company - čitano za drugu firmu";
constexpr QStringView asSent = u"its account needs CALCULATION - njegovom računu treba CALCULATION";
constexpr QStringView doubtful = u"which reading of the day was first? - koje čitanje tog dana je prvo?";

// Its rows as they are to be stored, dead ones left out.
Result readPackage(const Table& target, const Table& package, const std::function<void(Row row)>& take)
{
    Result result;
    package.forEach([&](const Row& sent) {
        Row row = target.blank();
        if (!row.copyFrom(sent))
            result = {Outcome::DoesNotFit,
                      u"%1: a number of machine %2 is too large"_s.arg(package.file(), sent.text(database::ROBS_))};
        row.setMarkedDeleted(false);
        if (!database::isDeadRow(row))
            take(std::move(row));
        return bool(result);
    });
    return result;
}

Result addServiceLines(tables::Batch& batch, Table& books, const Table& package, const Table& cards, Imported& imported)
{
    using namespace database;
    return readPackage(books, package, [&](Row line) {
        const QString machine = line.text(ROBS_);
        line.set(TEXT_, text::inOneLine(line.text(TEXT_)));
        bool isThere = false;
        books.forEach(books.orderBy(byCodeAndService).range({machine}), [&](const Row& each) {
            isThere = each.date(DAT0_) == line.date(DAT0_) && each.whole(FLAG_) == line.whole(FLAG_)
                      && each.text(TEXT_) == line.text(TEXT_);
            return !isThere;
        });
        if (isThere)
            return;
        ++imported.rows;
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

Result addReadings(tables::Batch& batch, Table& target, accounts::Accounts stored, const Table& package,
                   const Table& cards, const Table& companies, Imported& imported)
{
    std::map<QString, std::vector<Row>> machines;
    const Result read =
        readPackage(target, package, [&](Row row) { machines[row.text(database::ROBS_)].push_back(std::move(row)); });
    if (!read)
        return read;

    QSet<QString> numbers;
    companies.forEach([&](const Row& company) {
        numbers << accounts::companyOfItems(company.text(database::FMBR_));
        return true;
    });
    for (auto& [machine, readings] : machines) {
        const Row card = cards.row(cards.orderBy(database::byCode).seek({machine}));
        const QString stands = card.text(database::JMBR_);
        const auto known = stored.find(machine);
        const accounts::Received received = accounts::receiveReadings(
            known == stored.end() ? accounts::readingsOf(target, machine) : std::move(known->second),
            std::move(readings), numbers, stands);
        if (received.added.empty())
            continue;
        for (const Row& row : received.changed)
            batch.store(target, row);
        for (const Row& row : received.added)
            batch.append(target, row);
        imported.rows += std::ssize(received.added);
        const bool isElsewhere = std::ranges::any_of(received.added, [&](const Row& reading) {
            return accounts::companyOfItems(reading.text(database::VEZA_)) != accounts::companyOfItems(stands);
        });
        if (!card.exists())
            imported.remarks[machine] << notInRegister.toString();
        else if (isElsewhere)
            imported.remarks[machine] << elsewhere.toString();
        if (!received.isKnown)
            imported.remarks[machine] << asSent.toString();
        if (received.isDoubtful)
            imported.remarks[machine] << doubtful.toString();
    }
    return {};
}

Result import(const QString& dataFolder, const QString& name, Table& target, Imported& imported)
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
        result = holdsReadings ? addReadings(batch, target, std::move(accounts), package, cards, companies, imported)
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
    Imported imported;
    Table target(dataFolder, holdsReadings ? database::APT : database::APX, Access::Exclusive);
    if (target.result() == Outcome::Missing) {
        boxes::C_GRESKA(holdsReadings ? u"UNIT ACCOUNTS"_s : u"UNIT SERVICES"_s, u"File not found"_s);
        return {};
    }
    const Result result = [&] {
        const boxes::EC_P wait;
        return target ? import(dataFolder, name, target, imported) : target.result();
    }();
    imported.isAdded = okOrReport(result, holdsReadings ? u"Units Accounts"_s : u"Units Services"_s);
    if (imported.isAdded)
        boxes::removeOrReport(inPackageFolder(name));
    return imported;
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
        || !confirm(u"SELECTED PACKAGES:; ;%1;being add into database;being deleted from list"_s.arg(selection), title,
                    u"Add")
        || !users::C__SIFRA(users::itemLevel))
        return;

    qint64 brr1 = 0, bss1 = 0;
    std::map<QString, QStringList> remarks;
    for (const QString& name : marked) {
        const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(dataFolder, name);
        if (imported.isAdded) {
            (transfer::packageKind(name) == PackageKind::CounterBook ? brr1 : bss1) += imported.rows;
            for (const auto& [machine, each] : imported.remarks)
                remarks[machine] << each;
        }
        boxes::tone(1000);
    }
    QString summary = u"Add into database:;sum %1 roduzuve packages;and %2 data for counters;"
                      u"and %3 data for services; "_s.arg(marked.size())
                          .arg(brr1)
                          .arg(bss1);
    for (auto& [machine, each] : remarks) {
        each.removeDuplicates();
        summary += u";%1: %2"_s.arg(machine, each.join(u", "));
    }
    showSuccess(summary, title);
}

} // namespace package
