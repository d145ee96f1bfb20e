#include "apps/package/exchange/company_package.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/ftp_programs.h"
#include "apps/package/exchange/messages.h"
#include "apps/package/exchange/package_check.h"
#include "platform/files/paths.h"
#include "platform/tables/remake.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/machine_tables/builders.h"
#include "shared/session/later_year.h"

namespace package {

using database::okOrReport;
using tables::Access;
using tables::Row;
using tables::Table;

namespace {

constexpr QStringView title = u"[Company package] for roduzuves";

tables::Result markAsCompanyRows()
{
    const Table list(machine_tables::tablesFolder(), database::ZUDUVEZE, Access::Reading);
    if (!list)
        return list.result();
    return tables::remakeTable(packageFolder(), SOLVAR, [&list](const tables::AddRow& add) {
        list.forEach([&add](Row row) {
            row.set(database::ZNAK_, companyMark);
            clearDamaged(row, SOLVAR); // one wrong date in an old account would stop all workers
            add(row);
            return true;
        });
    });
}

} // namespace

bool COMPANY_PACKAGE_MAKE1(const QString& dataFolder)
{
    files::makeFolder(packageFolder());
    return machine_tables::RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(dataFolder)
           && okOrReport(markAsCompanyRows(), inPackageFolder(SOLVAR));
}

void COMPANY_PACKAGE_MAKE(const QString& dataFolder)
{
    makeExchangeFolders();
    if (!session::mayChange(dataFolder) || !confirm(u"Forming [Company package] for roduzuves; "_s, title, u"Forming")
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
    const QString date = dateOfFile(file_source);
    if (!confirm(u"[Company package] is forming:;               %1;Upload [Company package] ;"
                 u"Send on internet for Roduzuves"_s.arg(date),
                 title, u"Upload", Ink::Red))
        return;
    const Transfer::Outcome sent = PACKAGE_UPLOAD(edition, SOLVAR).outcome;
    const QString which = u"[Company package]:;        "_s + date;
    if (sent == Transfer::Done)
        showSuccess(which + u";is upload on internet;UPLOAD IS OK "_s, title);
    else if (sent == Transfer::NotRun)
        showFailure(which + u";not upload on internet;UPLOAD FAILED "_s, title);
}

} // namespace package
