#include "apps/vodevad/books/book_tables.h"

namespace books {

using namespace database;
using tables::Row;

BookTables::BookTables(const QString& folder, const Book& book)
    : book_(book), machines_(tables::Table::copyOf(folder, machineTable(book.records))),
      cards_(folder, book.records,
             book.format == Format::Text ? CardTables::Wanted::CountersAndStock : CardTables::Wanted::Counters,
             CardTables::For::AllMachines)
{
    if (book.kind == CardKind::Service)
        lines_ = tables::Table::copyOf(folder, serviceTable(book.records));
    if (lines_)
        linesByCode_ = lines_.orderBy(byCodeAndService);
}

tables::Result BookTables::result() const
{
    if (machines_ && book_.kind == CardKind::Service)
        return lines_.result().named(book_.busyLines);
    return machines_.result().named(book_.busyMachines);
}

Entry BookTables::entry(qint64 number, const Row& machine) const
{
    Entry entry{number, cards_.cardOf(machine), {}};
    if (lines_)
        entry.lines = rowsOf(lines_, linesByCode_.range({machine.wholeText(ROBS_)}));
    if (book_.records == Records::History) // a machine may have gone there more than once
        std::erase_if(entry.lines, [&](const Row& line) { return line.date(DAT3_) != machine.date(DATOTP_); });
    return entry;
}

} // namespace books
