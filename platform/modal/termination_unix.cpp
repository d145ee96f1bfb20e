#include "platform/modal/termination.h"

#include <QGuiApplication>
#include <QSessionManager>
#include <QSocketNotifier>

#include <csignal>

#include <sys/socket.h>
#include <unistd.h>

namespace windows {

namespace {

int ends[2] = {-1, -1}; // the handler writes into the first, the event loop reads the second

void handle(int)
{
    const char byte = 1;
    [[maybe_unused]] const auto written = ::write(ends[0], &byte, 1);
}

} // namespace

void onTermination(QObject* context, const std::function<void()>& stop)
{
    const auto endWithSession = [stop](QSessionManager& session) {
        session.setRestartHint(QSessionManager::RestartNever);
        stop();
    };
    QObject::connect(qApp, &QGuiApplication::commitDataRequest, context, endWithSession, Qt::DirectConnection);
    if (ends[0] < 0 && ::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0, ends) != 0)
        return; // then the signal ends the program at once, as it would without us
    auto* notifier = new QSocketNotifier(ends[1], QSocketNotifier::Read, context);
    QObject::connect(notifier, &QSocketNotifier::activated, context, [stop] {
        char bytes[16];
        while (::read(ends[1], bytes, sizeof bytes) > 0) {
        }
        stop();
    });
    struct sigaction action = {};
    action.sa_handler = handle;
    action.sa_flags = SA_RESTART;
    for (const int signal : {SIGTERM, SIGHUP, SIGINT}) {
        struct sigaction before = {};
        ::sigaction(signal, nullptr, &before);
        if (before.sa_handler != SIG_IGN) // "nohup" and scripts that start us in the background want it so
            ::sigaction(signal, &action, nullptr);
    }
}

bool closeSystemDialog()
{
    return false; // here they are Qt's
}

} // namespace windows
