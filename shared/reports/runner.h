// Runs every report of the suite: a template of the folder REPORT over the rows of a table and some named values.
//
//   if (!reports::canRun(name))       // before any question or long work
//       return;
//   ... fill a work table ...
//   reports::run({.name = name, .table = rows, .order = rows.orderBy("JMBR_+ROBS_"),
//                 .values = {{u"naslov"_s, u"PROTOCOL"_s}, {u"zZBIR1"_s, reports::money(profit)}}});
//
// Whatever goes wrong is reported in a box, and the program goes on.
#pragma once

#include "platform/reports/value.h"
#include "platform/tables/table.h"
#include "platform/text/literals.h"

namespace reports {

enum class Named { ByPath, ByName }; // a template that is missing or broken, in its box

struct Report {
    QString name; // of the template: "Account_unit1.fr3"
    // Its rows are read again for every page, so nobody else may write it: a work table, or a copy.
    const tables::Table& table;
    std::optional<tables::Order> order = {}; // or a range of one; none = all rows as they were appended
    Values values = {};
    QString action = u"PREGLED"_s; // preview; "STAMPA" prints, "DIZAJN" edits the template
    Named named = Named::ByPath;
    QString alias = u"REG"_s;
};

// Whether engine and template are there; false after a box. run() asks again.
bool canRun(const QString& templateName);

// Returns when the preview is closed or the pages are printed. False = nothing was shown or printed.
bool run(const Report& report);

} // namespace reports
