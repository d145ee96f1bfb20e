// One installed package program on a Desktop, worked by its keys. Link `package_station`.
//
//   PackageStation office(desktop, suite / "SOLVAR_COMPANY");
//   PackageStation collector(desktop, laptop / "RODUZUVE/SOLVAR_RODUZUVE_xx");
//   office.setUp(server); office.start(); office.formAndUpload(); office.end();
//   collector.setUp(server); collector.start(); collector.fetch();
//   collector.openList(); collector.enterReading(6000, 2400); collector.closeList();
//   collector.send(PackageStation::Books::Counters); collector.end();
//   office.start(); office.download(); office.importAll(1);
//
// A step begins and ends in the main window, unless it says otherwise. A window that does not come fails the test and
// ends it by an exception. The program is worked while it has the focus, so one station runs at a time.
#pragma once

#include "testing/desktop.h"
#include "testing/ftp_server.h"

#include <QDate>

class PackageStation {
public:
    // It gets a drive C of its own, unless it runs on the same computer as another one.
    PackageStation(Desktop& desktop, const QString& program, const PackageStation* neighbour = nullptr);

    // The first user of the program folder, and the operator code. All programs of that folder ask for them.
    static QString user();
    static QString password();

    // As the README says it, in a folder without users: makes the user, starts again, enters the server, and ends.
    void setUp(const FtpServer& server);

    void launch(); // without the login
    void logIn();
    void start(); // both
    void end();
    void kill();

    // The office.
    void formAndUpload();
    void download();
    void importAll(int packages); // so many must be waiting

    // A worker.
    void fetch(); // the company package, which replaces his work package
    void openList();
    void closeList();
    enum class Books { Counters, Service, Both }; // those that hold something new
    void send(Books books);
    void beginSend(); // of new readings: returns while the FTP program is at work

    // In the list, for the machine under the cursor.
    // Of the electronic counters. A day gives the billing month too; without one both stay as they are offered.
    void enterReading(qint64 in, qint64 out, QDate day = {});
    void enterServiceLine(const QString& text);

    // For the steps that are not above. Both wait until the window with this part of a title has the focus.
    void press(const QString& window, const QString& keys);
    void answer(const QString& window, const QString& keys = QStringLiteral("Return")); // and until it is closed

private:
    void choose(int item); // of the transfer menu, from 0
    void fill(const QString& window, const QStringList& fields);
    void giveCode();

    Desktop& desktop_;
    QString program_;
    const TemporaryFolder ownDriveC_;
    const QString driveC_;
    QProcess* process_ = nullptr;
};
