// The account table as one would keep it in SQLite: a column for each field, whole hundredths, an index by account.
// Whatever fails throws.
#pragma once

#include <QString>

#include <memory>

#include <sqlite3.h>

class SqliteItems {
public:
    using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

    explicit SqliteItems(const QString& folder); // with the empty table `items`
    ~SqliteItems() { sqlite3_close(database_); }
    SqliteItems(const SqliteItems&) = delete;
    SqliteItems& operator=(const SqliteItems&) = delete;

    const QString& path() const { return path_; }
    void makeIndex(); // `account`
    void run(const QByteArray& statements);
    Statement prepare(const QByteArray& text);
    void insert(const Statement& withItsValues);

private:
    void check(bool isDone);

    QString path_;
    sqlite3* database_ = nullptr;
};
