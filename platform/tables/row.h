// One row of a table, as a value: read, changed here, and written by Table::store or a Batch.
#pragma once

#include "platform/tables/layout.h"

#include <QByteArray>
#include <QDate>
#include <QString>

#include <memory>
#include <optional>
#include <vector>

namespace tables {

using RecordNumber = quint32; // from 1; 0 = no row

class Row {
public:
    Row() = default; // no row: every field reads blank, 0 or an empty date, and nothing can be set
    explicit Row(std::shared_ptr<const Structure> structure, RecordNumber record = 0, QByteArray bytes = {});

    RecordNumber record() const { return record_; }
    bool exists() const { return record_ != 0; }
    bool markedDeleted() const;
    const std::shared_ptr<const Structure>& structure() const { return structure_; }

    // A field that the file does not have reads as blank.
    QString text(Field field) const;          // without the trailing blanks
    QString wholeText(Field field) const;     // at full width; codes are compared like this where trailing blanks count
    QByteArrayView stored(Field field) const; // the bytes as they stand in the file
    bool isBlank(Field field) const;
    qint64 whole(Field field) const;      // number without decimals, halves away from zero
    qint64 hundredths(Field field) const; // money: 12.34 is 1234
    qint64 scaled(Field field, int decimals) const;
    std::optional<qint64> number(Field field, int decimals) const; // none = damaged, or too large
    QDate date(Field field) const;
    QString shown(Field field) const; // as lists show it: numbers right-aligned with their decimals, dates dd.mm.yyyy

    // Text is cut or padded to the width, numbers are rounded to the field's decimals. A number that does not fit
    // loses decimals while it then fits; else the field keeps its old value and false comes back.
    void set(Field field, QStringView text);
    void set(Field field, QDate date);
    [[nodiscard]] bool setWhole(Field field, qint64 value);
    [[nodiscard]] bool setHundredths(Field field, qint64 value);
    [[nodiscard]] bool setScaled(Field field, qint64 value, int decimals);
    void setStored(Field field, QByteArrayView bytes);
    void setMarkedDeleted(bool deleted);
    void clear(); // every field blank

    // All fields of another row as raw bytes: by position when both have the same structure, else by name. False = a
    // number is too large for its field here, which keeps its old value.
    bool copyFrom(const Row& other);

    // Fields set since the row was read; only these are written, so that a neighbour's change of another field stays.
    bool isChanged() const;
    bool isChanged(Field field) const;

    const QByteArray& bytes() const { return bytes_; }

private:
    friend struct OpenTable;
    friend class Change;

    const Structure::Column* column(Field field) const;
    QByteArrayView stored(const Structure::Column& column) const;
    void put(const Structure::Column& column, QByteArrayView bytes);
    bool putDamaged(const Structure::Column& column, QByteArrayView number);
    void markChanged(size_t column);
    void writeChanges(char* rowBytes) const; // the changed fields over a row as it now stands in the file

    std::shared_ptr<const Structure> structure_;
    RecordNumber record_ = 0;
    QByteArray bytes_;
    QByteArray asRead_;         // before the first change
    std::vector<bool> changed_; // by column, the deletion mark behind them; empty = none
};

} // namespace tables
