// What becomes of money when time passes between two programs: workers' packages meet accounts that have gone on.
#include "apps/package/exchange/import.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/company_package.h"
#include "apps/package/readings/open_package.h"
#include "platform/files/paths.h"
#include "platform/tables/maintenance.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/session/later_year.h"
#include "testing/drive_c.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/typed_reading.h"

#include <QDir>

using namespace package;
using namespace database;
using tables::Row;
using tables::Table;

namespace {

struct Reading {
    int day;
    qint64 in, out;
    QStringView kind = u"PLAY";
    QStringView time = {};
};

// The readings that a worker took, and the one that he had from the office.
struct Sent {
    Reading from;
    std::vector<Reading> readings;
};

void fill(Row& row, const Reading& reading, const Row& before)
{
    row.set(ROBS_, u"00001");
    row.set(DAT1_, QDate(2024, 3, reading.day));
    row.set(OPIS_, reading.kind);
    row.set(SAT1_, reading.time);
    row.set(VEZA_, u"07554321");
    EXPECT_TRUE(row.setWhole(MESEC_, 3) && row.setWhole(ULAZ1_, reading.in) && row.setWhole(IZLA1_, reading.out)
                && row.setWhole(PROC0_, 10));
    accounts::OBRACUNAJ_JEDNU_STAVKU(accounts::ItemValues::of(before), row);
}

struct Office : Firm {
    const DriveC drive{*this / u"C"_s};

    Office() : Firm({&APT, &APS, &APFIR}) { files::makeFolder(packageFolder()); }

    void enter(const std::vector<Reading>& readings) const
    {
        Table account = open(APT);
        for (const Reading& reading : readings) {
            const Row before = account.row(account.orderBy(byCodeAndReading).last());
            Row row = account.blank();
            fill(row, reading, before);
            EXPECT_TRUE(account.append(row));
        }
    }

    void receive(const Sent& sent, QStringView company = u"07554321") const
    {
        const tables::TableLayout layout{"A.DBF", SOLVAR.fields};
        EXPECT_TRUE(tables::createTable(path(), layout));
        Table package(path(), layout);
        Row before = package.blank();
        fill(before, sent.from, {});
        before = Row(package.structure(), 1, before.bytes());
        for (const Reading& reading : sent.readings) {
            Row row = package.blank();
            fill(row, reading, before);
            row.set(VEZA_, company);
            EXPECT_TRUE(package.append(row));
            before = row;
        }
        EXPECT_TRUE(package.close());
        EXPECT_TRUE(QFile::rename(*this / u"A.DBF"_s, files::native(packageFolder() + u"\\A.INC"_s)));
    }

    // Day and profit of each reading, as the account shows them.
    QString profits() const
    {
        QString all;
        const Table account = open(APT);
        account.forEach(account.orderBy(byCodeAndReading), [&](const Row& row) {
            all += u"%1:%2 "_s.arg(row.date(DAT1_).day()).arg(row.whole(ZARA1_));
            return true;
        });
        return all.trimmed();
    }
};

constexpr Reading start{1, 5000, 2000, u"ZERO"}, worker{5, 6000, 2400}, again{9, 6500, 2600};

} // namespace

