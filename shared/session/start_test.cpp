#include "shared/session/start.h"

#include "platform/files/paths.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/session/database_address.h"
#include "shared/session/firms.h"
#include "shared/session/session_row.h"
#include "shared/settings/settings.h"
#include "testing/drive_c.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>

#include <filesystem>

#include <gtest/gtest.h>

using namespace session;

namespace {

std::optional<DataFolder> noChoice(const DataFolder&)
{
    ADD_FAILURE() << "nobody asked for a location";
    return {};
}

void addMachine(const QString& folder, const QString& code)
{
    tables::Table machines(folder, database::APS);
    tables::Row machine = machines.blank();
    machine.set(database::ROBS_, code);
    ASSERT_TRUE(machines.append(machine));
}

QString firstMachine(const QString& folder)
{
    return tables::Table(folder, database::APS, tables::Access::Reading).row(1).text(database::ROBS_);
}

class Start : public testing::Test {
protected:
    Start() { program.write(u"ADSNO"_s, ""); }

    std::optional<Session> start(const ChooseLocation& choose = noChoice) { return MAIN({}, choose); }

    QString thisYear = QString::number(text::today().year());
    ProgramFolder program;
    ScriptedBoxes boxes;
};

TEST_F(Start, EmptyFolderBecomesAWorkingDatabaseAndTheSecondStartIsSilent)
{
    boxes.expect(u"formira se nova baza podataka programa"_s);
    const std::optional<Session> first = start();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->data.folder, program / u"FIRME/FIRMA-01/"_s + thisYear);
    EXPECT_EQ(first->data.firm, u"01"_s);
    EXPECT_EQ(first->data.year, thisYear);
    EXPECT_EQ(first->mode, Mode::Local);
    EXPECT_EQ(first->start.PAR_IZMENA, u"T"_s);
    EXPECT_EQ(QDir(first->data.folder).entryList({u"*.DBF"_s}).size(), 12);
    EXPECT_EQ(users::Store(program / u"USERS.CFG"_s).state(), users::Store::State::Empty);
    addMachine(first->data.folder, u"0001"_s);
    EXPECT_TRUE(settings::printProtocolForms.get());
    ASSERT_TRUE(settings::printProtocolForms.set(false));

    const std::optional<Session> second = MAIN({u"N"_s, u"A1"_s}, noChoice);
    ASSERT_TRUE(second);
    EXPECT_EQ(second->data.folder, first->data.folder);
    EXPECT_EQ(second->start.PAR_IZMENA, u"N"_s);
    EXPECT_EQ(second->start.PAR_TIP, u"A1"_s);
    EXPECT_EQ(firstMachine(second->data.folder), u"0001"_s);
    EXPECT_FALSE(settings::printProtocolForms.get());
}

TEST_F(Start, APackageProgramMakesNoDatabaseAndTheMainProgramStillDoes)
{
    const auto startPackage = [] { return MAIN({}, noChoice, Program::Package); };
    boxes.expect(u"formira se nova baza podataka programa"_s);
    const QString folder = startPackage()->data.folder;
    EXPECT_TRUE(startPackage());
    EXPECT_FALSE(program.has(u"FIRME"_s));
    EXPECT_EQ(start()->data.folder, folder);
    addMachine(folder, u"0001"_s);

    ASSERT_TRUE(QDir().rename(program / u"FIRME"_s, program / u"GONE"_s)); // such as a share that is down
    EXPECT_EQ(startPackage()->data.folder, folder);
    EXPECT_FALSE(program.has(u"FIRME"_s));
}

TEST_F(Start, CopyFromAnotherSystemIsFoundWithItsMachines)
{
    const QString copied = program / u"firme/firma-3/2014"_s;
    QDir().mkpath(copied);
    ASSERT_TRUE(database::XX__INIT(copied));
    addMachine(copied, u"0001"_s);
    for (const QString& name : QDir(copied).entryList(QDir::Files))
        QFile::rename(copied + '/' + name, copied + '/' + name.toLower());
    ASSERT_TRUE(storeSessionRow({.folder = u"D:\\VODEVAD\\FIRME\\FIRMA-3\\2014"_s,
                                 .firm = u"3"_s,
                                 .year = u"2014"_s,
                                 .firmName = u"Šolja"_s,
                                 .venue = {}}));

    program.write(u"DBF/PLACES.TXT"_s, "D:\\VODEVAD");
    boxes.expect(u"Change drive D"_s);
    const std::optional<Session> session = start();
    ASSERT_TRUE(session);
    EXPECT_PRED2(isSamePath, session->data.folder, copied);
    EXPECT_EQ(session->data.firmName, u"Šolja"_s);
    EXPECT_EQ(firstMachine(session->data.folder), u"0001"_s);
    EXPECT_EQ(QDir(copied).entryList({u"APS.DBF"_s}).size(), 1) << "no empty register beside the copied one";
    EXPECT_FALSE(program.has(u"USERS.CFG"_s)) << "a used folder does not open itself to everybody";
    EXPECT_TRUE(start()) << "and from now on without a box";
}

