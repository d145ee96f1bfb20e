#include "apps/galvina/images/image_types.h"

#include "apps/galvina/files/file_texts.h"

#include <algorithm>

namespace galvina {
namespace {

using enum ImageType;

constexpr std::pair<QStringView, ImageType> typeByExtension[] = {{u".jpg", Jpeg},  {u".jpeg", Jpeg}, {u".jpe", Jpeg},
                                                                 {u".jfif", Jpeg}, {u".tiff", Tiff}, {u".gif", Gif},
                                                                 {u".bmp", Bmp},   {u".png", Png}};

constexpr ImageFormat formats[] = {{Jpeg, u"JPG;JPEG;JFIF", u"Jpeg"},
                                   {Bmp, u"BMP", u"Windows Bitmap"},
                                   {Gif, u"GIF", u"CompuServe GIF"},
                                   {Png, u"PNG", u"Portable Network Graphics"}};

} // namespace

ImageType GetImgTypeN(const QString& path)
{
    const QString extension = FileExt(path);
    for (const auto& [known, type] : typeByExtension) {
        if (extension == known)
            return type;
    }
    return Unsupported;
}

bool IsSupportedFile(const QString& path)
{
    return GetImgTypeN(path) != Unsupported;
}

bool Is_Jpeg_Image(const QString& path)
{
    return GetImgTypeN(path) == Jpeg;
}

bool IsSupport_WriteTag(const QString& path)
{
    return Is_Jpeg_Image(path);
}

std::span<const ImageFormat> imageFormats()
{
    return formats;
}

QString Encode_Ext(int format)
{
    if (format < 0 || format >= std::ssize(formats))
        return {};
    return u'.' + formats[format].extensions.toString().section(u';', 0, 0).toLower();
}

bool is_Encoder_Support(const QString& path)
{
    return std::ranges::count(formats, GetImgTypeN(path), &ImageFormat::type) != 0;
}

} // namespace galvina
