// The exchange between an office and a worker, with the real FTP programs and a real server.
#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/company_package.h"
#include "apps/package/exchange/ftp_programs.h"
#include "apps/package/exchange/ftp_settings.h"
#include "apps/package/exchange/import.h"
#include "apps/package/exchange/received_packages.h"
#include "apps/package/exchange/worker_package.h"
#include "apps/package/readings/open_package.h"
#include "platform/files/paths.h"
#include "platform/programs/starter.h"
#include "platform/tables/storage.h"
#include "platform/users/access.h"
#include "testing/drive_c.h"
#include "testing/failing_disk.h"
#include "testing/firm.h"
#include "testing/ftp_server.h"
#include "testing/full_disk.h"
#include "testing/scripted_boxes.h"

#include <QDir>

using namespace package;
using namespace database;
using tables::Row;
using tables::Table;

namespace {

// A program folder with its own drive C.
struct Computer : Firm {
    const DriveC drive{*this / u"C"_s};

    Computer()
    {
        use();
        makeExchangeFolders();
    }

    void use() const
    {
        qputenv("VODEVAD_FOLDER", path().toUtf8());
        drive.use();
    }

    void connectTo(const FtpServer& server) const
    {
        use();
        QDir(path()).mkdir(u"FTP"_s);
        for (const QFileInfo& program : QDir(QStringLiteral(FTP_FOLDER)).entryInfoList(QDir::Files))
            QFile::copy(program.filePath(), *this / (u"FTP/"_s + program.fileName()));
        if (!server.certificate().isEmpty())
            write(u"FTP/SERVER.PEM"_s, server.certificate());
        EXPECT_TRUE(storeFtpSettings({server.host(), FtpServer::login(), FtpServer::password(), {}}));
    }

    // A row of a table in the package folder.
    void enter(const tables::TableLayout& layout, QStringView code, QStringView mark = {}, qint64 in = 0) const
    {
        if (!tables::tableExists(packageFolder(), layout)) {
            EXPECT_TRUE(tables::createTable(packageFolder(), layout));
        }
        Table table(packageFolder(), layout);
        Row row = table.blank();
        row.set(ROBS_, code);
        if (row.structure()->find(ULAZ1_)) {
            row.set(ZNAK_, mark);
            row.set(DAT0_, QDate(2024, 2, 1)); // counted from 100
            row.set(DAT1_, QDate(2024, 3, 5));
            EXPECT_TRUE(row.setWhole(ULAZ1_, in) && row.setWhole(ULAZ1d_, std::max<qint64>(0, in - 100)));
        }
        EXPECT_TRUE(table.append(row));
    }

    // A received package with these readings.
    QByteArray packageOf(std::initializer_list<std::pair<QStringView, qint64>> readings) const
    {
        for (const auto& [code, in] : readings)
            enter(SOLVAR_I, code, {}, in);
        const QByteArray bytes = read(u"RODUZUVE/SOLVAR_I.DBF"_s);
        QFile::remove(*this / u"RODUZUVE/SOLVAR_I.DBF"_s);
        return bytes;
    }
};

QStringList namesOf(const PackageFiles& files)
{
    QStringList names;
    for (const files::FolderFile& file : files)
        names << file.name;
    return names;
}

QString joined(const QStringList& texts)
{
    return texts.join(u' ').simplified();
}

class Exchange : public testing::TestWithParam<FtpServer::Tls> {
protected:
    void expect(std::initializer_list<QStringView> parts)
    {
        for (const QStringView part : parts)
            boxes.expect(part.toString());
    }

