#include "apps/package/exchange/worker_package.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/ftp_programs.h"
#include "apps/package/exchange/messages.h"
#include "apps/package/exchange/package_check.h"
#include "apps/package/readings/open_package.h"
#include "platform/boxes/file_boxes.h"
#include "platform/files/move_file.h"
#include "platform/files/paths.h"
#include "platform/tables/maintenance.h"
#include "platform/tables/remake.h"
#include "platform/users/access.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/transfer/transfer.h"

#include <QHash>
#include <QRegularExpression>
#include <QSet>

namespace package {

using namespace database;
using tables::Access;
using tables::RecordNumber;
using tables::Result;
using tables::Row;
using tables::Table;
using transfer::PackageKind;

namespace {

struct Book {
    PackageKind kind;
    const tables::TableLayout& table;
    const tables::TableLayout& package;
    QStringView name;
    QStringView heading;

    bool holdsReadings() const { return kind == PackageKind::CounterBook; }
    bool isNew(const Row& row) const { return !holdsReadings() || (!isCompanyRow(row) && !row.markedDeleted()); }
    QString title() const { return u"%1 send for company"_s.arg(name); }
};

const Book counterBook{PackageKind::CounterBook, SOLVAR, SOLVAR_I, u"[Roduzuve package]", u"C O U N T E R S  B O O K:"};
const Book serviceBook{PackageKind::ServiceBook, SOLSER, SOLSER_I, u"[Service Book]", u"S E R V I C E  B O O K:"};

// Empty unless the log names a package of this book: any other name could replace a table of the worker.
QString nameOnServer(const Book& book, const QByteArray& uploadLog)
{
    static const QRegularExpression notOfName(uR"(.*[/\\]|[<>\r\n])"_s);
    const QString name = QString::fromUtf8(uploadLog).trimmed().remove(notOfName);
    return transfer::packageKind(name) == book.kind ? files::safeName(name) : QString();
}

// MERVO_ tells the office where a reading stood in the work package.
Row numbered(Row row, RecordNumber record)
{
    if (row.structure()->find(MERVO_))
        std::ignore = row.setWhole(MERVO_, record); // no package has ten million rows
    return row;
}

// Of each machine that was read, the last reading that was sent takes the place of the company row, since the next one
// counts from it.
Result takeOut(Table& table, const Book& book, const Table& sent)
{
    using Place = std::pair<QDate, RecordNumber>;
    QHash<QString, Place> last; // by machine
    sent.forEach([&](const Row& row) {
        Place& place = last[row.text(ROBS_)];
        place = std::max(place, Place(row.date(DAT1_), RecordNumber(row.whole(MERVO_))));
        return true;
    });
    return tables::rewrite(table, [&](Row& row) {
        const Place place(row.date(DAT1_), row.record()), sentLast = last.value(row.text(ROBS_));
        row = numbered(row, row.record());
        if (place == sentLast)
            row.set(ZNAK_, sentMark);
        return book.holdsReadings() && !row.markedDeleted() && place >= sentLast;
    });
}

QString notSent(const Book& book)
{
    return u"%1 for company;UPLOAD TO INTERNET NOT EXECUTED"_s.arg(book.name);
}

void showNothingToSend(const Book& book, QStringView secondLine)
{
    showFailure(
        u"In packet %1 no new data;%2;Empty packet is not sent to the Internet;"
        u"Create and fill package from operations:; ;Use [Company package] for data entry"_s.arg(book.name, secondLine),
        book.title(), cancelButton);
}

// The rows that the office gets; nothing after a box.
std::optional<qint64> formPackage(const Book& book, const Table& table)
{
    QSet<RecordNumber> begun;
    if (book.holdsReadings())
        for (const Row& reading : readingsToFill(table))
            begun << reading.record();
    qint64 count = 0;
    const Result formed = tables::remakeTable(packageFolder(), book.package, [&](const tables::AddRow& add) {
        table.forEach([&](const Row& row) {
            if (book.isNew(row) && !begun.contains(row.record())) {
                add(numbered(row, row.record()));
                ++count;
            }
            return true;
        });
    });
    return okOrReport(formed, inPackageFolder(book.package)) ? std::optional(count) : std::nullopt;
}

// True when the book was sent or had nothing new. It is held all the while, so that no second window adds to it.
bool send(const Edition& edition, const Book& book, QStringView whenEmpty)
{
    const QString path = inPackageFolder(book.table), package = inPackageFolder(book.package);
    Table table(packageFolder(), book.table, Access::Exclusive);
    if (!okOrReport(checkLayout(table, book.table), path) || !boxes::copyOrReport(path, path + u"_RESERVE"_s))
        return false;
    const std::optional<qint64> count = formPackage(book, table);
    if (!count)
        return false;
    if (*count == 0) {
        showNothingToSend(book, whenEmpty);
        return true;
    }
    showSuccess(u"In packet %1 has new data;The package contains a total data  = %2"_s.arg(book.name).arg(*count),
                book.title());
    const Transfer sent = PACKAGE_UPLOAD(edition, book.package);
    const QString name = nameOnServer(book, sent.log.value_or(""));
    if (name.isEmpty()) {
        if (sent.outcome != Transfer::NoConnection)
            showFailure(notSent(book), book.title(), cancelButton);
        return false;
    }
    boxes::copyOrReport(package, inPackageFolder(name));
    const bool hasLeft = book.holdsReadings() ? okOrReport(takeOut(table, book, Table(package, Access::Reading)), path)
                                              : okOrReport(table.close(), path) && boxes::removeOrReport(path);
    if (hasLeft)
        showSuccess(u"%1 for company;%2;   %3;UPLOAD TO INTERNET IS EXECUTED"_s.arg(book.name, book.heading, name),
                    book.title());
    else
        showFailure(notSent(book), book.title(), cancelButton);
    return hasLeft;
}

constexpr QStringView fetchTitle = u"[Company package] for roduzuves";

bool mayReplace()
{
    return showBox(u"DANGER:;Current work [Zuduveze package] will be replaced;"
                   u"with downloaded New [Company package].; ;Current roduzuve work data in [Roduzuve package];"
                   u"wil be permanently and irreversibly deleted; "_s,
                   fetchTitle, {u"Replace"_s, cancelButton.toString()}, boxes::icons::error, Ink::Red);
}

// The office may not have added his last reading yet, and his next one goes on from it. Where it has, it may have
// corrected the date: then the package has his time and counters behind the reading that they were counted from.
void goOnFrom(const Row& sent, Row& fetched)
{
    const auto time = [](const Row& row) { return std::pair(row.date(DAT1_), row.text(SAT1_)); };
    const auto reading = [](const Row& row) {
        return std::tuple(row.text(SAT1_), row.hundredths(ULAZ1_), row.hundredths(IZLA1_));
    };
    const bool isCorrected = reading(sent) == reading(fetched) && fetched.date(DAT1_) > sent.date(DAT0_);
    if (time(sent) <= time(fetched) || isCorrected)
        return;
    const Row office = fetched;
    for (const tables::FieldSpec& spec : APT.fields)
        fetched.setStored(spec.field, sent.stored(spec.field));
    if (accounts::companyOfItems(sent.text(VEZA_)) != accounts::companyOfItems(office.text(JMBR_)))
        for (const Field percentage : {PROC0_, PROC1_}) // it has moved to another company
            fetched.setStored(percentage, office.stored(percentage));
}

bool replaceWorkPackage(const Table& fetched)
{
    const QString path = inPackageFolder(SOLVAR);
    QHash<QString, Row> sent; // by machine
    if (files::exists(path)) {
        // A damaged work package may be replaced; one that another window works in may not.
        const Table workPackage(packageFolder(), SOLVAR, Access::Exclusive);
        if (workPackage.result() == tables::Outcome::Held)
            return okOrReport(workPackage.result(), path);
        if (checkLayout(workPackage, SOLVAR))
            workPackage.forEach([&](const Row& row) {
                if (row.text(ZNAK_) == sentMark)
                    sent.insert(row.text(ROBS_), row);
                return true;
            });
    }
    const Result replaced = tables::remakeTable(packageFolder(), SOLVAR, [&](const tables::AddRow& add) {
        fetched.forEach([&](Row row) {
            if (const auto own = sent.constFind(row.text(ROBS_)); own != sent.cend())
                goOnFrom(*own, row);
            add(row);
            return true;
        });
    });
    return okOrReport(replaced, path);
}

} // namespace

void setDamagedServiceBookAside()
{
    const QString book = inPackageFolder(SOLSER);
    if (!(checkLayout(Table(packageFolder(), SOLSER, Access::Exclusive), SOLSER) == tables::Outcome::Damaged))
        return;
    QString reason;
    if (const QString kept = files::setAside(book, &reason); kept.isEmpty())
        boxes::C_GRESKA(reason, book);
    else
        showFailure(u"THE SERVICE BOOK WAS DAMAGED. It is kept as;%1; ;Enter the lines again that were not sent.;"
                    u"Ponovo upišite stavke koje nisu poslate."_s.arg(files::native(kept)),
                    serviceBook.name);
}

void COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET(const Edition& edition)
{
    makeExchangeFolders();
    if (!confirm(u"Download [Company package] for roduzuve:;Receiving from the Internet for roduzuve"_s,
                 u"[Company package] for roduzuve", u"Download"))
        return;
    const Transfer::Outcome fetched = PACKAGE_DOWNLOAD(edition, Download::CompanyPackage).outcome;
    if (fetched == Transfer::NoConnection)
        return;
    if (fetched == Transfer::NotRun)
        return showFailure(u"New [Company package]:;not download from internet;DOWNLOAD FAILED "_s, fetchTitle);
    const QString file_target = inPackageFolder(fetchedPackage);

    const Table package(file_target, Access::Reading);
    bool isReplaced = false;
    if (okOrReport(checkPackage(package, SOLVAR), file_target)) {
        showSuccess(u"New [Company package]:;         %1;is download from internet;DOWNLOAD IS OK "_s.arg(
                        dateOfFile(file_target)),
                    fetchTitle);
        isReplaced = mayReplace() && users::C__SIFRA(users::itemLevel) && replaceWorkPackage(package);
    }
    if (isReplaced)
        showSuccess(
            u"Current work [Zuduveze package];I S  F U L L Y  R E P L A C E D;with download [Company package].;"_s,
            fetchTitle);
    else
        showBox(u"Current work [Zuduveze package];N O T  R E P L A C E D;with download [Company package].; "_s,
                fetchTitle, {okButton.toString()}, boxes::icons::warning, Ink::Blue);
}

void RODUZUVE_PACKAGE_UPLOAD(const Edition& edition)
{
    makeExchangeFolders();
    if (!confirm(u"Send a [Roduzuve package] for Company:;upload [Roduzuve package] to internet;"_s,
                 counterBook.title(), u"Upload"))
        return;
    if (!files::exists(inPackageFolder(SOLVAR)))
        return showFailure(u"Work [Roduzuve package] COUNTER BOOK not found"_s, u"[Roduzuve package] is lost",
                           cancelButton);
    if (!send(edition, counterBook, u"C O U N T E R  B O O K  (NO NEW DATA)"))
        return;
    setDamagedServiceBookAside();
    if (files::exists(inPackageFolder(SOLSER)))
        send(edition, serviceBook, u"S E R V I C E  B O O K (NO NEW DATA)");
    else
        showNothingToSend(serviceBook, u"S E R V I C E  B O O K  (NO NEW DATA)");
}

} // namespace package
