// The whole exchange through the installed programs, by their keys, with a real FTP server.
#include "apps/package/edition/package_files.h"
#include "platform/text/clock.h"
#include "shared/database/database.h"
#include "testing/firm.h"
#include "testing/package_station.h"

#include <QDir>
#include <QRegularExpression>

#ifdef Q_OS_LINUX

using namespace database;
using Books = PackageStation::Books;
using Fault = FtpServer::Fault;
using tables::Row;

namespace {

const QString list = u"COMPANY PACKAGE = WORK"_s, countersBox = u"[Roduzuve package] send for company"_s;

std::vector<Row> rowsOf(const QString& folder, const tables::TableLayout& layout, tables::RecordNumber behind)
{
    std::vector<Row> rows;
    tables::Table(folder, layout, tables::Access::Reading).forEach([&](const Row& row) {
        if (row.record() > behind)
            rows.push_back(row);
        return true;
    });
    return rows;
}

class Cycle : public testing::TestWithParam<FtpServer::Tls> {
protected:
    static constexpr tables::RecordNumber machines = 3;

    // The office has sent its package, and the collector has it.
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(sendCompanyPackage());
        collector.setUp(server);
        collector.start();
        collector.fetch();
    }

    void sendCompanyPackage()
    {
        ASSERT_TRUE(installSuite(suite.path()));
        for (const QString& worker : {u"RODUZUVE"_s, u"SERVICE"_s})
            ASSERT_TRUE(QDir().rename(suite / (u"WORKERS/"_s + worker), laptops / (u"Đorđe's "_s + worker)));
        office.setUp(server);
        ASSERT_TRUE(QDir().mkpath(data) && XX__INIT(data)); // as the main program makes it
        for (const QStringView code : {u"00001", u"00002", u"00003"}) {
            appendGiven(data, APS, {{ROBS_, code}, {ROBN_, u"Amulet"}, {OBJEKAT_, u"Zlatna"}, {JMBR_, u"07554321"}});
            appendGiven(data, APT,
                        {{ROBS_, code},
                         {OPIS_, u"PLAY"},
                         {DAT1_, text::today().addDays(-30)},
                         {MESEC_, 11},
                         {ULAZ1_, 5000},
                         {IZLA1_, 2000},
                         {PROC0_, 10},
                         {PROC1_, 20}});
        }
        office.start();
        office.formAndUpload();
        office.end();
    }

    QString newItems() const
    {
        QStringList items;
        for (const Row& row : rowsOf(data, APT, machines))
            items << u"%1 %2 %3 %4"_s.arg(row.text(ROBS_), row.text(ZARA1_), row.text(PROV0_), row.text(PROV1_));
        return items.join(u" | ").simplified();
    }

    void takeIn(int packages)
    {
        office.start();
        office.download();
        office.importAll(packages);
        office.end();
    }

    const FtpServer server{GetParam()};
    const TemporaryFolder suite, laptops;
    const QString data = suite / u"FIRME/FIRMA-01/%1"_s.arg(text::today().year());
    Desktop desktop{{1366, 768}};
    PackageStation office{desktop, suite / u"SOLVAR_COMPANY"_s};
    PackageStation collector{desktop, laptops / u"Đorđe's RODUZUVE/SOLVAR_RODUZUVE_xx"_s};
    PackageStation technician{desktop, laptops / u"Đorđe's SERVICE/SOLVAR_SERVICE_xx"_s};
};
INSTANTIATE_TEST_SUITE_P(PlainAndTls, Cycle, testing::Values(FtpServer::Tls::No, FtpServer::Tls::Required));

TEST_P(Cycle, TheAccountsGetExactlyWhatTheWorkersEntered)
{
    collector.openList();
    collector.enterReading(6000, 2400);
    collector.press(list, u"Down Down"_s);
    collector.enterReading(5300, 2000);
    collector.enterServiceLine(u"Coin slot"_s);
    for (const QString& print : {u"F10"_s, u"F2"_s}) {
        collector.press(list, print);
        ASSERT_TRUE(desktop.waitForFocus(u"Preview"_s));
        desktop.savePicture(u"package-cycle-"_s + print);
        collector.answer(u"Preview"_s, u"Escape"_s);
    }
    collector.closeList();
    const std::vector<Row> seen = rowsOf(laptops / u"Đorđe's RODUZUVE/RODUZUVE"_s, package::SOLVAR, machines);
    collector.send(Books::Both);
    collector.end();

    technician.setUp(server);
    technician.start();
    technician.fetch();
    technician.openList();
    technician.press(list, u"Down"_s);
    technician.enterServiceLine(u"New lock"_s);
    technician.closeList();
    technician.send(Books::Service);
    technician.end();

    takeIn(3);
    EXPECT_EQ(newItems(), u"00001 600.00 60.00 108.00 | 00003 300.00 30.00 54.00"_s);
    const std::vector<Row> items = rowsOf(data, APT, machines);
    ASSERT_EQ(items.size(), seen.size());
    for (size_t i = 0; i < items.size(); ++i) {
        for (const tables::FieldSpec& spec : APT.fields) {
            const QString item = items[i].text(spec.field), reading = seen[i].text(spec.field);
            if (spec.type != tables::FieldType::Number) {
                EXPECT_EQ(item, reading) << spec.field.name;
            } else if (qstrcmp(spec.field.name, MERVO_.name) != 0) { // the send numbers the rows
                EXPECT_EQ(item.toDouble(), reading.toDouble()) << spec.field.name;
            }
        }
    }
    EXPECT_EQ(columnOf(data, APX, ROBS_), (QStringList{u"00003"_s, u"00002"_s}));
    EXPECT_EQ(columnOf(data, APX, TEXT_), (QStringList{u"Coin slot"_s, u"New lock"_s}));
}