TEST(Import, NoMoneyCountsTwiceOrFromZero)
{
    enum Remark { known, unknown, recounted, order };
    const struct {
        const char* name;
        std::vector<Reading> account; // when the package is formed
        std::vector<Reading> meanwhile;
        std::vector<Sent> packages;
        QString profits;
        QSet<Remark> remarks;
    } cases[] = {
        {"nothing happened", {start}, {}, {{start, {worker, again}}}, u"1:0 5:600 9:300"_s, {}},
        {"twice", {start}, {}, {{start, {worker}}, {start, {worker}}}, u"1:0 5:600"_s, {known}},
        {"again after the transfer to the history",
         {start},
         {{5, 6000, 2400, u"===="}},
         {{start, {worker}}},
         u"1:0 5:600"_s,
         {known}},
        {"old package again", {start}, {}, {{start, {worker}}, {start, {again}}}, u"1:0 5:600 9:300"_s, {recounted}},
        {"later worker first", {start}, {}, {{start, {again}}, {start, {worker}}}, u"1:0 5:600 9:300"_s, {recounted}},
        {"office before", {start}, {{4, 5500, 2200}}, {{start, {worker}}}, u"1:0 4:300 5:300"_s, {recounted}},
        {"office after", {start}, {again}, {{start, {worker}}}, u"1:0 5:600 9:300"_s, {recounted}},
        {"office on the day, earlier",
         {start},
         {{5, 5500, 2200}},
         {{start, {worker}}},
         u"1:0 5:300 5:300"_s,
         {recounted}},
        {"office on the day, later",
         {start},
         {{5, 6500, 2600}, {9, 6800, 2700}},
         {{start, {worker, {9, 6900, 2800}}}},
         u"1:0 5:600 5:300 9:200 9:0"_s,
         {recounted}},
        {"clear memory before",
         {start},
         {{3, 0, 0, u"CMC"}},
         {{start, {{5, 300, 100}}}},
         u"1:0 3:0 5:200"_s,
         {recounted}},
        {"clear memory on the day, after him",
         {start},
         {{5, 0, 0, u"CMC"}, {9, 300, 100}},
         {{start, {worker}}},
         u"1:0 5:600 5:0 9:200"_s,
         {}},
        {"clear memory on the day, before him",
         {start},
         {{5, 0, 0, u"CMC"}},
         {{start, {{5, 300, 100}, {9, 500, 200}}}},
         u"1:0 5:0 5:200 9:100"_s,
         {recounted}},
        {"clear memory on the day, and his OUT is mistyped",
         {start},
         {{5, 0, 0, u"CMC"}},
         {{start, {{5, 6000, 1900}}}},
         u"1:0 5:1000 5:0"_s,
         {}},
        {"he clears the memory on the day of the company package",
         {{5, 5000, 2000, u"ZERO"}},
         {worker, {5, 300, 100}, {9, 700, 250}},
         {{{5, 5000, 2000, u"ZERO"}, {{5, 0, 0, u"CMC"}}}},
         u"5:0 5:600 5:0 5:200 9:250"_s,
         {recounted}},
        {"he clears the memory",
         {start},
         {again},
         {{start, {worker, {9, 0, 0, u"CMC"}, {9, 300, 100}}}},
         u"1:0 5:600 9:300 9:0 9:200"_s,
         {recounted}},
        {"new start counters",
         {start},
         {{4, 5500, 2200, u"ZERO"}},
         {{start, {worker}}},
         u"1:0 4:0 5:300"_s,
         {recounted}},
        {"two on one day with a payout between, the later one first",
         {start},
         {},
         {{start, {{5, 6000, 2700}}}, {start, {worker}}},
         u"1:0 5:600 5:-300"_s,
         {recounted}},
        {"moved on the day it was read",
         {start},
         {{5, 6000, 2400, u"ZERO"}},
         {{start, {worker}}},
         u"1:0 5:600 5:0"_s,
         {}},
        {"a digit is missing, and he sends it anew",
         {start},
         {},
         {{start, {{5, 600, 2400}}}, {{5, 600, 2400}, {{6, 6000, 2400}}}},
         u"1:0 5:-400 6:5400"_s,
         {}},
        {"a counter is mistyped, and he reads the machine again ten minutes later",
         {start},
         {},
         {{start, {{5, 7000, 2600, u"PLAY", u"10:00"}}}, {start, {{5, 6500, 2600, u"PLAY", u"10:10"}}}},
         u"1:0 5:900 5:500"_s,
         {recounted, order}},
        {"the office has corrected his reading, and a restored computer sends it once more",
         {start},
         {{5, 6000, 2600, u"PLAY", u"10:00"}},
         {{start, {{5, 6300, 2600, u"PLAY", u"10:00"}}}},
         u"1:0 5:400 5:300"_s,
         {recounted, order}},
        {"the same, where it has entered it anew on the next morning",
         {start},
         {{5, 6000, 2600, u"PLAY", u"08:30"}},
         {{start, {{5, 6300, 2600, u"PLAY", u"10:00"}}}},
         u"1:0 5:400 5:300"_s,
         {recounted}},
        {"the same, where it has made start counters of it",
         {start},
         {{5, 6000, 2400, u"ZERO", u"10:00"}},
         {{start, {{5, 6000, 2400, u"PLAY", u"10:00"}}}},
         u"1:0 5:600 5:0"_s,
         {order}},
        {"a clear memory typed as a plain reading", {start}, {}, {{start, {{5, 300, 100}}}}, u"1:0 5:0"_s, {}},
        {"a clear memory that shows what was played since",
         {start},
         {},
         {{start, {{5, 300, 100, u"CMC"}}}},
         u"1:0 5:0"_s,
         {}},
        {"two clear memories, and he reads before the second",
         {start, {4, 0, 0, u"CMC"}},
         {{5, 110, 30, u"PLAY", u"15:00"}},
         {{{4, 0, 0, u"CMC"}, {{5, 1530, 600, u"PLAY", u"10:00"}, {5, 0, 0, u"CMC", u"10:05"}}}},
         u"1:0 4:0 5:80 5:850 5:0"_s, // the order is wrong, and named
         {recounted, order}},
        {"test readings",
         {start},
         {{4, 5500, 2200, u"TEST"}},
         {{start, {{5, 5600, 2200, u"INIT"}, again}}},
         u"1:0 4:300 5:100 9:500"_s,
         {recounted}},
        {"an empty row of his", {start}, {}, {{start, {{5, 0, 0, u"Play"}, worker}}}, u"1:0 5:0 5:600"_s, {recounted}},
        {"an empty row of the office", {start}, {{4, 0, 0, u"Play"}}, {{start, {worker}}}, u"1:0 4:0 5:600"_s, {}},
        {"counted from an empty row",
         {start, {4, 0, 0, u"Play"}},
         {},
         {{{4, 0, 0, u"Play"}, {worker}}},
         u"1:0 4:0 5:600"_s,
         {recounted}},
        {"emptied account", {}, {}, {{start, {worker, again}}}, u"5:600 9:300"_s, {unknown}},
        {"code given anew", {{4, 300, 100, u"ZERO"}}, {}, {{start, {worker}}}, u"4:0 5:600"_s, {unknown}},
        {"start corrected", {{1, 5100, 2000, u"ZERO"}}, {}, {{start, {worker}}}, u"1:0 5:600"_s, {unknown}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Office office;
        office.addMachine(u"00001", u"Amulet");
        office.enter(each.account);
        office.enter(each.meanwhile);
        QSet<Remark> remarks;
        for (const Sent& sent : each.packages) {
            office.receive(sent);
            ScriptedBoxes boxes;
            if (each.remarks.contains(unknown)) {
                boxes.expect(u"half of its machines or more"_s, 2);
                remarks << unknown;
            }
            const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
            EXPECT_TRUE(imported.isAdded);
            if (imported.known != 0)
                remarks << known;
            if (imported.recounted != 0)
                remarks << recounted;
            if (!imported.remarks.empty())
                remarks << order;
        }
        EXPECT_EQ(office.profits().toStdString(), each.profits.toStdString());
        EXPECT_TRUE(remarks == each.remarks) << remarks.size();
    }
}

// Each ends with CALCULATION. The money is right, or the summary of the import has named the machine.
TEST(Import, ReadingsAreCountedAnewInTheirRowsWhenACancelledOneGoes)
{
    const Office office;
    office.addMachine(u"00001", u"Amulet");
    office.addReading(u"*****", {2024, 3, 1});
    office.enter({start, again});
    office.receive({start, {worker}});
    const ScriptedBoxes boxes;
    EXPECT_TRUE(RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s).isAdded);
    EXPECT_EQ(office.profits(), u"1:0 5:600 9:300"_s);
}

