#include "apps/galvina/jpeg/exif_texts.h"

#include "apps/galvina/jpeg/iptc.h"
#include "apps/galvina/records/fields.h"
#include "platform/text/literals.h"

#include <QStringList>

#include <cmath>

namespace galvina::jpeg {
namespace {

QString plain(double value)
{
    return QString::number(std::round(value * 100) / 100, 'g', 10);
}

QString seconds(double value)
{
    return value > 0 && value <= 0.25 ? u"1/%1 sec."_s.arg(plain(std::round(1 / value))) : plain(value) + u" sec."_s;
}

QString fNumber(double value)
{
    return u"f/%1"_s.arg(value, 0, 'f', 1);
}

QString aperture(double apex)
{
    return fNumber(std::exp2(std::min(apex, 40.0) / 2));
}

QString named(double value, const QStringList& names)
{
    return value >= 0 && value < double(names.size()) ? names[qsizetype(value)] : plain(value);
}

QString flash(double value)
{
    const int bits = value >= 0 && value < 256 ? int(value) : 0;
    if (bits & 0x20)
        return u"No flash function"_s;
    const QStringList modes = {{}, u", forced"_s, u", off"_s, u", auto"_s};
    return (bits & 1 ? u"Fired"_s : u"Not fired"_s) + modes[bits >> 3 & 3] + (bits & 0x40 ? u", red-eye"_s : QString());
}

QString wording(QString TTechInfo::*field, double value)
{
    if (field == &TTechInfo::ExposureTime)
        return seconds(value);
    if (field == &TTechInfo::FNumber)
        return fNumber(value);
    if (field == &TTechInfo::ApertureValue || field == &TTechInfo::MaxApertureValue)
        return aperture(value);
    if (field == &TTechInfo::FocalLength)
        return plain(value) + u" mm"_s;
    if (field == &TTechInfo::Flash)
        return flash(value);
    if (field == &TTechInfo::SceneCaptureType)
        return named(value, {u"Standard"_s, u"Landscape"_s, u"Portrait"_s, u"Night scene"_s});
    if (field == &TTechInfo::ExposureProgram)
        return named(value, {u"Not defined"_s, u"Manual"_s, u"Normal"_s, u"Aperture priority"_s, u"Shutter priority"_s,
                             u"Creative"_s, u"Action"_s, u"Portrait"_s, u"Landscape"_s});
    if (field == &TTechInfo::Contrast || field == &TTechInfo::Sharpness)
        return named(value, {u"Normal"_s, u"Soft"_s, u"Hard"_s});
    if (field == &TTechInfo::Saturation)
        return named(value, {u"Normal"_s, u"Low"_s, u"High"_s});
    if (field == &TTechInfo::WhiteBalance)
        return named(value, {u"Auto"_s, u"Manual"_s});
    return plain(value);
}

} // namespace

TTechInfo techInfo(const Exif& exif)
{
    constexpr qsizetype longestText = 64;
    TTechInfo info;
    for (const TechField& field : techFields()) {
        if (const std::optional<double> value = exif.number(field.exifTag))
            info.*field.text = wording(field.text, *value);
        else if (exif.isText(field.exifTag))
            info.*field.text = tagText(exif.bytes(field.exifTag)).left(longestText).simplified();
    }
    return info;
}

} // namespace galvina::jpeg