    ScriptedBoxes boxes;
    Computer office, worker;
};
INSTANTIATE_TEST_SUITE_P(PlainAndTls, Exchange, testing::Values(FtpServer::Tls::No, FtpServer::Tls::Required));

TEST_P(Exchange, ReadingsAndServiceLinesReachTheOffice)
{
    const FtpServer server(GetParam());
    office.connectTo(server);
    for (const QStringView code : {u"00001", u"00002", u"00003"}) {
        office.addMachine(code, u"Amulet");
        office.addReading(code, {2024, 2, 1}, {{ULAZ1_, 100}});
    }
    expect({u"Forming", u"is forming", u"10.02.2024\nUpload [Company package]", u"UPLOAD IS OK"});
    COMPANY_PACKAGE_MAKE(office.path());
    {
        QFile package(files::native(inPackageFolder(SOLVAR)));
        ASSERT_TRUE(package.open(QIODevice::ReadWrite)
                    && package.setFileTime(QDate(2024, 2, 10).startOfDay(), QFile::FileModificationTime));
    }
    COMPANY_PACKAGE_UPLOAD_TO_INTERNET(companyEdition);

    worker.connectTo(server);
    for (const bool isRight : {false, true}) {
        expect({u"Download", u"is download from internet", u"DANGER"});
        boxes.expectCode(users::itemLevel, isRight);
        expect({isRight ? u"F U L L Y" : u"N O T  R E P L A C E D"});
        COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET(serviceEdition);
        EXPECT_EQ(worker.has(u"RODUZUVE/SOLVAR.DBF"_s), isRight);
    }
    worker.enter(SOLVAR, u"00003", {}, 300);
    worker.enter(SOLVAR, u"00001", {}, 150);
    worker.enter(SOLVAR, u"00001", {}, 170);
    worker.enter(SOLSER, u"00002");
    const QByteArray before = worker.read(u"RODUZUVE/SOLVAR.DBF"_s);
    server.fail(FtpServer::Fault::Cut);
    expect({u"Send a", u"total data  = 3", u"426 Cut."});
    RODUZUVE_PACKAGE_UPLOAD(serviceEdition);
    EXPECT_TRUE(worker.read(u"RODUZUVE/SOLVAR.DBF"_s) == before);
    EXPECT_TRUE(waitingPackages().isEmpty());

    server.fail(FtpServer::Fault::None);
    expect({u"Send a", u"total data  = 3", u"C O U N T E R S", u"total data  = 1", u"S E R V I C E  B O O K:"});
    RODUZUVE_PACKAGE_UPLOAD(serviceEdition);
    // Of a machine that was read, the last reading takes the place of the company row.
    EXPECT_EQ(joined(columnOf(packageFolder(), SOLVAR, ROBS_) + columnOf(packageFolder(), SOLVAR, ULAZ1_)
                     + columnOf(packageFolder(), SOLVAR, MERVO_)),
              u"00002 00003 00001 100.00 300.00 170.00 2 4 6"_s);
    EXPECT_FALSE(worker.has(u"RODUZUVE/SOLSER.DBF"_s));
    const QStringList sent = namesOf(waitingPackages()); // the worker's own copies

    office.use();
    EXPECT_EQ(namesOf(packagesOnServer(companyEdition, office.path()).value_or(PackageFiles())), sent);
    expect({u"Download", u"DOWNLOAD OK", u"Download", u"N O T  P A C K A G E S", u"SELECTED PACKAGES"});
    RODUZUVE_PACKAGE_DOWNLOAD_FROM_INTERNET(companyEdition);
    RODUZUVE_PACKAGE_DOWNLOAD_FROM_INTERNET(companyEdition);
    {
        const Computer otherFirm; // with its program on the same computer
        office.drive.use();
        RODUZUVE_PACKAGES_MANAGER0();
        EXPECT_TRUE(waitingPackages().isEmpty());
    }
    office.use();
    ASSERT_EQ(sent.size(), 2);
    ASSERT_EQ(namesOf(waitingPackages()), sent);
    boxes.expectCode(users::itemLevel, true);
    expect({u"sum 2 roduzuve packages\nand 3 data for counters\nand 1 data for services"});
    RODUZUVE_PACKAGES_APPEND_IN_DATABASE(office.path(), {{1, sent[0]}, {2, sent[1]}});

    EXPECT_EQ(joined(office.column(APT, ROBS_).mid(3) + office.column(APT, ULAZ1_).mid(3)
                     + office.column(APT, MERVO_).mid(3)),
              u"00001 00001 00003 150.00 170.00 300.00 5 6 4"_s);
    EXPECT_EQ(office.column(APX, ROBS_), QStringList{u"00002"_s});
    EXPECT_TRUE(waitingPackages().isEmpty());
    EXPECT_EQ(namesOf(files::folderList(archiveFolder())), sent);
}

#ifdef Q_OS_UNIX
TEST_F(Exchange, AFullDiskIsNamedAlsoWhereAnEarlierRunHasFailedOtherwise)
{
    const FtpServer server;
    office.connectTo(server);
    for (const bool hasFailedBefore : {false, true}) {
        if (hasFailedBefore)
            office.write(u"FTP/FTP/msg_nointernet"_s, "426 Cut.");
        expect({u"Download", u"File too large"});
        const FullDisk full(0);
        RODUZUVE_PACKAGE_DOWNLOAD_FROM_INTERNET(companyEdition);
    }
}
#endif

class Sending : public Exchange {
protected:
    Sending()
    {
        worker.enter(SOLVAR, u"00001", companyMark);
        worker.enter(SOLVAR, u"00001", {}, 150);
    }