TEST(Import, WhateverTheOfficeDoesMeanwhileTheMoneyIsRight)
{
    using accounts::AccountWorkCopy;
    constexpr Reading corrected{5, 6300, 2400};
    const auto type = [](AccountWorkCopy& account, tables::RecordNumber item, const Reading& reading) {
        EXPECT_TRUE(typeReading(account, item, [&](Row& row) {
            row.set(DAT1_, QDate(2024, 3, reading.day));
            row.set(OPIS_, reading.kind);
            EXPECT_TRUE(row.setWhole(ULAZ1_, reading.in) && row.setWhole(IZLA1_, reading.out));
        }));
    };
    const auto add = [&](AccountWorkCopy& account, const Reading& reading) {
        const AccountWorkCopy::NewItem begun{.time = QDate(2024, 3, reading.day).startOfDay()};
        EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add(begun)));
        if (reading.in != 0 || reading.kind != u"Play")
            type(account, account.current(), reading);
    };
    const struct {
        const char* name;
        std::vector<Reading> account;
        std::function<void(AccountWorkCopy&)> before, after; // the package arrives; the account is open all the time
        Sent package;
        bool isNamed, isUnknown = false;
    } cases[] = {
        {"a reading is corrected",
         {start, worker},
         {},
         [&](AccountWorkCopy& account) { type(account, 2, corrected); },
         {worker, {again}},
         false},
        {"the same, before the package arrives",
         {start, worker},
         [&](AccountWorkCopy& account) { type(account, 2, corrected); },
         {},
         {worker, {again}},
         true,
         true},
        {"the office deletes its own reading of what the collector read too",
         {start, worker, again},
         {},
         [](AccountWorkCopy& account) { EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.PONISTI_STAVKU(3))); },
         {worker, {{9, 6500, 2600, u"Play"}}},
         true},
        {"New and Esc",
         {start},
         [&](AccountWorkCopy& account) {
             add(account, {4, 0, 0, u"Play"});
         },
         {},
         {start, {worker, again}},
         true},
        {"a clear memory is entered one day too early, and its date corrected",
         {start, worker},
         [&](AccountWorkCopy& account) {
             add(account, {4, 0, 0, u"CMC"});
             type(account, 2, {5, 0, 0, u"CMC"});
         },
         [&](AccountWorkCopy& account) {
             add(account, {9, 500, 200});
         },
         {worker, {{6, 0, 0, u"CMC"}}}, // the worker has entered it too: one of the two clears nothing
         false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Office office;
        office.addMachine(u"00001", u"Amulet");
        office.enter(each.account);
        AccountWorkCopy account({.folder = office.path(), .machine = u"00001"_s});
        if (each.before)
            each.before(account);
        office.receive(each.package);
        ScriptedBoxes boxes;
        if (each.isUnknown)
            boxes.expect(u"half of its machines or more"_s, 2);
        const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
        EXPECT_TRUE(imported.isAdded);
        EXPECT_EQ(imported.recounted != 0 || !imported.doubts.text().isEmpty(), each.isNamed);
        if (each.after)
            each.after(account);
        EXPECT_TRUE(accounts::OBRACUNAJ_RACUN(account));
        qint64 sum = 0;
        for (const Row& reading : accounts::readingsOf(office.open(APT), u"00001"_s))
            sum += reading.whole(ZARA1_);
        EXPECT_EQ(sum, 900) << office.profits().toStdString();
    }
}

