// One machine's account as a screen edits it: a copy of its items in memory, stored back when the screen closes.
// Meanwhile the account table is closed, so other stations and maintenance go on; what they changed is kept.
#pragma once

#include "platform/tables/batch.h"
#include "platform/tables/table.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/accounts/item_calculation.h"
#include "shared/database/layouts.h"

#include <QDateTime>
#include <QString>

#include <vector>

namespace accounts {

class AccountWorkCopy {
public:
    struct Choice {
        QString folder; // of the firm and year
        QString machine;
        database::Records records = database::Records::Live;
        QString company = u"*"_s; // else only the items of this company number
        QDate historyDate = {};   // in the history: only the items that went there on this day
    };

    // UZMI_RACUN_IZ_ARHIVE. Look at answer(): unless it is Ok there is no account to show.
    explicit AccountWorkCopy(const Choice& choice);
    AccountWorkCopy(const AccountWorkCopy&) = delete;
    AccountWorkCopy& operator=(const AccountWorkCopy&) = delete;

    const tables::Result& answer() const { return answer_; }
    const QString& machine() const { return choice_.machine; }

    // The rows to show and edit. The browse follows every change; cancelled items stay, ahead of the others.
    tables::Table& items() { return items_; }
    const tables::Table& items() const { return items_; }
    tables::Order order() const; // by code and reading date
    void store(tables::Row& item);

    struct NewItem {
        QString group = {};
        QString company = {}; // JMBR_ of the machine's register row
        int reader = 0;       // number of the user
        QDateTime time = text::now();
    };
    tables::RecordNumber add(const NewItem& item); // nothing is calculated; the counters come with the entry form
    void PONISTI_STAVKU(tables::RecordNumber item);
    void cancelAll();

    // Sets ZNAK_ to "F" where the folder FOTO holds a photo of the reading.
    void markPhotos();

    // The reading that an item counts from: the one before it in the archive too, when the copy holds only the items of
    // one company or one period.
    ItemValues previousOf(tables::RecordNumber item) const;

    // The dates of the readings in which nobody has entered the counters, and which were added here or are followed by
    // what was counted here. Those that the account had before trouble nobody who only looks at it.
    std::vector<QDate> unfilledDates() const;

    // Stores what was changed here, all of it or nothing. Every answer but Ok leaves the copy as it is, to be called
    // again. An account of the history is never written.
    tables::Result VRATI_RACUN_U_ARHIVU();
    // Whether it answered Held only because somebody is writing an item this moment: worth another attempt at once.
    static bool isRowBusy(const tables::Result& answer);

private:
    // Readings of one day follow each other as in the archive, and new ones come last.
    using Place = std::pair<QDate, tables::RecordNumber>;
    Place placeOf(const tables::Row& item) const;

    void take();
    bool isWanted(const tables::Row& archived) const;
    std::vector<tables::Row> rowsToStore(const tables::Table& like) const;
    bool isChanged(size_t item, const tables::Row& wanted) const;
    tables::Result writeBack();
    std::vector<tables::Row> plan(tables::Table& archive, tables::Batch& batch) const;

    Choice choice_;
    tables::Result answer_;
    tables::Table items_;
    std::vector<tables::Row> taken_;   // the first items, as they stood in the account table; the others are new
    std::vector<tables::Row> leftOut_; // the machine's other items, by reading date
    std::vector<tables::Row> attempt_; // what a write-back meant to store of which nobody knows yet whether it did
    quint64 attemptId_ = 0;
};

} // namespace accounts