    programs::StartRecorder recorder;
};

TEST_F(Sending, WhileOneProgramOfTheComputerIsAtWorkTheOthersKeepWhatIsTheirs)
{
    office.use();
    office.enter(SOLVAR, u"00002", {}, 170);
    const auto send = [&](const Computer& program) {
        program.use();
        worker.drive.use();
        RODUZUVE_PACKAGE_UPLOAD(collectorEdition);
        return joined(columnOf(packageFolder(), SOLVAR, ULAZ1_) + columnOf(packageFolder(), SOLVAR, ZNAK_));
    };
    const QString received = u"C/RODUZUVE/B.INC"_s;
    recorder.answer = [&](const programs::Start&) {
        if (recorder.starts.size() != 1)
            return programs::Outcome{};
        const QByteArray sent = worker.read(u"C/RODUZUVE/SOLVAR_I.DBF"_s);
        EXPECT_EQ(sent.count("150.00"), 1);
        EXPECT_EQ(send(office), u"170.00"_s);
        EXPECT_TRUE(worker.read(u"C/RODUZUVE/SOLVAR_I.DBF"_s) == sent);
        worker.write(received, "new");
        RODUZUVE_PACKAGES_MANAGER0();
        EXPECT_TRUE(waitingPackages().isEmpty() && worker.has(received));
        EXPECT_FALSE(packagesOnServer(companyEdition, office.path()));
        worker.use();
        worker.write(u"C/RODUZUVE/UPLOAD.LOG"_s, "<A.INC>");
        return programs::Outcome{.started = true};
    };
    expect({u"Send a", u"total data", u"Send a", u"total data", u"NOT EXECUTED", u"C:\\RODUZUVE", u"A.INC",
            u"NO NEW DATA"});
    EXPECT_EQ(send(worker), u"150.00 s"_s);
    EXPECT_EQ(recorder.starts.size(), 1U);

    office.use();
    worker.drive.use();
    RODUZUVE_PACKAGES_MANAGER0();
    EXPECT_EQ(namesOf(waitingPackages()), QStringList{u"B.INC"_s});
}

TEST_F(Sending, NothingLeavesTheWorkPackageWithoutANameFromThisUpload)
{
    const QByteArray before = worker.read(u"RODUZUVE/SOLVAR.DBF"_s);
    for (const char* log : {"", "<>\r\n", "<..\\solvar.dbf>", "<A.SER>"}) {
        worker.write(u"C/RODUZUVE/UPLOAD.LOG"_s, "<OLD.INC>");
        recorder.answer = [&](const programs::Start&) {
            if (*log)
                worker.write(u"C/RODUZUVE/UPLOAD.LOG"_s, log);
            return programs::Outcome{.started = true};
        };
        expect({u"Send a", u"total data", u"NOT EXECUTED"});
        RODUZUVE_PACKAGE_UPLOAD(collectorEdition);
        EXPECT_TRUE(worker.read(u"RODUZUVE/SOLVAR.DBF"_s) == before) << log;
    }
}

TEST_F(Sending, TheReportOfAnEarlierDownloadDoesNotSpeakForOneThatFailed)
{
    ASSERT_TRUE(QDir(worker.path()).mkpath(u"FTP/FTP"_s));
    worker.write(u"C/RODUZUVE/download_liste.log"_s, "TOTAL IN INTERNET 3\r\n");
    recorder.answer = [](const programs::Start&) { return programs::Outcome{.started = true, .exitCode = 1}; };
    expect({u"Download", u"D O W N L O A D  F A I L E D"});
    RODUZUVE_PACKAGE_DOWNLOAD_FROM_INTERNET(companyEdition);
}

TEST_F(Sending, WhatWasOnlyBegunStaysAtHomeAndStopsNothing)
{
    const auto begin = [](QStringView code, qint64 in) {
        appendGiven(packageFolder(), SOLVAR,
                    {{ROBS_, code}, {OPIS_, u"Play"}, {DAT1_, QDate(2024, 3, 6)}, {ULAZ1_, in}});
    };
    begin(u"00001", 0);
    recorder.answer = [&](const programs::Start&) {
        worker.write(u"C/RODUZUVE/UPLOAD.LOG"_s, "<A.INC>");
        return programs::Outcome{.started = true};
    };
    expect({u"Send a", u"total data  = 1", u"A.INC", u"NO NEW DATA"});
    RODUZUVE_PACKAGE_UPLOAD(collectorEdition);
    EXPECT_EQ(joined(columnOf(packageFolder(), SOLVAR, ULAZ1_)), u"150.00 0.00"_s);

    begin(u"00002", 170); // without OUT
    expect({u"Send a", u"total data  = 1", u"A.INC", u"NO NEW DATA"});
    RODUZUVE_PACKAGE_UPLOAD(collectorEdition);
}

TEST_F(Sending, AFetchedPackageReplacesAllAndTheNextReadingCountsFromTheLastOneThatWasSent)
{
    constexpr QStringView here = u"07554321", elsewhere = u"11111111";
    const QDate before(2024, 2, 1), corrected(2024, 2, 28), sent(2024, 3, 5), after(2024, 3, 9);
    const struct {
        QStringView code;
        QDate inPackage;
        qint64 in;
        QStringView company;
        QString result; // IN, rent and month
        QStringView time = {};
    } machines[] = {
        {u"00001", before, 100, here, u"150 25 3"_s},
        {u"00002", before, 100, elsewhere, u"150 30 3"_s}, // it has moved since
        {u"00003", after, 170, here, u"170 30 2"_s},
        {u"00004", corrected, 150, here, u"150 30 2"_s},           // the office has corrected the date
        {u"00005", sent, 140, here, u"140 30 2"_s},                // and here the counter
        {u"00007", corrected, 150, here, u"150 25 3"_s, u"08:00"}, // read by somebody else, then it stood still
        {u"00008", before, 150, here, u"150 25 3"_s}};             // it has stood still
    ASSERT_TRUE(QFile::remove(worker / u"RODUZUVE/SOLVAR.DBF"_s));
    QStringList expected;
    for (const auto& machine : machines) {
        appendGiven(packageFolder(), SOLVAR,
                    {{ROBS_, machine.code},
                     {ZNAK_, sentMark},
                     {DAT0_, before},
                     {DAT1_, sent},
                     {MESEC_, 3},
                     {ULAZ1_, 150},
                     {VEZA_, here},
                     {PROC1_, 25}});
        appendGiven(transferFolder.toString(), SOLVAR,
                    {{ROBS_, machine.code},
                     {ZNAK_, companyMark},
                     {DAT1_, machine.inPackage},
                     {SAT1_, machine.time},
                     {MESEC_, 2},
                     {ULAZ1_, machine.in},
                     {PROC1_, 30},
                     {JMBR_, machine.company}});
        expected << machine.result;
    }
    appendGiven(packageFolder(), SOLVAR, {{ROBS_, u"00005"}, {OPIS_, u"Play"}, {DAT1_, after}}); // only begun
    appendGiven(packageFolder(), SOLVAR, {{ROBS_, u"00006"}, {ULAZ1_, 500}});
    appendGiven(packageFolder(), SOLVAR, {{ROBS_, u"00004"}, {OPIS_, u"CMC"}, {DAT1_, after}}); // clear memory
    expect({u"Download", u"DOWNLOAD IS OK", u"DANGER"});
    boxes.expectCode(users::itemLevel, true);
    expect({u"F U L L Y"});
    COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET(collectorEdition);

    QStringList found;
    Table(packageFolder(), SOLVAR).forEach([&](const Row& row) {
        found << u"%1 %2 %3"_s.arg(row.whole(ULAZ1_)).arg(row.whole(PROC1_)).arg(row.whole(MESEC_));
        return true;
    });
    EXPECT_EQ(found, expected);
}

// The office adds his packages weeks later, and forms its own without them.
TEST_F(Sending, ARentThatHeHasAgreedStaysHisUntilTheOfficeHasThatReading)
{
    ASSERT_TRUE(QFile::remove(worker / u"RODUZUVE/SOLVAR.DBF"_s));
    appendGiven(transferFolder.toString(), SOLVAR,
                {{ROBS_, u"00001"}, {ZNAK_, companyMark}, {DAT1_, QDate(2024, 3, 1)}, {ULAZ1_, 100}, {PROC1_, 30}});
    recorder.answer = [&](const programs::Start& start) {
        if (start.arguments.value(2) == u"solvar_i.dbf")
            worker.write(u"C/RODUZUVE/UPLOAD.LOG"_s, "<A.INC>");
        return programs::Outcome{.started = true};
    };
    const auto fetch = [&] {
        expect({u"Download", u"DOWNLOAD IS OK", u"DANGER"});
        boxes.expectCode(users::itemLevel, true);
        expect({u"F U L L Y"});
        COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET(collectorEdition);
    };
    fetch();
    {
        OpenPackage package(inPackageFolder(SOLVAR));
        ASSERT_TRUE(package.addReading(package.table().row(1)));
        Row typed = package.table().row(2);
        ASSERT_TRUE(typed.setWhole(ULAZ1_, 200) && typed.setWhole(PROC1_, 25) && package.save(2, typed));
    }
    expect({u"Send a", u"total data  = 1", u"A.INC", u"NO NEW DATA"});
    RODUZUVE_PACKAGE_UPLOAD(collectorEdition);
    for (int week = 0; week < 2; ++week) {
        fetch();
        EXPECT_EQ(joined(columnOf(packageFolder(), SOLVAR, ULAZ1_) + columnOf(packageFolder(), SOLVAR, PROC1_)),
                  u"200.00 25.00"_s);
    }
}

TEST_F(Sending, AReadingThatWasOnlyBegunIsInNoCompanyPackage)
{
    office.use();
    for (const QStringView code : {u"00001", u"00002"}) {
        office.addMachine(code, u"Amulet");
        office.addReading(code, {2024, 3, 5}, {{ULAZ1_, 150}});
    }
    office.add(APT, {{ROBS_, u"00001"}, {OPIS_, u"Play"}, {DAT1_, QDate(2024, 3, 6)}}); // only begun
    office.addMachine(u"00003", u"Without an account");
    expect({u"Forming", u"is forming"});
    COMPANY_PACKAGE_MAKE(office.path());
    {
        const Table formed(packageFolder(), SOLVAR);
        EXPECT_TRUE(formed.count() == 2 && formed.row(1).whole(ULAZ1_) == 150 && formed.row(2).whole(ULAZ1_) == 150);
    }
}

TEST_F(Sending, AWrongDateInAnOldAccountStopsNoWorker)
{
    office.use();
    const struct {
        QStringView machine;
        const char *date, *days;
    } wrong[] = {{u"00001", "2024x305", "1x"}, {u"00002", "20241305", "***"}};
    for (const auto& one : wrong) {
        office.addMachine(one.machine, u"Amulet");
        Table accounts = office.open(APT);
        Row reading = accounts.blank();
        reading.set(ROBS_, one.machine);
        reading.setStored(DAT1_, one.date);
        reading.setStored(DAYS_, one.days);
        ASSERT_TRUE(accounts.append(reading));
    }
    expect({u"Forming", u"is forming"});
    COMPANY_PACKAGE_MAKE(office.path());
    const QByteArray formed = office.read(u"RODUZUVE/SOLVAR.DBF"_s);
    EXPECT_FALSE(formed.contains("***")); // what is counted from stars has no profit
    worker.use();
    worker.write(u"C/RODUZUVE/SOLVAR.DBF"_s, formed);
    expect({u"Download", u"DOWNLOAD IS OK", u"DANGER"});
    boxes.expectCode(users::itemLevel, true);
    expect({u"F U L L Y"});
    COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET(collectorEdition);
}

TEST_F(Sending, AWorkPackageThatNobodyCanReadIsKeptWhenAFetchReplacesIt)
{
    appendGiven(transferFolder.toString(), SOLVAR, {{ROBS_, u"00001"}, {ZNAK_, companyMark}});
    const QByteArray whole = worker.read(u"RODUZUVE/SOLVAR.DBF"_s);
    ASSERT_TRUE(tables::createTable(worker.path(), SOLSER));
    appendGiven(worker.path(), SOLSER, {{ROBS_, u"00001"}});
    for (const QByteArray& unreadable : {whole.left(whole.size() / 2), worker.read(u"SOLSER.DBF"_s)}) {
        worker.write(u"RODUZUVE/SOLVAR.DBF"_s, unreadable);
        expect({u"Download", u"DOWNLOAD IS OK", u"DANGER"});
        boxes.expectCode(users::itemLevel, true);
        expect({u"F U L L Y"});
        COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET(collectorEdition);
        EXPECT_EQ(columnOf(packageFolder(), SOLVAR, ZNAK_), QStringList(u"+"_s));
    }
}

TEST_F(Sending, ADamagedServiceBookIsKeptAndStopsNoSend)
{
    recorder.answer = [&](const programs::Start&) {
        worker.write(u"C/RODUZUVE/UPLOAD.LOG"_s, "<A.INC>");
        return programs::Outcome{.started = true};
    };
    worker.enter(SOLSER, u"00001");
    const QByteArray whole = worker.read(u"RODUZUVE/SOLSER.DBF"_s);
    QString kept = u"SOLSER.DBF.BAD"_s;
    for (const QByteArray& damaged : {whole.chopped(50), worker.read(u"RODUZUVE/SOLVAR.DBF"_s)}) {
        worker.write(u"RODUZUVE/SOLSER.DBF"_s, damaged);
        worker.enter(SOLVAR, u"00002", {}, 150);
        expect({u"Send a", u"total data", u"A.INC", kept, u"S E R V I C E  B O O K  (NO NEW DATA)"});
        RODUZUVE_PACKAGE_UPLOAD(serviceEdition);
        EXPECT_TRUE(worker.read(u"RODUZUVE/"_s + kept) == damaged);
        EXPECT_FALSE(worker.has(u"RODUZUVE/SOLSER.DBF"_s));
        kept += u'2';
    }
}

TEST_F(Sending, TheProgramsGetNineWordsAndTheFileNeverHoldsThePassword)
{
    worker.write(u"SOLVAR.INI"_s,
                 "[FTP]\r\nFTP_HOST= FTP.Example.ftp.rs:21\r\nFTP_LOGIN=My Office\r\nFTP_PASSWORD=Tajna7\r\n");
    worker.enter(SOLSER_I, u"00001");
    PACKAGE_UPLOAD(collectorEdition, SOLSER_I);
    EXPECT_FALSE(worker.read(u"SOLVAR.INI"_s).toLower().contains("tajna7"));
    PACKAGE_DOWNLOAD(companyEdition, Download::WorkerPackages);
    ASSERT_EQ(recorder.starts.size(), 2U);
    EXPECT_EQ(
        recorder.starts[0].arguments.join(u'|'),
        u"c:\\roduzuve|example.rs/roduzuve|solser_i.dbf|solser_i.dbf|01|roduzuve|ftp.example.ftp.rs:21|my office|tajna7"_s);
    EXPECT_EQ(recorder.starts[1].arguments.mid(2).join(u'|'),
              u"list|list|00|company|ftp.example.ftp.rs:21|my office|tajna7"_s);

    worker.write(u"FTP.KEY"_s, QByteArray(32, 'k'));
    EXPECT_EQ(ftpSettings().FTP_PASSWORD, QString());
}

TEST_F(Sending, AFileThatIsNoCompanyPackageReplacesNothing)
{
    const QByteArray before = worker.read(u"RODUZUVE/SOLVAR.DBF"_s);
    for (const QByteArray& arrived : {"<html>"_ba, before.chopped(100), worker.read(u"APT.DBF"_s),
                                      QByteArray(before).replace("20240305", "2024x305")}) {
        worker.write(u"C/RODUZUVE/SOLVAR.DBF"_s, arrived);
        expect({u"Download", u"SOLVAR.DBF", u"N O T  R E P L A C E D"});
        COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET(collectorEdition);
        EXPECT_TRUE(worker.read(u"RODUZUVE/SOLVAR.DBF"_s) == before);
    }
}

class Importing : public Exchange {
protected:
    Importing() { office.use(); }
};

TEST_F(Importing, ABadPackageOrABusyTableIsReportedAndThePackageKept)
{
    const QByteArray good = office.packageOf({{u"00001", 150}, {u"00002", 4711}});
    const QByteArray bad[] = {good.chopped(100), office.read(u"APT.DBF"_s), QByteArray(good).replace("4711", "47x1"),
                              QByteArray(good).replace("20240305", "2024x305"),
                              QByteArray(good).replace("             4711.00", "99999999999999999999")};
    for (const QByteArray& package : bad) {
        const bool isTooLarge = package == std::end(bad)[-1];
        office.write(u"RODUZUVE/A.INC"_s, package);
        expect({isTooLarge ? u"A.INC: a number of machine 00002 is too large" : u"A.INC"});
        EXPECT_FALSE(RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s).isAdded);
        EXPECT_TRUE(office.read(u"RODUZUVE/A.INC"_s) == package);
    }
    office.write(u"RODUZUVE/A.INC"_s, good);
    {
        const Table held = office.open(APT);
        expect({u"SELECTED PACKAGES"});
        boxes.expectCode(users::itemLevel, true);
        expect({u"Units Accounts", u"sum 1 roduzuve packages\nand 0 data for counters"});
        RODUZUVE_PACKAGES_APPEND_IN_DATABASE(office.path(), {{1, u"A.INC"_s}});
        EXPECT_EQ(held.count(), 0U);
    }
    // An old account would lose the billing months.
    ASSERT_TRUE(QFile::remove(office / u"APT.DBF"_s) && tables::createTable(office.path(), layoutBefore(APT, MESEC_)));
    expect({u"has no field: MESEC_"});
    EXPECT_FALSE(RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s).isAdded);
    EXPECT_TRUE(office.has(u"RODUZUVE/A.INC"_s));
}

