// Runs the three FTP programs of the folder FTP and waits for their end.
#pragma once

#include "apps/package/edition/edition.h"
#include "platform/tables/layout.h"

#include <QString>

#include <functional>

namespace package {

enum class Transfer {
    Done,
    NoConnection, // a box has said so
    NotRun,       // the program is missing, which a box has said, or it did not come to its end
};

// Shows the box of NoConnection in place of the plain one.
using ReportFailure = std::function<void(const QString& failure, QStringView title)>;

// Of the package folder: SOLVAR, SOLVAR_I or SOLSER_I.
Transfer PACKAGE_UPLOAD(const Edition& edition, const tables::TableLayout& table,
                        const ReportFailure& reportFailure = {});

enum class Download { CompanyPackage, WorkerPackages };
Transfer PACKAGE_DOWNLOAD(const Edition& edition, Download what);

// Lists the workers' packages on the server; also the test of the connection.
Transfer RODUZUVE_PACKAGE_SHOW_DELETE(const Edition& edition, const QString& dataFolder);

void makeExchangeFolders();

} // namespace package
