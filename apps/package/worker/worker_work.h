// The list of the worker's screen, and what its buttons do. Those that need a row do nothing without one.
#pragma once

#include "apps/package/edition/edition.h"
#include "apps/package/prints/listed_rows.h"
#include "apps/package/readings/open_package.h"
#include "platform/windows/browse.h"

namespace package {

class WorkerWork {
public:
    WorkerWork(OpenPackage& package, Edition edition);

    windows::BrowseView& browse() { return browse_; }
    ListedRows listed() { return {package_.table(), shown_, browse_.row()}; }
    QString broj_unita() const { return count_; } // of the rows when the list was last extracted
    bool isService() const { return edition_ == serviceEdition; }
    bool readsCounters() const { return !isService(); }

    void NEW_();
    void DEL_();
    void EDIT_();
    void showService();
    void showDossier();

    void SPISAK_JEDAN_OBJEKAT() { extract(Extract::Venue); }
    void SPISAK_JEDNO_MESTO() { extract(Extract::City); }
    void SPISAK_JEDNA_FIRMA() { extract(Extract::Company); }
    void SPISAK_JEDAN_APARAT() { extract(Extract::Unit); }
    void SPISAK_SVI_VODEVAD();

private:
    void extract(Extract what);
    void show(tables::Order rows);

    OpenPackage& package_;
    const Edition edition_;
    tables::Order shown_;
    QString count_;
    windows::BrowseView browse_;
};

} // namespace package
