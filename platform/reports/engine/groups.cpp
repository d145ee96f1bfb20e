#include "platform/reports/engine/groups.h"

#include "platform/text/dates.h"
#include "platform/text/numbers.h"

#include <algorithm>

namespace reports::engine {
namespace {

QString keyOf(const Rows& rows, const Rows::Field& field)
{
    if (field.kind == Rows::Field::Text)
        return rows.text(field.index);
    return field.kind == Rows::Field::Date ? text::DTOS(rows.date(field.index))
                                           : QString::number(rows.number(field.index));
}

} // namespace

Groups::Groups(const Template& report)
    : report_(report), levels_(report.groupings.size() + 1), keys_(report.groupings.size())
{
    levels_.front().push_back({.sums = std::vector<qint64>(report.summedFields.size())});
}

size_t Groups::firstChangedLevel(const Rows& rows)
{
    size_t changed = levels();
    for (size_t i = 0; i < keys_.size(); ++i) {
        QStringList key;
        for (const Rows::Field& field : report_.groupings[i].by)
            key.append(keyOf(rows, field));
        if (key != keys_[i])
            changed = std::min(changed, i + 1);
        keys_[i] = key;
    }
    return changed;
}

void Groups::add(const Rows& rows)
{
    const qint64 row = whole().end;
    const std::vector<int>& fields = report_.summedFields;
    for (size_t level = firstChangedLevel(rows); level < levels(); ++level) {
        ++levels_[level - 1].back().subgroups;
        levels_[level].push_back({.first = row, .sums = std::vector<qint64>(fields.size())});
    }
    for (std::vector<Group>& level : levels_)
        level.back().end = row + 1;
    for (size_t i = 0; i < fields.size(); ++i) {
        const qint64 value = rows.number(fields[i]);
        for (std::vector<Group>& level : levels_)
            level.back().sums[i] = text::add(level.back().sums[i], value);
    }
}

const Group& Groups::of(qint64 row, size_t level) const
{
    return *std::prev(std::ranges::upper_bound(levels_[level], row, {}, &Group::first));
}

Scope scopeOf(const Group& group, Rows& rows)
{
    rows.go(group.first);
    return {.rows = rows, .count = group.end - group.first, .sums = group.sums};
}

} // namespace reports::engine
