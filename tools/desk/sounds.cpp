#include "tools/desk/sounds.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/temporary.h"
#include "platform/files/write_whole.h"

#include <QDataStream>
#include <QIODevice>

#include <cmath>
#include <numbers>

namespace desk {
namespace {

struct Tune {
    const char* name;
    std::vector<int> hertz;
};
const Tune tunes[] = {{"beep", {784, 988, 1319}}, {"information", {880}}, {"error", {330, 247}}};

// Notes that fade like a struck bell, as a WAV file of 16 bits and one channel.
QByteArray waveOf(const Tune& tune)
{
    constexpr qint32 rate = 22050, noteLength = rate / 5;
    const qint32 size = 2 * noteLength * qint32(tune.hertz.size());
    QByteArray wave;
    QDataStream out(&wave, QIODevice::WriteOnly);
    out.setByteOrder(QDataStream::LittleEndian);
    out.writeRawData("RIFF", 4);
    out << 36 + size;
    out.writeRawData("WAVEfmt ", 8);
    out << qint32(16) << qint16(1) << qint16(1) << rate << 2 * rate << qint16(2) << qint16(16);
    out.writeRawData("data", 4);
    out << size;
    for (const int hertz : tune.hertz)
        for (int sample = 0; sample < noteLength; ++sample) {
            const double loudness = std::min(1.0, sample / 100.0) * std::pow(1 - double(sample) / noteLength, 2);
            out << qint16(20000 * loudness * std::sin(2 * std::numbers::pi * hertz * sample / rate));
        }
    return wave;
}

} // namespace

void play(Sound sound)
{
    static QString written[std::size(tunes)];
    const Tune& tune = tunes[size_t(sound)];
    QString& file = written[size_t(sound)];
    if (!files::exists(file)) {
        file = files::GDETMP(QString::fromLatin1(tune.name), u"wav"_s);
        if (!files::writeWhole(file, waveOf(tune)))
            return boxes::TON_GRESKE();
    }
    boxes::C_SOUND(file);
}

} // namespace desk
