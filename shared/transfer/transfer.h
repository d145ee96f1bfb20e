// What the package program and the three FTP programs agree on: the words of a start and the files that answer it.
#pragma once

#include <QString>
#include <QStringList>

#include <optional>

namespace transfer {

// The nine arguments of an FTP program, in their order.
struct Words {
    QString localFolder;  // where the packages and the logs lie
    QString remoteFolder; // below the folder of the login
    QString localFile;
    QString remoteFile;
    QString workerCode;
    QString side; // who starts the program
    QString host; // "name" or "name:port"
    QString login;
    QString password;

    QStringList arguments() const;
    static std::optional<Words> fromArguments(const QStringList& arguments);
};

inline constexpr QStringView companySide = u"company";
inline constexpr QStringView workerSide = u"roduzuve";

// In place of a file name.
inline constexpr QStringView allPackages = u"list";

// Lies in the working folder of the listing program, and in the own folder of the two others, until a run has
// succeeded. It holds the reason of the failure in one line. A full disk has no room for it: then the exit code tells.
inline constexpr QStringView failureMarker = u"FTP\\msg_nointernet";

// In the local folder.
inline constexpr QStringView uploadLog = u"UPLOAD.LOG";             // "<name on the server>"
inline constexpr QStringView listingLog = u"internet_lista.log";    // "name,size,-,yyyy-mm-dd hh:mm:ss|" for each file
inline constexpr QStringView downloadLog = u"download_liste.log";   // begins with the total
inline constexpr QStringView downloadTotal = u"TOTAL IN INTERNET "; // the number of packages follows

enum class PackageKind { None, CounterBook, ServiceBook };
PackageKind packageKind(const QString& fileName); // by ".INC" or ".SER" anywhere in the name

} // namespace transfer
