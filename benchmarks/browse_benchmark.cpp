// What a list of a million readings takes from a person who opens it and walks about in it.
#include "benchmarks/benchmark.h"
#include "platform/tables/maintenance.h"
#include "platform/windows/browse.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <QApplication>
#include <QKeyEvent>
#include <QScrollBar>

#include <algorithm>

using namespace database;

namespace {

const windows::Column<> readingColumns[] = {
    {.header = u"UNIT", .value = windows::field(ROBS_)},
    {.header = u"DATE", .value = windows::field(DAT1_)},
    {.header = u"IN", .value = windows::field(ULAZ1_)},
    {.header = u"PROFIT", .value = windows::field(ZARA1_)},
};

struct Effort {
    double firstRows = 0, worstStep = 0, megabytes = 0;
};

// All readings, or those of one machine.
Effort browsing(const QString& firm, const QString& machine = {})
{
    Effort effort;
    const double before = megabytesInUse();
    tables::Table table;
    std::unique_ptr<windows::BrowseView> browse;
    effort.firstRows = timed([&] {
        table = tables::Table(firm, APT);
        const tables::Order all = table.orderBy("ROBS_+DTOS(DAT1_)");
        browse = std::make_unique<windows::BrowseView>(table, machine.isEmpty() ? all : all.range({machine}),
                                                       windows::columns(readingColumns));
        browse->resize(1000, 700);
        browse->show();
        browse->grab();
    });
    effort.megabytes = megabytesInUse() - before;

    const auto step = [&](const std::function<void()>& act) {
        effort.worstStep = std::max(effort.worstStep, timed([&] {
                                        act();
                                        browse->grab();
                                    }));
    };
    QScrollBar& bar = *browse->verticalScrollBar();
    for (int at = 1; at <= 20; ++at)
        step([&] { bar.setValue(int(qint64(bar.maximum()) * (at * 7 % 20) / 20)); });
    for (const auto key : {Qt::Key_Home, Qt::Key_Down, Qt::Key_PageDown, Qt::Key_End, Qt::Key_PageUp, Qt::Key_Up})
        step([&] {
            QKeyEvent press(QEvent::KeyPress, key, Qt::NoModifier);
            QApplication::sendEvent(browse.get(), &press);
        });
    step([&] { // an own change, and the order is read again
        tables::Row row = browse->row();
        row.set(DAT1_, row.date(DAT1_).addDays(1));
        must(bool(table.store(row)), "the reading was not stored");
        browse->refresh();
    });
    return effort;
}

} // namespace

void measure(const QDir& folder)
{
    const QString firm = makeFirm(folder, 10000, 100);
    tables::Table readings(firm, APT, tables::Access::Exclusive);
    must(tables::rebuildIndexes(readings) && readings.close(), "the indexes were not built"); // as after RECONSTRUCTION
    const QString machine = tables::Table(firm, APT).row(1).text(ROBS_);
    const Effort some = browsing(firm, machine), all = browsing(firm);
    tell("first rows of a million", all.firstRows, 200);
    tell("slowest key or drag", all.worstStep, 50);
    tell("memory, more than for one machine", all.megabytes - some.megabytes, 16, "MB");
}