TEST(Import, PercentagesThatTheOfficeHasChangedMeanwhileHoldUnlessTheWorkerHasSetHisOwn)
{
    const struct {
        qint64 ofOffice, ofWorker, result; // 0 = not changed; it was 10
        bool isNamed, hasMoved = false;    // before he read it
        bool isCleared = false;            // on the last reading's day, without percentages
        Field percentage = PROC0_;
    } cases[] = {{0, 0, 10, false},
                 {15, 0, 15, true},
                 {0, 20, 20, false},
                 {15, 20, 20, false},
                 {15, 0, 0, false, true},
                 {15, 0, 15, true, false, true},
                 {0, 20, 20, false, false, false, PROC1_},
                 {15, 0, 15, true, false, false, PROC1_}}; // there is no tax any more
    for (const auto& each : cases) {
        SCOPED_TRACE(each.result);
        const Office office;
        EXPECT_TRUE(tables::createTable(office.path(), APC) && tables::createTable(office.path(), APR));
        office.addMachine(u"00001", u"Amulet", {{JMBR_, each.hasMoved ? u"22" : u"07554321"}});
        office.enter({start, worker});
        if (each.isCleared) {
            office.enter({{worker.day, 0, 0, u"CMC"}});
            Table account = office.open(APT);
            Row clearing = account.row(3);
            ASSERT_TRUE(clearing.setWhole(PROC0_, 0) && account.store(clearing));
        }
        qint64 in = each.isCleared ? 0 : 6000;
        for (const bool isChanged : {true, false}) { // and in the package after that one
            ASSERT_TRUE(COMPANY_PACKAGE_MAKE1(office.path()));
            {
                OpenPackage package(inPackageFolder(SOLVAR));
                ASSERT_TRUE(package.addReading(package.table().row(1)));
                Row typed = package.table().row(2);
                ASSERT_TRUE(typed.setWhole(ULAZ1_, in += 1000) && typed.setWhole(IZLA1_, each.isCleared ? 0 : 2400));
                if (isChanged && each.ofWorker != 0) {
                    ASSERT_TRUE(typed.setWhole(each.percentage, each.ofWorker));
                }
                if (each.hasMoved)
                    typed.set(VEZA_, u"22");
                ASSERT_TRUE(package.save(2, typed));
                ASSERT_TRUE(tables::rewrite(package.table(), [](const Row& row) { return !isCompanyRow(row); }));
            }
            ASSERT_TRUE(QFile::rename(office / u"RODUZUVE/SOLVAR.DBF"_s, office / u"RODUZUVE/A.INC"_s));
            if (isChanged && each.ofOffice != 0) {
                Table account = office.open(APT);
                Row lastBilled = account.row(2);
                ASSERT_TRUE(lastBilled.setWhole(PROC0_, 0) && lastBilled.setWhole(each.percentage, each.ofOffice)
                            && account.store(lastBilled));
            }
            Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
            EXPECT_EQ(imported.remarks[u"00001"_s].filter(u"percentages"_s).size(), isChanged && each.isNamed);
            const Row last = office.row(APT, int(office.rows(APT).size()));
            EXPECT_EQ(last.whole(each.percentage), each.result);
            EXPECT_EQ(last.whole(PROV0_), 1000 * last.whole(PROC0_) / 100);
            EXPECT_EQ(last.text(STAT_), QString());
        }
    }
}

