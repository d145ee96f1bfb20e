// The tables that a book of many machines is read from. Other stations go on working in them meanwhile.
#pragma once

#include "shared/books/cards.h"
#include "shared/books/file_names.h"

namespace books {

struct Book {
    CardKind kind;
    Format format;
    database::Records records;
    QStringView busyMachines;   // what the busy box calls the register
    QStringView busyLines = {}; // and the service lines
};

// One machine of a book.
struct Entry {
    qint64 number; // from 1
    Card card;
    Rows lines; // none in a register book
};

class BookTables {
public:
    BookTables(const QString& folder, const Book& book);

    tables::Result result() const;                                 // not Ok: there can be no book
    tables::Result cardsResult() const { return cards_.result(); } // not Ok: the book lacks the items of that table

    const Book& book() const { return book_; }
    const tables::Table& machines() const { return machines_; }
    Entry entry(qint64 number, const tables::Row& machine) const;

private:
    Book book_;
    tables::Table machines_;
    tables::Table lines_;
    tables::Order linesByCode_;
    CardTables cards_;
};

} // namespace books
