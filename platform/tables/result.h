// What opening, storing and maintenance answer: an expected refusal is a value, never an exception.
#pragma once

#include <QString>

#include <stdexcept>

namespace tables {

enum class Outcome {
    Ok,
    Held,       // another station, program or open holds the table or the row; ask again later
    Missing,    // no such file, or no such row
    Damaged,    // not a table, or one whose header and size disagree; it is left as it is
    Changed,    // the row is no longer what the caller read, and the caller asked for that
    DoesNotFit, // a number is too large for its field; the field kept its old value
    Failed      // the disk, the share or the rights refused; detail() says which file and why
};

class [[nodiscard]] Result {
public:
    Result(Outcome outcome = Outcome::Ok, QString detail = {}) : outcome_(outcome), detail_(std::move(detail)) {}

    explicit operator bool() const { return outcome_ == Outcome::Ok; }
    Outcome outcome() const { return outcome_; }
    QString detail() const { return detail_; }
    bool operator==(Outcome outcome) const { return outcome_ == outcome; }

    // What a box calls the table that refused. An operation on several tables names the one concerned.
    QString title() const { return title_; }
    Result named(QStringView title) const
    {
        Result result = *this;
        result.title_ = title.toString();
        return result;
    }

private:
    Outcome outcome_;
    QString detail_;
    QString title_;
};

// Thrown where rows are read and the disk or the share does not answer: an empty answer would pass for an empty table.
class ReadFailure : public std::runtime_error {
public:
    explicit ReadFailure(const QString& detail) : std::runtime_error(detail.toStdString()) {}
};

} // namespace tables