TEST_F(Start, LostSessionRowLeadsBackToTheLatestYearThatHasData)
{
    for (const QString& folder : {u"FIRMA-10/2023"_s, u"FIRMA-2/2021"_s, u"FIRMA-2/2022"_s}) {
        QDir().mkpath(program / u"FIRME/"_s + folder);
        ASSERT_TRUE(database::XX__INIT(program / u"FIRME/"_s + folder));
    }
    QDir().mkpath(program / u"FIRME/FIRMA-2/2023"_s); // made by hand, still empty
    boxes.expect(u"formira se nova baza"_s);
    const std::optional<Session> session = start();
    ASSERT_TRUE(session);
    EXPECT_EQ(session->data.folder, program / u"FIRME/FIRMA-2/2022"_s);
}

TEST_F(Start, DataFolderThatIsGoneIsAskedForAndNeverMade)
{
    const TemporaryFolder stick;
    const QString data = stick / u"FIRME/FIRMA-01/2024"_s;
    ASSERT_TRUE(users::Store().createWithoutUsers());
    ASSERT_TRUE(storeSessionRow({.folder = data, .firm = u"01"_s, .year = u"2024"_s, .firmName = {}, .venue = {}}));

    boxes.expect(data, 3);
    EXPECT_FALSE(start());
    EXPECT_FALSE(QFileInfo::exists(data));
    EXPECT_FALSE(program.has(u"FIRME"_s));

    const QString old = program / u"FIRME/FIRMA-01/2024"_s; // from the time before the data went to the stick
    QDir().mkpath(old);
    ASSERT_TRUE(database::XX__INIT(old));
    boxes.expect(data, 3);
    EXPECT_FALSE(start());

    boxes.expect(data, 1, [&] { QDir().mkpath(data); }); // put in again
    const std::optional<Session> again = start();
    ASSERT_TRUE(again);
    EXPECT_EQ(again->data.folder, data);

    QDir(stick.path()).removeRecursively();
    const QString other = program / u"FIRME/FIRMA-07/2023"_s;
    QDir().mkpath(other);
    boxes.expect(data, 2);
    const auto choose = [&](const DataFolder&) { return DataFolder{other, u"07"_s, u"2023"_s, {}, {}}; };
    const std::optional<Session> chosen = start(choose);
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->data.folder, other);
    EXPECT_TRUE(chosen->location.endsWith(files::shown(other)));
    EXPECT_EQ(start()->data.folder, other) << "the choice lasts";
}

TEST_F(Start, NobodyChoosesALocationBeforeTheLogin)
{
    users::Store store(u"USERS.CFG"_s, {.operations = 1, .memory = 8192, .pause = 0});
    ASSERT_TRUE(store.setUser({3, u"Ana"_s, users::administrator}, u"aaa"_s));
    const QString gone = program / u"gone/FIRMA-01/2024"_s;
    ASSERT_TRUE(storeSessionRow({gone, u"01"_s, u"2024"_s, {}, {}}));
    boxes.expect(gone, 2);
    boxes.cancelPrompt(u"Login"_s);
    EXPECT_FALSE(start());

    boxes.expect(gone, 2);
    boxes.expectPrompt(u"Login"_s, {u"Ana"_s, u"aaa"_s});
    const auto session = start([&](const DataFolder&) { return newFirm(program / u"FIRME"_s, u"Alfa"_s, 2024).data; });
    users::XLOGOUT_KALDERIX();
    ASSERT_TRUE(session);
    EXPECT_EQ(session->user.name, u"Ana"_s);
}

// What a person gets who copies the whole program folder with the file manager.
QString copyOf(const QString& folder, const TemporaryFolder& to)
{
    const QString copy = to / QFileInfo(folder).fileName();
    using Options = std::filesystem::copy_options;
    std::filesystem::copy(folder.toStdU16String(), copy.toStdU16String(), Options::recursive | Options::copy_symlinks);
    useProgramFolder(copy);
    return copy;
}

TEST_F(Start, CopiedProgramFolderWorksOnItsOwnDataWhileTheOriginalIsReachable)
{
    boxes.expect(u"formira se nova baza"_s);
    const QString inFolder = start()->data.folder.mid(program.path().size());
    const TemporaryFolder practice, stick, laptop;
    const QString copy = copyOf(program.path(), practice);
    boxes.expect(u"Change drive "_s + driveOf(program.path()));
    EXPECT_EQ(start()->data.folder, copy + inFolder);
    EXPECT_EQ(start()->data.folder, copy + inFolder) << "and says so once";

    const QString second = copyOf(copy, stick);
    { // the row cannot be changed at the first start there
        tables::Table held(second + u"/DBF/SERVER.DBF"_s, tables::Access::Shared);
        const tables::RowLock lock = held.lock(1);
        ASSERT_TRUE(lock);
        boxes.expect(u"Change drive "_s + driveOf(copy));
        EXPECT_EQ(start()->data.folder, second + inFolder);
    }
    boxes.expect(u"Change drive "_s + driveOf(copy));
    EXPECT_EQ(start()->data.folder, second + inFolder);
    const QString third = copyOf(second, laptop);
    boxes.expect(u"Change drive "_s + driveOf(second));
    EXPECT_EQ(start()->data.folder, third + inFolder);
}

