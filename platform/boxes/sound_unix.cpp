#include "platform/boxes/sound.h"
#include "platform/files/paths.h"

#include <QApplication>
#include <QProcess>
#include <QStandardPaths>

namespace boxes {

void playSound(const QString& wavFile)
{
    if (!files::exists(wavFile))
        return;
    for (const char* player : {"pw-play", "paplay", "aplay", "afplay"}) {
        const QString program = QStandardPaths::findExecutable(QString::fromLatin1(player));
        if (!program.isEmpty()) {
            QProcess::startDetached(program, {files::native(wavFile)});
            return;
        }
    }
    QApplication::beep(); // no player: an alarm must still be noticed
}

} // namespace boxes
