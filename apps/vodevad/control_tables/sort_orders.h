// The orders in which a control table can be shown; menus, caption and the lit columns all follow this table.
#pragma once

#include <QString>

#include <array>

namespace control_tables {

enum OrderName {
    UNIT_CODE,
    UNIT_NAME,
    UNIT_DESCRIPTION,
    UNIT_GROUP,
    UNIT_ID,
    UNIT_RELATIONSHIP,
    UNIT_PRODUCED,
    UNIT_OBJECT,
    UNIT_CITY,
    UNIT_ADDRESS,
    UNIT_FIRMNAME,
    UNIT_FIRMID,
    HOUSING_SERIALNUMBER,
    HOUSING_TYPE,
    HOUSING_DESCRIPTION,
    COMPUTER_SERIALNUMBER,
    COMPUTER_TYPE,
    COMPUTER_DESCRIPTION,
    SOFTWARE_SERIALNUMBER,
    SOFTWARE_TYPE,
    SOFTWARE_DESCRIPTION,
    MONITOR1_SERIALNUMBER,
    MONITOR1_TYPE,
    MONITOR2_SERIALNUMBER,
    MONITOR2_TYPE,
    ACCEPTOR_SERIALNUMBER,
    ACCEPTOR_TYPE,
    PRINTER_SERIALNUMBER,
    PRINTER_TYPE,
    HOPPER_SERIALNUMBER,
    HOPPER_TYPE,
    READER_SERIALNUMBER,
    READER_TYPE,
    DATE_HISTORY,
    DATE_CLEAR,
    DATE_READ,
    E_INOUT_BRUTO_PROFIT,
    E_INOUT_INITTEST_PROFIT,
    E_INOUT_NETO_PROFIT,
    COMMISSION_BRUTO_PROFIT,
    COMMISSION_INITTEST_PROFIT,
    COMMISSION_NETO_PROFIT,
    COMMISSION_PERCENT,
    E_SOLVAR_PROFIT,
    E_WINBET_PERCENT,
    M_INOUT_PROFIT,
    M_SOLVAR_PROFIT,
    GAME_COUNTER,
    MISTERY_COUNTER
};

struct SortOrder {
    OrderName name;
    const char* menu; // the entry of the menu bar that it stands below
    QStringView caption;
    const char* key; // rows with equal keys stand as in the file, that is by code
    bool descending = false;
};
extern const std::array<SortOrder, 49> AISPIS_KOLONA_1; // in the order of the names

QString UREDJENJE(OrderName uredjenje); // the caption

} // namespace control_tables
