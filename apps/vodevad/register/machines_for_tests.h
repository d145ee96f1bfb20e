// A firm with a few machines in real tables, for the tests of the register.
#pragma once

#include "platform/tables/table.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "testing/program_folder.h"

#include <gtest/gtest.h>

struct Machines : ProgramFolder {
    Machines() { EXPECT_TRUE(database::XX__INIT(path())); }

    tables::Row add(QStringView code, QStringView name, const std::vector<std::pair<tables::Field, QString>>& more = {})
    {
        return put(database::APS, code, [&](tables::Row& row) {
            row.set(database::ROBN_, name);
            row.set(database::JMBR_, u"07554321");
            for (const auto& [field, text] : more)
                row.set(field, text);
        });
    }

    tables::Row reading(QStringView code, QDate date)
    {
        return put(database::APT, code, [&](tables::Row& row) { row.set(database::DAT1_, date); });
    }

    tables::Row put(const tables::TableLayout& layout, QStringView code,
                    const std::function<void(tables::Row&)>& fill = {})
    {
        tables::Table table(path(), layout);
        tables::Row row = table.blank();
        row.set(database::ROBS_, code);
        if (fill)
            fill(row);
        EXPECT_TRUE(table.append(row));
        return row;
    }

    std::vector<tables::Row> rows(const tables::TableLayout& layout, QStringView code = {}) const
    {
        std::vector<tables::Row> found;
        tables::Table(path(), layout).forEach([&](const tables::Row& row) {
            if (code.isEmpty() || row.text(database::ROBS_) == code)
                found.push_back(row);
            return true;
        });
        return found;
    }
};
