// What the screen of a control table does with its rows; the window around it is control_screen.cpp.
#pragma once

#include "apps/vodevad/control_tables/control_table.h"
#include "apps/vodevad/control_tables/sort_orders.h"
#include "platform/windows/browse.h"
#include "shared/session/session.h"

namespace control_tables {

// The actions on one machine take the row that the cursor is on, and do nothing when there is none.
class ControlWork {
public:
    ControlWork(const session::Session& session, tables::Table& table, Kind kind);

    windows::BrowseView& browse() { return browse_; }
    bool isServerMode() const { return session_.mode == session::Mode::Server; }
    bool isLocalMode() const { return !isServerMode(); }
    QString B_TITLE() const;
    QString REGISTAR() const; // the heading
    QString orderCaption() const { return UREDJENJE(uredjenje_); }

    bool UREDI(OrderName order); // false = the user was told, and the order is as it was
    void GATA();                 // tells the order

    void IZMENI_SLOG();
    void RACUN_APARATA();
    void SERVISNA_KNJIZICA();
    void compareCounters();

    void viewSums();
    void printSums();
    void listUnits();
    void NADJI_NAZIV();
    void NADJI_SIFRU();
    void showMode();

private:
    tables::Row machineToOpen() const;
    void takeFromRegister(tables::Row row);

    const session::Session& session_;
    tables::Table& table_;
    const QString period_; // read while the table is open: nobody can make another one meanwhile
    const bool isOfThisFirm_;
    OrderName uredjenje_ = UNIT_GROUP;
    tables::Order order_;
    windows::BrowseView browse_;
};

} // namespace control_tables
