// One machine's account as a screen shows and changes it. Each finished step is stored at once, on the readings as they
// then stand in the account table. Between two steps that table is closed: other stations, packages and maintenance go
// on, and the next step counts from what they stored.
#pragma once

#include "platform/tables/table.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/accounts/reading/counter_photos.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/accounts/steps/known_reading.h"
#include "shared/database/layouts.h"

#include <QDateTime>
#include <QString>

#include <functional>
#include <optional>
#include <vector>

namespace tables {
class Turn;
}

namespace accounts {

// All readings of a machine, in the order of the account, while a step works on them.
struct AccountReadings {
    std::vector<tables::Row> readings = {}; // new ones have no record yet
    tables::Row blank = {};                 // to begin one
    std::optional<size_t> subject = {};     // the one that the step is for
    bool isUntouched = false; // nobody else has changed anything since the account was opened, in the register either

    // What a reading is counted from: as it is stored, but perhaps under another date.
    ItemValues countedFrom(const tables::Row& reading) const;
};

struct Step {
    // False = somebody else has changed or deleted the reading that it is for.
    std::function<bool(AccountReadings&)> apply;

    // The last attempt, when it failed: it may stand all the same, because somebody else brought it to its end.
    struct Attempt {
        quint64 batch = 0;
        tables::Row subject = {};
    };
    Attempt doubtful = {};
};

class AccountWorkCopy {
public:
    struct Choice {
        QString folder; // of the firm and year
        QString machine;
        database::Records records = database::Records::Live;
        QString company = u"*"_s; // else only the items of this company number
        QDate historyDate = {};   // in the history: only the items that went there on this day
    };

    // Look at answer(): unless it is Ok there is no account to show.
    explicit AccountWorkCopy(const Choice& choice);
    AccountWorkCopy(const AccountWorkCopy&) = delete;
    AccountWorkCopy& operator=(const AccountWorkCopy&) = delete;

    const tables::Result& answer() const { return answer_; }
    const Choice& choice() const { return choice_; }

    // The rows to show, as they were stored when the last step ended. The browse follows every change.
    tables::Table& items() { return items_; }
    const tables::Table& items() const { return items_; }
    tables::Order order() const;
    tables::RecordNumber current() const; // the row that was worked on last; 0 = none, or all of them
    void workOn(tables::RecordNumber item) { account_.subject = shown_.at(item - 1); }

    struct NewItem {
        QString group = {};
        QString company = {};     // for which it works
        tables::Row machine = {}; // or its row in the register, which is then asked anew
        int reader = 0;           // number of the user
        QDateTime time = text::now();
    };
    Step add(const NewItem& item) const; // nothing is calculated; the counters come with the entry form
    Step PONISTI_STAVKU(tables::RecordNumber item) const;
    Step cancelAll() const; // only what is shown, and only while that is all there is

    // Stores a step. After Changed somebody else has changed or deleted its reading: nothing was stored, and items()
    // shows what is there. After any other refusal the same step can be tried again, and is stored once all the same.
    // What changes nothing writes nothing. An account of the history is never written.
    tables::Result VRATI_RACUN_U_ARHIVU(Step& step);
    tables::Result VRATI_RACUN_U_ARHIVU(Step&& step) { return VRATI_RACUN_U_ARHIVU(step); }

    // Who prints, sums or bills an account reads it again first: others may have added to it since. current() is then
    // the row that was worked on last; 0 = somebody has changed or deleted it.
    tables::Result readAgain();

    // Sets ZNAK_ to "F" where the folder FOTO holds a photo of the reading.
    void markPhotos();

    // What is known of the whole account, also of the readings that are not shown.
    const AccountReadings& account() const { return account_; }
    KnownReading known(tables::RecordNumber item) const;

private:
    tables::RecordNumber itemOf(size_t place) const; // where a reading of account() is shown; 0 = it is not
    AccountReadings read(const tables::Table& archive);
    bool isSameFolder(const tables::Turn& turn);
    bool isAsSeen(const tables::Table& archive) const;
    tables::Result write(Step& step);
    bool isWanted(const tables::Row& archived) const;
    void show(AccountReadings account);

    Choice choice_;
    std::shared_ptr<const void> membership_; // spares each step some requests on a share
    tables::Result answer_;
    tables::Table items_;
    AccountReadings account_;
    quint64 seen_ = 0;          // the change number of the account table when it stood so
    quint64 lastChange_ = 0;    // in the whole folder, when the account was opened or its last step ended
    bool isUntouched_ = true;   // nobody else has changed anything in the folder since it was opened
    std::vector<size_t> shown_; // the place in the account of each row of items_
    std::optional<CounterPhotos> photos_;
};

} // namespace accounts
