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
    EXPECT_TRUE(row.setWhole(ULAZ1_, reading.in) && row.setWhole(IZLA1_, reading.out) && row.setWhole(PROC0_, 10));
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

    void receive(const Sent& sent, QStringView company = u"07554321", QStringView object = {}) const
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
            row.set(OBJEKAT_, object);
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
    const struct {
        const char* name;
        std::vector<Reading> account; // when the package is formed
        std::vector<Reading> meanwhile;
        std::vector<Sent> packages;
        QString profits;
        std::vector<QStringView> remarks;
    } cases[] = {
        {"nothing happened", {start}, {}, {{start, {worker, again}}}, u"1:0 5:600 9:300"_s, {}},
        {"twice", {start}, {}, {{start, {worker}}, {start, {worker}}}, u"1:0 5:600"_s, {u"ADDED BEFORE"}},
        {"again after the transfer to the history",
         {start},
         {{5, 6000, 2400, u"===="}},
         {{start, {worker}}},
         u"1:0 5:600"_s,
         {u"ADDED BEFORE"}},
        {"old package again", {start}, {}, {{start, {worker}}, {start, {again}}}, u"1:0 5:600 9:300"_s, {u"RECOUNTED"}},
        {"later worker first",
         {start},
         {},
         {{start, {again}}, {start, {worker}}},
         u"1:0 5:600 9:300"_s,
         {u"RECOUNTED"}},
        {"office before", {start}, {{4, 5500, 2200}}, {{start, {worker}}}, u"1:0 4:300 5:300"_s, {u"RECOUNTED"}},
        {"office after", {start}, {again}, {{start, {worker}}}, u"1:0 5:600 9:300"_s, {u"RECOUNTED"}},
        {"office on the day, earlier",
         {start},
         {{5, 5500, 2200}},
         {{start, {worker}}},
         u"1:0 5:300 5:300"_s,
         {u"RECOUNTED"}},
        {"office on the day, later",
         {start},
         {{5, 6500, 2600}, {9, 6800, 2700}},
         {{start, {worker, {9, 6900, 2800}}}},
         u"1:0 5:600 5:300 9:200 9:0"_s,
         {u"RECOUNTED"}},
        {"clear memory before",
         {start},
         {{3, 0, 0, u"CMC"}},
         {{start, {{5, 300, 100}}}},
         u"1:0 3:0 5:200"_s,
         {u"RECOUNTED"}},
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
         {u"RECOUNTED", u"NOT BILLED"}},
        {"clear memory on the day, and his OUT is mistyped",
         {start},
         {{5, 0, 0, u"CMC"}},
         {{start, {{5, 6000, 1900}}}},
         u"1:0 5:1000 5:0"_s,
         {u"several readings of one day", u"LOWER"}},
        {"he clears the memory on the day of the company package",
         {{5, 5000, 2000, u"ZERO"}},
         {worker, {5, 300, 100}, {9, 700, 250}},
         {{{5, 5000, 2000, u"ZERO"}, {{5, 0, 0, u"CMC"}}}},
         u"5:0 5:600 5:0 5:200 9:250"_s,
         {u"RECOUNTED"}},
        {"he clears the memory",
         {start},
         {again},
         {{start, {worker, {9, 0, 0, u"CMC"}, {9, 300, 100}}}},
         u"1:0 5:600 9:300 9:0 9:200"_s,
         {u"RECOUNTED", u"several readings of one day"}},
        {"new start counters",
         {start},
         {{4, 5500, 2200, u"ZERO"}},
         {{start, {worker}}},
         u"1:0 4:0 5:300"_s,
         {u"RECOUNTED"}},
        {"two on one day with a payout between, the later one first",
         {start},
         {},
         {{start, {{5, 6000, 2700}}}, {start, {worker}}},
         u"1:0 5:600 5:-300"_s,
         {u"RECOUNTED", u"several readings of one day"}},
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
         {u"LOWER"}},
        {"a counter is mistyped, and he reads the machine again ten minutes later",
         {start},
         {},
         {{start, {{5, 7000, 2600, u"PLAY", u"10:00"}}}, {start, {{5, 6500, 2600, u"PLAY", u"10:10"}}}},
         u"1:0 5:900 5:500"_s,
         {u"RECOUNTED", u"several readings of one day"}},
        {"the office has corrected his reading, and a restored computer sends it once more",
         {start},
         {{5, 6000, 2600, u"PLAY", u"10:00"}},
         {{start, {{5, 6300, 2600, u"PLAY", u"10:00"}}}},
         u"1:0 5:400 5:300"_s,
         {u"RECOUNTED", u"several readings of one day"}},
        {"the same, where it has entered it anew on the next morning",
         {start},
         {{5, 6000, 2600, u"PLAY", u"08:30"}},
         {{start, {{5, 6300, 2600, u"PLAY", u"10:00"}}}},
         u"1:0 5:400 5:300"_s,
         {u"RECOUNTED", u"several readings of one day"}},
        {"the same, where it has made start counters of it",
         {start},
         {{5, 6000, 2400, u"ZERO", u"10:00"}},
         {{start, {{5, 6000, 2400, u"PLAY", u"10:00"}}}},
         u"1:0 5:600 5:0"_s,
         {u"several readings of one day"}},
        {"a clear memory typed as a plain reading", {start}, {}, {{start, {{5, 300, 100}}}}, u"1:0 5:0"_s, {u"LOWER"}},
        {"a clear memory that shows what was played since",
         {start},
         {},
         {{start, {{5, 300, 100, u"CMC"}}}},
         u"1:0 5:0"_s,
         {u"LOWER"}},
        {"two clear memories, and he reads before the second",
         {start, {4, 0, 0, u"CMC"}},
         {{5, 110, 30}},
         {{{4, 0, 0, u"CMC"}, {{5, 1530, 600}, {5, 0, 0, u"CMC"}}}},
         u"1:0 4:0 5:930 5:0 5:80"_s,
         {u"several readings of one day"}},
        {"test readings",
         {start},
         {{4, 5500, 2200, u"TEST"}},
         {{start, {{5, 5600, 2200, u"INIT"}, again}}},
         u"1:0 4:300 5:100 9:500"_s,
         {u"RECOUNTED"}},
        {"an empty row of his",
         {start},
         {},
         {{start, {{5, 0, 0, u"Play"}, worker}}},
         u"1:0 5:0 5:600"_s,
         {u"RECOUNTED", u"WITHOUT COUNTERS"}},
        {"an empty row of the office",
         {start},
         {{4, 0, 0, u"Play"}},
         {{start, {worker}}},
         u"1:0 4:0 5:600"_s,
         {u"WITHOUT COUNTERS"}},
        {"counted from an empty row",
         {start, {4, 0, 0, u"Play"}},
         {},
         {{{4, 0, 0, u"Play"}, {worker}}},
         u"1:0 4:0 5:600"_s,
         {u"RECOUNTED", u"WITHOUT COUNTERS"}},
        {"emptied account", {}, {}, {{start, {worker, again}}}, u"5:600 9:300"_s, {u"has not"}},
        {"code given anew",
         {{4, 300, 100, u"ZERO"}},
         {},
         {{start, {worker}}},
         u"4:0 5:600"_s,
         {u"has not", u"OLD PROFIT"}},
        {"start corrected",
         {{1, 5100, 2000, u"ZERO"}},
         {},
         {{start, {worker}}},
         u"1:0 5:600"_s,
         {u"has not", u"OLD PROFIT"}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Office office;
        office.addMachine(u"00001", u"Amulet");
        office.enter(each.account);
        office.enter(each.meanwhile);
        QSet<QString> named;
        for (const Sent& sent : each.packages) {
            office.receive(sent);
            ScriptedBoxes boxes;
            if (std::ranges::find(each.remarks, u"has not") != each.remarks.end())
                boxes.expect(u"half of its machines or more"_s, 2);
            const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
            EXPECT_EQ(imported.fate, Imported::Added);
            for (const auto& [remark, machines] : imported.remarks)
                named += remark.toString();
            for (const QString& line : imported.doubts.text().split(u';'))
                if (line.endsWith(u':'))
                    named += line;
        }
        EXPECT_EQ(office.profits().toStdString(), each.profits.toStdString());
        const QString remarks = named.values().join(u'|');
        EXPECT_EQ(named.size(), qsizetype(each.remarks.size())) << remarks.toStdString();
        for (const QStringView remark : each.remarks)
            EXPECT_TRUE(remarks.contains(remark)) << remarks.toStdString();
    }
}

