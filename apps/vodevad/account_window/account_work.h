// The account screen while it is open, and what its buttons do.
#pragma once

#include "apps/vodevad/account_print/print_data.h"
#include "apps/vodevad/account_window/account_columns.h"
#include "apps/vodevad/account_window/machine_account.h"
#include "shared/accounts/steps/account_work_copy.h"
#include "shared/session/session.h"

namespace account_window {

class AccountWork {
public:
    AccountWork(const session::Session& session, const MachineAccount& machine, accounts::AccountWorkCopy& items);

    windows::BrowseView& browse() { return browse_; }
    bool mayChange() const { return !machine_.protect && machine_.records == database::Records::Live; }

    std::function<void()> refreshWindow; // before a box tells of what was done

    void calculate();
    void edit();
    void DODAJ_STAVKU();
    void BRISI_STAVKU();
    void BRISI_SVE_STAVKE();
    void UNIT_RACUN_SALDO();
    void FOTO_COUNTER();
    void STAMPAJ1();
    void STAMPAJ2();
    void STAMPAJ4();
    void showDossier();
    void SERVISNA_KNJIZICA();
    void showRegisterCard();
    void showHelp();

private:
    bool finish(accounts::Step step); // stores it; false = it is given up, and the reason was shown
    tables::Result refresh();
    bool readAgain(); // false = it can't be read, and the reason was shown
    account_print::OpenAccount toPrint();

    const session::Session& session_;
    const MachineAccount& machine_;
    accounts::AccountWorkCopy& account_;
    AccountContext context_;
    windows::BrowseView browse_;
};

} // namespace account_window
