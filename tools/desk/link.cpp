#include "tools/desk/link.h"

#include "platform/files/system.h"
#include "platform/text/literals.h"

#include <QDeadlineTimer>
#include <QLocalSocket>
#include <QStandardPaths>

namespace desk {
namespace {

constexpr int longestMessage = 8192;
constexpr int briefly = 200; // milliseconds

// In a folder that only this user can enter.
QString addressOf(const QString& tool)
{
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + u"/vodevad-"_s + tool;
}

} // namespace

Line::Line(QLocalSocket* socket, QObject* parent) : QObject(parent), socket_(socket)
{
    socket->setParent(this);
    socket->setReadBufferSize(longestMessage);
    connect(socket, &QLocalSocket::disconnected, this, &QObject::deleteLater);
    connect(socket, &QLocalSocket::readyRead, this, [this] {
        for (const QPointer<Line> alive(this); alive && socket_->canReadLine();) {
            const QString line = QString::fromUtf8(socket_->readLine().chopped(1));
            if (const auto handle = received)
                handle(Message(line.section(u' ', 0, 0).toInt()), line.section(u' ', 1));
        }
    });
}

Line* Line::to(const QString& tool, QObject* parent)
{
    auto socket = std::make_unique<QLocalSocket>();
    socket->connectToServer(addressOf(tool));
    return socket->waitForConnected(briefly) ? new Line(socket.release(), parent) : nullptr;
}

void Line::send(Message message, const QString& value)
{
    if (socket_->state() != QLocalSocket::ConnectedState)
        return;
    if (message == Message::Front)
        files::system::letComeToFront();
    socket_->write(QByteArray::number(int(message)) + ' ' + value.toUtf8() + '\n');
    socket_->waitForBytesWritten(briefly); // it may be the last thing that this program does
}

SingleCopy::SingleCopy(const QString& tool) : tool_(tool), lock_(addressOf(tool) + u".lock"_s)
{
    // A copy that was killed while it made the lock leaves one without a name in it, which only its age frees. The lock
    // of a living copy is held by the system too, however old it is.
    lock_.setStaleLockTime(2000);
    server_.setSocketOptions(QLocalServer::UserAccessOption);
    QObject::connect(&server_, &QLocalServer::newConnection, [this] {
        while (QLocalSocket* socket = server_.nextPendingConnection()) {
            auto* line = new Line(socket, &server_);
            line->received = [this, line](Message message, const QString& value) {
                if (received)
                    received(*line, message, value);
            };
        }
    });
}

bool SingleCopy::claim()
{
    // The holder of the lock may not be listening yet, or not any more.
    for (const QDeadlineTimer deadline(10'000); !deadline.hasExpired();) {
        if (const std::unique_ptr<Line> first(Line::to(tool_, nullptr)); first) {
            first->send(Message::Front);
            return false;
        }
        if (lock_.tryLock(briefly)) {
            QLocalServer::removeServer(addressOf(tool_)); // of a copy that was killed
            server_.listen(addressOf(tool_));
            return true;
        }
        if (lock_.error() != QLockFile::LockFailedError)
            return true; // no place for locks: better two copies than none
    }
    return false;
}

void SingleCopy::release()
{
    server_.close();
    lock_.unlock();
}

} // namespace desk
