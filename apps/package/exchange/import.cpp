#include "apps/package/exchange/import.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/messages.h"
#include "apps/package/exchange/package_check.h"
#include "platform/files/folder_list.h"
#include "platform/files/paths.h"
#include "platform/files/remove_file.h"
#include "platform/files/write_whole.h"
#include "platform/tables/batch.h"
#include "platform/tables/lacking_fields.h"
#include "platform/users/access.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/transfer/transfer.h"

#include <QDir>
#include <QUuid>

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

Result erase(const QString& path)
{
    return files::removeFile(path) ? Result() : Result(Outcome::Failed, path);
}

// The package first: without the note nobody would know that it is imported.
Result eraseImported(const QString& name)
{
    const Result erased = erase(packageFolder() + u'\\' + name);
    return erased ? erase(noteOf(name)) : erased;
}

Result settle(const QString& name)
{
    const std::optional<QByteArray> note = files::readWhole(noteOf(name));
    if (!note)
        return {Outcome::Failed, noteOf(name)};
    const qsizetype end = note->indexOf('\n');
    if (end < 0) // the rest of a writing that was broken off
        return erase(noteOf(name));
    const Table receipts(files::native(QString::fromUtf8(note->mid(end + 1))), IMPORTS, Access::Exclusive);
    if (!receipts)
        return receipts.result();
    bool isStored = false;
    receipts.forEach([&](const Row& row) {
        isStored = row.stored(RECEIPT_) == note->left(end);
        return !isStored;
    });
    return isStored ? eraseImported(name) : erase(noteOf(name));
}

Result addRows(tables::Batch& batch, Table& target, const Table& package)
{
    Result result;
    package.forEach([&](const Row& sent) {
        Row row = target.blank();
        if (!row.copyFrom(sent))
            result = {Outcome::DoesNotFit,
                      u"%1: a number of machine %2 is too large"_s.arg(package.file(), sent.text(database::ROBS_))};
        row.setMarkedDeleted(false);
        if (!database::isDeadRow(row))
            batch.append(target, row);
        return bool(result);
    });
    return result;
}

Result import(const QString& dataFolder, const QString& name, Table& target, qint64& rows)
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

    tables::Batch batch(dataFolder);
    {
        const Table package(packageFolder() + u'\\' + name, Access::Reading);
        const bool holdsReadings = transfer::packageKind(name) == PackageKind::CounterBook;
        Result result = checkPackage(package, holdsReadings ? SOLVAR_I : SOLSER_I);
        if (result)
            result = tables::hasAllFields(target, holdsReadings ? database::APT : database::APX);
        if (!result || !(result = addRows(batch, target, package))
            || !(result = tables::pack(target, database::isDeadRow)))
            return result;
        rows = package.count();
    }
    Row receipt = receipts.blank();
    const QString id = QUuid::createUuid().toString(QUuid::Id128);
    receipt.set(RECEIPT_, id);
    batch.append(receipts, receipt);
    files::makeFolder(notesFolder());
    if (QString reason; !files::writeWhole(noteOf(name), (id + u'\n' + forNote(dataFolder)).toUtf8(), &reason))
        return {Outcome::Failed, noteOf(name) + u": "_s + reason};
    if (const Result stored = batch.commit(); !stored)
        return stored;
    database::reportRefusal(eraseImported(name)); // the rows are there; the note keeps it from being offered again
    return {};
}

} // namespace

bool finishInterruptedImports()
{
    return std::ranges::all_of(files::folderList(notesFolder()),
                               [](const files::FolderFile& note) { return okOrReport(settle(note.name), note.name); });
}

std::optional<qint64> RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(const QString& dataFolder, const QString& name)
{
    const PackageKind kind = transfer::packageKind(name);
    if (kind == PackageKind::None)
        return std::nullopt;
    const bool holdsReadings = kind == PackageKind::CounterBook;
    Table target(dataFolder, holdsReadings ? database::APT : database::APX, Access::Exclusive);
    if (target.result() == Outcome::Missing) {
        boxes::C_GRESKA(holdsReadings ? u"UNIT ACCOUNTS"_s : u"UNIT SERVICES"_s, u"File not found"_s);
        return std::nullopt;
    }
    qint64 rows = 0;
    const Result result = [&] {
        const boxes::EC_P wait;
        return target ? import(dataFolder, name, target, rows) : target.result();
    }();
    if (!okOrReport(result, holdsReadings ? u"Units Accounts"_s : u"Units Services"_s))
        return std::nullopt;
    return rows;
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
    if (!confirm(u"SELECTED PACKAGES:; ;%1;being add into database;being deleted from list"_s.arg(selection), title,
                 u"Add")
        || !users::C__SIFRA(users::itemLevel))
        return;

    qint64 brr1 = 0, bss1 = 0;
    QStringList skipped;
    for (const QString& name : marked) {
        if (const std::optional<qint64> rows = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(dataFolder, name))
            (transfer::packageKind(name) == PackageKind::CounterBook ? brr1 : bss1) += *rows;
        else
            skipped << name;
        boxes::tone(1000);
    }
    const QString summary = u"Add into database:;sum %1 roduzuve packages;and %2 data for counters;"
                            u"and %3 data for services; "_s.arg(marked.size())
                                .arg(brr1)
                                .arg(bss1);
    if (skipped.isEmpty())
        showSuccess(summary, title);
    else
        showFailure(summary + u";NOT ADDED:;"_s + skipped.join(u';'), title);
}

} // namespace package
