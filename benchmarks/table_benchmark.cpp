// Measures the table engine beside SQLite: the same work on the same rows, in turn, median of five.
//   table_benchmark [--rows 1000000] [--folder FOLDER] [--accept]
// A ratio may get a fifth worse than the accepted one; --accept writes the new ones down.
#include "benchmarks/benchmark.h"
#include "benchmarks/item.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QTemporaryDir>

#include <cstdio>
#include <map>
#include <random>

namespace {

struct Work {
    const char* name;
    std::function<qint64(Items&)> doIt;
};

std::map<QByteArray, double> acceptedRatios()
{
    std::map<QByteArray, double> ratios;
    QFile file(QStringLiteral(ACCEPTED_RATIOS));
    if (file.open(QIODevice::ReadOnly))
        while (!file.atEnd()) {
            const QList<QByteArray> parts = file.readLine().trimmed().split('\t');
            if (parts.size() == 2)
                ratios[parts[0]] = parts[1].toDouble();
        }
    return ratios;
}

bool accept(const std::map<QByteArray, double>& ratios)
{
    QByteArray text;
    for (const auto& [name, ratio] : ratios)
        text += name + '\t' + QByteArray::number(ratio, 'f', 2) + '\n';
    QFile file(QStringLiteral(ACCEPTED_RATIOS));
    return file.open(QIODevice::WriteOnly) && file.write(text) == text.size() && file.flush();
}

std::vector<Item> itemsFrom(int first, int count)
{
    std::vector<Item> items;
    for (int i = 0; i < count; ++i)
        items.push_back(itemNumber(first + i));
    return items;
}

} // namespace

void measure(const QDir& folder)
{
    QCommandLineParser options;
    options.addOptions(
        {{u"rows"_s, {}, u"number"_s, u"1000000"_s}, {u"folder"_s, {}, u"folder"_s, folder.path()}, {u"accept"_s, {}}});
    options.process(QCoreApplication::arguments());
    const int rows = sized(options.value(u"rows"_s).toInt());
    const int some = rows / 10;

    const QTemporaryDir place(options.value(u"folder"_s) + u"/tables-XXXXXX"_s);
    const std::unique_ptr<Items> ours = itemsInTable(place.path());
    const std::unique_ptr<Items> theirs = itemsInSqlite(place.path());
    for (int first = 0; first < rows; first += some) {
        const std::vector<Item> items = itemsFrom(first, some);
        ours->appendTogether(items);
        theirs->appendTogether(items);
    }

    std::vector<Item> wanted;
    std::mt19937 random(1);
    for (int i = 0; i < some; ++i)
        wanted.push_back(itemNumber(int(random() % quint32(rows))));
    std::vector<Item> added;
    const Work works[] = {
        {"build the index",
         [](Items& items) {
             items.buildIndex();
             return 0;
         }},
        {"seek random keys", [&](Items& items) { return items.seek(wanted); }},
        {"read every row", [](Items& items) { return items.readAll(); }},
        {"append one by one",
         [&](Items& items) {
             items.appendEach(added);
             return 0;
         }},
        {"append together",
         [&](Items& items) {
             items.appendTogether(added);
             return 0;
         }},
    };

    std::map<QByteArray, double> accepted = acceptedRatios();
    const bool isAccepting = options.isSet(u"accept"_s);
    int next = rows;
    std::printf("%d items, %d keys and new rows\n", rows, some);
    for (const Work& work : works) {
        std::vector<double> our, their;
        for (int run = 0; run < runsOf(5); ++run) {
            added = itemsFrom(next, some);
            next += some;
            qint64 ourAnswer = 0, theirAnswer = 0;
            our.push_back(timed([&] { ourAnswer = work.doIt(*ours); }));
            their.push_back(timed([&] { theirAnswer = work.doIt(*theirs); }));
            must(ourAnswer == theirAnswer, "SQLite gives another answer");
        }
        const double ratio = median(our) / median(their);
        if (isAccepting)
            accepted[work.name] = ratio;
        std::printf("%.0f ms, SQLite %.0f ms\n", median(our), median(their));
        tell(work.name, ratio, accepted[work.name] * 1.2, "times");
    }
    if (isAccepting)
        must(accept(accepted), "the ratios could not be written");
}
