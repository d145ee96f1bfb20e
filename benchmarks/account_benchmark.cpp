// Measures what people wait for: an account opened, calculated and closed in a table of 500,000 items, with 60,000
// photos beside it, and all accounts calculated anew. Ends with failure when something takes longer than it may.
#include "platform/tables/batch.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/accounts/recalculation.h"
#include "shared/database/fields.h"

#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QTemporaryDir>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

using namespace database;
using accounts::AccountWorkCopy;
using tables::Row;
using tables::Table;

namespace {

constexpr int machines = 5000;
constexpr int readings = 100;
constexpr int photos = 60000;

void must(bool isDone)
{
    if (!isDone)
        throw std::runtime_error("the folder could not be written or read");
}

QString code(int machine)
{
    return QString::number(machine).rightJustified(5, u'0');
}

void fill(const QString& folder)
{
    for (const TableLayout* layout : {&APS, &APT})
        must(bool(tables::createTable(folder, *layout)));
    Table registered(folder, APS);
    Table items(folder, APT);
    for (int reading = 0; reading < readings; ++reading) {
        tables::Batch batch(folder);
        for (int machine = 1; machine <= machines; ++machine) {
            Row item = items.blank();
            item.set(ROBS_, code(machine));
            item.set(DAT1_, QDate(2014, 1, 1).addDays(reading * 7));
            item.set(OPIS_, u"PLAY");
            for (const accounts::CounterPair& pair : accounts::counterPairs)
                must(item.setWhole(pair.in, reading * 1000 + machine)
                     && item.setWhole(pair.out, reading * 600 + machine));
            batch.append(items, item);
            if (reading == 0) {
                Row row = registered.blank();
                row.set(ROBS_, code(machine));
                batch.append(registered, row);
            }
        }
        must(bool(batch.commit()));
    }
    must(QDir(folder).mkpath(u"FOTO"_s));
    for (int photo = 0; photo < photos; ++photo) {
        QFile file(folder + u"/FOTO/%1-%2.JPG"_s.arg(code(photo % machines + 1)).arg(20140101 + photo / machines));
        must(file.open(QIODevice::WriteOnly));
    }
}

struct Work {
    const char* name;
    double limit; // milliseconds
    std::vector<double> times = {};
};

} // namespace

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QTemporaryDir temporary(u"/var/tmp/account-benchmark-XXXXXX"_s);
    const QString folder = temporary.path();
    fill(folder);

    QElapsedTimer clock;
    clock.start();
    const auto lap = [&](Work& work) {
        work.times.push_back(double(clock.nsecsElapsed()) / 1e6);
        clock.restart();
    };
    Work open{"open an account", 100}, calculate{"calculate it", 100}, close{"close it", 100};
    for (int machine = 1; machine <= machines; machine += machines / 20) {
        clock.restart();
        AccountWorkCopy account({.folder = folder, .machine = code(machine)});
        must(bool(account.answer()));
        account.markPhotos();
        lap(open);
        account.add({});
        (void)accounts::OBRACUNAJ_SVE_STAVKE(account);
        lap(calculate);
        must(bool(account.VRATI_RACUN_U_ARHIVU()));
        lap(close);
    }

    Work copy{"copy the table", 0}, all{"calculate all accounts", 0};
    for (int run = 0; run < 3; ++run) {
        clock.restart();
        Table items(folder, APT, tables::Access::Exclusive);
        must(bool(tables::rewrite(items, [](Row&) { return true; })) && bool(items.close()));
        lap(copy);
        must(bool(accounts::OBRACUNAJ_RADNE_RACUNE(folder)));
        lap(all);
    }

    bool isSlow = false;
    double median = 0;
    for (Work* work : {&open, &calculate, &close, &copy, &all}) {
        if (work == &all)
            work->limit = 3 * median; // of the copy
        std::ranges::sort(work->times);
        median = work->times[work->times.size() / 2];
        const bool isTooSlow = work->limit > 0 && median > work->limit;
        isSlow = isSlow || isTooSlow;
        std::printf("%-24s %8.1f ms%s\n", work->name, median, isTooSlow ? "  too slow" : "");
    }
    return isSlow ? 1 : 0;
}
