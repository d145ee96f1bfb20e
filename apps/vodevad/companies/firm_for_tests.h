// What the tests of this folder share.
#pragma once

#include "platform/tables/table.h"
#include "samples/samples.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;

inline QStringList columnOf(const QString& folder, const TableLayout& layout, tables::Field field)
{
    QStringList texts;
    tables::Table(folder, layout).forEach([&](const tables::Row& row) {
        texts += row.text(field);
        return true;
    });
    return texts;
}
