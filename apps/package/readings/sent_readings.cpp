#include "apps/package/readings/sent_readings.h"

#include "apps/package/edition/package_files.h"
#include "platform/files/folder_list.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/database/fields.h"

#include <QHash>

#include <algorithm>
#include <map>
#include <set>
#include <tuple>

namespace package {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

// The readings of one machine in one package, in their order there.
using SentTogether = std::vector<const SentReading*>;

// The IN that it was counted from.
qint64 startIn(const Row& reading)
{
    return text::subtract(reading.hundredths(ULAZ1_), reading.hundredths(ULAZ1d_));
}

// From which one on an office lacks them that has `last` as the machine's last reading. What they were counted from
// tells it, since a worker's clock may be wrong. `haveComeBack`: he has counted another package from them.
SentTogether::const_iterator firstLacking(const SentTogether& sent, const Row& last, bool haveComeBack)
{
    const auto said = [](const Row& row) {
        return std::tuple(row.date(DAT1_), row.text(SAT1_), row.hundredths(ULAZ1_), row.hundredths(IZLA1_));
    };
    const auto known = std::find_if(sent.rbegin(), sent.rend(),
                                    [&](const SentReading* reading) { return said(reading->row) == said(last); });
    if (known != sent.rend())
        return known.base();

    const QDate date = last.date(DAT1_);
    const qint64 in = last.hundredths(ULAZ1_);
    // The first one was counted from what the office had sent, so that date is the office's.
    const Row& first = sent.front()->row;
    const bool areCountedFromIt = date <= first.date(DAT0_) && (date < first.date(DAT1_) || in == startIn(first));
    // Somebody else has read the machine meanwhile, or the worker had an older package.
    const auto goesBeyondIt = [&](const SentReading* reading) {
        const Row& row = reading->row;
        return date < row.date(DAT1_) && startIn(row) <= in && in < row.hundredths(ULAZ1_);
    };
    const bool areLacking = areCountedFromIt || (!haveComeBack && std::ranges::any_of(sent, goesBeyondIt));
    return areLacking ? sent.begin() : sent.end();
}

} // namespace

std::vector<SentReading> readingsInPackages(QDate readFrom)
{
    std::vector<SentReading> readings;
    for (const files::FolderFile& file : files::folderList(packageFolder(), u"*.INC"_s)) {
        const Table package(packageFolder() + u'\\' + file.name, tables::Access::Reading);
        if (!checkLayout(package, SOLVAR_I))
            continue;
        package.forEach([&](const Row& row) {
            if (!readFrom.isValid() || row.date(DAT1_) >= readFrom)
                readings.push_back({row, file.name});
            return true;
        });
    }
    // The first one of a day was counted from an earlier day. The times do not tell it: a clock may go back.
    std::ranges::stable_sort(
        readings, {}, [](const SentReading& sent) { return std::pair(sent.row.date(DAT1_), sent.row.date(DAT0_)); });
    return readings;
}

std::vector<SentReading> readingsNotIn(const Table& package, const std::vector<SentReading>& sent)
{
    QHash<QString, Row> last; // of each machine
    package.forEach([&](const Row& row) {
        last.insert(row.text(ROBS_), row);
        return true;
    });
    std::map<std::pair<QString, QString>, SentTogether> packages; // by name and machine
    for (const SentReading& reading : sent)
        if (const QString machine = reading.row.text(ROBS_); last.contains(machine))
            packages[{reading.package, machine}].push_back(&reading);
    std::set<std::pair<QString, qint64>> countedFrom; // IN of each machine; many begin at 0
    for (const auto& [key, readings] : packages)
        if (const qint64 in = startIn(readings.front()->row); in != 0)
            countedFrom.insert({key.second, in});

    std::vector<SentReading> lacking;
    for (const auto& [key, readings] : packages) {
        const QString& machine = key.second;
        const bool haveComeBack = countedFrom.contains({machine, readings.back()->row.hundredths(ULAZ1_)});
        for (auto reading = firstLacking(readings, last[machine], haveComeBack); reading != readings.end(); ++reading)
            lacking.push_back(**reading);
    }
    return lacking;
}

} // namespace package
