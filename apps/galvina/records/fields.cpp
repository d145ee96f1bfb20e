#include "apps/galvina/records/fields.h"

#include <algorithm>
#include <stdexcept>

namespace galvina {
namespace {

constexpr TagField tagTable[] = {
    {Tag::Author, u"Author", &TTagInfo::Author, 80, 32},
    {Tag::ByLineTitle, u"ByLineTitle", &TTagInfo::ByLineTitle, 85, 32},
    {Tag::CatCode, u"CatCode", &TTagInfo::CatCode, 15, 3},
    {Tag::Cat, u"Cat", &TTagInfo::Cat, 20, 32, true},
    {Tag::City, u"City", &TTagInfo::City, 90, 32},
    {Tag::Contact, u"Contact", &TTagInfo::Contact, 118, 128},
    {Tag::Copyright, u"Copyright", &TTagInfo::Copyright, 116, 128},
    {Tag::Country, u"Country", &TTagInfo::Country, 101, 64},
    {Tag::Credit, u"Credit", &TTagInfo::Credit, 110, 32},
    {Tag::Description, u"Description", &TTagInfo::Description, 120, 2000},
    {Tag::DescrWriter, u"DescrWriter", &TTagInfo::DescrWriter, 122, 32},
    {Tag::HeadLine, u"HeadLine", &TTagInfo::HeadLine, 105, 256},
    {Tag::Instructions, u"Instructions", &TTagInfo::Instructions, 40, 256},
    {Tag::Keywords, u"Keywords", &TTagInfo::Keywords, 25, 64, true},
    {Tag::Make, u"Make", &TTagInfo::Make, 0, 32},
    {Tag::Model, u"Model", &TTagInfo::Model, 0, 40},
    {Tag::Soft, u"Soft", &TTagInfo::Soft, 65, 32},
    {Tag::SoftVer, u"SoftVer", &TTagInfo::SoftVer, 70, 10},
    {Tag::Source, u"Source", &TTagInfo::Source, 115, 32},
    {Tag::State, u"State", &TTagInfo::State, 95, 32},
    {Tag::Title, u"Title", &TTagInfo::Title, 5, 64},
    {Tag::TransRef, u"TransRef", &TTagInfo::TransRef, 103, 32},
    {Tag::Urgency, u"Urgency", &TTagInfo::Urgency, 10, 1},
};

constexpr TechField techTable[] = {
    {u"ExposureTime", &TTechInfo::ExposureTime, 0x829A},
    {u"ISOSpeedRatings", &TTechInfo::ISOSpeedRatings, 0x8827},
    {u"ApertureValue", &TTechInfo::ApertureValue, 0x9202},
    {u"MaxApertureValue", &TTechInfo::MaxApertureValue, 0x9205},
    {u"FNumber", &TTechInfo::FNumber, 0x829D},
    {u"FocalLength", &TTechInfo::FocalLength, 0x920A},
    {u"SceneCaptureType", &TTechInfo::SceneCaptureType, 0xA406},
    {u"ExposureProgram", &TTechInfo::ExposureProgram, 0x8822},
    {u"Contrast", &TTechInfo::Contrast, 0xA408},
    {u"Saturation", &TTechInfo::Saturation, 0xA409},
    {u"Sharpness", &TTechInfo::Sharpness, 0xA40A},
    {u"Noise", &TTechInfo::Noise, 0x920D},
    {u"Flash", &TTechInfo::Flash, 0x9209},
    {u"FlashEnergy", &TTechInfo::FlashEnergy, 0x920B},
    {u"BatteryLevel", &TTechInfo::BatteryLevel, 0x828F},
    {u"TimeZoneOffset", &TTechInfo::TimeZoneOffset, 0x882A},
    {u"ExifVersion", &TTechInfo::ExifVersion, 0x9000},
    {u"WhiteBalance", &TTechInfo::WhiteBalance, 0xA403},
    {u"DigitalZoomRatio", &TTechInfo::DigitalZoomRatio, 0xA404},
};

using enum FieldKind;
constexpr int imageGroup = 500;
constexpr int textGroup = 501;
constexpr int techGroup = 502;

constexpr TPhotoFields photoTable[] = {
    {imageGroup, 0, u"Image Info", u"Image Information", Text, false, true},
    {textGroup, 0, u"Text Info", u"Text Information", Text, false, true},
    {techGroup, 0, u"Tech Info", u"Technical Information", Text, false, true},

    {1, imageGroup, u"Filename", u"File name", Text, true},
    {2, imageGroup, u"ImageType", u"Image Type", Text, false},
    {3, imageGroup, u"ImageProp", u"Image Properties", Text, false},
    {4, imageGroup, u"FileSize", u"File size", Number, true},
    {5, imageGroup, u"FileDate", u"File Date", DateTime, true},
    {6, imageGroup, u"Size_X_Y", u"With x Height", Text, false},
    {7, imageGroup, u"Size_X", u"Width", Number, true},
    {8, imageGroup, u"Size_Y", u"Heigth", Number, true},
    {9, imageGroup, u"Quality", u"Image Quality", Text, false},

    {10, textGroup, u"Author", u"Author", Text, true},
    {11, textGroup, u"ByLineTitle", u"By Line Title", Text, true},
    {12, textGroup, u"CatCode", u"Category Code", Text, true},
    {13, textGroup, u"Cat", u"Supplemental Categories", Text, true},
    {14, textGroup, u"City", u"City", Text, true},
    {16, textGroup, u"Contact", u"Contact", Text, true},
    {17, textGroup, u"Copyright", u"Copyright", Text, true},
    {18, textGroup, u"Country", u"Country", Text, true},
    {19, textGroup, u"Credit", u"Credit", Text, true},
    {20, textGroup, u"Description", u"Description", Text, true},
    {21, textGroup, u"DescrWriter", u"DescrWriter", Text, true},
    {22, textGroup, u"HeadLine", u"HeadLine", Text, true},
    {100, textGroup, u"Instructions", u"Instructions", Text, true},
    {101, textGroup, u"Keywords", u"Keywords", Text, true},
    {102, textGroup, u"Make", u"Make", Text, true},
    {103, textGroup, u"Model", u"Model", Text, true},
    {104, textGroup, u"Soft", u"Software", Text, true},
    {105, textGroup, u"SoftVer", u"Software version", Text, true},
    {106, textGroup, u"Source", u"Source", Text, true},
    {107, textGroup, u"State", u"State", Text, true},
    {108, textGroup, u"Title", u"Title", Text, true},
    {109, textGroup, u"TransRef", u"TransmReference", Text, true},
    {110, textGroup, u"Urgency", u"Urgency", Text, true},

    {23, 0, u"DateTime", u"EXIF Date&Time (YYYY:MM:DD HH.NN.SS)", DateTime, false},
    {24, 23, u"Date", u"EXIF Date (YYYY:MM:DD)", Date, false},
    {25, 24, u"Year", u"EXIF Year (0000-9999)", Number, false},
    {26, 25, u"YY", u"EXIF Year (00-99)", Number, false},
    {27, 25, u"YYYY", u"EXIF Year (0000-9999)", Number, false},
    {28, 24, u"Month", u"EXIF Month (01-12)", Number, false},
    {29, 28, u"M", u"EXIF Month (1-12)", Number, false},
    {30, 28, u"MM", u"EXIF Month (01-12)", Number, false},
    {31, 28, u"MMM", u"EXIF Month (Jan-Dec)", Number, false},
    {32, 28, u"MMMM", u"EXIF Month (January-December)", Number, false},
    {33, 24, u"Day", u"EXIF Day (1-31)", Number, false},
    {34, 33, u"D", u"EXIF Day (1-31)", Number, false},
    {35, 33, u"DD", u"EXIF Day (01-31)", Number, false},
    {36, 33, u"DDD", u"EXIF Day (Sun-Sat)", Number, false},
    {37, 33, u"DDDD", u"EXIF Day (Sunday-Saturday)", Number, false},
    {38, 23, u"Time", u"EXIF Time (HH.NN.SS)", Time, false},
    {39, 38, u"Hour", u"EXIF Time Hour (00-23)", Number, false},
    {40, 39, u"H", u"EXIF Time Hour (0-23)", Number, false},
    {41, 39, u"HH", u"EXIF Time Hour (00-23)", Number, false},
    {42, 38, u"Min", u"EXIF Min (00-59)", Number, false},
    {43, 42, u"N", u"EXIF Min (0-59)", Number, false},
    {44, 42, u"NN", u"EXIF Min (00-59)", Number, false},
    {45, 38, u"Sec", u"EXIF Sec (00-59)", Number, false},
    {46, 45, u"S", u"EXIF Sec (0-59)", Number, false},
    {47, 45, u"SS", u"EXIF Sec (00-59)", Number, false},
    {48, 23, u"Week", u"EXIF Week of the Year (1, 2, 3..)", Number, false, false, false},
    {49, 48, u"W", u"EXIF Week of the Year (1, 2, 3..)", Number, false, false, false},
    {50, 48, u"WW", u"EXIF Week of the Year (01, 02, 03)", Number, false, false, false},

    {60, techGroup, u"ExposureTime", u"Exposure Time", Text, true},
    {61, techGroup, u"ISOSpeedRatings", u"ISO Speed Ratings", Text, true},
    {62, techGroup, u"ApertureValue", u"Aperture Value", Text, true},
    {63, techGroup, u"MaxApertureValue", u"Max Aperture Value", Text, true},
    {64, techGroup, u"FNumber", u"F-Number", Text, true},
    {65, techGroup, u"FocalLength", u"Focal Length", Text, true},
    {66, techGroup, u"SceneCaptureType", u"Scene Capture Type", Text, true},
    {67, techGroup, u"ExposureProgram", u"Exposure Program", Text, true},
    {68, techGroup, u"Contrast", u"Contrast", Text, true},
    {69, techGroup, u"Saturation", u"Saturation", Text, true},
    {70, techGroup, u"Sharpness", u"Sharpness", Text, true},
    {71, techGroup, u"Noise", u"Noise", Text, true},
    {72, techGroup, u"Flash", u"Flash", Text, true},
    {73, techGroup, u"FlashEnergy", u"FlashEnergy", Text, true},
    {74, techGroup, u"BatteryLevel", u"BatteryLevel", Text, true},
    {75, techGroup, u"TimeZoneOffset", u"TimeZoneOffset", Text, true},
    {76, techGroup, u"ExifVersion", u"ExifVersion", Text, true},
    {77, techGroup, u"WhiteBalance", u"WhiteBalance", Text, true},
    {78, techGroup, u"DigitalZoomRatio", u"DigitalZoomRatio", Text, true},
};
static_assert(std::size(photoTable) == 82);

} // namespace

std::span<const TagField> tagFields()
{
    return tagTable;
}

const TagField& tagField(Tag tag)
{
    const auto* field = std::ranges::find(tagTable, tag, &TagField::tag);
    if (field == std::end(tagTable))
        throw std::logic_error("Not a text tag");
    return *field;
}

std::span<const TechField> techFields()
{
    return techTable;
}

std::span<const TPhotoFields> PhotoFields()
{
    return photoTable;
}

} // namespace galvina
