// Where an entry field's value lives and how it is read, checked and stored: a variable of the screen, or a field of a
// table's row.
#pragma once

#include "platform/tables/table.h"

#include <QDate>
#include <QString>

#include <functional>

namespace windows {

enum class ValueKind { Text, Number, Date };

// What the user typed, before anything is stored; a check looks at it.
class Typed {
public:
    Typed(ValueKind kind, QString text, int decimals);

    QString text() const { return text_; }
    qint64 whole() const { return scaled(0); }
    qint64 hundredths() const { return scaled(2); }
    qint64 scaled(int decimals) const; // no number at all is 0
    QDate date() const;

    // For a check or store that shows no box: `return typed.refuse(...)` says why in a line below the field.
    bool refuse(const QString& why) const
    {
        why_ = why;
        return false;
    }
    QString whyRefused() const { return why_; }

private:
    ValueKind kind_;
    QString text_;
    int decimals_;
    mutable QString why_;
};

struct Value {
    ValueKind kind = ValueKind::Text;
    int width = 0;         // characters that can be typed
    int decimals = 0;      // of a number
    bool forTable = false; // a text with letters that tables can't hold is refused
    std::function<QString()> read = {};
    std::function<bool(const Typed&)> store = {}; // false = not stored; the field keeps its old value

    static Value of(QString& text, int width);
    static Value ofWhole(qint64& number, int width);
    static Value of(QDate& date);
};

// One row that a form works on, held by table and record number: nothing that happens elsewhere moves the form to
// another row. Each field is written when it is left; a neighbour's change of another field stays.
class RowEditor {
public:
    RowEditor(tables::Table& table, tables::RecordNumber record);
    // A row that is not there yet: the first value that is entered appends it, filled as it is given here.
    RowEditor(tables::Table& table, tables::Row unmade);

    tables::Table& table() const { return table_; }
    tables::RecordNumber record() const { return record_; }
    const tables::Row& row() const { return row_; } // as last read
    void refresh();                                 // the form calls it before it reads its items again

    Value operator[](tables::Field field);                                 // kind, width and decimals from the table
    tables::Result store(const std::function<void(tables::Row&)>& change); // several fields in one write

    // Called when a store failed (disk, lock); without one the form shows the usual busy or error box.
    std::function<void(const tables::Result&)> onFailure;

private:
    bool isSame(const tables::Row& there) const;
    tables::Result fail(const tables::Result& result) const;

    tables::Table& table_;
    tables::RecordNumber record_;
    tables::Row row_;
};

} // namespace windows
