// Company numbers in the machine register and in the accounts: are they in order, and giving out new ones by company
// name.
#pragma once

#include "platform/tables/result.h"

#include <QByteArray>
#include <QString>

#include <map>
#include <optional>

namespace maintenance {

// The numbers of one table, each with the company name of the first row that has it; both at full width.
using CompanyNumbers = std::map<QByteArray, QByteArray>;

struct CompanyNumberLists {
    CompanyNumbers machines, items; // live
    CompanyNumbers historyMachines, historyItems;
};
tables::Result readCompanyNumbers(const QString& folder, CompanyNumberLists& lists);

// What the difference between the two counts means. Only the counts are compared.
QString liveVerdict(qint64 difference);
QString historyVerdict(qint64 difference);

// Gives every company name a new number, 1 and up in the order of the names, in all machines and items, live and
// history, and in the registers of companies and venues, as one change. A name of the history that also works now keeps
// its present number.
tables::Result renumberCompanies(const QString& folder);

} // namespace maintenance
