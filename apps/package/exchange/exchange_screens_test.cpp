#include "apps/package/exchange/ftp_settings.h"
#include "apps/package/exchange/ftp_window.h"
#include "apps/package/exchange/package_lists.h"
#include "apps/package/exchange/received_packages.h"
#include "platform/programs/starter.h"
#include "testing/drive_c.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QScopeGuard>

using namespace package;

namespace {

class ExchangeWindows : public testing::Test {
protected:
    Firm firm;
    const DriveC drive{firm / u"C"_s};
    ScriptedBoxes boxes;
    programs::StartRecorder recorder;
};

TEST_F(ExchangeWindows, OnlyUser3WithStatus4SetsTheServer)
{
    for (const char* refused : {"", "13|X|4", "31|X|4", "3|X|5", "3"}) {
        if (*refused)
            firm.write(u"USER.TMP"_s, refused);
        boxes.expect(u"Is not user 3 status 4"_s);
        const WindowSteps noWindow;
        FTP_SERVER(companyEdition, firm.path());
    }
    firm.write(u"USER.TMP"_s, "3|X|45");
    boxes.expect(u"CONNECTION OK"_s);
    const WindowSteps steps{
        {.window = u"Connect to FTP"_s, .keys = u"ftp.example.com{Enter}office{Enter}Tajna7{Enter} Main "_s},
        {.window = u"Connect to FTP"_s, .picture = u"ftp_settings"_s, .click = u"Test connect"_s},
        {.window = u"Connect to FTP"_s, .keys = u"{Esc}"_s}};
    FTP_SERVER(companyEdition, firm.path());
    ASSERT_EQ(recorder.starts.size(), 1U);
    EXPECT_EQ(recorder.starts[0].arguments.last(), u"tajna7"_s);
    EXPECT_EQ(ftpServerName(), u"Main"_s);
}

TEST_F(ExchangeWindows, WhoSetsTheServerIsNotForOtherStationsToSay)
{
    const users::User ana{3, u"Ana"_s, users::administrator}, boris{4, u"Boris"_s, 1};
    users::Store store(u"USERS.CFG"_s, {.operations = 1, .memory = 8192, .pause = 0});
    ASSERT_TRUE(store.setUser(ana, u"a"_s) && store.setUser(boris, u"b"_s));
    const auto logout = qScopeGuard(users::XLOGOUT_KALDERIX);

    boxes.expectPrompt(u"Login"_s, {u"Boris"_s, u"b"_s});
    ASSERT_EQ(users::XLOGIN_KALDERIX(store), boris);
    firm.write(u"USER.TMP"_s, "3|Ana|4");
    boxes.expect(u"Is not user 3 status 4"_s);
    {
        const WindowSteps noWindow;
        FTP_SERVER(companyEdition, firm.path());
    }

    boxes.expectPrompt(u"Login"_s, {u"Ana"_s, u"a"_s});
    ASSERT_EQ(users::XLOGIN_KALDERIX(store), ana);
    firm.write(u"USER.TMP"_s, "0|*|1");
    {
        const WindowSteps steps{{.window = u"Connect to FTP"_s, .keys = u"{Esc}"_s}};
        FTP_SERVER(companyEdition, firm.path());
    }

    ASSERT_TRUE(store.setUser({boris.number, boris.name, users::administrator}, {}) && store.removeUser(ana.number));
    boxes.expectPrompt(u"Login"_s, {u"Boris"_s, u"b"_s});
    ASSERT_TRUE(users::XLOGIN_KALDERIX(store));
    const WindowSteps steps{{.window = u"Connect to FTP"_s, .keys = u"{Esc}"_s}};
    FTP_SERVER(companyEdition, firm.path());
}

TEST_F(ExchangeWindows, OnlyMarkedPackagesAreImported)
{
    firm.addMachine(u"00001", u"Amulet");
    firm.addFor(u"00001", database::APXI);
    for (const QString& name : {u"51_240305142210.SER"_s, u"51_240306090000.SER"_s})
        firm.write(u"C/RODUZUVE/"_s + name, firm.read(u"APXI.DBF"_s));
    boxes.expect(u"View service book can only be"_s);
    boxes.expect(u" 2 -> 51_240306090000.SER"_s);
    boxes.expectCode(users::itemLevel, true);
    boxes.expect(u"and 1 data for services"_s);
    const QString window = u"View and add into database"_s;
    const WindowSteps steps{{.window = window, .keys = u"{Tab}{Tab}{Enter}{Down}{Tab}"_s},
                            {.window = window, .picture = u"received_packages"_s, .keys = u"{Insert}"_s},
                            {.window = window, .keys = u"{Esc}"_s}};
    RODUZUVE_PACKAGES_MANAGER(firm.path());
    EXPECT_TRUE(firm.has(u"RODUZUVE/51_240305142210.SER"_s));
    EXPECT_EQ(firm.rows(database::APX).size(), 1U);
}

TEST_F(ExchangeWindows, TheListOfTheServerBearsABrokenListing)
{
    const char* listing = "A.INC,2048,-,2024-03-05 14:22:10|notes.txt,1,-,|b.ser||C.INC,1";
    recorder.answer = [&](const programs::Start&) {
        if (listing)
            firm.write(u"C/RODUZUVE/internet_lista.log"_s, listing);
        return programs::Outcome{.started = true};
    };
    const WindowSteps steps{
        {.window = u"on the internet"_s, .picture = u"packages_on_server"_s, .keys = u"{F1}{End}{Esc}"_s}};
    RODUZUVE_PACKAGES_SHOW_FTP(companyEdition, firm.path());
    QStringList names;
    const std::optional<PackageFiles> packages = packagesOnServer(companyEdition, firm.path());
    for (const files::FolderFile& file : packages.value())
        names += file.name;
    EXPECT_EQ(names, (QStringList{u"A.INC"_s, u"b.ser"_s}));

    {
        listing = "notes.txt,1,-,|";
        const WindowSteps empty{{.window = u"on the internet"_s, .keys = u"{Down}{F1}{Esc}"_s}};
        RODUZUVE_PACKAGES_SHOW_FTP(companyEdition, firm.path());
    }
    listing = nullptr;
    boxes.expect(u"No new packages"_s);
    const WindowSteps noWindow;
    RODUZUVE_PACKAGES_SHOW_FTP(companyEdition, firm.path());
}

} // namespace
