// What becomes of money when time passes between two programs: workers' packages meet accounts that have gone on.
#include "apps/package/exchange/import.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/company_package.h"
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
    enum Remark { none, unknown, order };
    const struct {
        const char* name;
        std::vector<Reading> account; // when the package is formed
        std::vector<Reading> meanwhile;
        std::vector<Sent> packages;
        QString profits;
        Remark remark = none;
    } cases[] = {
        {"nothing happened", {start}, {}, {{start, {worker, again}}}, u"1:0 5:600 9:300"_s},
        {"twice", {start}, {}, {{start, {worker}}, {start, {worker}}}, u"1:0 5:600"_s},
        {"again after the transfer to the history",
         {start},
         {{5, 6000, 2400, u"===="}},
         {{start, {worker}}},
         u"1:0 5:600"_s},
        {"old package again", {start}, {}, {{start, {worker}}, {start, {again}}}, u"1:0 5:600 9:300"_s},
        {"later worker first", {start}, {}, {{start, {again}}, {start, {worker}}}, u"1:0 5:600 9:300"_s},
        {"office before", {start}, {{4, 5500, 2200}}, {{start, {worker}}}, u"1:0 4:300 5:300"_s},
        {"office after", {start}, {again}, {{start, {worker}}}, u"1:0 5:600 9:300"_s},
        {"office on the day, earlier", {start}, {{5, 5500, 2200}}, {{start, {worker}}}, u"1:0 5:300 5:300"_s},
        {"office on the day, later",
         {start},
         {{5, 6500, 2600}, {9, 6800, 2700}},
         {{start, {worker, {9, 6900, 2800}}}},
         u"1:0 5:600 5:300 9:200 9:0"_s},
        {"clear memory before", {start}, {{3, 0, 0, u"CMC"}}, {{start, {{5, 300, 100}}}}, u"1:0 3:0 5:200"_s},
        {"clear memory on the day, after him",
         {start},
         {{5, 0, 0, u"CMC"}, {9, 300, 100}},
         {{start, {worker}}},
         u"1:0 5:600 5:0 9:200"_s},
        {"clear memory on the day, before him",
         {start},
         {{5, 0, 0, u"CMC"}},
         {{start, {{5, 300, 100}, {9, 500, 200}}}},
         u"1:0 5:0 5:200 9:100"_s},
        {"clear memory on the day, and his OUT is mistyped",
         {start},
         {{5, 0, 0, u"CMC"}},
         {{start, {{5, 6000, 1900}}}},
         u"1:0 5:1000 5:0"_s},
        {"he clears the memory on the day of the company package",
         {{5, 5000, 2000, u"ZERO"}},
         {worker, {5, 300, 100}, {9, 700, 250}},
         {{{5, 5000, 2000, u"ZERO"}, {{5, 0, 0, u"CMC"}}}},
         u"5:0 5:600 5:0 5:200 9:250"_s},
        {"he clears the memory",
         {start},
         {again},
         {{start, {worker, {9, 0, 0, u"CMC"}, {9, 300, 100}}}},
         u"1:0 5:600 9:300 9:0 9:200"_s},
        {"new start counters", {start}, {{4, 5500, 2200, u"ZERO"}}, {{start, {worker}}}, u"1:0 4:0 5:300"_s},
        {"two on one day with a payout between, the later one first",
         {start},
         {},
         {{start, {{5, 6000, 2700}}}, {start, {worker}}},
         u"1:0 5:600 5:-300"_s},
        {"moved on the day it was read", {start}, {{5, 6000, 2400, u"ZERO"}}, {{start, {worker}}}, u"1:0 5:600 5:0"_s},
        {"a digit is missing, and he sends it anew",
         {start},
         {},
         {{start, {{5, 600, 2400}}}, {{5, 600, 2400}, {{6, 6000, 2400}}}},
         u"1:0 5:-400 6:5400"_s},
        {"a counter is mistyped, and he reads the machine again ten minutes later",
         {start},
         {},
         {{start, {{5, 7000, 2600, u"PLAY", u"10:00"}}}, {start, {{5, 6500, 2600, u"PLAY", u"10:10"}}}},
         u"1:0 5:900 5:500"_s,
         order},
        {"the office has corrected his reading, and a restored computer sends it once more",
         {start},
         {{5, 6000, 2600, u"PLAY", u"10:00"}},
         {{start, {{5, 6300, 2600, u"PLAY", u"10:00"}}}},
         u"1:0 5:400 5:300"_s,
         order},
        {"the same, where it has entered it anew on the next morning",
         {start},
         {{5, 6000, 2600, u"PLAY", u"08:30"}},
         {{start, {{5, 6300, 2600, u"PLAY", u"10:00"}}}},
         u"1:0 5:400 5:300"_s},
        {"the same, where it has made start counters of it",
         {start},
         {{5, 6000, 2400, u"ZERO", u"10:00"}},
         {{start, {{5, 6000, 2400, u"PLAY", u"10:00"}}}},
         u"1:0 5:600 5:0"_s,
         order},
        {"a clear memory typed as a plain reading", {start}, {}, {{start, {{5, 300, 100}}}}, u"1:0 5:0"_s},
        {"a clear memory that shows what was played since",
         {start},
         {},
         {{start, {{5, 300, 100, u"CMC"}}}},
         u"1:0 5:0"_s},
        {"two clear memories, and he reads before the second",
         {start, {4, 0, 0, u"CMC"}},
         {{5, 110, 30, u"PLAY", u"15:00"}},
         {{{4, 0, 0, u"CMC"}, {{5, 1530, 600, u"PLAY", u"10:00"}, {5, 0, 0, u"CMC", u"10:05"}}}},
         u"1:0 4:0 5:80 5:850 5:0"_s, // the order is wrong, and named
         order},
        {"test readings",
         {start},
         {{4, 5500, 2200, u"TEST"}},
         {{start, {{5, 5600, 2200, u"INIT"}, again}}},
         u"1:0 4:300 5:100 9:500"_s},
        {"an empty row of his", {start}, {}, {{start, {{5, 0, 0, u"Play"}, worker}}}, u"1:0 5:0 5:600"_s},
        {"an empty row of the office", {start}, {{4, 0, 0, u"Play"}}, {{start, {worker}}}, u"1:0 4:0 5:600"_s},
        {"counted from an empty row",
         {start, {4, 0, 0, u"Play"}},
         {},
         {{{4, 0, 0, u"Play"}, {worker}}},
         u"1:0 4:0 5:600"_s},
        {"emptied account", {}, {}, {{start, {worker, again}}}, u"5:600 9:300"_s, unknown},
        {"code given anew", {{4, 300, 100, u"ZERO"}}, {}, {{start, {worker}}}, u"4:0 5:600"_s, unknown},
        {"start corrected", {{1, 5100, 2000, u"ZERO"}}, {}, {{start, {worker}}}, u"1:0 5:600"_s, unknown},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Office office;
        office.addMachine(u"00001", u"Amulet");
        office.enter(each.account);
        office.enter(each.meanwhile);
        Remark remark = none;
        for (const Sent& sent : each.packages) {
            office.receive(sent);
            Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
            EXPECT_TRUE(imported.isAdded);
            if (const QString text = imported.remarks[u"00001"_s].join(u' '); !text.isEmpty())
                remark = text.contains(u"CALCULATION") ? unknown : order;
        }
        EXPECT_EQ(office.profits().toStdString(), each.profits.toStdString());
        EXPECT_EQ(remark, each.remark);
    }
}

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

