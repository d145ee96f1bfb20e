// The catalog: an SQLite file with one row for each scanned photo, in the table glvLIST. It is a working copy, made
// anew from the files whenever they may have changed.
#pragma once

#include "apps/galvina/files/file_progress.h"

#include <QStringList>

#include <functional>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace galvina {

// Holds when the column, or the parts of the photo's date that `dateFormat` names, equal the value in any letter case.
// The value is always bound, never part of the SQL text.
struct Comparison {
    QString column;         // "aMake"; never a text of a photo or of the user
    QStringView dateFormat; // see TOSTRING(); empty for a plain column
    QString value;

    bool operator==(const Comparison&) const = default;
};
using Condition = std::vector<Comparison>;   // all of them hold
using Alternatives = std::vector<Condition>; // one of them holds
using Filter = std::vector<Alternatives>;    // all of them hold; none = every photo

// The row that a selection has reached. A column that was never filled reads as 0.
class CatalogRow {
public:
    explicit CatalogRow(sqlite3_stmt* statement) : statement_(statement) {}

    QString text(const QString& column) const; // names in any letter case
    double number(const QString& column) const;

private:
    sqlite3_stmt* statement_;
};

class Catalog {
public:
    explicit Catalog(const QString& folder); // a path of the system; made when first needed
    ~Catalog();

    // Makes the catalog anew. A file whose tags cannot be read fails and gets no row; after Stop the rows so far stay.
    // false = it could not be made or written, and is closed.
    [[nodiscard]] bool Fill_DB_FromFiles(const QStringList& files, FileProgress& progress);

    // In the order of filling, until `visit` returns false. false = closed, or the file could not be read.
    [[nodiscard]] bool select(const Filter& filter, const std::function<bool(const CatalogRow&)>& visit) const;

    bool DATABASE_CONNECTED() const { return MainDB != nullptr; }
    qsizetype rowCount() const { return rows_; }
    const QString& fileName() const { return file_; }

private:
    bool DB_OPEN();
    bool DB_CREATE(const QString& name);
    void DB_Close();
    bool insertRows(const QStringList& files, FileProgress& progress);

    QString folder_;
    QString file_;
    sqlite3* MainDB = nullptr;
    qsizetype rows_ = 0;
};

} // namespace galvina
