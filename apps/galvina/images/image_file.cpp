#include "apps/galvina/images/image_file.h"

#include "apps/galvina/files/reason.h"
#include "apps/galvina/images/gif_writer.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/images/jpeg_codec.h"
#include "apps/galvina/images/jpeg_file.h"
#include "apps/galvina/images/png_tags.h"
#include "apps/galvina/jpeg/colour_profile.h"
#include "apps/galvina/jpeg/jpeg_tags.h"
#include "platform/text/literals.h"

#include <QBuffer>
#include <QColorSpace>
#include <QImageReader>
#include <QPainter>

#include <algorithm>
#include <mutex>

namespace galvina {
namespace {

using BoxFor = std::function<QSize(QSize fullSize)>;

Orientation shownWith(const jpeg::Segments& segments)
{
    return Orientation::fromExif(jpeg::exifOrientation(segments));
}

// By content, since pictures from the web often carry the wrong extension.
bool beginsAsJpeg(QFile& file)
{
    return file.peek(2) == "\xFF\xD8";
}

int divisorFor(QSize size, QSize box)
{
    for (int divisor = 8; divisor > 1 && !box.isEmpty(); divisor /= 2) {
        if (size.width() > qint64(box.width()) * divisor && size.height() > qint64(box.height()) * divisor)
            return divisor;
    }
    return 1;
}

QString lossOf(const jpeg::Segments& segments, const QString& path)
{
    if (jpeg::frameOf(segments).components == 4)
        return u"The colours for printing (CMYK) would be lost."_s;
    return !Is_Jpeg_Image(path) && jpeg::hasTags(segments)
               ? u"This is a JPEG photo. Under this name its tags would be lost: rename it to .jpg first."_s
               : QString();
}

std::optional<Picture> Make_JPG_Preview(const QString& path, const BoxFor& boxFor, QString* reason)
{
    const std::optional<jpeg::File> file = readJpegFile(path, reason);
    if (!file)
        return std::nullopt;
    const Orientation orientation = shownWith(file->segments);
    const QSize fullSize = orientation.applied(jpeg::frameOf(file->segments).size);
    const int divisor = fullSize.isEmpty() ? 1 : divisorFor(fullSize, boxFor(fullSize));
    std::optional<jpeg::Decoded> decoded = jpeg::decode(*file, divisor, reason);
    if (!decoded)
        return std::nullopt;
    const QByteArray profile = jpeg::colourProfile(file->segments);
    if (!profile.isEmpty() && jpeg::frameOf(file->segments).components == 3) // another one does not fit these pixels
        decoded->image.setColorSpace(QColorSpace::fromIccProfile(profile));
    return Picture{std::move(decoded->image), fullSize, orientation, decoded->damaged, lossOf(file->segments, path)};
}

QString lossOf(QFile& file, bool severalFrames, const QImage& image)
{
    if (severalFrames || (file.seek(0) && png::isAnimated(file)))
        return u"All frames but the first would be lost."_s;
    const bool isFine = image.depth() > 32 || image.format() == QImage::Format_Grayscale16;
    return isFine ? u"The finer colours (more than 8 bits) would be lost."_s : QString();
}

std::optional<Picture> decodeWithQt(QFile& file, QString* reason)
{
    static std::once_flag limitRaised;
    std::call_once(limitRaised, [] { QImageReader::setAllocationLimit(int(mostPixels * 4 >> 20)); });
    QImageReader reader(&file);
    if (reader.format().startsWith("svg")) // a drawing: it can take minutes and all memory
        return nothing(reason, u"Unknown image format"_s);
    reader.setAutoTransform(true);
    const bool severalFrames = reader.imageCount() > 1;
    QImage image = reader.read();
    const QString loss = lossOf(file, severalFrames, image);
    image.convertTo(image.hasAlphaChannel() ? QImage::Format_ARGB32 : QImage::Format_RGB32);
    if (image.isNull())
        return nothing(reason, reader.errorString());
    return Picture{.image = image, .fullSize = image.size(), .orientation = {}, .lossIfReplaced = loss};
}

// The image is not yet turned by its orientation: that costs less once it is small.
std::optional<Picture> decodeStored(const QString& path, const BoxFor& boxFor, QString* reason)
{
    QFile file(path);
    if (!openImageFile(file, reason))
        return std::nullopt;
    return beginsAsJpeg(file) ? Make_JPG_Preview(path, boxFor, reason) : decodeWithQt(file, reason);
}

std::optional<Picture> upright(Picture picture, QString* reason)
{
    picture.image = picture.orientation.applied(picture.image);
    if (picture.image.isNull())
        return nothing(reason, u"The picture is too large."_s);
    return picture;
}

// Without a profile a picture is taken for sRGB.
bool needsProfile(const QImage& image)
{
    return image.colorSpace().isValid() && image.colorSpace() != QColorSpace(QColorSpace::SRgb);
}

// For formats that have no place for a profile.
QImage withUsualColours(const QImage& image)
{
    return needsProfile(image) ? image.convertedToColorSpace(QColorSpace::SRgb) : image;
}

// None for a file that is no JPEG file; nothing = it may have some, but they cannot be read.
std::optional<jpeg::Segments> segmentsToCarry(const QString& tagSource, QString* reason)
{
    if (tagSource.isEmpty())
        return jpeg::Segments();
    QFile file(tagSource);
    if (!openImageFile(file, reason))
        return std::nullopt;
    return beginsAsJpeg(file) ? readJpegHead(tagSource, reason) : jpeg::Segments();
}

std::optional<QByteArray> encodeJpeg(const QImage& image, const QString& tagSource, QString* reason)
{
    const std::optional<jpeg::Segments> tags = segmentsToCarry(tagSource, reason);
    if (!tags)
        return std::nullopt;
    const QImage stored = shownWith(*tags).inverse().applied(blendedOver(image, Qt::white));
    std::optional<jpeg::File> file = jpeg::encode(stored, reason);
    if (!file)
        return std::nullopt;
    const bool sameSize = jpeg::frameOf(file->segments).hasSizeOf(jpeg::frameOf(*tags));
    file->segments = jpeg::withTagsOf(*tags, file->segments);
    if (needsProfile(image) && std::ranges::none_of(file->segments, &jpeg::Segment::isColourProfile))
        jpeg::addColourProfile(file->segments, image.colorSpace().iccProfile());
    if (!sameSize)
        return file->bytes();
    // What phones keep behind the picture, such as a short film, still belongs to it.
    const std::optional<jpeg::File> source = readJpegFile(tagSource, reason);
    return source ? std::optional(file->bytes() + source->trailer().value_or(QByteArray())) : std::nullopt;
}

std::optional<QByteArray> encodeWithQt(const QImage& image, const char* format)
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    return image.save(&buffer, format) ? std::optional(buffer.data()) : std::nullopt;
}

std::optional<QByteArray> encodePng(const QImage& image, const QString& tagSource)
{
    const std::optional<QByteArray> bytes = encodeWithQt(image, "PNG");
    QFile source(tagSource);
    if (!bytes || tagSource.isEmpty())
        return bytes;
    return openImageFile(source, nullptr) ? std::optional(png::withTagsOf(source, *bytes)) : std::nullopt;
}

std::optional<QByteArray> encoded(const QString& target, const QImage& image, const QString& tagSource, QString* reason)
{
    std::optional<QByteArray> bytes;
    switch (GetImgTypeN(target)) {
    case ImageType::Jpeg: return encodeJpeg(image, tagSource, reason);
    case ImageType::Gif: bytes = encodeGif(withUsualColours(image)); break;
    case ImageType::Bmp: bytes = encodeWithQt(blendedOver(withUsualColours(image), Qt::white), "BMP"); break;
    case ImageType::Png: bytes = encodePng(image, tagSource); break;
    case ImageType::Tiff:
    case ImageType::Unsupported: return nothing(reason, u"Unknown encode format! "_s);
    }
    if (!bytes)
        return nothing(reason, u"The picture cannot be written in this format."_s);
    return bytes;
}

} // namespace