TEST_F(Importing, APackageThatCannotBeArchivedStaysInTheTransferFolder)
{
    for (const QString& name : {u"A.INC"_s, u"b.ser"_s, u"UPLOAD.LOG"_s})
        office.write(u"C/RODUZUVE/"_s + name, "new");
    QDir().mkpath(office / u"RODUZUVE/ARHIVA/A.INC"_s);
    expect({u"Not copied"});
    RODUZUVE_PACKAGES_MANAGER0();
    EXPECT_EQ(namesOf(waitingPackages()), QStringList{u"b.ser"_s});
    EXPECT_EQ(joined(namesOf(files::folderList(office / u"C/RODUZUVE"_s))), u"A.INC UPLOAD.LOG"_s);
}

// The real disk until its n-th write or wait: there the process dies, or all that is written from then on fails.
class DeadlyDisk : public tables::OtherStation {
public:
    enum class End { Death, Failure };
    explicit DeadlyDisk(int calls, End end = End::Death) : OtherStation(tables::disk()), end_(end), calls_(calls) {}

    QString locate(const QString& path) const override { return tables::disk().locate(path); }

    std::unique_ptr<tables::StorageFile> open(const QString& path, Mode mode, QString* error) override
    {
        auto file = OtherStation::open(path, mode, error);
        return file ? std::make_unique<File>(std::move(file), end_, calls_) : nullptr;
    }

private:
    struct File : tables::StorageFile {
        File(std::unique_ptr<StorageFile> file, End end, int& calls) : real(std::move(file)), end(end), calls(calls) {}
        qint64 size() const override { return real->size(); }
        qint64 read(qint64 offset, std::span<char> into) const override { return real->read(offset, into); }
        bool write(qint64 offset, std::span<const char> bytes) override
        {
            return !hasFailed() && counted(real->write(offset, bytes));
        }
        bool resize(qint64 size) override { return !hasFailed() && counted(real->resize(size)); }
        bool flush() override { return !hasFailed() && counted(real->flush()); }
        QString error() const override { return real->error(); }

