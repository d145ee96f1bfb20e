#include "tools/ftp/jobs.h"

#include "platform/text/literals.h"
#include "testing/ftp_server.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QRegularExpression>
#include <QThread>

#include <future>

#include <gtest/gtest.h>

using ftp::Job;
using Fault = FtpServer::Fault;
using Tls = FtpServer::Tls;

namespace {

QByteArray package(char mark)
{
    return QByteArray(200'000, mark) + "\r\n\n\x1a"_ba + '\0'; // a transfer as text would change the end
}

// The folders of one computer.
struct Computer {
    explicit Computer(const FtpServer& server) : server(server)
    {
        if (!server.certificate().isEmpty())
            disk.write(u"program/SERVER.PEM"_s, server.certificate());
    }

    QStringList words(const QString& folder, const QString& file, const QString& side) const
    {
        return {disk / u"RODUZUVE"_s, folder, file, file, u"01"_s, side, host, login, password};
    }

    bool run(Job job, const QString& folder, const QString& file, const QString& side) const
    {
        const bool done =
            ftp::run(job, words(folder, file, side),
                     {disk / u"program"_s, disk / u"data"_s, QDateTime({2024, 3, 5}, {14, 22, 10}), patience});
        EXPECT_NE(done, disk.has((job == Job::Listing ? u"data"_s : u"program"_s) + u"/FTP/msg_nointernet"_s));
        return done;
    }

    bool send(const QByteArray& content, const QString& file = u"solvar_i.dbf"_s) const
    {
        disk.write(u"RODUZUVE/"_s + file.toUpper(), content);
        const bool company = file == u"solvar.dbf";
        return run(Job::Upload, company ? u"site/company"_s : u"site/roduzuve"_s, file,
                   company ? u"company"_s : u"roduzuve"_s);
    }

    void startUploadAndWaitForFault(QProcess& program) const
    {
        const QString file = disk / u"program/"_s + QFileInfo(QStringLiteral(UPLOAD_FILE)).fileName();
        ASSERT_TRUE(QDir().mkpath(disk / u"program"_s) && QFile::copy(QStringLiteral(UPLOAD_FILE), file));
        program.start(file, words(u"site/roduzuve"_s, u"solvar_i.dbf"_s, u"roduzuve"_s));
        for (const QDeadlineTimer end(60'000); !server.hasStruck(); QThread::msleep(10))
            ASSERT_FALSE(end.hasExpired());
    }

    bool fetchCompanyPackage() const { return run(Job::Download, u"site/company"_s, u"solvar.dbf"_s, u"roduzuve"_s); }
    bool fetchAll() const { return run(Job::Download, u"site/roduzuve"_s, u"list"_s, u"company"_s); }
    bool list() const { return run(Job::Listing, u"site/roduzuve"_s, u"list"_s, u"company"_s); }
    QByteArray file(const QString& name) const { return disk.read(u"RODUZUVE/"_s + name); }
    QStringList packages() const
    {
        return QDir(disk / u"RODUZUVE"_s).entryList({u"*.INC*"_s, u"*.SER*"_s}, QDir::Files);
    }

    const FtpServer& server;
    TemporaryFolder disk;
    QString host = server.host();
    QString login = FtpServer::login();
    QString password = FtpServer::password();
    std::chrono::seconds patience{30};
};

class Transfers : public testing::TestWithParam<Tls> {
protected:
    FtpServer server{GetParam()};
    Computer office{server}, worker{server};
};
INSTANTIATE_TEST_SUITE_P(PlainAndTls, Transfers, testing::Values(Tls::No, Tls::Required));

TEST_P(Transfers, PackagesTravelBothWaysAndArriveOnce)
{
    ASSERT_TRUE(office.list());
    EXPECT_EQ(office.file(u"internet_lista.log"_s), "");
    EXPECT_FALSE(worker.fetchCompanyPackage());

    ASSERT_TRUE(office.send(package('o'), u"solvar.dbf"_s));
    ASSERT_TRUE(office.send(package('n'), u"solvar.dbf"_s));
    ASSERT_TRUE(worker.fetchCompanyPackage());
    EXPECT_TRUE(worker.file(u"solvar.dbf"_s) == package('n'));

    ASSERT_TRUE(worker.send(package('c')));
    EXPECT_EQ(worker.file(u"UPLOAD.LOG"_s), "<01_240305142210.INC>\r\n");
    ASSERT_TRUE(worker.send("lines", u"solser_i.dbf"_s));
    ASSERT_TRUE(office.list());
    const QRegularExpression times(uR"(\d{4}-\d\d-\d\d \d\d:\d\d:\d\d)"_s);
    EXPECT_EQ(QString::fromUtf8(office.file(u"internet_lista.log"_s)).replace(times, u"T"_s),
              u"01_240305142210.INC,200005,-,T|01_240305142210.SER,5,-,T|"_s);

    ASSERT_TRUE(office.fetchAll());
    EXPECT_TRUE(office.file(u"01_240305142210.INC"_s) == package('c'));
    EXPECT_EQ(office.file(u"01_240305142210.SER"_s), "lines");
    EXPECT_TRUE(office.file(u"download_liste.log"_s).startsWith("TOTAL IN INTERNET 2\r\n"));
    ASSERT_TRUE(office.fetchAll());
    EXPECT_EQ(office.file(u"download_liste.log"_s), "TOTAL IN INTERNET 0\r\n");

    ASSERT_TRUE(worker.send(package('d'))); // the name is free on the server, but the office still has it
    EXPECT_EQ(worker.file(u"UPLOAD.LOG"_s), "<01_240305142210A.INC>\r\n");
}

TEST_P(Transfers, ABrokenLineLeavesNoHalfPackageAndNoOldLog)
{
    ASSERT_TRUE(office.send(package('o'), u"solvar.dbf"_s));
    ASSERT_TRUE(worker.fetchCompanyPackage());
    ASSERT_TRUE(office.send(package('n'), u"solvar.dbf"_s));
    ASSERT_TRUE(worker.send(package('c')));
    for (const Fault fault : {Fault::Cut, Fault::CutSilently, Fault::Die}) {
        SCOPED_TRACE(static_cast<int>(fault));
        server.fail(fault);
        EXPECT_FALSE(office.fetchAll());
        EXPECT_FALSE(worker.fetchCompanyPackage());
        EXPECT_FALSE(worker.send(package('d')));
        EXPECT_FALSE(office.send(package('x'), u"solvar.dbf"_s));

        EXPECT_TRUE(office.packages().isEmpty());
        EXPECT_TRUE(worker.file(u"solvar.dbf"_s) == package('o'));
        EXPECT_FALSE(worker.disk.has(u"RODUZUVE/UPLOAD.LOG"_s));
        EXPECT_TRUE(server.read(u"site/company/solvar.dbf"_s) == package('n'));
        EXPECT_EQ(server.files(u"site/roduzuve"_s).filter(u".INC"_s), QStringList{u"01_240305142210.INC"_s});
    }
}

TEST_P(Transfers, TheNextUploadRemovesWhatABrokenOneHasLeft)
{
    for (const Fault fault : {Fault::Cut, Fault::CutSilently}) {
        server.fail(fault);
        EXPECT_FALSE(worker.send(package('c')));
        EXPECT_FALSE(office.send(package('o'), u"solvar.dbf"_s));
    }
    server.fail(Fault::None);
    EXPECT_TRUE(worker.send(package('c')) && office.send(package('o'), u"solvar.dbf"_s));
    EXPECT_EQ(server.files(u"site/roduzuve"_s), QStringList{u"01_240305142210.INC"_s});
    EXPECT_EQ(server.files(u"site/company"_s), QStringList{u"solvar.dbf"_s});
}

TEST_P(Transfers, ALostReplyLosesNoPackage)
{
    server.fail(Fault::LoseReply);
    EXPECT_TRUE(worker.send(package('c')));

    for (const auto& [fault, left] : {std::pair(Fault::KeepFiles, 1), {Fault::LoseReply, 0}}) {
        server.fail(fault);
        EXPECT_FALSE(office.fetchAll());
        EXPECT_EQ(server.files(u"site/roduzuve"_s).size(), left);
        EXPECT_TRUE(office.file(u"01_240305142210.INC"_s) == package('c'));
    }
    server.fail(Fault::None);
    EXPECT_TRUE(office.fetchAll());
    EXPECT_EQ(office.packages(), QStringList{u"01_240305142210.INC"_s});
}

// It writes into the socket of an upload when the client has long sent everything.
TEST(Ftp, PackagesArriveOnTheServerOfDebian)
{
    const FtpServer server(Tls::Vsftpd);
    Computer office(server), worker(server);
    office.login = worker.login = u"ftp"_s;
    for (int count = 1; count <= 10; ++count) {
        ASSERT_TRUE(worker.send(package('c'))) << worker.disk.read(u"program/FTP/msg_nointernet"_s).toStdString();
        ASSERT_TRUE(office.send(package('o'), u"solvar.dbf"_s));
    }
    ASSERT_TRUE(worker.fetchCompanyPackage() && office.fetchAll());
    EXPECT_TRUE(worker.file(u"solvar.dbf"_s) == package('o'));
    EXPECT_EQ(office.packages().size(), 10);
    EXPECT_TRUE(office.file(u"01_240305142210.INC"_s) == package('c'));
    EXPECT_TRUE(server.files(u"site/roduzuve"_s).isEmpty());
}

TEST(Ftp, APackageStaysOnAServerThatTellsAnotherSizeThanArrives)
{
    const FtpServer server;
    const Computer office(server);
    server.write(u"site/roduzuve/A.INC"_s, package('c'));
    server.fail(Fault::TellLess);
    EXPECT_FALSE(office.fetchAll());
    EXPECT_TRUE(office.packages().isEmpty());
    EXPECT_TRUE(server.read(u"site/roduzuve/A.INC"_s) == package('c'));
}

TEST(Ftp, ADownloadKeepsTheTimeOfTheServer)
{
    const FtpServer server;
    const Computer computer(server);
    const QDateTime sent({2024, 1, 25}, {14, 22, 10});
    for (const QString& file : {u"site/company/solvar.dbf"_s, u"site/roduzuve/A.INC"_s}) {
        server.write(file, package('n'));
        server.setTime(file, sent);
    }
    ASSERT_TRUE(computer.fetchCompanyPackage() && computer.fetchAll());
    for (const QString& file : {u"solvar.dbf"_s, u"A.INC"_s})
        EXPECT_EQ(QFileInfo(computer.disk / (u"RODUZUVE/"_s + file)).lastModified(), sent) << file.toStdString();
}

TEST(Ftp, CollectorsWhoSendInTheSameSecondAllArriveAndLearnTheirName)
{
    const FtpServer server;
    std::vector<std::future<bool>> sent;
    for (char mark = 'a'; mark < 'g'; ++mark)
        sent.push_back(std::async(std::launch::async, [&, mark] {
            const Computer collector(server);
            const bool done = collector.send({1, mark});
            const QString name =
                QString::fromUtf8(collector.file(u"UPLOAD.LOG"_s)).remove(QRegularExpression(u"[<>\\s]"_s));
            return done && server.read(u"site/roduzuve/"_s + name) == QByteArray(1, mark);
        }));
    for (auto& one : sent)
        EXPECT_TRUE(one.get());
    QByteArray arrived;
    for (const QString& name : server.files(u"site/roduzuve"_s))
        arrived += server.read(u"site/roduzuve/"_s + name);
    std::ranges::sort(arrived);
    EXPECT_EQ(arrived, "abcdef");
}

TEST(Ftp, OnlyTheRightServerAndTheRightPasswordAreAccepted)
{
    const FtpServer server(Tls::Required), other(Tls::Required), plain;
    Computer office(server);
    ASSERT_TRUE(office.list());
    for (const QString& host : {other.host(), plain.host(), QString(), u"user@"_s + server.host()}) {
        office.host = host;
        EXPECT_FALSE(office.list()) << host.toStdString();
    }
    office.host = server.host();
    office.password = u"wrong-word"_s;
    EXPECT_FALSE(office.list());
    EXPECT_FALSE(office.disk.read(u"data/FTP/msg_nointernet"_s).contains("wrong-word"));

    office.password = FtpServer::password();
    QFile::remove(office.disk / u"program/SERVER.PEM"_s);
    EXPECT_FALSE(office.list());
}

TEST(Ftp, HostileNamesStayOnTheServer)
{
    const FtpServer server;
    const QStringList left{u"..\\up.INC"_s, u"a,b.INC"_s,
                           u"a|b.SER"_s,    u"long"_s.repeated(60) + u".INC"_s,
                           u"notes.txt"_s,  u"x\r\nDELE notes.txt\r\ny.INC"_s};
    for (const QString& name : left + QStringList{u"A.INC"_s})
        server.write(u"site/roduzuve/"_s + name, name.toUtf8());
    const Computer office(server);
    ASSERT_TRUE(office.fetchAll());
    EXPECT_EQ(server.files(u"site/roduzuve"_s), left);
    EXPECT_EQ(office.packages(), QStringList{u"A.INC"_s});
}

TEST(Ftp, AServerThatStandsStillEndsTheRun)
{
    const FtpServer server;
    server.write(u"site/company/solvar.dbf"_s, package('n'));
    server.fail(Fault::Stall);
    Computer worker(server);
    worker.patience = std::chrono::seconds(1);
    EXPECT_FALSE(worker.fetchCompanyPackage());

    // On a slow line an upload is still under way long after its last byte was handed to the system.
    auto sent = std::async(std::launch::async, [&] { return worker.send(package('s')); });
    QThread::sleep(3);
    server.fail(Fault::None);
    EXPECT_TRUE(sent.get());
}

#ifdef Q_OS_LINUX
TEST(Ftp, TheRunningProgramHidesThePasswordAndLeavesTheMarkerWhenKilled)
{
    const FtpServer server;
    server.fail(Fault::Stall);
    const Computer worker(server);
    worker.disk.write(u"RODUZUVE/SOLVAR_I.DBF"_s, package('c'));
    worker.disk.write(u"RODUZUVE/UPLOAD.LOG"_s, "<OLD.INC>");
    QProcess program;
    worker.startUploadAndWaitForFault(program);

    QFile line(u"/proc/%1/cmdline"_s.arg(program.processId()));
    ASSERT_TRUE(line.open(QIODevice::ReadOnly));
    const QString seen = QString::fromUtf8(line.readAll().replace('\0', ' '));
    EXPECT_TRUE(seen.contains(FtpServer::login()));
    EXPECT_FALSE(seen.contains(FtpServer::password()));
    program.kill();
    program.waitForFinished();
    EXPECT_TRUE(worker.disk.has(u"program/FTP/msg_nointernet"_s));
    EXPECT_FALSE(worker.disk.has(u"RODUZUVE/UPLOAD.LOG"_s));
}
#endif

} // namespace