TEST_F(Start, CopiedProgramFolderGoesOnWithDataElsewhere)
{
    const TemporaryFolder office, practice;
    const Created common = newFirm(office / u"Подаци/FIRME"_s, u"Alfa"_s, 2024);
    ASSERT_TRUE(common.result && storeSessionRow(common.data));
    EXPECT_EQ(start()->data.folder, common.data.folder);
    boxes.expect(u"The path is too long"_s);
    EXPECT_FALSE(FI_SERVER_UPIS({office / QString(240, u'x') + u"/FIRME/FIRMA-01/2024"_s}));

    copyOf(program.path(), practice);
    ASSERT_TRUE(
        QDir().mkpath(practice / QFileInfo(program.path()).fileName() + u"/FIRME/FIRMA-01/2024"_s)); // older ones
    EXPECT_EQ(start()->data.folder, common.data.folder);
}

TEST_F(Start, DamagedSessionRowIsNoFirstStart)
{
    ASSERT_TRUE(users::Store().createWithoutUsers());
    ASSERT_TRUE(storeSessionRow({program / u"FIRME/FIRMA-01/2024"_s, u"01"_s, u"2024"_s, {}, {}}));
    const QByteArray whole = program.read(u"DBF/SERVER.DBF"_s);
    for (const QByteArray& damaged : {QByteArray(), whole.left(whole.size() / 2), QByteArray("not a table")}) {
        program.write(u"DBF/SERVER.DBF"_s, damaged);
        boxes.expect(u"then press Use"_s, 0);
        EXPECT_FALSE(start());
        EXPECT_FALSE(program.has(u"FIRME"_s));
        EXPECT_EQ(program.read(u"DBF/SERVER.DBF"_s), damaged);
    }

    const QString folder = program / u"FIRME/FIRMA-01/2024"_s;
    QDir().mkpath(folder);
    program.write(u"DBF/SERVER.DBF.BAD"_s, "set aside before");
    boxes.expect(u"SERVER.DBF"_s, 2);
    EXPECT_TRUE(start([&](const DataFolder&) { return DataFolder{folder, u"01"_s, u"2024"_s, {}, {}}; }));
    EXPECT_EQ(start()->data.folder, folder) << "the next start need not ask again";
}

TEST_F(Start, MissingClientFilesEndTheStartBeforeAnythingIsTouched)
{
    QFile::remove(program / u"ADSNO"_s);
    for (const QString& file :
         {u"adsloc32.dll"_s, u"ADSLOCAL.CFG"_s, u"ace32.dll"_s, u"axcws32.dll"_s, u"ansi.chr"_s, u"extend.chr"_s})
        program.write(file, "x");
    boxes.expect(u"ADS SERVER: Nedostaju programi za rad "_s);
    EXPECT_FALSE(start());
    EXPECT_TRUE(boxes.last().text.contains(program / u"ads.ini"_s));
    EXPECT_FALSE(boxes.last().text.contains(u"ansi.chr"_s));
    EXPECT_FALSE(program.has(u"DBF"_s));

    program.write(u"ads.ini"_s, "x");
    program.write(u"ADS"_s, "");
    boxes.expect(u"formira se nova baza"_s);
    const std::optional<Session> session = start();
    ASSERT_TRUE(session);
    EXPECT_EQ(session->mode, Mode::Server);

    boxes.expect(u"Database Engine ADSDBE not loaded"_s);
    EXPECT_FALSE(DBESYS(Mode::Server, {u"FOXDBE"_s, u"CDXDBE"_s, u"DBFDBE"_s, u"NTXDBE"_s}));
}

TEST_F(Start, AProgramFolderThatIsDriveCIsRefused)
{
    const DriveC itself(program.path());
    boxes.expect(u"Folder programa nije za upis"_s);
    EXPECT_FALSE(start());
    EXPECT_FALSE(program.has(u"DBF"_s));
}

TEST_F(Start, ProgramFolderOfAnotherAlphabetKeepsItsData)
{
    const QString folder = program / u"Рачуни"_s;
    QDir().mkpath(folder);
    QFile::copy(program / u"ADSNO"_s, folder + u"/ADSNO"_s);
    useProgramFolder(folder);
    boxes.expect(u"formira se nova baza"_s);
    ASSERT_TRUE(start());
    const std::optional<Session> second = start();
    ASSERT_TRUE(second);
    EXPECT_EQ(second->data.folder, folder + u"/FIRME/FIRMA-01/"_s + thisYear);
}

} // namespace