// Each ends with CALCULATION. The money is right, or the summary of the import has named the machine.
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
        QStringView remark; // nothing = the machine is not named
    } cases[] = {
        {"a reading is corrected",
         {start, worker},
         {},
         [&](AccountWorkCopy& account) { type(account, 2, corrected); },
         {worker, {again}},
         {}},
        {"the same, before the package arrives",
         {start, worker},
         [&](AccountWorkCopy& account) { type(account, 2, corrected); },
         {},
         {worker, {again}},
         u"has not"},
        {"the office deletes its own reading of what the collector read too",
         {start, worker, again},
         {},
         [](AccountWorkCopy& account) { EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.PONISTI_STAVKU(3))); },
         {worker, {{9, 6500, 2600, u"Play"}}},
         u"RECOUNTED"},
        {"New and Esc",
         {start},
         [&](AccountWorkCopy& account) {
             add(account, {4, 0, 0, u"Play"});
         },
         {},
         {start, {worker, again}},
         u"WITHOUT COUNTERS"},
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
         u"LOWER THAN BEFORE"},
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
        if (each.remark == u"has not")
            boxes.expect(u"half of its machines or more"_s, 2);
        const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
        EXPECT_EQ(imported.fate, Imported::Added);
        QString remarks = imported.doubts.text();
        for (const auto& [remark, machines] : imported.remarks)
            remarks += remark;
        EXPECT_EQ(remarks.isEmpty(), each.remark.isEmpty()) << remarks.toStdString();
        EXPECT_TRUE(remarks.contains(each.remark)) << remarks.toStdString();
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
                 {15, 0, 10, false, true},
                 {15, 0, 15, true, false, true},
                 {0, 20, 20, false, false, false, PROC1_}};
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
                ASSERT_TRUE(lastBilled.setWhole(PROC0_, each.ofOffice) && account.store(lastBilled));
            }
            const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
            EXPECT_EQ(imported.remarks.size(), size_t(isChanged && each.isNamed));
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
    // now; with a ZERO line when it came there before he read it.
    const struct {
        const char* name;
        QStringView account, sent, now, result;
        bool isNamed, hasZeroLine = false;
    } cases[] = {
        {"nothing happened", u"11", u"11", u"11", u"11", false},
        {"moved meanwhile", u"11", u"11", u"22", u"11", true},
        {"moved before", u"11", u"22", u"22", u"22", false},
        {"the company got another number", u"33", u"99", u"33", u"33", false},
        {"the same, and the machine moved", u"33", u"99", u"22", u"33", true},
        {"it moved before, and that company got another number", u"33", u"99", u"22", u"22", false, true},
        {"the company was deleted when its last machine had moved", u"99", u"99", u"22", u"99", true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Office office;
        office.enter({start});
        Table account = office.open(APT);
        Row first = account.row(1);
        first.set(VEZA_, each.account);
        EXPECT_TRUE(account.store(first));
        if (each.hasZeroLine) {
            Row zero = account.blank();
            zero.copyFrom(first);
            zero.set(OPIS_, u"ZERO");
            zero.set(VEZA_, each.now);
            EXPECT_TRUE(account.append(zero));
        }
        const int readings = int(account.count());
        EXPECT_TRUE(account.close());
        office.addMachine(u"00001", u"Amulet", {{JMBR_, each.now}});
        for (const QStringView company : {u"11", u"22", u"33"})
            office.add(APFIR, {{FMBR_, company}});
        office.receive({start, {again}}, each.sent);
        const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
        EXPECT_EQ(imported.fate, Imported::Added);
        EXPECT_EQ(office.row(APT, readings + 1).text(VEZA_), each.result);
        EXPECT_EQ(imported.remarks.size(), size_t(each.isNamed));
    }
}