bool holdsJpeg(const QString& path)
{
    QFile file(path);
    return openImageFile(file, nullptr) && beginsAsJpeg(file);
}

std::optional<Picture> Decode_BitMap(const QString& path, QSize box, QString* reason)
{
    const BoxFor always = [box](QSize) { return box; };
    std::optional<Picture> picture = decodeStored(path, always, reason);
    return picture ? upright(std::move(*picture), reason) : std::nullopt;
}

std::optional<Picture> decodeResized(const QString& path, const std::function<QSize(QSize)>& newSize, Filter filter,
                                     QString* reason)
{
    // While twice the new size remains, the result shows the filter and not the decoder's reduction.
    const BoxFor twice = [&](QSize full) {
        return filter == Filter::Nearest ? QSize() : newSize(full).boundedTo(full) * 2;
    };
    std::optional<Picture> picture = decodeStored(path, twice, reason);
    if (!picture)
        return std::nullopt;
    picture->image = resampled(picture->image, picture->orientation.applied(newSize(picture->fullSize)), filter);
    return upright(std::move(*picture), reason);
}

std::optional<Picture> Get_Preview_BitMap(const QString& path, QSize box, QString* reason)
{
    const auto fitted = [box](QSize full) {
        return full.scaled(box.boundedTo(full), Qt::KeepAspectRatio).expandedTo({1, 1});
    };
    return decodeResized(path, fitted, Filter::Linear, reason);
}

bool Encode_Bitmap(const QString& target, const QImage& image, const QString& source, QString* reason)
{
    const std::optional<QByteArray> bytes = encoded(target, image, source, reason);
    return bytes && writePhoto(target, *bytes, source, reason);
}

QImage blendedOver(const QImage& image, QColor background)
{
    if (!image.hasAlphaChannel())
        return image;
    QImage result(image.size(), QImage::Format_RGB32);
    result.fill(background);
    result.setDevicePixelRatio(image.devicePixelRatio());
    QPainter(&result).drawImage(0, 0, image);
    result.setColorSpace(image.colorSpace());
    return result;
}

bool Jpeg_Loseless_Rotate_Make(const QString& source, const QString& target, Orientation turn, QString* reason)
{
    std::optional<jpeg::File> file = readJpegFile(source, reason);
    if (!file)
        return false;
    const Orientation orientation = shownWith(file->segments);
    // The further pictures of a phone's photo, such as its bright parts (HDR), are laid over the stored pixels.
    if (std::ranges::any_of(file->segments, &jpeg::Segment::isPictureIndex)
        && jpeg::exifOrientation(file->segments) != 0) {
        jpeg::setExifOrientation(file->segments, orientation.then(turn).exifValue());
        return writePhoto(target, file->bytes(), source, reason);
    }
    const auto turned = jpeg::Transform(*file, turn.onStoredPixels(orientation), reason);
    return turned && writePhoto(target, turned->bytes(), source, reason);
}

} // namespace galvina
