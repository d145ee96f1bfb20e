// What the register list does with its machines; the window around it is register_list.cpp.
#pragma once

#include "apps/vodevad/register/register_columns.h"
#include "platform/tables/table.h"
#include "shared/session/session.h"
#include "shared/settings/language.h"

#include <functional>

namespace register_list {

struct MachineChange;

// Opens the register; when that fails a box has shown why.
tables::Table START_DBF_NTX(const QString& folder, database::Records records);

// Every action works on the machine that the cursor is on, and does nothing when there is none.
class RegisterWork {
public:
    RegisterWork(const session::Session& session, bool protect, database::Records records, tables::Table& machines);

    windows::BrowseView& browse() { return browse_; }
    bool isHistory() const { return context_.records == database::Records::History; }
    bool mayChange() const { return !protect_; }
    bool mayDelete() const; // from the history only with the marker file of the program folder
    QString B_TITLE(const QString& zabrana) const;

    void NADJI_NAZIV();
    void NADJI_SIFRU();
    void LAST_IN_HISTORY();
    void IZMENI_SLOG();
    void RACUN_APARATA();
    void SERVISNA_KNJIZICA();
    void printCard();
    void REKONSTRUKCIJABROWSERA();
    void chooseColumns();
    void showHelp();

    void DODAJ_SLOG();
    void DUPLICATE();
    void BRISI_SLOG();
    void UNITHISTORY();

    std::function<void()> onLost; // the register could not be opened again

private:
    enum class Sorted { ByName, ByCode, ByTransfer };

    void sort(Sorted order);
    void release(); // for work that needs the table alone
    bool reopen();
    void goTo(const tables::Row& machine);
    bool JMBR(const tables::Row& machine) const;
    bool refusesHistory() const;
    void reportRefusedCards(const MachineChange& change) const;

    const session::Session& session_;
    const bool protect_;
    const settings::Language language_ = settings::LANGUAGE_READ();
    tables::Table& machines_;
    RegisterContext context_;
    Sorted sorted_ = Sorted::ByName;
    tables::Order order_;
    windows::BrowseView browse_;
};

} // namespace register_list