// Each ends with CALCULATION.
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
        bool isNamed = false;
    } cases[] = {
        {"a reading is corrected",
         {start, worker},
         {},
         [&](AccountWorkCopy& account) { type(account, 2, corrected); },
         {worker, {again}}},
        {"the same, before the package arrives",
         {start, worker},
         [&](AccountWorkCopy& account) { type(account, 2, corrected); },
         {},
         {worker, {again}},
         true},
        {"the office deletes its own reading of what the collector read too",
         {start, worker, again},
         {},
         [](AccountWorkCopy& account) { EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.PONISTI_STAVKU(3))); },
         {worker, {{9, 6500, 2600, u"Play"}}}},
        {"New and Esc",
         {start},
         [&](AccountWorkCopy& account) {
             add(account, {4, 0, 0, u"Play"});
         },
         {},
         {start, {worker, again}}},
        {"a clear memory is entered one day too early, and its date corrected",
         {start, worker},
         [&](AccountWorkCopy& account) {
             add(account, {4, 0, 0, u"CMC"});
             type(account, 2, {5, 0, 0, u"CMC"});
         },
         [&](AccountWorkCopy& account) {
             add(account, {9, 500, 200});
         },
         {worker, {{6, 0, 0, u"CMC"}}}}, // the worker has entered it too: one of the two clears nothing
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
        const Imported imported = RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s);
        EXPECT_TRUE(imported.isAdded);
        EXPECT_EQ(!imported.remarks.empty(), each.isNamed);
        if (each.after)
            each.after(account);
        EXPECT_TRUE(accounts::OBRACUNAJ_RACUN(account));
        qint64 sum = 0;
        for (const Row& reading : accounts::readingsOf(office.open(APT), u"00001"_s))
            sum += reading.whole(ZARA1_);
        EXPECT_EQ(sum, 900) << office.profits().toStdString();
    }
}

