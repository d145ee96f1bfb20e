#include "apps/package/readings/sent_readings.h"

#include "apps/package/edition/package_files.h"
#include "platform/files/folder_list.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/database/fields.h"

#include <QHash>

#include <algorithm>
#include <tuple>

namespace package {

using namespace database;
using tables::Row;
using tables::Table;

std::vector<SentReading> readingsInPackages(QDate writtenFrom)
{
    std::vector<SentReading> readings;
    for (const files::FolderFile& file : files::folderList(packageFolder(), u"*.INC"_s)) {
        if (writtenFrom.isValid() && file.date < writtenFrom)
            continue;
        const Table package(packageFolder() + u'\\' + file.name, tables::Access::Reading);
        if (!checkLayout(package, SOLVAR_I))
            continue;
        package.forEach([&](const Row& row) {
            readings.push_back({row, file.name});
            return true;
        });
    }
    std::ranges::stable_sort(
        readings, {}, [](const SentReading& sent) { return std::pair(sent.row.date(DAT1_), sent.row.text(SAT1_)); });
    return readings;
}

std::vector<SentReading> readingsNotIn(const Table& package, const std::vector<SentReading>& sent)
{
    QHash<QString, Row> last; // of each machine
    package.forEach([&](const Row& row) {
        last.insert(row.text(ROBS_), row);
        return true;
    });
    // Whoever has a reading has what the worker read before it, also where its counters began anew on that day.
    const auto said = [](const Row& row) {
        return std::tuple(row.date(DAT1_), row.text(SAT1_), row.hundredths(ULAZ1_), row.hundredths(IZLA1_));
    };
    QHash<QString, size_t> added; // up to which one, for each machine
    for (size_t i = 0; i < sent.size(); ++i)
        if (const QString machine = sent[i].row.text(ROBS_);
            last.contains(machine) && said(last[machine]) == said(sent[i].row))
            added[machine] = i + 1;
    std::vector<SentReading> lacking;
    for (size_t i = 0; i < sent.size(); ++i) {
        const Row& reading = sent[i].row;
        const size_t known = added.value(reading.text(ROBS_));
        if (i < known)
            continue;
        const auto office = last.constFind(reading.text(ROBS_));
        if (office == last.cend())
            continue;
        const QDate date = office->date(DAT1_), start = reading.date(DAT0_);
        const qint64 in = office->hundredths(ULAZ1_), readIn = reading.hundredths(ULAZ1_);
        const bool isItsStart =
            readIn != in && start == date && text::subtract(readIn, reading.hundredths(ULAZ1d_)) == in;
        const bool hasItsMoney = start < date && readIn <= in; // the office has put the reading on an earlier day
        const bool isOfThatDay = date == reading.date(DAT1_);
        if (isOfThatDay ? isItsStart || known > 0 : date < reading.date(DAT1_) && !hasItsMoney)
            lacking.push_back(sent[i]);
    }
    return lacking;
}

} // namespace package
