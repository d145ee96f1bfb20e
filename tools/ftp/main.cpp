// The three FTP programs of the package program; FTP_JOB says which one this is. They show nothing and answer through
// files.
#include "platform/text/clock.h"
#include "tools/ftp/jobs.h"
#include "tools/ftp/system.h"

#include <QCoreApplication>
#include <QDir>

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments().mid(1);
    ftp::hidePassword(argc, argv);
    const ftp::Surroundings surroundings{QCoreApplication::applicationDirPath(), QDir::currentPath(), text::now()};
    return ftp::run(ftp::Job::FTP_JOB, arguments, surroundings) ? 0 : 1;
}
