// For work on every row of a large table: reads and sets values as a Row does, but finds each field only once and
// keeps no account of what was changed.
#pragma once

#include "platform/tables/row.h"

#include <array>

namespace tables {

// A field is known again by the address of its name, so it must be a constant.
class BulkRow {
public:
    explicit BulkRow(std::shared_ptr<const Structure> structure) : structure_(std::move(structure)) {}

    void take(const Row& row); // of the same structure
    Row row() const { return Row(structure_, record_, bytes_); }

    QString text(Field field) const;
    qint64 scaled(Field field, int decimals) const;
    std::optional<qint64> number(Field field, int decimals) const;
    QDate date(Field field) const;

    void set(Field field, QDate date);
    [[nodiscard]] bool setScaled(Field field, qint64 value, int decimals);

private:
    struct Found {
        const char* name = nullptr;
        const Structure::Column* column = nullptr;
    };
    const Structure::Column* column(Field field) const;
    QByteArrayView stored(Field field) const;

    std::shared_ptr<const Structure> structure_;
    RecordNumber record_ = 0;
    QByteArray bytes_;
    mutable std::array<Found, 1021> found_; // by address
};

} // namespace tables
