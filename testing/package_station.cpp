#include "testing/package_station.h"

#include "platform/text/literals.h"

#include <QDir>

namespace {

const QString mainWindow = u"|SOLVAR "_s, list = u"COMPANY PACKAGE = WORK"_s;
const QString companyBox = u"[Company package] for roduzuve"_s;
const QString countersBox = u"[Roduzuve package] send for company"_s, serviceBox = u"[Service Book] send for company"_s;

} // namespace

PackageStation::PackageStation(Desktop& desktop, const QString& program, const PackageStation* neighbour)
    : desktop_(desktop), program_(program), driveC_(neighbour ? neighbour->driveC_ : ownDriveC_.path())
{
}

QString PackageStation::user()
{
    return u"Ana"_s;
}

QString PackageStation::password()
{
    return u"tajna"_s;
}

void PackageStation::press(const QString& window, const QString& keys)
{
    must(desktop_.press(window, keys));
}

void PackageStation::answer(const QString& window, const QString& keys)
{
    must(desktop_.answer(window, keys));
}

void PackageStation::choose(int item)
{
    press(mainWindow, u"alt+i"_s + u" Down"_s.repeated(item) + u" Return"_s);
}

void PackageStation::fill(const QString& window, const QStringList& fields)
{
    must(desktop_.fill(window, fields));
}

void PackageStation::giveCode()
{
    must(desktop_.waitForFocus(u"ontrol code"_s));
    if (desktop_.focusTitle().contains(u"New control code"))
        fill(u"ontrol code"_s, {password(), password(), {}});
    else
        fill(u"ontrol code"_s, {password()});
    answer(u"ontrol code"_s);
}

void PackageStation::launch()
{
    const QDir folder = QFileInfo(program_).dir();
    const bool isFirstStart = !folder.exists(u"DBF/SERVER.DBF"_s);
    desktop_.setVariable(u"SOLVAR_C"_s, driveC_);
    process_ = &desktop_.start(program_, {}, {}, [](QProcess& process) {
        QProcessEnvironment environment = process.processEnvironment();
        environment.remove(u"VODEVAD_FOLDER"_s); // the test's own program folder
        process.setProcessEnvironment(environment);
    });
    if (isFirstStart)
        answer(u"Stop"_s); // it makes a database
}

void PackageStation::logIn()
{
    fill(u"Login"_s, {user(), password()});
    answer(u"Login"_s);
}

void PackageStation::start()
{
    launch();
    logIn();
}

void PackageStation::end()
{
    press(mainWindow, u"Escape"_s);
    must(endsWell(*process_));
}

void PackageStation::kill()
{
    process_->kill();
    process_->waitForFinished();
    must(desktop_.waitForNoWindow(mainWindow));
}

void PackageStation::setUp(const FtpServer& server)
{
    if (QFile certificate(QFileInfo(program_).path() + u"/FTP/SERVER.PEM"_s); !server.certificate().isEmpty()) {
        EXPECT_TRUE(certificate.open(QIODevice::WriteOnly) && certificate.write(server.certificate()) > 0);
    }
    launch();
    press(mainWindow, u"p"_s);
    press(u"Users and codes"_s, u"Insert"_s);
    fill(u"New user"_s, {user(), password(), password(), {}});
    answer(u"New user"_s);
    answer(u"Users and codes"_s, u"Escape"_s);
    // Keys are dropped until the program has noticed the end of the other one.
    must(testing::AssertionResult(waitUntil([this] {
             desktop_.keys(u"Escape"_s);
             return process_->waitForFinished(200);
         }))
         << "the program does not end");

    start();
    press(mainWindow, u"alt+l Down Return"_s);
    fill(u"Connect to FTP"_s, {server.host(), FtpServer::login(), FtpServer::password(), u"Office"_s, {}});
    answer(u"Connect to FTP"_s, u"Escape"_s);
    answer(u"FTP server:"_s);
    end();
}

void PackageStation::formAndUpload()
{
    for (const int item : {1, 3}) {
        choose(item);
        answer(companyBox);
        answer(companyBox);
    }
}

void PackageStation::download()
{
    choose(5);
    answer(u"[Roduzuve package] for company"_s);
    answer(u"[Roduzuve package] for company"_s);
}

void PackageStation::importAll(int packages)
{
    const QString box = u"Add into database"_s;
    choose(6);
    press(u"View and add into database"_s, u"Tab Down "_s.repeated(packages) + u"Insert"_s);
    answer(box);
    giveCode();
    answer(box);
    answer(box); // no package is left
}

void PackageStation::fetch()
{
    choose(1);
    answer(companyBox);
    answer(companyBox);
    answer(companyBox); // Replace
    giveCode();
    answer(companyBox);
}

void PackageStation::openList()
{
    choose(2);
    must(desktop_.waitForFocus(list));
}

void PackageStation::closeList()
{
    answer(list, u"Escape"_s);
}

void PackageStation::enterReading(qint64 in, qint64 out, QDate day)
{
    const QString card = u"Counters for Unit"_s;
    press(list, u"n e"_s);
    fill(card, {day.toString(u"M"), day.toString(u"ddMMyyyy"), {}, QString::number(in), QString::number(out), {}});
    answer(card, u"Escape"_s);
    must(desktop_.waitForFocus(list));
}

void PackageStation::enterServiceLine(const QString& text)
{
    const QString card = u"SERVICE CARD OF UNIT"_s;
    press(list, u"s"_s);
    press(card, u"Insert Right Return"_s);
    fill(card, {text, {}});
    answer(card, u"Escape"_s);
    must(desktop_.waitForFocus(list));
}

void PackageStation::beginSend()
{
    choose(3);
    answer(countersBox);
    answer(countersBox); // how many there are
}

void PackageStation::send(Books books)
{
    beginSend();
    if (books != Books::Service)
        answer(countersBox);
    answer(serviceBox);
    if (books != Books::Counters)
        answer(serviceBox);
}
