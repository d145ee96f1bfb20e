#include "testing/desktop.h"

#include "platform/text/literals.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QFile>
#include <QThread>
#include <QtEndian>

#include <csignal>
#include <ranges>
#include <stdexcept>

#ifdef Q_OS_LINUX
#include <sys/prctl.h>
#endif

namespace {

constexpr int patience = 60'000; // milliseconds
constexpr int trayHeight = 24;

// The build whose programs for Windows are worked under wine, in place of our own.
QString windowsBuild()
{
    return qEnvironmentVariable("WINDOWS_BUILD");
}

} // namespace

bool waitUntil(const std::function<bool()>& condition)
{
    for (const QDeadlineTimer deadline(patience); !condition(); QThread::msleep(20))
        if (deadline.hasExpired())
            return false;
    return true;
}

void must(const testing::AssertionResult& step)
{
    EXPECT_TRUE(step);
    if (!step)
        throw std::runtime_error(step.message());
}

testing::AssertionResult endsWell(QProcess& program)
{
    if (program.state() != QProcess::NotRunning && !program.waitForFinished(patience))
        return testing::AssertionFailure() << qPrintable(program.program()) << " does not end";
    // On a busy computer wine kills a program that has ended and whose process is still there a second later.
    if (!windowsBuild().isEmpty() && program.exitStatus() == QProcess::CrashExit && program.exitCode() == SIGKILL)
        return testing::AssertionSuccess();
    if (program.error() == QProcess::FailedToStart || program.exitStatus() != QProcess::NormalExit
        || program.exitCode() != 0)
        return testing::AssertionFailure() << qPrintable(program.program()) << " ended with " << program.exitCode()
                                           << ": " << program.readAllStandardError().constData();
    return testing::AssertionSuccess();
}

testing::AssertionResult installSuite(const QString& folder)
{
    QProcess install;
    install.start(QStringLiteral(CMAKE_FILE),
                  {u"--install"_s, windowsBuild().isEmpty() ? QStringLiteral(BUILD_FOLDER) : windowsBuild(),
                   u"--component"_s, u"suite"_s, u"--prefix"_s, folder});
    return endsWell(install);
}

QString pathToType(const QString& path)
{
    return windowsBuild().isEmpty() ? path : u"Z:"_s + path;
}

Desktop::Desktop(QSize size)
    : size_(size), environment_(QProcessEnvironment::systemEnvironment()),
      x_([this](const QStringList& arguments) { return xdotool(arguments); })
{
    for (const QString& name : environment_.keys())
        if (name.startsWith(u"XDG_") || name.startsWith(u"LC_") || name == u"LANGUAGE" || name == u"WAYLAND_DISPLAY"
            || name == u"SESSION_MANAGER" || name == u"SOLVAR_C")
            environment_.remove(name);
    setVariable(u"HOME"_s, home_.path());
    setVariable(u"XDG_RUNTIME_DIR"_s, home_.path());
    setVariable(u"LANG"_s, u"C.UTF-8"_s);
    setVariable(u"QT_QPA_PLATFORM"_s, u"xcb"_s);
    setVariable(u"DBUS_SESSION_BUS_ADDRESS"_s, u"disabled:"_s); // else icons would go to the tester's own tray
    setVariable(u"ASAN_OPTIONS"_s, u"detect_leaks=0"_s);        // the X libraries keep memory to their end

    QProcess& server =
        start(u"Xvfb"_s, {u"-displayfd"_s, u"1"_s, u"-nolisten"_s, u"tcp"_s, u"-noreset"_s, u"-fbdir"_s, home_.path(),
                          u"-screen"_s, u"0"_s, u"%1x%2x24"_s.arg(size.width()).arg(size.height())});
    while (!server.canReadLine())
        if (!server.waitForReadyRead(patience))
            throw std::runtime_error("Xvfb does not start: " + server.readAllStandardError().toStdString());
    setVariable(u"DISPLAY"_s, u':' + QString::fromLatin1(server.readLine().trimmed()));

    // It runs the command when it has taken the screen over.
    start(u"openbox"_s, {u"--sm-disable"_s, u"--startup"_s, u"touch managed"_s}, home_.path());
    if (!waitUntil([this] { return home_.has(u"managed"_s); }))
        throw std::runtime_error("openbox does not start");
}

Desktop::~Desktop()
{
    if (testing::Test::HasFailure())
        savePicture(u"failed-desktop"_s);
    for (const std::unique_ptr<QProcess>& process : processes_ | std::views::reverse) {
        process == processes_.front() ? process->terminate() : process->kill(); // the server must free its display
        process->waitForFinished(patience);
    }
}

