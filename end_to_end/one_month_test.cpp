// May 2024 of one firm, from a folder with nothing but the programs, by the keys that the program book names.
//
//              start 30.04.     read 31.05.      profit     tax 10 %   the rest    rent
//              IN      OUT      IN      OUT
//   00001      10000   6000     30000   14000    12000.00   1200.00    10800.00    50 % 5400.00
//   00002        500    200      4750    1900     2550.00    255.00     2295.00    25 %  573.75
//                                                14550.00   1455.00    13095.00         5973.75
#include "platform/tables/table.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/machine_tables/layouts.h"
#include "testing/package_station.h"
#include "testing/printed_reports.h"

#include <QDir>
#include <QImage>

#ifdef Q_OS_LINUX

using namespace database;

namespace {

const QString mainWindow = u"S O L V A R"_s, account = u"Account Card"_s, item = u"ITEM on the Account"_s;

QString registerOf(int machines)
{
    return u"UNIT Registry | %1 |"_s.arg(machines);
}

class OneMonth : public testing::Test {
protected:
    void press(const QString& window, const QString& keys) { must(desktop.press(window, keys)); }
    void answer(const QString& window, const QString& keys = u"Return"_s) { must(desktop.answer(window, keys)); }
    void fill(const QString& window, const QStringList& fields) { must(desktop.fill(window, fields)); }

    void startMainProgram()
    {
        desktop.setVariable(u"SOLVAR_C"_s, driveC.path());
        desktop.setVariable(u"HOME"_s, laptop.path());
        program_ = &desktop.start(suite / u"VODEVAD"_s);
    }

    void logIn()
    {
        startMainProgram();
        fill(u"Login"_s, {PackageStation::user(), PackageStation::password(), {}});
    }

    void endMainProgram()
    {
        press(mainWindow, u"alt+l Up Return"_s);
        must(endsWell(*program_));
    }

    void enterCompanyAndVenue()
    {
        press(mainWindow, u"alt+m Return"_s);
        press(u"COMPANIES | 0"_s, u"Insert"_s);
        fill(u"New Company"_s, {u"1234"_s, {}});
        press(u"COMPANIES | 1"_s, u"Tab"_s);
        fill(u"COMPANY (Client)"_s, {{}, u"Igre doo"_s, {}});
        answer(u"COMPANY (Client)"_s, u"Escape"_s);
        answer(u"OK Corrected REG Card"_s);
        press(u"COMPANIES | 1"_s, u"alt+o"_s);
        press(u"game room ) | 0"_s, u"Insert"_s);
        fill(u"New object"_s, {u"A1"_s, {}});
        press(u"game room ) | 1"_s, u"Tab"_s);
        fill(u"OBJECT ("_s, {u"Kafe Most"_s, {}, u"Novi Sad"_s, {}});
        answer(u"OBJECT ("_s, u"Escape"_s);
        answer(u"OK Corrected REG Card"_s);
        answer(u"game room ) | 1"_s, u"Escape"_s);
        answer(u"COMPANIES | 1"_s, u"Escape"_s);
    }

    // In the register.
    void addMachine(int number, const QString& name)
    {
        const QString card = u"REGISTER CARD UNIT"_s, code = PackageStation::password();
        press(registerOf(number - 1), u"Insert"_s);
        if (number == 1)
            fill(u"New control code"_s, {code, code, {}, {}});
        else
            fill(u"Control code"_s, {code, {}});
        fill(u"Nova šifra"_s, {QString::number(number), {}});
        press(registerOf(number), u"Return"_s);
        fill(card, {name, {}});
        press(card, u"shift+F12"_s);
        answer(u"CodeBook"_s);
        answer(card, u"Escape"_s);
    }

    struct Reading {
        QString date, billingMonth, in, out;
    };

    // In an account; leaves the item open.
    void addItem(const Reading& reading)
    {
        press(account, u"Insert Return"_s);
        fill(item, {reading.date, reading.billingMonth, {}, {}, reading.in, reading.out, {}});
    }

    void enterStartCounters(int machine, const QString& in, const QString& out, const QString& rent)
    {
        press(registerOf(machine), u"Tab"_s);
        addItem({u"30042024"_s, u"4"_s, in, out});
        press(item, u"alt+a"_s);
        answer(u"DESCRIPTIONS"_s, u"Down Return"_s);
        answer(u"ZERO"_s); // "Profit is set to zero"
        press(item, u"alt+p"_s);
        fill(u"PROFIT FOR PERIOD"_s, {u"10"_s, rent, {}});
        answer(u"PROFIT FOR PERIOD"_s, u"Escape"_s);
        answer(item, u"Escape"_s);
        answer(account, u"Escape"_s);
    }

    void collect()
    {
        collector.fetch();
        collector.openList();
        collector.enterReading(30000, 14000, {2024, 5, 31});
        collector.press(u"COMPANY PACKAGE"_s, u"Down"_s);
        collector.enterReading(4750, 1900, {2024, 5, 31});
        collector.enterServiceLine(u"New lock"_s);
        collector.closeList();
        collector.send(PackageStation::Books::Both);
    }

    void importPhoto()
    {
        QImage photo(800, 600, QImage::Format_RGB32);
        photo.fill(Qt::darkGreen);
        EXPECT_TRUE(QDir(driveC.path()).mkpath(u"FOTO"_s) && photo.save(driveC / u"FOTO/00001-20240531.JPG"_s));
        press(mainWindow, u"alt+s Return"_s);
        answer(u"Download Photo"_s);
        answer(u"O PREUZIMANJU FOTOGRAFIJA"_s);
    }

