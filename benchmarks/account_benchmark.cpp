// Measures what people wait for: an account opened, continued and calculated in a table of 500,000 items, with 60,000
// photos beside it, and all accounts calculated anew.
#include "benchmarks/benchmark.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/fields.h"

#include <optional>

using namespace database;
using tables::Table;

namespace {

void addPhotos(const QString& firm, const Table& machines)
{
    must(QDir(firm).mkpath(u"FOTO"_s), "no folder for the photos");
    machines.forEach([&](const tables::Row& machine) {
        for (int day = 1; day <= 12; ++day)
            must(QFile(firm + u"/FOTO/%1-%2.JPG"_s.arg(machine.text(ROBS_)).arg(20260100 + day)).open(QFile::WriteOnly),
                 "no photo");
        return true;
    });
}

void measureOneAccount(const QString& firm)
{
    const Table machines(firm, APS);
    addPhotos(firm, machines);
    std::vector<double> opening, beginning, calculating;
    for (tables::RecordNumber machine = 1; machine <= machines.count(); machine += machines.count() / runsOf(20)) {
        std::optional<accounts::AccountWorkCopy> account;
        opening.push_back(timed([&] {
            account.emplace(
                accounts::AccountWorkCopy::Choice{.folder = firm, .machine = machines.row(machine).text(ROBS_)});
            must(bool(account->answer()), "the account did not open");
            account->markPhotos();
        }));
        beginning.push_back(timed(
            [&] { must(bool(account->VRATI_RACUN_U_ARHIVU(account->add({}))), "the new reading was not stored"); }));
        calculating.push_back(timed(
            [&] { must(bool(accounts::OBRACUNAJ_SVE_STAVKE(*account).stored), "the account was not calculated"); }));
    }
    tell("open an account", median(opening), 100);
    tell("begin a reading", median(beginning), 100);
    tell("calculate the account", median(calculating), 100);
}

} // namespace

void measure(const QDir& folder)
{
    const QString firm = makeFirm(folder);
    measureOneAccount(firm);
    tell("calculate all, beside 3 copies of the table",
         medianTime(3, [&] { must(bool(accounts::OBRACUNAJ_RADNE_RACUNE(firm)), "not calculated"); }),
         3 * timeToRewrite(firm, {&APT}));
}
