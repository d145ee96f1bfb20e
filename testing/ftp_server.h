// A real FTP server on 127.0.0.1 for one test, which can be told to fail.
#pragma once

#include "testing/temporary_folder.h"

#include <QDateTime>
#include <QProcess>
#include <QStringList>

class FtpServer {
public:
    enum class Tls {
        No,
        Required,
        Vsftpd, // required by Debian's vsftpd, to which fail() means nothing
    };
    enum class Fault {
        None,
        Cut,         // a transfer in either direction ends after its first thousand bytes
        CutSilently, // the same, but the server says that all is well
        Stall,       // it stands still there until the fault is taken back
        Die,         // the server ends there
        LoseReply,   // a rename or a removal is done, but the line breaks before the reply
        HoldReply,   // a rename or a removal is done, but its reply waits until the fault is taken back
        KeepFiles,   // nothing may be removed
        TellLess,    // it tells a smaller size than a file has
    };

    explicit FtpServer(Tls tls = Tls::No);
    ~FtpServer();

    QString host() const { return host_; } // with the port
    static QString login();                // vsftpd knows only "ftp", with any password
    static QString password();
    QByteArray certificate() const; // nobody trusts it

    void fail(Fault fault) const;
    bool hasStruck() const; // a client has met Cut, Stall or a Hold since fail()

    // Below the folder of the login.
    void write(const QString& path, const QByteArray& content) const;
    void setTime(const QString& path, const QDateTime& written) const;
    QByteArray read(const QString& path) const;
    QStringList files(const QString& folder) const;

private:
    TemporaryFolder folder_;
    QProcess process_;
    QString host_;
};
