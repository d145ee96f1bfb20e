#include "apps/galvina/images/jpeg_codec.h"

#include "apps/galvina/files/reason.h"
#include "apps/galvina/images/resample.h"
#include "platform/text/literals.h"

#include <algorithm>
#include <memory>

#include <turbojpeg.h>

namespace galvina::jpeg {
namespace {

constexpr int Quality = 90;

using Codec = std::unique_ptr<void, decltype(&tjDestroy)>;

// A buffer that the library allocates and fills.
struct Output {
    unsigned char* bytes = nullptr;
    unsigned long size = 0;

    Output() = default;
    Output(const Output&) = delete;
    Output& operator=(const Output&) = delete;
    ~Output() { tjFree(bytes); }

    std::optional<File> file() const
    {
        return File::parse(QByteArray::fromRawData(reinterpret_cast<const char*>(bytes), qsizetype(size)));
    }
};

const unsigned char* unsignedBytes(const QByteArray& bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.constData());
}

std::nullopt_t codecError(const Codec& codec, QString* reason)
{
    return nothing(reason, u"JPEG error: %1"_s.arg(QString::fromLatin1(tjGetErrorStr2(codec.get()))));
}

// Cameras cause some warnings with pictures that are whole. Only the first warning is reported, so the end is looked
// for.
bool onlyHarmlessWarning(const Codec& codec, const File& file)
{
    const QByteArray message = tjGetErrorStr2(codec.get());
    const auto harmless = {"extraneous bytes", "Invalid SOS parameters", "JFIF revision", "Adobe color transform"};
    return tjGetErrorCode(codec.get()) == TJERR_WARNING
           && std::ranges::any_of(harmless, [&](const char* part) { return message.contains(part); }) && file.trailer();
}

// A few hundred bytes can claim gigabytes. A real picture needs a bit for each block of 64 pixels at the very least.
bool hasCredibleSize(const File& file, QString* reason)
{
    constexpr qint64 alwaysAffordable = 16 << 20;
    const QSize size = frameOf(file.segments).size;
    const qint64 pixels = qint64(size.width()) * size.height();
    if (pixels == 0 || (pixels > alwaysAffordable && pixels / 64 > file.rest.size() * 8))
        return failure(reason, u"The picture is damaged."_s);
    return pixels <= mostPixels || failure(reason, u"The picture is too large."_s);
}

// The four inks are stored inverted.
void cmykToRgb(QImage& image)
{
    for (int y = 0; y < image.height(); ++y) {
        uchar* inks = image.scanLine(y);
        auto* pixels = reinterpret_cast<QRgb*>(inks);
        for (int x = 0; x < image.width(); ++x, inks += 4) {
            const auto light = [inks](int ink) { return std::max(inks[ink] + inks[3] - 255, 0); };
            pixels[x] = qRgb(light(0), light(1), light(2));
        }
    }
}

int GetJpegTransform(Orientation turn)
{
    constexpr int byExifValue[] = {TJXOP_NONE,      TJXOP_HFLIP, TJXOP_ROT180,     TJXOP_VFLIP,
                                   TJXOP_TRANSPOSE, TJXOP_ROT90, TJXOP_TRANSVERSE, TJXOP_ROT270};
    return byExifValue[turn.exifValue() - 1];
}

constexpr int rgb32 = Q_BYTE_ORDER == Q_LITTLE_ENDIAN ? TJPF_BGRA : TJPF_ARGB;

} // namespace

std::optional<Decoded> decode(const File& file, int divisor, QString* reason)
{
    if (!hasCredibleSize(file, reason))
        return std::nullopt;
    const Frame frame = frameOf(file.segments);
    const bool isCmyk = frame.components == 4;
    const auto reduced = [divisor](int side) { return (side + divisor - 1) / divisor; };
    QImage image(reduced(frame.size.width()), reduced(frame.size.height()), QImage::Format_RGB32);
    const Codec codec(tjInitDecompress(), tjDestroy);
    if (image.isNull() || !codec)
        return nothing(reason, u"The picture is too large."_s);
    image.fill(Qt::gray);

    const QByteArray bytes = file.bytes();
    const bool clean =
        tjDecompress2(codec.get(), unsignedBytes(bytes), bytes.size(), image.bits(), image.width(),
                      int(image.bytesPerLine()), image.height(), isCmyk ? TJPF_CMYK : rgb32, TJFLAG_LIMITSCANS)
        == 0;
    if (!clean && tjGetErrorCode(codec.get()) == TJERR_FATAL)
        return codecError(codec, reason);
    if (isCmyk)
        cmykToRgb(image);
    return Decoded{std::move(image), !clean && !onlyHarmlessWarning(codec, file)};
}

std::optional<File> encode(const QImage& image, QString* reason)
{
    const QImage pixels = image.convertToFormat(QImage::Format_RGB32);
    const Codec codec(tjInitCompress(), tjDestroy);
    Output output;
    if (tjCompress2(codec.get(), pixels.constBits(), pixels.width(), int(pixels.bytesPerLine()), pixels.height(), rgb32,
                    &output.bytes, &output.size, TJSAMP_420, Quality, TJFLAG_ACCURATEDCT)
        != 0)
        return codecError(codec, reason);
    return output.file();
}

std::optional<File> Transform(const File& file, Orientation turn, QString* reason)
{
    if (!hasCredibleSize(file, reason))
        return std::nullopt;
    const Frame frame = frameOf(file.segments);
    // A side shorter than one block cannot be trimmed, and would silently stay unturned.
    const bool tiny = std::min(frame.size.width(), frame.size.height()) < 16;
    tjtransform transform{};
    transform.op = GetJpegTransform(turn);
    transform.options =
        TJXOPT_COPYNONE | (tiny ? TJXOPT_PERFECT : TJXOPT_TRIM) | (frame.marker == SOF2 ? TJXOPT_PROGRESSIVE : 0);

    const Codec codec(tjInitTransform(), tjDestroy);
    const QByteArray bytes = file.bytes();
    Output output;
    if (tjTransform(codec.get(), unsignedBytes(bytes), bytes.size(), 1, &output.bytes, &output.size, &transform,
                    TJFLAG_LIMITSCANS)
            != 0
        && !onlyHarmlessWarning(codec, file))
        return QByteArray(tjGetErrorStr2(codec.get())).contains("not perfect")
                   ? nothing(reason, u"The picture is too small to be turned without loss."_s)
                   : codecError(codec, reason);
    const std::optional<File> turned = output.file();
    if (!turned)
        return nothing(reason, u"The picture is damaged."_s);

    // The library would rewrite the pixel size inside the EXIF block, so the metadata are put back here.
    File result{{}, turned->rest + file.trailer().value_or(QByteArray())};
    std::ranges::copy_if(file.segments, std::back_inserter(result.segments), [](const Segment& segment) {
        return segment.isMetadata() && !segment.isPictureIndex(); // the further pictures are not turned
    });
    std::ranges::remove_copy_if(turned->segments, std::back_inserter(result.segments), &Segment::isMetadata);
    return result;
}

} // namespace galvina::jpeg
