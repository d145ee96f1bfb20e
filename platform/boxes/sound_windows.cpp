#include "platform/boxes/sound.h"
#include "platform/files/paths.h"

#include <QApplication>
#include <QDir>

#include <windows.h>

#include <mmsystem.h>

namespace boxes {

void playSound(const QString& wavFile)
{
    if (!files::exists(wavFile))
        return;
    const std::wstring name = QDir::toNativeSeparators(files::native(wavFile)).toStdWString();
    if (!PlaySoundW(name.c_str(), nullptr, SND_FILENAME | SND_ASYNC | SND_NODEFAULT))
        QApplication::beep(); // an alarm must still be noticed
}

} // namespace boxes
