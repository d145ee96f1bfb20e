// What the organizer knows about one image file. A record made with {} is empty.
#pragma once

#include <QDateTime>
#include <QString>

#include <bitset>

namespace galvina {

// Facts about the file itself; filled for JPEG files only.
struct TImgInfo {
    QString ImageProp;
    QDateTime FileDate; // last written, local time; only for a file with EXIF
    QString FileName;   // the full path
    qint64 FileSize = 0;
    QString ImageType; // "JPEG Image" for a file with EXIF
    int Size_X = 0;    // of the stored pixels; 0 x 0 for a progressive file
    int Size_Y = 0;
};

// The tags. Cat and Keywords hold several values joined by ",". Date and Time are the camera's clock, without a zone,
// and null for an undated photo. Make and Model are only read.
struct TTagInfo {
    QString Author, ByLineTitle, CatCode, Cat, City, Contact, Copyright, Country, Credit;
    QDate Date;
    QString Description, DescrWriter, HeadLine, Instructions, Keywords, Make, Model, Soft, SoftVer, Source, State;
    QTime Time;
    QString Title, TransRef, Urgency;

    bool operator==(const TTagInfo&) const = default;
};

// The places in TTagInfo_Bool. KeywordsAdd is no field: it adds the edited keywords to those of each file.
// clang-format off
enum class Tag {
    Author, ByLineTitle, CatCode, Cat, City, Contact, Copyright, Country, Credit, Date, Description, DescrWriter,
    HeadLine, Instructions, Keywords, KeywordsAdd, Make, Model, Soft, SoftVer, Source, State, Time, Title, TransRef,
    Urgency
};
// clang-format on

// Which fields an edit applies: flags[Tag::City] = true.
class TTagInfo_Bool {
public:
    static constexpr size_t count = size_t(Tag::Urgency) + 1;

    explicit TTagInfo_Bool(bool value = false) { flags_ = value ? ~flags_ : flags_; }

    bool operator[](Tag tag) const { return flags_[size_t(tag)]; }
    std::bitset<count>::reference operator[](Tag tag) { return flags_[size_t(tag)]; }
    bool any() const { return flags_.any(); }
    bool operator==(const TTagInfo_Bool&) const = default;

private:
    std::bitset<count> flags_;
};

// The camera's settings as texts to show: "1/250 sec.", "f/2.8".
struct TTechInfo {
    QString ExposureTime, ISOSpeedRatings, ApertureValue, MaxApertureValue, FNumber, FocalLength, SceneCaptureType;
    QString ExposureProgram, Contrast, Saturation, Sharpness, Noise, Flash, FlashEnergy, BatteryLevel, TimeZoneOffset;
    QString ExifVersion, WhiteBalance, DigitalZoomRatio;
};

struct TPhotoInfo {
    TImgInfo image;
    TTagInfo tags;
    TTechInfo tech;
};

} // namespace galvina
