// How the FTP server is reached: the section FTP of SOLVAR.INI. The password is stored enciphered.
#pragma once

#include <QString>

namespace package {

struct FtpSettings {
    QString FTP_HOST; // "name" or "name:port"
    QString FTP_LOGIN;
    QString FTP_PASSWORD;
    QString FTP_NAZIV; // what the main window calls the server

    static constexpr int hostWidth = 60;
    static constexpr int width = 30; // of the others
};

// Without a host nothing else counts. A password that was written into the file by hand is enciphered now.
FtpSettings ftpSettings();
[[nodiscard]] bool storeFtpSettings(const FtpSettings& server);

QString ftpServerName();

} // namespace package
