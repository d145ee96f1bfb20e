#include "apps/package/exchange/company_package.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/ftp_programs.h"
#include "apps/package/exchange/messages.h"
#include "apps/package/exchange/package_check.h"
#include "apps/package/exchange/worker_package.h"
#include "apps/package/readings/open_package.h"
#include "apps/package/readings/sent_readings.h"
#include "platform/boxes/file_boxes.h"
#include "platform/files/paths.h"
#include "platform/tables/day_of_change.h"
#include "platform/tables/remake.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/users/access.h"
#include "shared/database/database.h"
#include "shared/database/refusal.h"
#include "shared/machine_tables/builders.h"
#include "shared/session/later_year.h"

#include <QDateTime>
#include <QSet>

#include <map>

namespace package {

using database::okOrReport;
using tables::Access;
using tables::Row;
using tables::Table;

namespace {

constexpr QStringView title = u"[Company package] for roduzuves";

// Not the day of the file: an old package that is sent again would look like a new one.
QString dayOfForming(const QString& package)
{
    return text::dateText(tables::dayOfChange(package));
}

tables::Result markAsCompanyRows()
{
    const Table list(machine_tables::tablesFolder(), database::ZUDUVEZE, Access::Reading);
    if (!list)
        return list.result();
    return tables::remakeTable(packageFolder(), SOLVAR, [&list](const tables::AddRow& add) {
        list.forEach([&add](Row row) {
            row.set(database::ZNAK_, companyMark);
            add(row);
            return true;
        });
    });
}

// False after a box.
bool hasMachines(const Table& package)
{
    if (!okOrReport(package.result(), package.file()))
        return false;
    if (package.count() != 0)
        return true;
    showFailure(u"NO MACHINES:;an empty [Company package] would replace;the work packages of the roduzuves."_s, title);
    return false;
}

std::vector<Row> readingsNotSent(const Table& workPackage)
{
    std::vector<Row> readings;
    workPackage.forEach([&](const Row& row) {
        if (!isCompanyRow(row) && !row.markedDeleted())
            readings.push_back(row);
        return true;
    });
    return readings;
}

bool mayReplace()
{
    QStringList machines;
    if (const Table workPackage(packageFolder(), SOLVAR, Access::Reading); checkLayout(workPackage, SOLVAR)) {
        if (!hasAllCounters(readingsToFill(workPackage), u"NOT REPLACED", title))
            return false;
        for (const Row& reading : readingsNotSent(workPackage))
            machines << reading.text(database::ROBS_);
    }
    machines.removeDuplicates();
    if (!machines.isEmpty())
        return confirmRisk(u"READINGS NOT SENT YET:;%1; ;Press Cancel, and send them first. After "
                           u"Replace;they are only in a file for the office.; ;Pritisnite Cancel i prvo ih pošaljite. "
                           u"Posle Replace;su samo u fajlu za firmu."_s.arg(machines.join(u", ")),
                           title, u"Replace");
    return showBox(u"DANGER:;Current work [Zuduveze package] will be replaced;"
                   u"with downloaded New [Company package].; ;Current roduzuve work data in [Roduzuve package];"
                   u"wil be permanently and irreversibly deleted; "_s,
                   title, {u"Replace"_s, cancelButton.toString()}, boxes::icons::error, Ink::Red);
}

// Keeps what the office has not: readings that were not sent in a file that it can add like a package that was, and a
// work package that nobody can read as it is. What a box says of it; nothing after a box that says why not.
std::optional<QString> keepWork(const Table& workPackage)
{
    const QString time = text::now().toString(u"yyMMddHHmmss");
    const auto path = [](const QString& name) { return packageFolder() + u'\\' + name; };
    if (!files::exists(inPackageFolder(SOLVAR)))
        return QString();
    if (!checkLayout(workPackage, SOLVAR)) {
        const QString copy = path(u"DAMAGED_%1.DBF"_s.arg(time));
        if (!boxes::copyOrReport(inPackageFolder(SOLVAR), copy))
            return std::nullopt;
        return u" ;THE OLD PACKAGE WAS DAMAGED. It is kept as;%1; ;Read the machines again whose readings were not "
               u"sent.; ;Ponovo pročitajte aparate čija čitanja nisu poslata."_s.arg(files::native(copy));
    }
    const std::vector<Row> readings = readingsNotSent(workPackage);
    if (readings.empty())
        return QString();
    const QString name = u"NOTSENT_%1.INC"_s.arg(time);
    const QByteArray file = name.toLatin1();
    const tables::Result kept =
        tables::remakeTable(packageFolder(), database::ZUDUVEZE_DBF(file.constData()),
                            [&](const tables::AddRow& add) { std::ranges::for_each(readings, add); });
    if (!okOrReport(kept, name))
        return std::nullopt;
    return u" ;READINGS NOT SENT are in the file;%1; ;Bring it to the office. There it is put into the folder;RODUZUVE "
           u"of the program, and added like a package that was sent.; ;Odnesite ga u firmu. Tamo se stavlja u folder "
           u"RODUZUVE;programa, i dodaje kao poslat paket."_s.arg(files::native(path(name)));
}

// The machines that stay out of the worker's list, as since he has sent their readings: with this package, which lacks
// these, the next reading would bill their money once more. Unless the office has deleted them: then he says so, and
// his list has the machine from then on.
QSet<QString> machinesToLeaveOut(const Table& fetched, const Table& workPackage)
{
    const std::vector<SentReading> sent = readingsInPackages();
    QSet<QString> takenBefore, machines;
    if (checkLayout(workPackage, SOLVAR))
        for (const SentReading& reading : readingsNotIn(workPackage, sent))
            takenBefore << reading.row.text(database::ROBS_);
    std::map<QString, QStringList> machinesOf; // by package
    for (const SentReading& reading : readingsNotIn(fetched, sent)) {
        if (const QString machine = reading.row.text(database::ROBS_); !takenBefore.contains(machine)) {
            machines << machine;
            machinesOf[reading.package] << machine;
        }
    }
    if (machines.isEmpty())
        return {};
    QString list;
    for (auto& [package, ofPackage] : machinesOf) {
        ofPackage.removeDuplicates();
        list += u"%1: %2;"_s.arg(package, ofPackage.join(u", "));
    }
    const bool takesThem = confirmRisk(
        u"READ BY YOU, BUT NOT IN THIS PACKAGE:;%1 ;These machines stay out of your list until the office;has added your "
        u"readings and sent a new package.;If it does not have them, bring it these files from your folder RODUZUVE.;Only "
        u"if it has deleted or corrected them, press Take them.; ;Ovi aparati ostaju van vašeg spiska dok firma ne doda;"
        u"vaša čitanja i ne pošalje nov paket.;Ako ih nema, odnesite joj ove fajlove iz vašeg foldera RODUZUVE.;Samo ako "
        u"ih je obrisala ili ispravila, pritisnite Take them."_s.arg(list),
        title, u"Take them", u"Leave out");
    return takesThem ? QSet<QString>() : machines;
}

bool replaceWorkPackage(const Table& fetched)
{
    std::optional<QString> kept;
    QSet<QString> leftOut;
    {
        // A damaged or missing work package may be replaced; one that another window works in may not.
        const Table workPackage(packageFolder(), SOLVAR, Access::Exclusive);
        if (workPackage.result() == tables::Outcome::Held)
            return okOrReport(workPackage.result(), inPackageFolder(SOLVAR));
        kept = keepWork(workPackage);
        if (!kept)
            return false;
        leftOut = machinesToLeaveOut(fetched, workPackage);
    }
    const tables::Result replaced = tables::remakeTable(packageFolder(), SOLVAR, [&](const tables::AddRow& add) {
        fetched.forEach([&](const Row& row) {
            if (!leftOut.contains(row.text(database::ROBS_)))
                add(row);
            return true;
        });
    });
    if (!okOrReport(replaced, inPackageFolder(SOLVAR)))
        return false;
    showSuccess(u"Current work [Zuduveze package];I S  F U L L Y  R E P L A C E D;with download [Company package].;"_s
                    + *kept,
                title);
    return true;
}

} // namespace

bool COMPANY_PACKAGE_MAKE1(const QString& dataFolder)
{
    files::makeFolder(packageFolder());
    return machine_tables::RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(dataFolder)
           && hasMachines(Table(machine_tables::tablesFolder(), database::ZUDUVEZE, Access::Reading))
           && okOrReport(markAsCompanyRows(), inPackageFolder(SOLVAR));
}

void COMPANY_PACKAGE_MAKE(const QString& dataFolder)
{
    makeExchangeFolders();
    if (!session::isYearForPackages(dataFolder, title)
        || !confirm(u"Forming [Company package] for roduzuves; "_s, title, u"Forming")
        || !COMPANY_PACKAGE_MAKE1(dataFolder))
        return;
    showSuccess(u"[Company package] for roduzuves is forming; "_s, title);
}

void COMPANY_PACKAGE_UPLOAD_TO_INTERNET(const Edition& edition)
{
    makeExchangeFolders();
    const QString file_source = inPackageFolder(SOLVAR);
    if (!files::exists(file_source))
        return boxes::C_GRESKA(u"[Company package] is not forming"_s, u"STOP"_s);
    if (!hasMachines(Table(file_source, Access::Reading)))
        return;
    const QString date = dayOfForming(file_source);
    if (!confirm(u"[Company package] is forming:;               %1;Upload [Company package] ;"
                 u"Send on internet for Roduzuves"_s.arg(date),
                 title, u"Upload", Ink::Red))
        return;
    const Transfer sent =
        boxes::copyOrReport(file_source, inTransferFolder(SOLVAR)) ? PACKAGE_UPLOAD(edition, SOLVAR) : Transfer::NotRun;
    const QString which = u"[Company package]:;        "_s + date;
    if (sent == Transfer::Done)
        showSuccess(which + u";is upload on internet;UPLOAD IS OK "_s, title);
    else if (sent == Transfer::NotRun)
        showFailure(which + u";not upload on internet;UPLOAD FAILED "_s, title);
}

void COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET(const Edition& edition)
{
    makeExchangeFolders();
    if (!confirm(u"Download [Company package] for roduzuve:;Receiving from the Internet for roduzuve"_s,
                 u"[Company package] for roduzuve", u"Download"))
        return;
    const Transfer fetched = PACKAGE_DOWNLOAD(edition, Download::CompanyPackage);
    if (fetched == Transfer::NoConnection)
        return;
    const QString file_target = inTransferFolder(SOLVAR);
    if (fetched == Transfer::NotRun || !files::exists(file_target))
        return showFailure(u"New [Company package]:;not download from internet;DOWNLOAD FAILED "_s, title);

    const tables::Result usable = checkPackage(Table(file_target, Access::Reading), SOLVAR);
    bool replaced = false;
    if (okOrReport(usable, file_target) && hasMachines(Table(file_target, Access::Reading))) {
        showSuccess(u"New [Company package]:;         %1;is download from internet;DOWNLOAD IS OK "_s.arg(
                        dayOfForming(file_target)),
                    title);
        replaced = mayReplace() && users::C__SIFRA(users::itemLevel)
                   && replaceWorkPackage(Table(file_target, Access::Reading));
    }
    if (!replaced)
        showBox(u"Current work [Zuduveze package];N O T  R E P L A C E D;with download [Company package].; "_s, title,
                {okButton.toString()}, boxes::icons::warning, Ink::Blue);
}

} // namespace package