TEST(Import, AReadingFromAnotherObjectOfTheCompanyIsNamed)
{
    const struct {
        const char* name;
        QStringView object, code;
        bool isNamed;
        int moved = start.day;
        QStringView city = u"";
    } cases[] = {{"moved meanwhile", u"Klub", u"2", true},
                 {"to one of the same name in another city", u"Bar", u"2", true, start.day, u"Niš"},
                 {"on the day on which he read it", u"Klub", u"2", true, worker.day},
                 {"the object was renamed", u"Stari bar", u"1", false},
                 {"it came back", u"Bar", u"1", false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Office office;
        office.enter({start});
        const GivenValues former{{ROBS_, u"00001"}, {JMBR_, u"07554321"}, {OBJEKAT_, u"Bar"}, {OBJCODE_, u"1"}};
        Row card = office.add(APSI, former);
        card.set(DATOTP_, QDate(2024, 3, each.moved));
        ASSERT_TRUE(office.open(APSI).store(card));
        office.addMachine(u"00001", u"Amulet",
                          {{JMBR_, u"07554321"}, {MESTO_, each.city}, {OBJEKAT_, each.object}, {OBJCODE_, each.code}});
        office.receive({start, {worker}}, u"07554321", u"Bar");
        const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
        EXPECT_EQ(imported.fate, Imported::Added);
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
    boxes.expect(u"NOT IN THE REGISTER"_s);
    RODUZUVE_PACKAGES_APPEND_IN_DATABASE(office.path(), {{1, u"A.INC"_s}});
    EXPECT_EQ(office.profits(), u"1:0 9:900"_s);
}

TEST(Import, APackageWithANumberTooLargeToCountWithHoldsUpNoOther)
{
    const Office office;
    office.addMachine(u"00001", u"Amulet");
    office.enter({start});
    office.receive({start, {worker}});
    const QString huge = office / u"RODUZUVE/HUGE.INC"_s;
    EXPECT_TRUE(QFile::copy(office / u"RODUZUVE/A.INC"_s, huge));
    {
        Table package(huge, tables::Access::Shared);
        Row row = package.row(1);
        EXPECT_TRUE(row.setWhole(IZLA4_, 99'999'999'999'999'999) && package.store(row) && package.close());
    }
    ScriptedBoxes boxes;
    boxes.expect(u"HUGE.INC"_s);
    boxes.expectCode(users::itemLevel, true);
    boxes.expect(u"a number of machine 00001 is too large"_s);
    boxes.expect(u"NOT ADDED:\nHUGE.INC"_s);
    RODUZUVE_PACKAGES_APPEND_IN_DATABASE(office.path(), {{1, u"HUGE.INC"_s}, {2, u"A.INC"_s}});
    EXPECT_EQ(office.profits(), u"1:0 5:600"_s);
    EXPECT_TRUE(office.has(u"RODUZUVE/HUGE.INC"_s));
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
    boxes.expect(u"NOT ADDED:\nA.INC"_s);
    RODUZUVE_PACKAGES_APPEND_IN_DATABASE(year, {{1, u"A.INC"_s}});
    EXPECT_EQ(Table(year, APT).count(), 0U);

    session::askInFinishedYears();
    const QString next = office / u"FIRME/FIRMA-02/2026"_s;
    QDir().mkpath(next);
    EXPECT_TRUE(tables::createTable(next, APS)); // such as a first start makes
    EXPECT_TRUE(session::isYearForPackages(year, u"title"));
    appendGiven(next, APS, {{ROBS_, u"00001"}});
    boxes.expect(u"the year 2026 has begun"_s);
    RODUZUVE_PACKAGES_APPEND_IN_DATABASE(year, {{1, u"A.INC"_s}});
    boxes.expect(u"the year 2026 has begun"_s);
    COMPANY_PACKAGE_MAKE(year);
    EXPECT_TRUE(office.has(u"RODUZUVE/A.INC"_s));
}
