#include "platform/boxes/sound.h"
#include "platform/files/paths.h"

#include <windows.h>

#include <mmsystem.h>

namespace boxes {

void playSound(const QString& wavFile)
{
    if (files::exists(wavFile))
        PlaySoundW(reinterpret_cast<const wchar_t*>(files::native(wavFile).utf16()), nullptr,
                   SND_FILENAME | SND_ASYNC | SND_NODEFAULT);
}

} // namespace boxes
