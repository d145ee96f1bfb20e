// Measures how long the calendar, and the reminder with 1,000 entries, take to open. Ends with failure when that is
// longer than it may be.
#include "benchmarks/timing.h"
#include "platform/files/write_whole.h"

#include <QDate>
#include <QTemporaryDir>

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QTemporaryDir folder;
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("XDG_RUNTIME_DIR", folder.path().toUtf8()); // a copy that the user has open must not answer

    QString list;
    for (int entry = 0; entry < 1000; ++entry)
        list +=
            u"%1;%2;%3;Plomba %4, $n. put;0;;7\r\n"_s.arg(QDate(2010, 1, 1).addDays(7 * entry).toString(u"yyyy.MM.dd"))
                .arg(entry % 3)
                .arg(QChar("YMWD"[entry % 4]))
                .arg(entry);
    must(files::writeWhole(folder.filePath(u"Reminder.lst"_s), list.toUtf8()), "the list could not be written");

    bool isSlow = false;
    for (const char* tool : {"Calendar", "Reminder"}) {
        const auto open = [&] {
            QProcess program;
            program.setWorkingDirectory(folder.path());
            const double time = timeToIdle(program, u"EXTRA/TOOLBAR/"_s + QLatin1String(tool));
            program.terminate();
            must(program.waitForFinished() && program.exitCode() == 0
                     && QFile::remove(folder.filePath(QLatin1String(tool) + u".ini"_s)),
                 "the tool did not end well");
            return time;
        };
        isSlow |= tell(tool, median(20, open), 200);
    }
    return isSlow ? 1 : 0;
}
