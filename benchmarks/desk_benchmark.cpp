// Measures how long the calendar, and the reminder with 1,000 entries, take to open.
#include "benchmarks/benchmark.h"
#include "platform/files/write_whole.h"

#include <QDate>

void measure(const QDir& folder)
{

    qunsetenv("VODEVAD_FOLDER"); // they read their holidays and languages where they were built
    QString list;
    for (int entry = 0; entry < sized(1000); ++entry)
        list +=
            u"%1;%2;%3;Plomba %4, $n. put;0;;7\r\n"_s.arg(QDate(2010, 1, 1).addDays(7 * entry).toString(u"yyyy.MM.dd"))
                .arg(entry % 3)
                .arg(QChar("YMWD"[entry % 4]))
                .arg(entry);
    must(files::writeWhole(folder.filePath(u"Reminder.lst"_s), list.toUtf8()), "the list could not be written");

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
        tell(tool, median(20, open), 200);
    }
}
