// Recalculating accounts: an open one with its verdict, and every account of a folder.
#pragma once

#include "shared/accounts/steps/account_work_copy.h"

#include <QString>

#include <functional>

namespace accounts {

// Calculates all readings of an account anew, from the first to the last, and stores them.
tables::Result OBRACUNAJ_RACUN(AccountWorkCopy& account);

// True when the electronic sum equals the mechanical one times the ratio, fractions left out.
bool sumsAgree(qint64 electronic, qint64 mechanical, qint64 ratio);

// Calculates all readings, and tells what the user is shown of it.
struct Verdict {
    tables::Result stored;
    std::array<qint64, counterPairs.size()> sums = {}; // by Pair, without start counters and tests, in hundredths
    bool agrees = false;                               // the electronic sum with the mechanical one
    QString title = {};                                // of C_PORUKA when it does, else of C_GRESKA
    QString text = {};
};
Verdict OBRACUNAJ_SVE_STAVKE(AccountWorkCopy& account, qint64 ratio = 1);

// Calculates every item anew whose machine stands in the register, and leaves cancelled items out. Maintenance that a
// user asks for: it needs the account table alone, and writes it whole. A busy answer names the table. `step` runs for
// every item, so that a wait window can live.
tables::Result OBRACUNAJ_RADNE_RACUNE(const QString& folder, const std::function<void()>& step = {});
tables::Result OBRACUNAJ_HISTORY_RACUNE(const QString& folder, const std::function<void()>& step = {});

} // namespace accounts