void Desktop::setVariable(const QString& name, const QString& value)
{
    environment_.insert(name, value);
}

QProcess& Desktop::start(const QString& program, const QStringList& arguments, const QString& workingFolder,
                         const std::function<void(QProcess&)>& prepare)
{
    if (QFileInfo::exists(program + u".exe"_s))
        turnTo(environment_.value(u"SOLVAR_C"_s, home_ / u"SOLVAR"_s));
    return startHere(program, arguments, workingFolder, prepare);
}

QProcess& Desktop::startHere(const QString& program, const QStringList& arguments, const QString& workingFolder,
                             const std::function<void(QProcess&)>& prepare)
{
    QProcess& process = *processes_.emplace_back(std::make_unique<QProcess>());
    process.setProcessEnvironment(environment_);
    process.setWorkingDirectory(workingFolder.isEmpty() ? home_.path() : workingFolder);
#ifdef Q_OS_LINUX
    process.setChildProcessModifier([] { ::prctl(PR_SET_PDEATHSIG, SIGTERM); }); // a crashed test leaves nothing behind
#endif
    if (prepare)
        prepare(process);
    if (const QString forWindows = program + u".exe"_s; QFileInfo::exists(forWindows))
        process.start(windowsBuild() + u"/wine.sh"_s, QStringList{forWindows} + arguments);
    else
        process.start(program, arguments);
    EXPECT_TRUE(process.waitForStarted(patience)) << qPrintable(program + u": "_s + process.errorString());
    return process;
}

// To the computer with Windows that has this drive C:.
void Desktop::turnTo(const QString& c)
{
    WindowsComputer& computer = computers_[c];
    if (!computer.screen) {
        const QString name = u"Wine desktop"_s, tool = c + u"/window_list"_s;
        const QStringList others = x_.windows(name);
        EXPECT_TRUE(QDir().mkpath(c) && QFile::copy(windowsBuild() + u"/testing/window_list.exe"_s, tool + u".exe"_s));
        computer.screen =
            std::make_unique<WindowsScreen>(c, [this, tool](const QString& window, const QString& action) {
                startHere(tool, {window, action}).waitForFinished();
            });
        startHere(tool, {u"C:/"_s + WindowsScreen::fileName}, {}, [this](QProcess& process) {
            QProcessEnvironment environment = process.processEnvironment();
            environment.insert(u"WINDOWS_SCREEN"_s, u"%1x%2"_s.arg(size_.width()).arg(size_.height()));
            process.setProcessEnvironment(environment);
        });
        EXPECT_TRUE(waitUntil([&] {
            for (const QString& window : x_.windows(name))
                if (!others.contains(window))
                    computer.inX = window;
            return !computer.inX.isEmpty() && computer.screen->isKnown();
        }));
    }
    if (x_.focus() != computer.inX)
        x_.activate(computer.inX);
    screen_ = computer.screen.get();
}

QString Desktop::run(const QString& program, const QStringList& arguments)
{
    for (;;) {
        QProcess process;
        process.setProcessEnvironment(environment_);
        process.start(program, arguments);
        EXPECT_TRUE(process.waitForFinished(patience)) << qPrintable(program + u": "_s + process.errorString());
        // A search that meets a window which just ends is broken off, and would tell that there is none.
        if (!arguments.startsWith(u"search"_s) || !process.readAllStandardError().contains("X Error"))
            return QString::fromUtf8(process.readAllStandardOutput());
    }
}

QString Desktop::xdotool(const QStringList& arguments)
{
    QString printed = run(u"xdotool"_s, arguments);
    if (printed.endsWith(u'\n'))
        printed.chop(1);
    return printed;
}

QProcess& Desktop::startTray()
{
    QProcess& tray = start(
        u"trayer"_s, {u"--edge"_s, u"top"_s, u"--align"_s, u"left"_s, u"--height"_s, QString::number(trayHeight)});
    EXPECT_TRUE(waitForWindow(u"panel"_s));
    return tray;
}

void Desktop::clickTrayIcon(int button)
{
    // The icon is there when the pointer at its place stands over a window of a program of ours.
    const QPoint icon(trayHeight / 2, trayHeight / 2);
    EXPECT_TRUE(waitFor(u"an icon in the tray"_s, [&] {
        const QStringList all = xdotool({u"search"_s, u"--onlyvisible"_s, u"--class"_s, u"."_s}).split(u'\n');
        return std::ranges::any_of(all, [&](const QString& window) {
            const QRect at = placeOf(xdotool({u"getwindowgeometry"_s, u"--shell"_s, window}));
            return at.contains(icon) && at.width() <= 2 * trayHeight;
        });
    }));
    click(icon, button);
}

