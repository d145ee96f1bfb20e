// A value of its own in each counter pair or in each field of a reading, and which of them a print, a form, a list or a
// box leaves out: so a new one is forgotten nowhere that a user reads.
#pragma once

#include "platform/text/dates.h"
#include "shared/accounts/reading/counters.h"
#include "testing/firm.h"

#include <QRegularExpression>

struct OwnValues {
    std::string missingIn(const QString& text) const
    {
        std::string missing;
        for (const GivenValue& each : values) {
            const QString shown = std::visit(Shown(), each.value);
            if (!text.contains(QRegularExpression(u"\\b%1\\b"_s.arg(QRegularExpression::escape(shown)))))
                missing += std::string(each.field.name) + ' ';
        }
        return missing;
    }

    GivenValues values;

private:
    struct Shown {
        QString operator()(const QString& text) const { return text; }
        QString operator()(QDate date) const { return text::dateText(date); }
        QString operator()(qint64 number) const { return QString::number(number); }
    };
};

// Without the marks of one letter, the machine and the date of the reading.
struct EachReadingField : OwnValues {
    EachReadingField()
    {
        int narrow = 70, wide = 300, day = 1;
        for (const auto& [field, type, width, decimals] : database::APT.fields) {
            if (width == 1 || field.name == std::string_view("ROBS_") || field.name == std::string_view("DAT1_"))
                continue;
            if (type == tables::FieldType::Date)
                values.emplace_back(field, QDate(2001, 1, ++day));
            else if (field.name == std::string_view("SAT1_"))
                values.emplace_back(field, u"07:45");
            else
                values.emplace_back(field, QString::number(width == 2 ? ++narrow : ++wide));
        }
    }
};

class EachCounterPair : public OwnValues {
public:
    using OwnValues::missingIn;

    // Numbers of three digits, which every field holds.
    explicit EachCounterPair(std::initializer_list<tables::Field accounts::CounterPair::*> fields, qint64 next = 301)
    {
        for (const accounts::CounterPair& pair : accounts::counterPairs)
            for (const auto field : fields)
                values.emplace_back(pair.*field, next++);
    }

    tables::Row row(const tables::TableLayout& layout) const
    {
        tables::Row row(tables::Structure::of(layout));
        for (const GivenValue& each : values)
            EXPECT_TRUE(row.setWhole(each.field, std::get<qint64>(each.value))) << each.field.name;
        return row;
    }

    // In the columns of a list.
    template <class Column>
    std::string missingIn(const std::vector<Column>& columns, const tables::TableLayout& layout) const
    {
        QString text;
        for (const Column& column : columns)
            text += column.value ? column.value(row(layout)) + u' ' : QString();
        return missingIn(text);
    }
};
