// One folder on an FTP server.
#pragma once

#include <QByteArray>
#include <QDateTime>
#include <QStringList>

#include <chrono>
#include <memory>
#include <optional>

namespace ftp {

// Ends a run; the reason goes into the failure marker.
struct Failure {
    QString reason;
};

struct ServerAccess {
    QString host; // "name" or "name:port"
    QString login;
    QString password;
    // A certificate in PEM form: TLS is then required, with exactly its key. Without one TLS is used where the server
    // offers it, and the system must trust its certificate.
    std::optional<QByteArray> certificate = {};
    std::chrono::seconds patience{30}; // for connecting and for silence
};

struct RemoteFile {
    qint64 size = 0;
    QDateTime written;
};

// What the server refuses is a result; a line that fails throws Failure. The next call then connects anew.
class ServerFolder {
public:
    ServerFolder(const ServerAccess& access, const QString& folder);
    ~ServerFolder();

    // A missing folder is empty. Names that could not be used in a command, a log or a path are left out.
    QStringList names();
    std::optional<RemoteFile> find(const QString& name);
    QByteArray get(const QString& name, qint64 size);                  // all of it, which must be so many bytes
    void put(const QString& name, const QByteArray& content);          // makes the folder where it is missing
    [[nodiscard]] bool rename(const QString& from, const QString& to); // most servers replace `to` without a word
    [[nodiscard]] bool remove(const QString& name);
    [[nodiscard]] bool makeFolder(const QString& name); // false also when it is there already
    bool hasFolder(const QString& name);

private:
    class Request;
    class Sockets;
    bool commands(const QStringList& lines);

    ServerAccess access_;
    QString folder_;
    QByteArray pinnedKey_;
    std::unique_ptr<Sockets> closing_; // outlives curl_, which closes its connection at the end
    std::unique_ptr<void, void (*)(void*)> curl_;
};

} // namespace ftp