TEST(Import, AReadingIsPaidByTheCompanyWhereItWasTaken)
{
    // Numbers of companies: that of the reading that the worker counted from, his own, and where the machine stands
    // now; with the day of a ZERO line when it came there.
    const struct {
        const char* name;
        QStringView account, sent, now, result;
        bool isNamed;
        int zeroLine = 0;
        QStringView city = {}; // of its venue now
    } cases[] = {
        {"nothing happened", u"11", u"11", u"11", u"11", false},
        {"moved to the company's venue in another city", u"11", u"11", u"11", u"11", true, 0, u"Niš"},
        {"moved meanwhile", u"11", u"11", u"22", u"11", true},
        {"moved before", u"11", u"22", u"22", u"22", false},
        {"the company got another number", u"33", u"99", u"33", u"33", false},
        {"it moved before, and that company got another number", u"33", u"99", u"22", u"22", false, start.day},
        {"the company got another number, and it moved meanwhile", u"33", u"99", u"22", u"33", true, again.day + 1},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Office office;
        office.enter({start});
        Table account = office.open(APT);
        Row first = account.row(1);
        first.set(VEZA_, each.account);
        EXPECT_TRUE(account.store(first));
        if (each.zeroLine != 0) {
            Row zero = account.blank();
            zero.copyFrom(first);
            zero.set(DAT1_, QDate(2024, 3, each.zeroLine));
            zero.set(OPIS_, u"ZERO");
            zero.set(VEZA_, each.now);
            EXPECT_TRUE(account.append(zero));
        }
        const int readings = int(account.count());
        EXPECT_TRUE(account.close());
        office.addMachine(u"00001", u"Amulet", {{JMBR_, each.now}, {MESTO_, each.city}});
        for (const QStringView company : {u"11", u"22", u"33"})
            office.add(APFIR, {{FMBR_, company}});
        office.receive({start, {again}}, each.sent);
        const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
        EXPECT_TRUE(imported.isAdded);
        EXPECT_EQ(office.row(APT, readings + 1).text(VEZA_), each.result);
        EXPECT_EQ(imported.remarks.size(), size_t(each.isNamed));
    }
}

