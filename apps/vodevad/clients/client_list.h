// The window with the list of companies, or with that of the venues of one company.
#pragma once

#include "platform/windows/browse.h"
#include "platform/windows/form.h"

namespace clients {

// Where a search looks: a text that begins with a digit among the codes, any other among the names.
struct SearchIn {
    QString prompt;
    std::function<QString(const tables::Row&)> codes, names;
};

// Asks for a text and goes to the next row that has it, again and again until the answer is empty. `searchText` is
// offered, and keeps what was typed last.
void TRAZIDEONAZIVA(windows::BrowseView& list, const tables::Table& table, const tables::Order& order,
                    const SearchIn& in, QString& searchText);

struct ClientList {
    QString title; // the number of rows follows it
    QString heading;
    QString subject = {}; // whose venues
    windows::Action add, edit, remove, print;
    windows::Button further; // the one that only this list has
    windows::Action help, find;
};

// The table behind such a list. Each change is stored in it at once.
struct ListedTable {
    const QString& folder;
    const tables::TableLayout& layout;
    tables::Table& table;
    windows::BrowseView& list;
    std::function<tables::Order()> order;
    std::function<bool()> waits; // somebody else has the table open: tells so; true = try again
};

// Adds a row that `fill` accepts, which sees the table while nobody else can write. After Ok the disk has it.
tables::Result addRow(const ListedTable& listed, tables::Row& row,
                      const std::function<bool(const tables::Table&, tables::Row&)>& fill);

// Removes rows as they were shown, and tells how it went. For that the table is needed alone, so the list's own use of
// it ends meanwhile; when it can't be opened again, it stays closed.
void removeRows(const ListedTable& listed, const std::vector<tables::Row>& rows);

// Returns when it was closed, or when an action left the table closed.
void showList(const ClientList& window, const tables::Table& table, windows::BrowseView& list);

} // namespace clients