    // The reading of June must count from the collector's, and must stay out of May.
    void enterJuneAndSeeThePhotoOfMay()
    {
        press(mainWindow, u"alt+u Return"_s);
        press(registerOf(2), u"Home Tab"_s);
        addItem({u"15062024"_s, u"6"_s, u"31000"_s, u"14700"_s});
        answer(item, u"Escape"_s);
        press(account, u"Up alt+f"_s);
        answer(u"Foto 1 / 1"_s, u"Escape"_s);
        // Keys are dropped until the program has noticed the end of the viewer.
        EXPECT_TRUE(waitUntil([this] {
            desktop.keys(u"Escape"_s);
            return desktop.focusTitle().contains(mainWindow);
        }));
    }

    void chooseMay() { fill(u"Stanje za:"_s, {u"5"_s, u"2024\t"_s}); }

    void saveProtocol(const QString& file)
    {
        const QString tree = u"UNITS IN COMPANY"_s;
        press(mainWindow, u"alt+u Down Down Return"_s);
        press(tree, u"F4"_s);
        chooseMay();
        press(tree, u"Home Right Down Right Down Tab"_s);
        press(u"Preview"_s, u"alt+f"_s);
        // Its folder is proposed here. A whole path loses letters on a busy computer, when the list of folders opens.
        const QString whole = pathToType(file);
        fill(u"PDF"_s, {whole == file ? QFileInfo(file).fileName() : whole, {}});
        must(desktop.waitForNoWindow(u"PDF"_s));
        must(desktop.waitForFocus(u"Preview"_s));
        desktop.savePicture(u"one-month-protocol"_s);
        answer(u"Preview"_s, u"Escape"_s);
        answer(tree, u"Escape"_s);
    }

    void makeControlTable()
    {
        const QString tables = u"Control Tables Units"_s, table = u"KONTROLA APARATA | Unit = 2"_s;
        press(mainWindow, u"alt+u Down Down Down Return"_s);
        press(tables, u"Tab Tab Tab Return"_s);
        chooseMay();
        answer(u"OK"_s);
        press(tables, u"period Return"_s);
        answer(table, u"Escape"_s);
        answer(tables, u"Escape"_s);
    }

    static std::string linesOf(const QString& folder, const TableLayout& layout, std::initializer_list<Field> fields)
    {
        QStringList lines;
        tables::Table(folder, layout, tables::Access::Reading).forEach([&](const tables::Row& row) {
            QStringList values;
            for (const Field field : fields)
                values += row.text(field).trimmed();
            lines += values.join(u' ');
            return true;
        });
        lines.sort();
        return lines.join(u" | ").toStdString();
    }

    const FtpServer server;
    const TemporaryFolder suite, laptop, driveC;
    const QString data = suite / u"FIRME/FIRMA-01/%1"_s.arg(text::today().year());
    Desktop desktop;
    PackageStation office{desktop, suite / u"SOLVAR_COMPANY"_s};
    PackageStation collector{desktop, laptop / u"RODUZUVE/SOLVAR_RODUZUVE_xx"_s};

private:
    QProcess* program_ = nullptr;
};

TEST_F(OneMonth, FromAnEmptyFolderToTheProtocolAndTheControlTable)
{
    ASSERT_TRUE(installSuite(suite.path()));
    ASSERT_TRUE(QDir().rename(suite / u"WORKERS/RODUZUVE"_s, laptop / u"RODUZUVE"_s));

    startMainProgram();
    answer(u"Stop"_s); // it makes a database
    enterCompanyAndVenue();
    endMainProgram();
    office.setUp(server);
    collector.setUp(server);

    logIn();
    press(mainWindow, u"alt+u Return"_s);
    addMachine(1, u"Joker"_s);
    enterStartCounters(1, u"10000"_s, u"6000"_s, u"50"_s);
    addMachine(2, u"Star"_s);
    enterStartCounters(2, u"500"_s, u"200"_s, u"25"_s);
    answer(registerOf(2), u"Escape"_s);
    endMainProgram();

    office.start();
    office.formAndUpload();
    office.end();
    collector.start();
    collect();
    collector.end();
    office.start();
    office.download();
    office.importAll(2);
    office.end();

    logIn();
    importPhoto();
    enterJuneAndSeeThePhotoOfMay();
    saveProtocol(laptop / u"May.pdf"_s);
    makeControlTable();
    endMainProgram();

    EXPECT_EQ(linesOf(data, APT, {ROBS_, MESEC_, ZARA1_}),
              "00001 4 0.00 | 00001 5 12000.00 | 00001 6 300.00 | 00002 4 0.00 | 00002 5 2550.00");
    EXPECT_EQ(linesOf(data, APX, {ROBS_, TEXT_}), "00002 New lock");

    const PrintedReport protocol = PrintedReport::read(laptop / u"May.pdf"_s);
    EXPECT_TRUE(protocol.hasLine({"PROTOCOL"}));
    EXPECT_TRUE(protocol.hasLine({"Igre doo", "Kafe Most", "( 05 ) 2024"}));
    EXPECT_TRUE(
        protocol.hasLine({"00001", "Joker", "31", "12,000.00", "10.00", "1,200.00", "10,800.00", "50.00", "5,400.00"}));
    EXPECT_TRUE(
        protocol.hasLine({"00002", "Star", "31", "2,550.00", "10.00", "255.00", "2,295.00", "25.00", "573.75"}));
    EXPECT_TRUE(protocol.hasLine({"Ukupno: 2", "14,550.00", "1,455.00", "13,095.00", "5,973.75", "7,121.25"}));

    EXPECT_EQ(linesOf(suite / u"DBF"_s, VODEVAD_B, {ROBS_, ULAZ1d_, IZLA1d_, ZARA1_, PROV0_, PROV1_}),
              "00001 20000.00 8000.00 12000.00 1200.00 5400.00 | 00002 4250.00 1700.00 2550.00 255.00 573.75");
}

} // namespace
#endif
