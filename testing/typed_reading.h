// Types into a reading of an open account, as somebody does in the entry form before he closes it.
#pragma once

#include "shared/accounts/steps/edited_reading.h"

#include <functional>

inline void typeInto(accounts::EditedReading& reading, const std::function<void(tables::Row&)>& change)
{
    tables::Row row = reading.row();
    change(row);
    (void)reading.table().store(row);
    reading.OBRACUNAJ_JEDNU_STAVKU1();
}

inline tables::Result typeReading(accounts::AccountWorkCopy& account, tables::RecordNumber item,
                                  const std::function<void(tables::Row&)>& change)
{
    accounts::EditedReading reading(account, item);
    typeInto(reading, change);
    return reading.store();
}

// New, and what is typed into it.
inline tables::Result addReading(accounts::AccountWorkCopy& account, const accounts::AccountWorkCopy::NewItem& item,
                                 const std::function<void(tables::Row&)>& change)
{
    const tables::Result added = account.VRATI_RACUN_U_ARHIVU(account.add(item));
    return added ? typeReading(account, account.current(), change) : added;
}
