// Small accounts for the tests of this folder.
#pragma once

#include "platform/tables/maintenance.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

// A folder with an empty account table and its history.
struct AccountFolder : TemporaryFolder {
    AccountFolder()
    {
        for (const tables::TableLayout* layout : {&database::APT, &database::APTI, &database::APS, &database::APSI})
            EXPECT_TRUE(tables::createTable(path(), *layout));
    }

    tables::Table open(const tables::TableLayout& layout = database::APT) const { return {path(), layout}; }

    // The electronic counters are in whole units.
    tables::RecordNumber add(const char* machine, QDate reading, qint64 in, qint64 out = 0, const char* company = "",
                             const tables::TableLayout& layout = database::APT) const
    {
        tables::Table table = open(layout);
        tables::Row row = table.blank();
        row.set(database::ROBS_, QString::fromLatin1(machine));
        row.set(database::DAT1_, reading);
        row.set(database::VEZA_, QString::fromLatin1(company));
        EXPECT_TRUE(row.setWhole(database::ULAZ1_, in) && row.setWhole(database::IZLA1_, out));
        EXPECT_TRUE(table.append(row));
        return row.record();
    }
};

inline const QDate firstDay(2014, 3, 1);
