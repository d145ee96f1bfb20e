#include "shared/notes/both_texts.h"

#include <QStringList>

#include <algorithm>
#include <utility>

namespace notes {
namespace {

struct Change {
    qsizetype first, end; // the lines of the base that it replaces
    QStringList lines;

    bool operator==(const Change&) const = default;
};

Change changeOf(const QStringList& base, const QStringList& changed)
{
    const qsizetype both = std::min(base.size(), changed.size());
    qsizetype before = 0, after = 0;
    while (before < both && base[before] == changed[before])
        ++before;
    while (after < both - before && base[base.size() - 1 - after] == changed[changed.size() - 1 - after])
        ++after;
    return {before, base.size() - after, changed.mid(before, changed.size() - before - after)};
}

} // namespace

QString bothTexts(const QString& base, const QString& mine, const QString& theirs)
{
    const QStringList lines = base.split(u'\n');
    const Change own = changeOf(lines, mine.split(u'\n')), other = changeOf(lines, theirs.split(u'\n'));
    if (own == other)
        return mine;
    const auto part = [&](qsizetype first, qsizetype end) { return lines.mid(first, end - first); };
    const bool otherIsAbove = std::pair(other.first, other.end) < std::pair(own.first, own.end);
    const Change &upper = otherIsAbove ? other : own, &lower = otherIsAbove ? own : other;
    const qsizetype end = std::max(own.end, other.end);

    QStringList both;
    if (upper.end <= lower.first)
        both = upper.lines + part(upper.end, lower.first) + lower.lines;
    else
        for (const Change& change : {own, other})
            both += part(upper.first, change.first) + change.lines + part(change.end, end);
    return (part(0, upper.first) + both + part(end, lines.size())).join(u'\n');
}

} // namespace notes