        bool hasFailed() const { return calls <= 0; }
        bool counted(bool result)
        {
            if (--calls == 0 && end == End::Death)
                std::_Exit(0);
            return result;
        }

        std::unique_ptr<StorageFile> real;
        End end;
        int& calls;
    };

    End end_;
    int calls_;
};

TEST_F(Importing, AfterAKillOrAFailedDiskAPackageIsAddedOnceMoreAndIsThereOnce)
{
    for (const QStringView code : {u"00001", u"00002"})
        office.addReading(code, {2024, 2, 1}, {{ULAZ1_, 100}});
    size_t readings = 2;
    const auto add = [this] { return RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(office.path(), u"A.INC"_s); };
    for (const DeadlyDisk::End end : {DeadlyDisk::End::Death, DeadlyDisk::End::Failure}) {
        bool wasStored = false, wasNotStored = false, isWhole = false;
        for (int calls = 1; !isWhole && !HasFailure(); ++calls) {
            const auto in = qint64(150 + readings);
            office.write(u"RODUZUVE/A.INC"_s, office.packageOf({{u"00001", in}, {u"00002", in}, {u"", 0}}));
            DeadlyDisk disk(calls, end);
            if (end == DeadlyDisk::End::Death) {
                EXPECT_EXIT(
                    {
                        tables::useStorage(&disk);
                        add();
                        std::_Exit(0);
                    },
                    testing::ExitedWithCode(0), "");
            } else {
                tables::Storage* const before = tables::useStorage(&disk);
                boxes.expect({});
                if (add().isAdded)
                    boxes::C_GRESKA({}); // the script still waits for one
                tables::useStorage(before);
            }
            isWhole = !office.has(u"RODUZUVE/A.INC"_s);
            if (!isWhole) {
                const Imported again = add();
                EXPECT_TRUE(again.isAdded);
                (again.rows == 0 ? wasStored : wasNotStored) = true;
            }
            readings += 2;
            EXPECT_EQ(office.rows(APT).size(), readings) << calls; // no row without a machine
        }
        EXPECT_TRUE(wasStored && wasNotStored);
    }
}

} // namespace
