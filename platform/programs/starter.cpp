#include "platform/programs/starter.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/modal/input_events.h"
#include "platform/modal/waiting_window.h"
#include "platform/programs/desktop.h"
#include "platform/text/literals.h"

#include <QCoreApplication>
#include <QDir>
#include <QEvent>
#include <QEventLoop>
#include <QFileInfo>
#include <QProcess>
#include <QScopedValueRollback>
#include <QStandardPaths>
#include <QUrl>

namespace programs {
namespace {

StartRecorder* recorder = nullptr;

// Keeps keys, mouse and closing away from all windows, for good: nothing is delivered afterwards.
class InputBlock : public QObject {
public:
    explicit InputBlock(std::function<void()> closed) : closed_(std::move(closed))
    {
        QCoreApplication::instance()->installEventFilter(this);
    }

    bool eventFilter(QObject*, QEvent* event) override
    {
        if (!windows::isInput(*event))
            return false;
        if (event->type() == QEvent::Close)
            closed_();
        event->ignore();
        return true;
    }

private:
    std::function<void()> closed_; // the user wants to close a window
};

QString fileNameOf(const QString& program)
{
    return program.trimmed().section(u'\\', -1).section(u'/', -1);
}

QString findProgram(const QString& program) // empty = none that this computer can start
{
    const QString file = files::native(program);
    if (!file.isEmpty() && files::system::isStartable(file))
        return file;
    const QString name = program.trimmed();
    return name.isEmpty() || name != fileNameOf(name) ? QString() : QStandardPaths::findExecutable(name);
}

QString workingFolder(const QString& folder)
{
    return folder.isEmpty() ? files::GDE_EXE() : files::native(folder);
}

// Windows itself takes "C:/FIRME" too, but not every program there does.
QStringList asSystemWrites(QStringList arguments)
{
    for (QString& argument : arguments)
        if (QDir::isAbsolutePath(argument))
            argument = QDir::toNativeSeparators(argument);
    return arguments;
}

Outcome recorded(const Start& start)
{
    if (!start.program.isEmpty() && !isPresent(start.program))
        return {.reason = u"File not found: "_s + start.program.trimmed()};
    recorder->starts.push_back(start);
    return recorder->answer ? recorder->answer(start) : Outcome{.started = true};
}

Outcome startDetached(const QString& file, const QStringList& arguments, const QString& folder)
{
    QProcess process;
    process.setProgram(file);
    process.setArguments(asSystemWrites(arguments));
    process.setWorkingDirectory(workingFolder(folder));
    process.setStandardInputFile(QProcess::nullDevice());
    if (process.startDetached())
        return {.started = true};
    return {.reason = process.errorString()};
}

} // namespace

void letRunOn(std::unique_ptr<QProcess> process)
{
    static QObject* const keeper = new QObject;
    QObject::connect(process.get(), &QProcess::finished, process.get(), &QObject::deleteLater);
    process.release()->setParent(keeper);
}

bool isPresent(const QString& program)
{
    if (recorder)
        return !recorder->missing.contains(fileNameOf(program), Qt::CaseInsensitive);
    return !findProgram(program).isEmpty();
}

Outcome start(const QString& program, const QStringList& arguments, const QString& folder)
{
    if (recorder)
        return recorded({.program = program, .arguments = arguments, .folder = folder});
    const QString file = findProgram(program);
    if (file.isEmpty())
        return {.reason = u"File not found: "_s + program.trimmed()};
    return startDetached(file, arguments, folder);
}

Outcome startAndWait(const QString& program, const QStringList& arguments, const QString& folder, Window window)
{
    if (recorder)
        return recorded({.program = program, .arguments = arguments, .waited = true, .folder = folder});
    const QString file = findProgram(program);
    if (file.isEmpty())
        return {.reason = u"File not found: "_s + program.trimmed()};

    auto process = std::make_unique<QProcess>();
    process->setWorkingDirectory(workingFolder(folder));
    process->setStandardInputFile(QProcess::nullDevice());
    process->setProcessChannelMode(QProcess::ForwardedChannels);
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert(QLatin1String(windows::waitingWindowVariable),
                       QString::number(windows::numberOfTopWindow ? windows::numberOfTopWindow() : 0));
    process->setProcessEnvironment(environment);
    QEventLoop loop;
    QObject::connect(process.get(), &QProcess::finished, &loop, &QEventLoop::quit);
    process->start(file, asSystemWrites(arguments));
    if (!process->waitForStarted())
        return {.reason = process->errorString()};
    {
        const QString closeIt = u"Otvoren je program %1. Zatvori njegov prozor za nastavak.\n"
                                "The program %1 is open. Close its window to go on."_s.arg(fileNameOf(program));
        const QString closeThis = u"Sačekajte trenutak. Zatvaranje ovog prozora prekida posao.\n"
                                  "Please wait. Closing this window breaks the work off."_s;
        const bool hasWindow = window == Window::Own;
        const boxes::EC_P wait(hasWindow ? closeIt : closeThis);
        const InputBlock block([&] {
            if (!hasWindow)
                process->kill();
        });
        const QScopedValueRollback closing(windows::closeWaitedProgram,
                                           {[&] { hasWindow ? askToClose(*process) : process->kill(); }});
        if (process->state() != QProcess::NotRunning)
            loop.exec();
    }
    if (process->state() != QProcess::NotRunning) {
        letRunOn(std::move(process)); // this program is asked to end, but the other one may hold unsaved work
        return {.exitCode = -1, .reason = u"Čekanje je prekinuto - The wait was broken off: "_s + fileNameOf(program)};
    }
    return {.started = true, .exitCode = process->exitStatus() == QProcess::NormalExit ? process->exitCode() : -1};
}

Outcome DC_SPAWNURL(const QString& target, std::chrono::milliseconds patience)
{
    QString address = target.trimmed();
    if (recorder)
        return recorded({.arguments = {address}});

    if (address.startsWith(u"www."_s, Qt::CaseInsensitive))
        address.prepend(u"http://"_s);
    const QUrl url(address);
    static const QStringList addresses = {"http", "https", "ftp", "mailto"};
    if (!addresses.contains(url.scheme())) {
        const QString file = files::native(url.isLocalFile() ? url.toLocalFile() : address);
        if (file.isEmpty() || !QFileInfo::exists(file))
            return {.reason = u"File not found: "_s + address};
        address = file;
    }
    return openOnDesktop(address, patience);
}

StartRecorder::StartRecorder() : outer_(std::exchange(recorder, this)) {}

StartRecorder::~StartRecorder()
{
    recorder = outer_;
}

} // namespace programs
