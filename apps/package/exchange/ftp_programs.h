// Runs the three FTP programs of the folder FTP and waits for their end.
#pragma once

#include "apps/package/edition/edition.h"
#include "platform/tables/layout.h"

#include <QLockFile>
#include <QString>

#include <memory>
#include <optional>

namespace package {

// Null while another program of the computer works in the transfer folder. Who sends, fetches or takes something there
// holds it until he has read the log and has what is his in his own folder.
std::unique_ptr<QLockFile> lockTransferFolder();

struct Transfer {
    enum Outcome {
        Done,
        NoConnection, // a box has said so
        NotRun,       // the program is missing, which a box has said, did not come to its end, or had to wait
    } outcome = NotRun;
    std::optional<QByteArray> log = {}; // of the program; nothing when it has written none
    QString reason = {};                // of NoConnection
};

// Of the package folder: SOLVAR, SOLVAR_I or SOLSER_I.
Transfer PACKAGE_UPLOAD(const Edition& edition, const tables::TableLayout& table);

// Into the package folder, there the company package as `fetchedPackage`.
enum class Download { CompanyPackage, WorkerPackages };
inline constexpr QStringView fetchedPackage = u"SOLVAR.DBF_FETCHED";
Transfer PACKAGE_DOWNLOAD(const Edition& edition, Download what);

// Lists the workers' packages on the server; also the test of the connection.
Transfer RODUZUVE_PACKAGE_SHOW_DELETE(const Edition& edition, const QString& dataFolder);

void makeExchangeFolders();

// What workers have sent, from the transfer folder into the package folder and the archive. Hold the lock.
void takeReceivedPackages();

} // namespace package
