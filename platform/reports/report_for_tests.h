// The real engine over a small table, for the tests of this folder.
#pragma once

#include "platform/reports/report_manager.h"
#include "platform/reports/table_rows.h"
#include "testing/printed_reports.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

namespace report_test {

inline constexpr tables::Field CITY_{"CITY_"}, FIRM_{"FIRM_"}, NAME_{"NAME_"}, DATE_{"DATE_"}, IN_{"IN_"}, OUT_{"OUT_"},
    DAYS_{"DAYS_"};
inline constexpr tables::FieldSpec fields[] = {
    {CITY_, tables::FieldType::Text, 20},    {FIRM_, tables::FieldType::Text, 20},
    {NAME_, tables::FieldType::Text, 200},   {DATE_, tables::FieldType::Date, 8},
    {IN_, tables::FieldType::Number, 20, 2}, {OUT_, tables::FieldType::Number, 20, 2},
    {DAYS_, tables::FieldType::Number, 4}};
inline const tables::TableLayout layout{"ROWS.DBF", fields};

struct Report : testing::Test {
    Report() { installReports(); }

    void add(const QString& name, qint64 in = 0, qint64 out = 0, const QString& firm = {}, const QString& city = {})
    {
        tables::Row row = table.blank();
        row.set(CITY_, city);
        row.set(FIRM_, firm);
        row.set(NAME_, name);
        row.set(DATE_, QDate(2024, 3, 9));
        ASSERT_TRUE(row.setHundredths(IN_, in) && row.setHundredths(OUT_, out) && row.setWhole(DAYS_, 7));
        ASSERT_TRUE(table.append(row));
    }

    // With the rows and values as they are now.
    bool load(const QByteArray& content)
    {
        folder.write(u"REPORT/test.fr3"_s, content);
        engine.reset();
        host.emplace(rows.emplace(table, table.recordOrder()), values, pictures);
        engine.emplace(*host, u"KALDERIX9.DLL"_s).SetWorkArea(u"REG"_s, reports::ReportHost::area);
        return engine->LoadFromFile(folder.path() + u"\\REPORT\\test.fr3"_s);
    }

    QString error() { return engine->GetErrors().text(); }

    PrintedReport print(const QByteArray& content)
    {
        PrintedReports printed;
        EXPECT_TRUE(load(content)) << error().toStdString();
        engine->ShowReport();
        EXPECT_EQ(error().toStdString(), "");
        return printed.last();
    }

    ProgramFolder folder;
    ScriptedBoxes boxes;
    tables::Table table = tables::Table::inMemory(layout);
    reports::Values values;
    std::map<QString, QString> pictures;
    std::optional<reports::TableRows> rows;
    std::optional<reports::ReportHost> host;
    std::optional<reports::frReportManager> engine;
};

} // namespace report_test
