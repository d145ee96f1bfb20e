#include "testing/ftp_server.h"

#include "platform/text/literals.h"

#include <QDir>

#include <gtest/gtest.h>

FtpServer::FtpServer(Tls tls)
{
    QStringList arguments{QStringLiteral(FTP_SERVER_SCRIPT), folder_.path()};
    if (tls != Tls::No)
        arguments << (tls == Tls::Vsftpd ? u"vsftpd"_s : u"tls"_s);
    process_.start(u"/usr/bin/python3"_s, arguments);
    while (!process_.canReadLine()) {
        if (!process_.waitForReadyRead(60'000)) {
            ADD_FAILURE() << "The FTP server does not start: " << process_.readAllStandardError().toStdString();
            return;
        }
    }
    host_ = u"127.0.0.1:"_s + QString::fromLatin1(process_.readLine().trimmed());
}

FtpServer::~FtpServer()
{
    process_.kill();
    process_.waitForFinished();
}

QString FtpServer::login()
{
    return u"the office"_s;
}

QString FtpServer::password()
{
    return u"s3cret p@ss"_s;
}

QByteArray FtpServer::certificate() const
{
    return folder_.read(u"certificate.pem"_s);
}

void FtpServer::fail(Fault fault) const
{
    static constexpr const char* names[] = {"",           "cut",        "cut silently", "stall",    "die",
                                            "lose reply", "hold reply", "keep files",   "tell less"};
    QFile::remove(folder_ / u"struck"_s);
    folder_.write(u"fault"_s, names[static_cast<int>(fault)]);
}

bool FtpServer::hasStruck() const
{
    return folder_.has(u"struck"_s);
}

void FtpServer::write(const QString& path, const QByteArray& content) const
{
    folder_.write(u"files/"_s + path, content);
}

void FtpServer::setTime(const QString& path, const QDateTime& written) const
{
    QFile file(folder_ / (u"files/"_s + path));
    EXPECT_TRUE(file.open(QIODevice::ReadWrite) && file.setFileTime(written, QFile::FileModificationTime));
}

QByteArray FtpServer::read(const QString& path) const
{
    return folder_.read(u"files/"_s + path);
}

QStringList FtpServer::files(const QString& folder) const
{
    return QDir(folder_ / (u"files/"_s + folder)).entryList(QDir::Files | QDir::Hidden, QDir::Name);
}
