// A package table, held exclusively while a screen shows it. Until they are sent, a worker's readings stand nowhere
// else: every change is on the disk when its call returns, together with all that is calculated from it, or not at all.
#pragma once

#include "platform/tables/table.h"

#include <vector>

namespace package {

enum class Extract { Venue, City, Company, Unit };

class OpenPackage {
public:
    explicit OpenPackage(const QString& file);

    const tables::Result& result() const { return result_; } // why it cannot be used
    tables::Result close() { return table_.close(); }

    tables::Table& table() { return table_; }
    const tables::Order& order() const { return order_; } // venue, city, machine, reading date
    // In the same order, the rows that share their venue, city, company or machine with this one.
    tables::Order extract(Extract what, const tables::Row& row) const;

    // Of the same machine, the reading that this one is counted from. Where there is none, a row that does not exist.
    tables::Row readingBefore(const tables::Row& reading) const;
    std::vector<tables::Row> readingsAfter(const tables::Row& reading) const;

    // The last reading of this row's machine becomes one to be filled in now: a new one, or the worker's own that still
    // waits for its counters. Two of them would make the later one count from zero.
    tables::Result addReading(const tables::Row& row);
    tables::RecordNumber lastReading(const tables::Row& row) const;
    // The fields of `typed` into a reading. It and the later ones of its machine are calculated anew, unless they came
    // from the company. The new date must leave it between its neighbours.
    tables::Result save(tables::RecordNumber record, const tables::Row& typed);
    // The later readings then count from the one before it. Record numbers change.
    tables::Result remove(tables::RecordNumber record);

private:
    tables::Order readingsOfUnit(const tables::Row& row) const;
    QString folder() const;

    tables::Table table_;
    tables::Result result_;
    tables::Order order_;
};

// Those of the worker's own that have no counters yet, or lack IN or OUT.
std::vector<tables::Row> readingsToFill(const tables::Table& package);

} // namespace package