class OwnCertificate : public Cycle {
protected:
    void SetUp() override { sendCompanyPackage(); }
};
INSTANTIATE_TEST_SUITE_P(Tls, OwnCertificate, testing::Values(FtpServer::Tls::Required));

// Of the exchange over TLS this much also works under wine.
TEST_P(OwnCertificate, TheServerGetsThePackage)
{
    EXPECT_EQ(server.files(u"127.0.0.1/company"_s), QStringList{u"solvar.dbf"_s});
}

class BrokenCycle : public Cycle {
protected:
    void readAndBeginSend(qint64 in, Fault fault)
    {
        collector.openList();
        collector.enterReading(in, 2000);
        collector.closeList();
        server.fail(fault);
        collector.beginSend();
        ASSERT_TRUE(waitUntil([this] { return server.hasStruck(); }));
    }
};
INSTANTIATE_TEST_SUITE_P(Plain, BrokenCycle, testing::Values(FtpServer::Tls::No));

TEST_P(BrokenCycle, WhoReadsAgainFromAnOldPackageIsBilledOnce)
{
    for (const auto& [in, out] : {std::pair(6000, 2400), {6500, 2600}}) {
        collector.openList();
        collector.enterReading(in, out);
        collector.closeList();
        collector.send(Books::Counters);
        collector.fetch(); // which lacks what he has sent
    }
    collector.end();
    takeIn(2);
    EXPECT_EQ(newItems(), u"00001 600.00 60.00 108.00 | 00001 300.00 30.00 54.00"_s);
}

TEST_P(BrokenCycle, OfTwoProgramsOnOneComputerOneSendsAndTheOtherKeepsItsLinesUntilThen)
{
    Desktop screen{{1366, 768}};
    PackageStation neighbour{screen, laptops / u"Đorđe's SERVICE/SOLVAR_SERVICE_xx"_s, &collector};
    neighbour.setUp(server);
    neighbour.start();
    neighbour.fetch();
    neighbour.openList();
    neighbour.enterServiceLine(u"New lock"_s);
    neighbour.closeList();
    const auto sent = [this] { return server.files(u"127.0.0.1/roduzuve"_s).filter(QRegularExpression(u"INC|SER"_s)); };

    readAndBeginSend(5100, Fault::Stall);
    neighbour.send(Books::Service);
    EXPECT_EQ(sent(), QStringList());
    server.fail(Fault::None);
    collector.answer(countersBox); // it is sent
    collector.answer(u"[Service Book]"_s);
    neighbour.send(Books::Service);
    EXPECT_EQ(sent().size(), 2);
    neighbour.end();
    collector.end();

    takeIn(2);
    EXPECT_EQ(newItems(), u"00001 100.00 10.00 18.00"_s);
    EXPECT_EQ(columnOf(data, APX, TEXT_), QStringList{u"New lock"_s});
}

TEST_P(BrokenCycle, WhatIsSentTwiceIsInTheAccountOnce)
{
    readAndBeginSend(5100, Fault::HoldReply);    // the server has it, and the collector does not learn so
    collector.press(u"|SOLVAR "_s, u"alt+F4"_s); // ends the FTP program alone
    collector.answer(u"NOT CONNECTION"_s);
    server.fail(Fault::None);
    collector.send(Books::Counters);

    readAndBeginSend(5200, Fault::Stall); // the FTP program goes on alone, and is still at work at the next send
    collector.kill();
    collector.start();
    collector.beginSend();
    server.fail(Fault::None);
    collector.answer(countersBox); // it is sent
    collector.answer(u"[Service Book]"_s);
    collector.end();

    takeIn(4);
    EXPECT_EQ(newItems(), u"00001 100.00 10.00 18.00 | 00001 100.00 10.00 18.00"_s);
}

} // namespace

#endif
