// The runs of rows that belong together, with their exact sums.
#pragma once

#include "platform/reports/engine/template.h"

namespace reports::engine {

struct Group {
    qint64 first = 0;
    qint64 end = 0; // behind its last row
    qint64 subgroups = 0;
    std::vector<qint64> sums = {};
};

// Level 0 has one group, the whole report; level 1 is the outermost <group>.
class Groups {
public:
    explicit Groups(const Template& report);

    void add(const Rows& rows); // the row on which they stand is the next one

    size_t levels() const { return levels_.size(); }
    const std::vector<Group>& level(size_t level) const { return levels_[level]; }
    const Group& whole() const { return levels_.front().front(); }
    const Group& of(qint64 row, size_t level) const;

private:
    size_t firstChangedLevel(const Rows& rows);

    const Template& report_;
    std::vector<std::vector<Group>> levels_;
    std::vector<QStringList> keys_; // of the row before, by grouping
};

// Goes to the group's first row, whose fields its heading, totals and end show.
Scope scopeOf(const Group& group, Rows& rows);

} // namespace reports::engine
