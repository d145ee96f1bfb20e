// A value of its own in each counter pair, and which of them a print, a list or a box leaves out: so a new pair is
// forgotten nowhere that a user reads.
#pragma once

#include "shared/accounts/reading/counters.h"
#include "testing/firm.h"

#include <QRegularExpression>

class EachCounterPair {
public:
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

    std::string missingIn(const QString& text) const
    {
        std::string missing;
        for (const GivenValue& each : values) {
            const QString number = QString::number(std::get<qint64>(each.value));
            if (!text.contains(QRegularExpression(u"\\b%1\\b"_s.arg(number))))
                missing += std::string(each.field.name) + ' ';
        }
        return missing;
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

    GivenValues values;
};
