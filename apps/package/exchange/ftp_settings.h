// How the FTP server is reached: the section FTP of SOLVAR.INI. The password is stored enciphered.
#pragma once

#include <QString>

#include <optional>

namespace package {

struct FtpSettings {
    QString FTP_HOST; // "name" or "name:port"
    QString FTP_LOGIN;
    QString FTP_PASSWORD;
    QString FTP_NAZIV; // what the main window calls the server

    static constexpr int hostWidth = 60;
    static constexpr int width = 30; // of the others

    bool operator==(const FtpSettings&) const = default;
};

// Without a host nothing else counts. A password that was written into the file by hand is enciphered now.
FtpSettings ftpSettings();
// With `before`, only what differs from it: another program may have changed the rest meanwhile.
[[nodiscard]] bool storeFtpSettings(const FtpSettings& server, const std::optional<FtpSettings>& before = {});

QString ftpServerName();

} // namespace package
