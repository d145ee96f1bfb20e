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

    // A new one of this row's machine, which goes on from its last one.
    tables::Result addReading(const tables::Row& row);
    tables::RecordNumber lastReading(const tables::Row& row) const;
    // The fields of `typed` into a reading.
    tables::Result save(tables::RecordNumber record, const tables::Row& typed);
    tables::Result remove(tables::RecordNumber record); // record numbers change

private:
    tables::Order orderOf(const tables::Row& row) const; // of its machine's readings
    std::vector<tables::Row> readingsOf(const tables::Row& row) const;
    QString folder() const;

    tables::Table table_;
    tables::Result result_;
    tables::Order order_;
};

// The worker's own with which nobody has gone on after New.
std::vector<tables::Row> readingsToFill(const tables::Table& package);

} // namespace package
