// A reading while somebody types it: calculated as it will be stored, but nobody else sees it before that.
#pragma once

#include "shared/accounts/steps/account_work_copy.h"

namespace accounts {

class EditedReading {
public:
    EditedReading(AccountWorkCopy& account, tables::RecordNumber item); // a row of items()

    tables::Table& table() { return table_; } // of this one row
    static constexpr tables::RecordNumber record = 1;
    tables::Row row() const { return table_.row(record); }

    ItemValues countedFrom() const;
    void OBRACUNAJ_JEDNU_STAVKU1(); // calculates it anew

    // What changed is stored as AccountWorkCopy stores a step. After Changed it never can be, after any other refusal
    // it can be tried again, also when more was typed meanwhile.
    tables::Result store();
    void giveUp(); // what was typed since it was last stored

    // An old account table may have no place for what was entered.
    tables::Result hasRoom(const tables::Row& typed) const;

private:
    Step step() const;
    void show();

    AccountWorkCopy& account_;
    KnownReading known_; // as it is stored
    tables::Table table_;
    bool isCalculated_ = false;
    std::optional<Step> doubtful_; // failed, and may stand all the same
};

} // namespace accounts
