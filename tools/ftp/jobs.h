// What the three FTP programs do. A job that is killed at any moment loses no package; done
// again, it may bring one twice.
#pragma once

#include "shared/transfer/transfer.h"
#include "tools/ftp/server.h"

namespace ftp {

enum class Job { Upload, Download, Listing };

struct Surroundings {
    QString ownFolder;     // of the program file; may hold the server's certificate, SERVER.PEM
    QString workingFolder; // in which the program was started
    QDateTime now;
    std::chrono::seconds patience = ServerAccess().patience;
};

// The failure marker is written first and removed last, and the job's log is there only after a success.
[[nodiscard]] bool run(Job job, const QStringList& arguments, const Surroundings& surroundings);

} // namespace ftp
