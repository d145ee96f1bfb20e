// An open account with short words for its steps, and what it shows and has stored.
#pragma once

#include "shared/accounts/reading/items_for_tests.h"
#include "shared/accounts/steps/account_work_copy.h"
#include "shared/database/database.h"
#include "testing/typed_reading.h"

namespace accounts {

using namespace database;
using tables::Row;
using tables::Table;

struct OpenAccount : AccountWorkCopy {
    explicit OpenAccount(const AccountFolder& folder, const QString& company = u"*"_s)
        : AccountWorkCopy({.folder = folder.path(), .machine = u"00012"_s, .company = company})
    {
    }

    tables::Result enter(tables::RecordNumber item, qint64 in)
    {
        return typeReading(*this, item, [&](Row& row) { EXPECT_TRUE(row.setWhole(ULAZ1_, in)); });
    }
    tables::Result read(QDate day, qint64 in)
    {
        return addReading(*this, {.time = day.startOfDay()}, [&](Row& row) {
            row.set(DAT1_, day);
            EXPECT_TRUE(row.setWhole(ULAZ1_, in));
        });
    }
    tables::Result cancel(tables::RecordNumber item) { return VRATI_RACUN_U_ARHIVU(PONISTI_STAVKU(item)); }
};

// "DAY.MONTH. IN PROFIT" of each reading, in the order of the account.
inline QStringList shown(const Table& table, const tables::Order& order)
{
    QStringList rows;
    table.forEach(order, [&](const Row& row) {
        rows += u"%1 %2 %3"_s.arg(row.date(DAT1_).toString(u"d.M."_s)).arg(row.whole(ULAZ1_)).arg(row.whole(ZARA1_));
        return true;
    });
    return rows;
}
inline QStringList shown(const AccountWorkCopy& account)
{
    return shown(account.items(), account.order());
}
inline QStringList stored(const AccountFolder& folder)
{
    const Table archive = folder.open();
    return shown(archive, archive.orderBy(byCodeAndReading).range({u"00012"_s}));
}

} // namespace accounts
