// A value that travels between a program and the report engine: an argument, an answer, or what a template prints.
#pragma once

#include <QDate>
#include <QString>

#include <map>
#include <variant>
#include <vector>

namespace reports {

// Exact: 12.50 is {1250, 2}. It is printed as 1,234.50, so hand over a year or a code as text.
struct Number {
    qint64 units = 0;
    int decimals = 0;
    bool operator==(const Number&) const = default;
};

inline Number money(qint64 hundredths)
{
    return {hundredths, 2};
}

class Value {
public:
    using List = std::vector<Value>;

    Value() = default; // absent
    Value(bool on) : data_(on) {}
    Value(int number) : data_(Number{number}) {}
    Value(qint64 number) : data_(Number{number}) {}
    Value(Number number) : data_(number) {}
    Value(QString text) : data_(std::move(text)) {}
    Value(QDate date) : data_(date) {}
    Value(List list) : data_(std::move(list)) {}
    Value(const void*) = delete; // a plain "..." would become a switch

    bool isAbsent() const { return data_.index() == 0; }
    Value orElse(const Value& other) const { return isAbsent() ? other : *this; }

    // nullptr = it is of another kind.
    template <class Kind>
    const Kind* as() const
    {
        return std::get_if<Kind>(&data_);
    }
    QString text() const { return as<QString>() ? *as<QString>() : QString(); }

    bool operator==(const Value& other) const { return data_ == other.data_; }

private:
    std::variant<std::monostate, bool, Number, QString, QDate, List> data_;
};

struct WithoutCase {
    bool operator()(const QString& a, const QString& b) const { return a.compare(b, Qt::CaseInsensitive) < 0; }
};
using Values = std::map<QString, Value, WithoutCase>;

} // namespace reports
