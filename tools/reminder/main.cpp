// Keeps a list of dated and repeating events, and raises the alarm on their days.
#include "platform/application/application.h"
#include "tools/reminder/main_window.h"

#include <QApplication>
#include <QDir>

int main(int argc, char** argv)
{
    return application::run(argc, argv, {.icon = u"app_reminder"_s}, [](const QStringList& arguments) {
        const reminder::CommandLine commandLine = reminder::readCommandLine(arguments, QDir::currentPath());
        desk::SingleCopy copy(desk::reminderTool);
        if (!commandLine.isFurtherCopy && !copy.claim())
            return 0;
        reminder::MainWindow window({QCoreApplication::applicationDirPath(), commandLine.dataFolder}, commandLine);
        copy.received = [&window](desk::Line&, desk::Message message, const QString&) {
            if (message == desk::Message::Front)
                window.restore();
        };
        window.ended = [](desk::ToolWindow::Ending) { QCoreApplication::exit(); };
        return window.start() ? QApplication::exec() : 0;
    });
}