TEST(Import, TheReadingOfADeletedMachineIsNamed)
{
    const Office office;
    office.enter({start});
    office.receive({start, {again}});
    ScriptedBoxes boxes;
    boxes.expect(u"A.INC"_s);
    boxes.expectCode(users::itemLevel, true);
    boxes.expect(u"00001: not in the register"_s);
    RODUZUVE_PACKAGES_APPEND_IN_DATABASE(office.path(), {{1, u"A.INC"_s}});
    EXPECT_EQ(office.profits(), u"1:0 9:900"_s);
}

TEST(Import, AServiceLineIsAddedOnce)
{
    const Office office;
    EXPECT_TRUE(tables::createTable(office.path(), APX));
    office.addMachine(u"00001", u"Amulet");
    const auto receive = [&](const QStringList& texts) {
        for (const QString& text : texts)
            appendGiven(office.path(), {"A.DBF", APX.fields},
                        {{ROBS_, u"00001"}, {DAT0_, QDate(2024, 3, 5)}, {TEXT_, text}});
        EXPECT_TRUE(QFile::rename(office / u"A.DBF"_s, files::native(packageFolder() + u"\\A.SER"_s)));
        return RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.SER"_s);
    };
    EXPECT_EQ(receive({u"oiled"_s, u"new\r\nlock"_s}).rows, 2);
    const Imported second = receive({u"oiled"_s, u"painted"_s, u"new\r\nlock"_s});
    EXPECT_EQ(second.rows, 1);
    EXPECT_EQ(second.known, 2);
    EXPECT_EQ(office.column(APX, TEXT_), (QStringList{u"oiled"_s, u"new  lock"_s, u"painted"_s}));
}

TEST(Import, APackageOfAnotherFirmOrYearWaits)
{
    const Office office;
    office.enter({worker});
    office.receive({start, {again}});
    const QString year = office / u"FIRME/FIRMA-02/2024"_s;
    QDir().mkpath(year);
    for (const tables::TableLayout* table : {&APT, &APS, &APFIR})
        EXPECT_TRUE(tables::createTable(year, *table));

    ScriptedBoxes boxes;
    boxes.expect(u"FIRM 02, YEAR 2024"_s);
    boxes.expectCode(users::itemLevel, true);
    boxes.expect(u"half of its machines or more"_s); // the first button is Cancel
    boxes.expect(u"NIJE DODATO: A.INC"_s);
    RODUZUVE_PACKAGES_APPEND_IN_DATABASE(year, {{1, u"A.INC"_s}});
    EXPECT_EQ(Table(year, APT).count(), 0U);

    const QString next = office / u"FIRME/FIRMA-02/2026"_s;
    QDir().mkpath(next);
    EXPECT_TRUE(tables::createTable(next, APS)); // such as a first start makes
    EXPECT_TRUE(session::mayChange(year));
    appendGiven(next, APS, {{ROBS_, u"00001"}});
    boxes.expect(u"the year 2026 has begun"_s);
    RODUZUVE_PACKAGES_APPEND_IN_DATABASE(year, {{1, u"A.INC"_s}});
    boxes.expect(u"the year 2026 has begun"_s);
    COMPANY_PACKAGE_MAKE(year);
    EXPECT_TRUE(office.has(u"RODUZUVE/A.INC"_s));
}
