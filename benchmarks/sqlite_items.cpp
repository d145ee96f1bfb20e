#include "benchmarks/sqlite_items.h"

#include "platform/text/literals.h"
#include "shared/database/layouts.h"

#include <QByteArrayList>

#include <stdexcept>

SqliteItems::SqliteItems(const QString& folder) : path_(folder + u"/items.sqlite"_s)
{
    check(sqlite3_open(path_.toUtf8().constData(), &database_) == SQLITE_OK);
    QByteArrayList columns;
    for (const tables::FieldSpec& spec : database::APT.fields)
        columns += QByteArray(spec.field.name) + (spec.type == tables::FieldType::Number ? " INTEGER" : " TEXT");
    run("CREATE TABLE items (" + columns.join(',') + ")");
}

void SqliteItems::makeIndex()
{
    run("CREATE INDEX account ON items (ROBS_, DAT1_)");
}

void SqliteItems::run(const QByteArray& statements)
{
    check(sqlite3_exec(database_, statements.constData(), nullptr, nullptr, nullptr) == SQLITE_OK);
}

SqliteItems::Statement SqliteItems::prepare(const QByteArray& text)
{
    sqlite3_stmt* statement = nullptr;
    check(sqlite3_prepare_v2(database_, text.constData(), -1, &statement, nullptr) == SQLITE_OK);
    return {statement, sqlite3_finalize};
}

void SqliteItems::insert(const Statement& withItsValues)
{
    check(sqlite3_step(withItsValues.get()) == SQLITE_DONE && sqlite3_reset(withItsValues.get()) == SQLITE_OK);
}

void SqliteItems::check(bool isDone)
{
    if (!isDone)
        throw std::runtime_error(sqlite3_errmsg(database_));
}
