// Which columns of the machine register are shown. Each firm and year keeps its own choice, in KOLONE.CFG of its
// folder.
#pragma once

#include "shared/database/fields.h"

#include <QString>

#include <array>

namespace register_list {

struct ColumnFlag {
    const char* name; // in the file
    database::Field field;
    QStringView caption;
};
extern const std::array<ColumnFlag, 15> columnFlags; // in the order of the columns

class ColumnSettings {
public:
    ColumnSettings() { shown_.fill(true); }

    bool& operator[](size_t flag) { return shown_[flag]; }
    bool shows(database::Field field) const; // also a field that nobody can hide
    [[nodiscard]] bool store(const QString& folder, const ColumnSettings& before) const; // what differs

    bool operator==(const ColumnSettings&) const = default;

private:
    std::array<bool, std::tuple_size_v<decltype(columnFlags)>> shown_;
};

// A folder without the file gets one in which every column is shown.
ColumnSettings PROCITAJ_PODESAVANJE_BROWSERA(const QString& folder);

} // namespace register_list