TEST(Import, AReadingKeepsThePercentagesThatItsVenueHasSigned)
{
    const Office office;
    office.addMachine(u"00001", u"Amulet");
    office.enter({start, worker, {7, 6200, 2500}}); // so that his is counted anew
    {
        Table account = office.open(APT);
        Row last = account.row(3);
        ASSERT_TRUE(last.setWhole(PROC0_, 15) && account.store(last));
    }
    office.receive({worker, {again}});
    EXPECT_TRUE(RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s).isAdded);
    const Row added = office.row(APT, 4);
    EXPECT_EQ(added.whole(ZARA1_), 200);
    EXPECT_EQ(added.whole(PROC0_), 10);
    EXPECT_EQ(added.whole(PROV0_), 20);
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
    } cases[] = {
        {"nothing happened", u"11", u"11", u"11", u"11", false},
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
        office.addMachine(u"00001", u"Amulet", {{JMBR_, each.now}});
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
    EXPECT_EQ(receive({u"oiled"_s, u"painted"_s, u"new\r\nlock"_s}).rows, 1);
    EXPECT_EQ(office.column(APX, TEXT_), (QStringList{u"oiled"_s, u"new  lock"_s, u"painted"_s}));
}

TEST(Import, AYearThatHasASuccessorIsChangedOnlyAfterAQuestion)
{
    const Office office;
    office.receive({start, {again}});
    const QString year = office / u"FIRME/FIRMA-02/2024"_s, next = office / u"FIRME/FIRMA-02/2026"_s;
    QDir().mkpath(year);
    QDir().mkpath(next);
    EXPECT_TRUE(tables::createTable(next, APS)); // such as a first start makes
    EXPECT_TRUE(session::mayChange(year));
    appendGiven(next, APS, {{ROBS_, u"00001"}});
    ScriptedBoxes boxes;
    boxes.expect(u"the year 2026 has begun"_s);
    RODUZUVE_PACKAGES_APPEND_IN_DATABASE(year, {{1, u"A.INC"_s}});
    boxes.expect(u"the year 2026 has begun"_s);
    COMPANY_PACKAGE_MAKE(year);
    EXPECT_TRUE(office.has(u"RODUZUVE/A.INC"_s));
}
