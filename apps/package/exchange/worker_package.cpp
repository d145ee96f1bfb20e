#include "apps/package/exchange/worker_package.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/ftp_programs.h"
#include "apps/package/exchange/messages.h"
#include "apps/package/readings/open_package.h"
#include "platform/boxes/file_boxes.h"
#include "platform/files/lock_file.h"
#include "platform/files/move_file.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/tables/maintenance.h"
#include "platform/tables/remake.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/transfer/transfer.h"

#include <QHash>
#include <QLockFile>
#include <QRegularExpression>
#include <QSet>

namespace package {

using database::MERVO_;
using database::okOrReport;
using database::ROBS_;
using tables::Access;
using tables::Result;
using tables::Row;
using tables::Table;
using transfer::PackageKind;
using transfer::UploadNote;

namespace {

struct Book {
    PackageKind kind;
    const tables::TableLayout& table;   // in the package folder
    const tables::TableLayout& package; // in the transfer folder
    QStringView name;
    QStringView heading;

    bool holdsReadings() const { return kind == PackageKind::CounterBook; }
    bool isNew(const Row& row) const { return !holdsReadings() || (!isCompanyRow(row) && !row.markedDeleted()); }
    QString title() const { return u"%1 send for company"_s.arg(name); }
};

const Book counterBook{PackageKind::CounterBook, SOLVAR, SOLVAR_I, u"[Roduzuve package]", u"C O U N T E R S  B O O K:"};
const Book serviceBook{PackageKind::ServiceBook, SOLSER, SOLSER_I, u"[Service Book]", u"S E R V I C E  B O O K:"};

// The package of which the upload note tells. The one in the transfer folder may be another edition's by then.
QString sendingCopy()
{
    return packageFolder() + u"\\SENDING.DBF"_s;
}

// Nothing = no upload is left to be finished.
std::optional<UploadNote> uploadNote()
{
    if (!files::exists(uploadNoteFile()) || !files::exists(sendingCopy()))
        return std::nullopt;
    return UploadNote::fromText(files::readWhole(uploadNoteFile()).value_or(""));
}

bool forgetUpload()
{
    return boxes::removeOrReport(uploadNoteFile()) && boxes::removeOrReport(sendingCopy());
}

// Empty unless the log names a package of this book: any other name could replace a table of the worker.
QString nameOnServer(const Book& book)
{
    static const QRegularExpression notOfName(uR"(.*[/\\]|[<>\r\n])"_s);
    const QString log = QString::fromUtf8(files::readWhole(transferFile(transfer::uploadLog)).value_or(""));
    const QString name = log.trimmed().remove(notOfName);
    return transfer::packageKind(name) == book.kind ? files::safeName(name) : QString();
}

// MERVO_ tells the office where a reading stood in the work package.
Row numbered(Row row, tables::RecordNumber record)
{
    if (row.structure()->find(MERVO_))
        std::ignore = row.setWhole(MERVO_, record); // no package has ten million rows
    return row;
}

// A machine that was read also loses its company row, which is out of date now. But where it was read again since a
// send that was broken off, the sent readings become company rows: the new one counts from them.
Result takeOut(Table& table, const Book& book, const Table& sent)
{
    QHash<QByteArray, int> sentRows;
    sent.forEach([&](const Row& row) {
        ++sentRows[numbered(row, 0).bytes()];
        return true;
    });
    QSet<tables::RecordNumber> arrived;
    QSet<QString> read, readAgain;
    table.forEach([&](const Row& row) {
        if (book.isNew(row) && sentRows[numbered(row, 0).bytes()]-- > 0) {
            arrived << row.record();
            read << row.wholeText(ROBS_);
        } else if (book.isNew(row)) {
            readAgain << row.wholeText(ROBS_);
        }
        return true;
    });
    return tables::rewrite(table, [&](Row& row) {
        const bool hasArrived = arrived.contains(row.record());
        if (!book.holdsReadings())
            return !hasArrived;
        const QString machine = row.wholeText(ROBS_);
        row = numbered(row, row.record());
        if (hasArrived)
            row.set(database::ZNAK_, companyMark);
        return !row.markedDeleted() && (!read.contains(machine) || readAgain.contains(machine));
    });
}

bool tidyUp(Table table, const Book& book, const QString& name)
{
    const QString path = inPackageFolder(book.table);
    boxes::copyOrReport(sendingCopy(), packageFolder() + u'\\' + name);
    if (const Table sent(sendingCopy(), Access::Reading);
        !okOrReport(sent.result(), sendingCopy()) || !okOrReport(takeOut(table, book, sent), path))
        return false;
    const bool isEmptyBook = !book.holdsReadings() && table.count() == 0;
    return okOrReport(table.close(), path) && forgetUpload() && (!isEmptyBook || boxes::removeOrReport(path));
}

// For a package that the server has. False after a box: its rows are still in the table.
bool finishSend(Table table, const Book& book, const QString& name)
{
    const bool isTidy = tidyUp(std::move(table), book, name);
    showSuccess(u"%1 for company;%2;   %3;UPLOAD TO INTERNET IS EXECUTED"_s.arg(book.name, book.heading, name),
                book.title());
    return isTidy;
}

void showNotSent(const Book& book)
{
    showFailure(u"%1 for company;UPLOAD TO INTERNET NOT EXECUTED"_s.arg(book.name), book.title(), cancelButton);
}

void showNothingToSend(const Book& book, QStringView secondLine)
{
    showFailure(
        u"In packet %1 no new data;%2;Empty packet is not sent to the Internet;"
        u"Create and fill package from operations:; ;Use [Company package] for data entry"_s.arg(book.name, secondLine),
        book.title(), cancelButton);
}

// The name under which the server has it; empty after a box.
QString upload(const Edition& edition, const Book& book, const Table& table)
{
    const Result formed = tables::remakeTable(transferFolder.toString(), book.package, [&](const tables::AddRow& add) {
        table.forEach([&](const Row& row) {
            if (book.isNew(row))
                add(numbered(row, row.record()));
            return true;
        });
    });
    const QString package = inTransferFolder(book.package);
    const bool isReady = okOrReport(formed, package) && boxes::removeOrReport(transferFile(transfer::uploadLog))
                         && forgetUpload() && boxes::copyOrReport(package, sendingCopy());
    const Transfer sent = isReady ? PACKAGE_UPLOAD(edition, book.package) : Transfer::NotRun;
    const QString name = sent == Transfer::Done ? nameOnServer(book) : QString();
    if (name.isEmpty() && sent != Transfer::NoConnection)
        showNotSent(book);
    return name;
}

// True when the book was sent or had nothing new. It is held all the while, so that no second window adds to it.
bool send(const Edition& edition, const Book& book, QStringView whenEmpty)
{
    const QString path = inPackageFolder(book.table);
    Table table(packageFolder(), book.table, Access::Exclusive);
    if (!okOrReport(checkLayout(table, book.table), path)
        || (book.holdsReadings() && !hasAllCounters(readingsToFill(table), u"NOT SENT", book.title()))
        || !boxes::copyOrReport(path, path + u"_RESERVE"_s))
        return false;
    qint64 count = 0;
    table.forEach([&](const Row& row) {
        count += book.isNew(row);
        return true;
    });
    if (count == 0) {
        showNothingToSend(book, whenEmpty);
        return okOrReport(takeOut(table, book, Table::inMemory(book.package)), path);
    }
    showSuccess(u"In packet %1 has new data;The package contains a total data  = %2"_s.arg(book.name).arg(count),
                book.title());
    const QString name = upload(edition, book, table);
    return !name.isEmpty() && finishSend(std::move(table), book, name);
}

// Nothing more is sent before it is known what became of the last package. False after a box.
bool settleLastUpload(const Edition& edition)
{
    if (const std::optional<UploadNote> note = uploadNote(); note && !note->hasArrived) {
        const Transfer asked = askAboutLastUpload(edition);
        if (asked == Transfer::NotRun)
            showNotSent(counterBook);
        if (asked != Transfer::Done)
            return false;
    }
    return finishInterruptedSend();
}

} // namespace

bool hasAllCounters(const std::vector<Row>& toFill, QStringView refusal, QStringView title)
{
    QStringList machines;
    for (const Row& reading : toFill)
        machines << reading.text(ROBS_);
    machines.removeDuplicates();
    if (!machines.isEmpty())
        showFailure(
            u"%1. Readings without counters:;%2; ;Enter the counters, or delete the reading.;"
            u"If all of them really are 0, pick the operation CMC (Clear Memory).;If IN or OUT alone is 0, pick PLAY.; ;"
            u"Upišite brojače ili obrišite čitanje.;Ako su svi zaista 0, izaberite operaciju CMC.;"
            u"Ako je samo IN ili samo OUT zaista 0, izaberite PLAY."_s.arg(refusal, machines.join(u", ")),
            title, cancelButton);
    return machines.isEmpty();
}

void setDamagedServiceBookAside()
{
    const QString book = inPackageFolder(SOLSER);
    if (!(checkLayout(Table(packageFolder(), SOLSER, Access::Exclusive), SOLSER) == tables::Outcome::Damaged))
        return;
    QString reason;
    if (const QString kept = files::setAside(book, &reason); kept.isEmpty())
        boxes::C_GRESKA(reason, book);
    else
        showFailure(
            u"THE SERVICE BOOK WAS DAMAGED. It is kept as;%1; ;Enter the lines again that were not sent. They may "
            u"still be;read in that file, with a program for plain texts.; ;Ponovo upišite stavke koje nisu "
            u"poslate. Možda se još;mogu pročitati u tom fajlu, programom za obične tekstove."_s.arg(
                files::native(kept)),
            serviceBook.name);
}

bool finishInterruptedSend()
{
    setDamagedServiceBookAside();
    const std::optional<UploadNote> note = uploadNote();
    for (const Book* book : {&counterBook, &serviceBook}) {
        if (!note || !note->hasArrived || transfer::packageKind(note->name) != book->kind)
            continue;
        const QString path = inPackageFolder(book->table);
        if (!files::exists(path))
            return forgetUpload();
        Table table(packageFolder(), book->table, Access::Exclusive);
        return okOrReport(checkLayout(table, book->table), path)
               && finishSend(std::move(table), *book, files::safeName(note->name));
    }
    return true;
}

void RODUZUVE_PACKAGE_UPLOAD(const Edition& edition)
{
    makeExchangeFolders();
    const QString printFirst = u" ;Print the bills for the objects first:;what is sent leaves the list.; ;"
                               "Prvo štampajte račune za objekte:;što se pošalje nestaje sa spiska."_s;
    if (!confirm(u"Send a [Roduzuve package] for Company:;upload [Roduzuve package] to internet;"_s
                     + (edition == collectorEdition ? printFirst : QString()),
                 counterBook.title(), u"Upload"))
        return;
    // All editions on this computer hand their packages over under the same names.
    const QString lockFile = transferFile(u"SENDING.LOCK");
    QLockFile alone(files::native(lockFile));
    if (!files::tryLock(alone))
        return alone.error() == QLockFile::LockFailedError ? boxes::S_NET(transferFolder.toString())
                                                           : boxes::notWritten(lockFile);
    if (!settleLastUpload(edition))
        return;
    if (!files::exists(inPackageFolder(SOLVAR)))
        return showFailure(u"Work [Roduzuve package] COUNTER BOOK not found"_s, u"[Roduzuve package] is lost",
                           cancelButton);
    if (!send(edition, counterBook, u"C O U N T E R  B O O K  (NO NEW DATA)"))
        return;
    if (files::exists(inPackageFolder(SOLSER)))
        send(edition, serviceBook, u"S E R V I C E  B O O K (NO NEW DATA)");
    else
        showNothingToSend(serviceBook, u"S E R V I C E  B O O K  (NO NEW DATA)");
}

} // namespace package
