// A firm with real tables in a temporary folder, which is also the program folder. A test fills in the rows it needs:
//
//     Firm firm;
//     firm.addMachine(u"00012", u"Amulet", {{MESTO_, u"Niš"}});
//     firm.addReading(u"00012", {2024, 3, 1}, {{ULAZ1_, 1500}, {ZARA1_, u"12.50"}});
//     firm.add(APFIR, {{FMBR_, u"07554321"}});
//
// For hundreds of believable rows: samples::fill(firm.path()). The test program links `database`.
#pragma once

#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/session/session.h"
#include "testing/program_folder.h"

#include <algorithm>
#include <variant>

#include <gtest/gtest.h>

// What a field gets: a text, a date or a whole number. Decimals are written as a text, u"12.50".
struct GivenValue {
    GivenValue(tables::Field of, QStringView text) : field(of), value(text.toString()) {}
    GivenValue(tables::Field of, QDate date) : field(of), value(date) {}
    GivenValue(tables::Field of, qint64 number) : field(of), value(number) {}

    tables::Field field;
    std::variant<QString, QDate, qint64> value;
};
using GivenValues = std::vector<GivenValue>;

// Of a time when the table did not have this field yet, nor those behind it.
inline tables::TableLayout layoutBefore(const tables::TableLayout& layout, tables::Field field)
{
    const auto nameOf = [](const tables::FieldSpec& spec) { return QByteArrayView(spec.field.name); };
    const auto place = std::ranges::find(layout.fields, QByteArrayView(field.name), nameOf);
    EXPECT_TRUE(place != layout.fields.end()) << field.name;
    return {layout.file, {layout.fields.begin(), place}, layout.indexes};
}

// The table is made when it is missing.
inline tables::Row appendGiven(const QString& folder, const tables::TableLayout& layout, const GivenValues& values)
{
    if (!tables::tableExists(folder, layout)) {
        EXPECT_TRUE(tables::createTable(folder, layout));
    }
    tables::Table table(folder, layout);
    tables::Row row = table.blank();
    for (const auto& [field, value] : values) {
        EXPECT_TRUE(row.structure()->find(field)) << layout.file << " lacks one of the fields";
        if (const qint64* number = std::get_if<qint64>(&value)) {
            EXPECT_TRUE(row.setWhole(field, *number));
        } else if (const QDate* date = std::get_if<QDate>(&value)) {
            row.set(field, *date);
        } else {
            row.set(field, std::get<QString>(value));
        }
    }
    EXPECT_TRUE(table.append(row));
    return row;
}

inline tables::Result emptyTable(tables::Table& table) // held exclusively
{
    return tables::rewrite(table, [](tables::Row&) { return false; });
}

// One field of all rows of a table, in record order.
inline QStringList columnOf(const QString& folder, const tables::TableLayout& layout, tables::Field field)
{
    QStringList texts;
    tables::Table(folder, layout).forEach([&](const tables::Row& row) {
        texts += row.text(field);
        return true;
    });
    return texts;
}

struct Firm : ProgramFolder {
    // With all twelve tables, empty.
    Firm()
    {
        session.data.folder = path();
        EXPECT_TRUE(database::XX__INIT(path()));
    }

    // With these tables only; add() makes the others as it needs them.
    explicit Firm(const std::vector<const tables::TableLayout*>& layouts)
    {
        session.data.folder = path();
        for (const tables::TableLayout* layout : layouts)
            EXPECT_TRUE(tables::createTable(path(), *layout));
    }

    tables::Table open(const tables::TableLayout& layout) const { return {path(), layout}; }

    tables::Row add(const tables::TableLayout& layout, const GivenValues& values) const
    {
        return appendGiven(path(), layout, values);
    }

    // A row of the machine with this code.
    tables::Row addFor(QStringView code, const tables::TableLayout& layout, GivenValues values = {}) const
    {
        values.emplace_back(database::ROBS_, code);
        return add(layout, values);
    }

    // Only its row in the register, without cards; of the company 07554321 unless `values` name another.
    tables::Row addMachine(QStringView code, QStringView name, GivenValues values = {}) const
    {
        values.insert(values.begin(), {{database::ROBN_, name}, {database::JMBR_, u"07554321"}});
        return addFor(code, database::APS, values);
    }

    // Nothing is calculated: the fields that `values` leave out stay blank.
    tables::Row addReading(QStringView code, QDate date, GivenValues values = {}) const
    {
        values.emplace_back(database::DAT1_, date);
        return addFor(code, database::APT, values);
    }

    tables::Row row(const tables::TableLayout& layout, tables::RecordNumber record = 1) const
    {
        return open(layout).row(record);
    }

    // In record order; all, or those of one machine.
    std::vector<tables::Row> rows(const tables::TableLayout& layout, QStringView code = {}) const
    {
        std::vector<tables::Row> found;
        open(layout).forEach([&](const tables::Row& each) {
            if (code.isEmpty() || each.text(database::ROBS_) == code)
                found.push_back(each);
            return true;
        });
        return found;
    }

    QStringList column(const tables::TableLayout& layout, tables::Field field) const
    {
        return columnOf(path(), layout, field);
    }

    void speakSerbian() const { write(u"SOLVAR.INI"_s, "[LANGUAGE]\r\nLOCAL=1\r\n"); }

    session::Session session;
};
