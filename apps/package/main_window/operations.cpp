#include "apps/package/main_window/operations.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/company_package.h"
#include "apps/package/exchange/package_lists.h"
#include "apps/package/exchange/received_packages.h"
#include "apps/package/exchange/worker_package.h"
#include "apps/package/main_window/help.h"
#include "apps/package/viewer/viewer.h"
#include "apps/package/worker/worker_screen.h"
#include "shared/help/help.h"

namespace package {

namespace {

using Call = Operation::Call;

void explain(const Call& call)
{
    help::UPUTSTVO111();
    if (call.from == From::Button)
        HELP1(call.edition);
}

void viewCompanyPackage(const Call& call)
{
    PACKAGE_VIEW(inPackageFolder(SOLVAR),
                 call.from == From::Menu ? u"COMPANY PACKAGE FOR RODUZUVES"_s : u"COMPANY PACKAGE FOR RODUZUVE"_s);
}

template <void (*operation)(const Edition&)>
void inEdition(const Call& call)
{
    operation(call.edition);
}

template <void (*operation)(const QString&)>
void onData(const Call& call)
{
    operation(call.dataFolder);
}

const Operation download{u"Download [Company package]", "31", inEdition<COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET>};
const Operation enterData{u"Use [Company package] for data entry", "217", [](const Call& call) {
                              COMPANY_PACKAGE_VIEW(call.edition,
                                                   u"COMPANY PACKAGE = WORK %1 PACKAGE"_s.arg(call.edition.cProgram));
                          }};

const Operation ofCompany[] = {
    {u"TRANSFER DATA FROM COMPANY", "53", explain},
    {u"Forming [Company package]", "55", onData<COMPANY_PACKAGE_MAKE>},
    {u"View [Company package]", "217", viewCompanyPackage},
    {u"Send [Company package] to Roduzuves", "30", inEdition<COMPANY_PACKAGE_UPLOAD_TO_INTERNET>},
    {.caption = u"View list of [Roduzuve package] on internet",
     .icon = "92",
     .run = [](const Call& call) { RODUZUVE_PACKAGES_SHOW_FTP(call.edition, call.dataFolder); },
     .beginsGroup = true},
    {u"Download list of [Roduzuve package]", "31", inEdition<RODUZUVE_PACKAGE_DOWNLOAD_FROM_INTERNET>},
    {u"Add into database [Roduzuve package]", "217", onData<RODUZUVE_PACKAGES_MANAGER>},
};

const Operation ofCollector[] = {
    {u"TRANSFER DATA FROM RODUZUVES", "53", explain},
    download,
    enterData,
    {u"Send [Roduzuve package] to Company", "30", inEdition<RODUZUVE_PACKAGE_UPLOAD>},
};

const Operation ofService[] = {
    {u"TRANSFER DATA FROM SERVICES", "53", explain, u"TRANSFER DATA FROM SERVICE"},
    download,
    enterData,
    {u"Send [Service package] to Company", "30", inEdition<RODUZUVE_PACKAGE_UPLOAD>},
};

} // namespace

EditionLook lookOf(const Edition& edition)
{
    if (edition == companyEdition)
        return {"banner_company", ofCompany};
    return edition == collectorEdition ? EditionLook{"banner_roduzuve", ofCollector}
                                       : EditionLook{"banner_service", ofService};
}

} // namespace package
