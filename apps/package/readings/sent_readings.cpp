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

// The office may have corrected the date, which a worker's clock had wrong. A cleared memory has its counters each
// time.
bool isSame(const Row& one, const Row& other)
{
    const auto counters = [](const Row& row) { return std::pair(row.hundredths(ULAZ1_), row.hundredths(IZLA1_)); };
    return counters(one) == counters(other)
           && (counters(one) != std::pair(qint64(0), qint64(0)) || one.text(SAT1_) == other.text(SAT1_));
}

std::pair<QDate, QString> moment(const Row& reading)
{
    return {reading.date(DAT1_), reading.text(SAT1_)};
}

// From which one on an office lacks them that has `last` as the machine's last reading. Counters tell it before dates,
// and without a sign that it has one it lacks it. `haveComeBack`: he has counted another package from them.
SentTogether::const_iterator firstLacking(const SentTogether& sent, const Row& last, bool haveComeBack)
{
    const auto known =
        std::find_if(sent.rbegin(), sent.rend(), [&](const SentReading* each) { return isSame(each->row, last); });
    if (known != sent.rend())
        return known.base();
    const qint64 in = last.hundredths(ULAZ1_);
    if (in != 0 && in == startIn(sent.front()->row))
        return sent.begin();
    // Somebody else has read the machine meanwhile, or the office has corrected counters.
    return haveComeBack
               ? sent.end()
               : std::ranges::find_if(sent, [&](const SentReading* each) { return moment(last) < moment(each->row); });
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
