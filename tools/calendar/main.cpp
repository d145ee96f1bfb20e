// A month calendar with holidays, which copies dates, counts days and serves the reminder.
#include "platform/application/application.h"
#include "tools/calendar/main_window.h"

#include <QApplication>
#include <QClipboard>
#include <QDir>

namespace {

// On X11 a copied text lives in the program that copied it, and would end with it.
void exitWhenClipboardIsFree()
{
    const QClipboard* clipboard = QGuiApplication::clipboard();
    const auto exitIfFree = [clipboard] {
        if (!clipboard->ownsClipboard() || QGuiApplication::platformName() != u"xcb")
            QCoreApplication::exit();
    };
    QObject::connect(clipboard, &QClipboard::dataChanged, qApp, exitIfFree, Qt::QueuedConnection);
    exitIfFree();
}

} // namespace

int main(int argc, char** argv)
{
    return application::run(argc, argv, {.icon = u"app_calendar"_s}, [](const QStringList& arguments) {
        desk::SingleCopy copy(desk::calendarTool);
        if (!copy.claim())
            return 0;
        const QString programFolder = QCoreApplication::applicationDirPath();
        calendar::MainWindow window(
            {programFolder, calendar::dataFolder(arguments, programFolder, QDir::currentPath())});
        copy.received = std::bind_front(&calendar::MainWindow::receive, &window);
        window.ended = [&copy](desk::ToolWindow::Ending ending) {
            copy.release();
            if (ending == desk::ToolWindow::Ending::ByUser)
                exitWhenClipboardIsFree();
            else
                QCoreApplication::exit();
        };
        window.start();
        return QApplication::exec();
    });
}
