// What kind of image a file holds, judged by its extension.
#pragma once

#include <QString>

#include <span>

namespace galvina {

// What Qt reads only with a plugin needs that in cmake/packages.sh and cmake/windows/install_libraries.cmake.
enum class ImageType { Unsupported = 0, Jpeg = 1, Tiff = 5, Gif = 6, Bmp = 7, Png = 8 };

ImageType GetImgTypeN(const QString& path); // .jpg .jpeg .jpe .jfif, .tiff (not .tif), .gif, .bmp, .png
bool IsSupportedFile(const QString& path);
bool Is_Jpeg_Image(const QString& path);
bool IsSupport_WriteTag(const QString& path); // only JPEG files take tags

// The formats that are both read and written.
struct ImageFormat {
    ImageType type;
    QStringView extensions; // "JPG;JPEG;JFIF"
    QStringView name;
};
std::span<const ImageFormat> imageFormats();
QString Encode_Ext(int format); // ".jpg" for 0; "" for an index that the table lacks
bool is_Encoder_Support(const QString& path);

} // namespace galvina
