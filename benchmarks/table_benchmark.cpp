// Measures the table engine beside SQLite: the same work on the same rows, in turn, median of five.
//   table_benchmark [--rows 1000000] [--folder FOLDER] [--accept]
// Ends with failure when a ratio got more than a fifth worse than the accepted one; --accept writes the new ones down.
#include "benchmarks/item.h"
#include "benchmarks/median.h"
#include "platform/text/literals.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFile>
#include <QTemporaryDir>

#include <algorithm>
#include <cstdio>
#include <functional>
#include <map>
#include <random>

namespace {

struct Work {
    const char* name;
    std::function<qint64(Items&, int run)> doIt;
};

double secondsOf(const Work& work, Items& items, int run, qint64& answer)
{
    QElapsedTimer clock;
    clock.start();
    answer = work.doIt(items, run);
    return double(clock.nsecsElapsed()) / 1e9;
}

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

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    QCommandLineParser options;
    options.addOptions(
        {{u"rows"_s, {}, u"number"_s, u"1000000"_s}, {u"folder"_s, {}, u"folder"_s, u"/var/tmp"_s}, {u"accept"_s, {}}});
    options.process(application);
    const int rows = options.value(u"rows"_s).toInt();
    const int some = rows / 10;
    constexpr int Runs = 5;

    const QTemporaryDir folder(options.value(u"folder"_s) + u"/table-benchmark-XXXXXX"_s);
    const std::unique_ptr<Items> ours = itemsInTable(folder.path());
    const std::unique_ptr<Items> theirs = itemsInSqlite(folder.path());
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
         [](Items& items, int) {
             items.buildIndex();
             return 0;
         }},
        {"seek random keys", [&](Items& items, int) { return items.seek(wanted); }},
        {"read every row", [](Items& items, int) { return items.readAll(); }},
        {"append one by one",
         [&](Items& items, int) {
             items.appendEach(added);
             return 0;
         }},
        {"append together",
         [&](Items& items, int) {
             items.appendTogether(added);
             return 0;
         }},
    };

    const std::map<QByteArray, double> accepted = acceptedRatios();
    std::map<QByteArray, double> ratios;
    bool isWorse = false;
    int next = rows;
    std::printf("%d items, %d keys and new rows; seconds\n%-20s %8s %8s %8s %9s\n", rows, some, "", "ours", "SQLite",
                "ratio", "accepted");
    for (const Work& work : works) {
        std::vector<double> our, their;
        for (int run = 0; run < Runs; ++run) {
            added = itemsFrom(next, some);
            next += some;
            qint64 ourAnswer = 0, theirAnswer = 0;
            our.push_back(secondsOf(work, *ours, run, ourAnswer));
            their.push_back(secondsOf(work, *theirs, run, theirAnswer));
            if (ourAnswer != theirAnswer) {
                std::printf("%s: different answers, %lld and %lld\n", work.name, ourAnswer, theirAnswer);
                return 1;
            }
        }
        const double ratio = median(our) / median(their);
        const auto before = accepted.find(work.name);
        const bool gotWorse = before != accepted.end() && ratio > before->second * 1.2;
        isWorse = isWorse || gotWorse;
        ratios[work.name] = ratio;
        std::printf("%-20s %8.3f %8.3f %8.2f %9.2f%s\n", work.name, median(our), median(their), ratio,
                    before == accepted.end() ? 0.0 : before->second, gotWorse ? "  worse" : "");
        std::fflush(stdout);
    }
    if (options.isSet(u"accept"_s))
        return accept(ratios) ? 0 : 1;
    return isWorse ? 1 : 0;
}
