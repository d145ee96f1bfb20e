#include "testing/word_processor.h"

#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QFileInfo>
#include <QProcess>
#include <QUrl>

#include <gtest/gtest.h>

QString asWordProcessorShows(const QString& file)
{
    const TemporaryFolder work; // with a profile of its own, so that several tests can run at once
    QProcess office;
    office.start(u"soffice"_s, {u"-env:UserInstallation="_s + QUrl::fromLocalFile(work / u"profile"_s).toString(),
                                u"--headless"_s, u"--convert-to"_s, u"html"_s, u"--outdir"_s, work.path(), file});
    EXPECT_TRUE(office.waitForFinished(300'000)) << office.errorString().toStdString();
    const QString page = QFileInfo(file).completeBaseName() + u".html"_s;
    EXPECT_TRUE(work.has(page)) << office.readAllStandardError().toStdString(); // its exit code is 0 in any case
    return QString::fromUtf8(work.read(page)).simplified();
}