QStringList Desktop::windows(const QString& title)
{
    return screen_->windows(title);
}

QString Desktop::focusTitle()
{
    return screen_->title(screen_->focus());
}

QRect Desktop::place(const QString& title)
{
    const QString window = windows(title).value(0);
    return window.isEmpty() ? QRect() : screen_->place(window);
}

testing::AssertionResult Desktop::waitFor(const QString& what, const std::function<bool()>& condition)
{
    if (waitUntil(condition))
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << "waited in vain for " << qPrintable(what) << "; the focus is in \""
                                       << qPrintable(focusTitle()) << '"';
}

testing::AssertionResult Desktop::waitForWindow(const QString& title)
{
    return waitFor(u"the window \"%1\""_s.arg(title), [&] { return !windows(title).isEmpty(); });
}

testing::AssertionResult Desktop::waitForNoWindow(const QString& title)
{
    return waitFor(u"the end of \"%1\""_s.arg(title), [&] { return windows(title).isEmpty(); });
}

testing::AssertionResult Desktop::waitForFocus(const QString& title)
{
    return waitFor(u"the focus in \"%1\""_s.arg(title), [&] { return focusTitle().contains(title); });
}

testing::AssertionResult Desktop::activate(const QString& title)
{
    if (testing::AssertionResult there = waitForWindow(title); !there)
        return there;
    screen_->activate(windows(title).value(0));
    return waitForFocus(title);
}

void Desktop::minimize(const QString& title, const QString& next)
{
    screen_->minimize(windows(title).value(0));
    EXPECT_TRUE(waitForNoWindow(title));
    if (windowsBuild().isEmpty()) // on Windows the keyboard may stay where it was
        EXPECT_TRUE(waitForFocus(next));
}

void Desktop::keys(const QString& names)
{
    xdotool(QStringList{u"key"_s} + names.split(u' ', Qt::SkipEmptyParts));
}

testing::AssertionResult Desktop::press(const QString& title, const QString& names)
{
    const testing::AssertionResult isThere = waitForFocus(title);
    if (isThere)
        keys(names);
    return isThere;
}

testing::AssertionResult Desktop::answer(const QString& title, const QString& names)
{
    if (testing::AssertionResult there = waitForFocus(title); !there)
        return there;
    const QString window = screen_->focus();
    keys(names);
    return waitFor(u"the end of \"%1\""_s.arg(title), [&] { return !windows(title).contains(window); });
}

void Desktop::type(const QString& text)
{
    xdotool({u"type"_s, u"--"_s, text});
}

testing::AssertionResult Desktop::fill(const QString& title, const QStringList& fields)
{
    const testing::AssertionResult isThere = waitForFocus(title);
    if (isThere)
        type(fields.join(u'\r'));
    return isThere;
}

void Desktop::click(const QString& title, QPoint inside, int button)
{
    ASSERT_TRUE(waitForWindow(title));
    click(place(title).topLeft() + inside, button);
}

void Desktop::click(QPoint onScreen, int button)
{
    xdotool({u"mousemove"_s, QString::number(onScreen.x()), QString::number(onScreen.y()), u"click"_s,
             QString::number(button)});
}

QString Desktop::clipboard()
{
    return run(u"xclip"_s, {u"-out"_s, u"-selection"_s, u"clipboard"_s});
}

QImage Desktop::picture() const
{
    // The server keeps its screen in a file: a header of 32-bit numbers, colours, and at the end the pixels.
    const QByteArray dump = home_.read(u"Xvfb_screen0"_s);
    if (dump.size() < 100)
        return {};
    const auto header = [&](int index) { return qFromBigEndian<qint32>(dump.constData() + 4 * index); };
    const int width = header(4), height = header(5), lineLength = header(12);
    const QByteArray pixels = dump.right(qsizetype(height) * lineLength);
    const QImage screen(reinterpret_cast<const uchar*>(pixels.constData()), width, height, lineLength,
                        QImage::Format_RGB32);
    return screen.copy();
}

void Desktop::savePicture(const QString& name)
{
    const QDir folder(QStringLiteral(BUILD_FOLDER "/screens"));
    EXPECT_TRUE(folder.mkpath(u"."_s) && picture().save(folder.filePath(name + u".png"_s)));
}
