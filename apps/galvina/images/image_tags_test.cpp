#include "apps/galvina/images/image_tags.h"

#include "apps/galvina/images/image_file.h"
#include "apps/galvina/images/photos_for_tests.h"
#include "apps/galvina/jpeg/segments.h"
#include "apps/galvina/records/fields.h"
#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QtEndian>

#include <gtest/gtest.h>

namespace galvina {
namespace {

using rig::exiftool;

class ImageTags : public testing::Test {
protected:
    bool save(Tag tag, const QString& text)
    {
        TTagInfo values;
        values.*tagField(tag).text = text;
        TTagInfo_Bool apply;
        apply[tag] = true;
        return SaveTagToFile(photo, values, apply, &reason);
    }
    TTagInfo tags() const { return LoadTagFromFile(photo).value().tags; }
    jpeg::File file() const { return jpeg::File::parse(folder.read(u"a.jpg"_s)).value(); }
    QStringList everyTag() const
    {
        QStringList lines = exiftool({u"-a"_s, u"-G1"_s, u"-S"_s, u"-validate"_s, u"-warning"_s, u"-all"_s,
                                      u"--File:all"_s, u"--System:all"_s, u"--JFIF:all"_s,
                                      u"--ApplicationRecordVersion"_s, u"-charset"_s, u"iptc=Latin2"_s, photo})
                                .split(u'\n');
        lines.sort();
        return lines;
    }

    TemporaryFolder folder;
    const QString photo = folder / u"a.jpg"_s;
    QString reason;
};

TEST_F(ImageTags, SavingOneTagChangesNothingElseInEitherByteOrder)
{
    for (const QString& order : {u"II"_s, u"MM"_s}) {
        rig::makePhoto(photo, {64, 48},
                       {u"-ExifByteOrder="_s + order, u"-EXIF:Make=Nadir"_s, u"-EXIF:Model=N 5"_s,
                        u"-EXIF:ModifyDate=2015:01:02 03:04:05"_s, u"-EXIF:DateTimeOriginal=2008:06:05 14:03:09"_s,
                        u"-EXIF:ExposureTime=1/250"_s, u"-EXIF:FNumber=2.8"_s, u"-EXIF:ISO=200"_s,
                        u"-EXIF:UserComment="_s + QString(50'000, u'x'), u"-XMP:Rating=4"_s, u"-Comment=mine"_s,
                        u"-IPTC:Keywords=sea, calm"_s, u"-IPTC:Keywords=sun"_s, u"-IPTC:City=Nis"_s,
                        u"-Photoshop:CopyrightFlag=True"_s, u"-Photoshop:URL=a.rs"_s, u"-IPTC:By-line=Ana"_s,
                        u"-IPTC:By-line=Iva"_s, u"-IPTC:Sub-location=Kej"_s});
        jpeg::File before = file();
        before.segments.push_back({jpeg::APP2, "ICC_PROFILE"});
        before.rest += "a film behind the end";
        folder.write(u"a.jpg"_s, before.bytes());

        const TPhotoInfo info = LoadTagFromFile(photo).value();
        EXPECT_EQ(info.tags.Make + u'|' + info.tags.Model + u'|' + info.tags.Keywords, u"Nadir|N 5|sea, calm,sun");
        EXPECT_EQ(QDateTime(info.tags.Date, info.tags.Time), QDateTime({2008, 6, 5}, {14, 3, 9}));
        EXPECT_EQ(info.tech.ExposureTime + info.tech.FNumber + u' ' + info.tech.ISOSpeedRatings,
                  u"1/250 sec.f/2.8 200");
        EXPECT_EQ(QSize(info.image.Size_X, info.image.Size_Y), QSize(64, 48));

        const QStringList expected = everyTag().replaceInStrings(u"City: Nis"_s, u"City: Čačak"_s);
        TTagInfo values = info.tags; // as an editor does: every field is handed back
        values.City = u"Čačak"_s;
        TTagInfo_Bool all(true);
        all[Tag::KeywordsAdd] = false;
        ASSERT_TRUE(SaveTagToFile(photo, values, all));
        EXPECT_EQ(everyTag().join(u'\n'), expected.join(u'\n'));
        EXPECT_EQ(tags(), values);

        const jpeg::File after = file();
        EXPECT_EQ(after.rest, before.rest);
        EXPECT_TRUE(after.segments[0].isExif() && after.segments[1].isIptc() && after.segments[3].data == "mine");
        for (const jpeg::Segment& segment : before.segments)
            EXPECT_EQ(std::ranges::count(after.segments, segment), !segment.isIptc() && segment.marker != jpeg::APP0);
    }
}

TEST_F(ImageTags, ANewAuthorTakesThePlaceOfTheFirstOnly)
{
    rig::makePhoto(photo, {16, 16}, {u"-IPTC:By-line=Ana"_s, u"-IPTC:By-line=Iva"_s, u"-IPTC:By-line=Mia"_s});
    ASSERT_TRUE(save(Tag::Author, u"Eva"_s));
    EXPECT_EQ(exiftool({u"-s3"_s, u"-IPTC:By-line"_s, photo}), u"Eva, Iva, Mia");
}

TEST_F(ImageTags, APhotoWithoutADateOfItsOwnKeepsThatOfItsFile)
{
    const QDateTime taken({2011, 3, 4}, {5, 6, 7});
    const auto made = [&](const QStringList& exif) {
        rig::makePhoto(photo, {32, 32}, exif);
        QFile file(photo);
        EXPECT_TRUE(file.open(QIODevice::ReadWrite) && file.setFileTime(taken, QFileDevice::FileModificationTime));
    };
    const auto kept = [&](const QString& path) { return std::abs(taken.secsTo(QFileInfo(path).lastModified())) < 2; };
    made({});
    EXPECT_TRUE(save(Tag::City, u"Bor"_s) && kept(photo));
    EXPECT_TRUE(Jpeg_Loseless_Rotate_Make(photo, photo, Angle::Right, &reason) && kept(photo));
    EXPECT_TRUE(Encode_Bitmap(folder / u"a.png"_s, rig::quarters({8, 8}), photo) && kept(folder / u"a.png"_s));
    made({u"-EXIF:ModifyDate=2015:01:02 03:04:05"_s});
    EXPECT_TRUE(save(Tag::City, u"Bor"_s) && !kept(photo));
    ASSERT_TRUE(Encode_Bitmap(folder / u"a.png"_s, rig::quarters({8, 8}), photo));
    EXPECT_EQ(QFileInfo(folder / u"a.png"_s).lastModified().date(), QDate(2015, 1, 2));
}

TEST_F(ImageTags, TheResolutionStaysWhereOnlyJfifTellsIt)
{
    rig::makePhoto(photo, {16, 16}, {u"-EXIF:Orientation#=1"_s, u"-JFIF:XResolution=200"_s});
    exiftool({u"-overwrite_original"_s, u"-IFD0:XResolution="_s, photo});
    ASSERT_TRUE(save(Tag::City, u"Nis"_s));
    EXPECT_EQ(exiftool({u"-s3"_s, u"-XResolution"_s, photo}), u"200");
    ASSERT_TRUE(Encode_Bitmap(photo, rig::quarters({16, 16}), photo));
    EXPECT_EQ(exiftool({u"-s3"_s, u"-XResolution"_s, photo}), u"200");
}

TEST_F(ImageTags, TheBlockHasItsFixedForm)
{
    rig::makePhoto(photo, {16, 16});
    ASSERT_TRUE(save(Tag::Keywords, u" ab , c d ,,"_s));
    EXPECT_EQ(file().segments[0].marker, jpeg::APP0);
    EXPECT_EQ(file().segments[1].data, QByteArray("Photoshop 3.0")
                                           + QByteArray::fromHex("00 3842494d 0404 0000 00000016 1c0200 0002 0002"
                                                                 "1c0219 0002 6162 1c0219 0003 632064"
                                                                 "3842494d 040b 0000 00000000"));
    ASSERT_TRUE(save(Tag::Keywords, u"  "_s));
    EXPECT_TRUE(file().segments[1].data.contains(QByteArray::fromHex("00000008 1c0200 0002 0002 00 3842494d")));
}

TEST_F(ImageTags, EveryTextGoesIntoItsOwnDatasetAndDeletingLeavesTheRest)
{
    rig::makePhoto(photo, {16, 16}, {u"-EXIF:ModifyDate=2015:01:02 03:04:05"_s, u"-IPTC:Sub-location=Kej"_s});
    const jpeg::Segment exif = file().segments[1];
    ASSERT_TRUE(exif.isExif());
    const QStringList names = u"By-line By-lineTitle Category SupplementalCategories City Contact CopyrightNotice "
                              "Country-PrimaryLocationName Credit Caption-Abstract Writer-Editor Headline "
                              "SpecialInstructions Keywords OriginatingProgram ProgramVersion Source Province-State "
                              "ObjectName OriginalTransmissionReference Urgency"_s.split(u' ');
    QStringList asked = {u"-s3"_s, u"-n"_s, photo};
    QStringList written;
    for (const TagField& field : tagFields()) {
        if (field.dataset == 0)
            continue;
        asked += u"-IPTC:"_s + names[written.size()];
        written += QString::number(21 - written.size());
        ASSERT_TRUE(save(field.tag, written.last()));
    }
    EXPECT_EQ(exiftool(asked), written.join(u'\n'));

    ASSERT_TRUE(DeleteFromFile(photo));
    EXPECT_EQ(exiftool({u"-s3"_s, u"-IPTC:all"_s, photo}), u"2\nKej");
    EXPECT_EQ(file().segments[0], exif);
}

TEST_F(ImageTags, LettersOutsideTheCodePageTurnTheWholeBlockIntoUtf8)
{
    rig::makePhoto(photo, {16, 16});
    ASSERT_TRUE(save(Tag::City, u"Niš"_s));
    EXPECT_TRUE(folder.read(u"a.jpg"_s).contains("Ni\x9A"));
    ASSERT_TRUE(save(Tag::Title, u"Тврђава"_s));
    ASSERT_TRUE(save(Tag::State, u"Šumadija"_s));
    EXPECT_EQ(exiftool({u"-s3"_s, u"-City"_s, u"-ObjectName"_s, u"-Province-State"_s, u"-validate"_s, photo}),
              u"Niš\nТврђава\nŠumadija\nOK");
    EXPECT_EQ(tags().City + tags().Title, u"NišТврђава");
}

TEST_F(ImageTags, UnmarkedTextsInUtf8DecideHowNewOnesAreStored)
{
    rig::makePhoto(photo, {16, 16}, {u"-charset"_s, u"iptc=UTF8"_s, u"-IPTC:City=Niš"_s, u"-IPTC:Headline=Ušće"_s});
    ASSERT_TRUE(folder.read(u"a.jpg"_s).contains("Niš") && !folder.read(u"a.jpg"_s).contains("\x1B%G"));
    ASSERT_TRUE(save(Tag::City, u"Čačak"_s));
    EXPECT_EQ(exiftool({u"-s3"_s, u"-City"_s, u"-Headline"_s, photo}), u"Čačak\nUšće");
}

TEST_F(ImageTags, OfEachDateOnlyTheChangedHalfIsWritten)
{
    const struct {
        QString iptc; // what the photo has before
        Tag changed;
        QString result; // the edit, the shot, its digitizing, and IPTC
    } cases[] = {{{}, Tag::Time, u"2009:01:02 05:06:07|2008:06:05 05:06:07|2008:06:05 05:06:07|2008:06:05 05:06:07"_s},
                 {{}, Tag::Date, u"2012:11:07 10:00:00|2012:11:07 14:03:09|2012:11:07 14:03:10|2012:11:07 14:03:09"_s},
                 {u"1971:04:03"_s, Tag::Time,
                  u"2009:01:02 05:06:07|2008:06:05 05:06:07|2008:06:05 05:06:07|1971:04:03 05:06:07"_s}};
    for (const auto& [iptc, changed, result] : cases) {
        rig::makePhoto(photo, {16, 16},
                       {u"-ModifyDate=2009:01:02 10:00:00"_s, u"-DateTimeOriginal=2008:06:05 14:03:09"_s,
                        u"-CreateDate=2008:06:05 14:03:10"_s, u"-IPTC:DateCreated="_s + iptc});
        TTagInfo values;
        values.Date = {2012, 11, 7};
        values.Time = {5, 6, 7};
        TTagInfo_Bool apply;
        apply[changed] = true;
        ASSERT_TRUE(SaveTagToFile(photo, values, apply));
        const QString form = u"$ModifyDate|$DateTimeOriginal|$CreateDate|$DateCreated $TimeCreated"_s;
        EXPECT_EQ(exiftool({u"-q"_s, u"-p"_s, form, photo}).chopped(6), result);
    }
}

TEST_F(ImageTags, APhotoWithoutExifDatesKeepsTheDateThatItIsGiven)
{
    rig::makePhoto(photo, {16, 16}, {u"-IPTC:DateCreated=1899:12:30"_s});
    EXPECT_FALSE(tags().Date.isValid());
    const auto save = [&](std::initializer_list<Tag> ticked) {
        TTagInfo values;
        values.Date = {2012, 11, 7};
        values.Time = {14, 5, 9};
        TTagInfo_Bool apply;
        for (const Tag tag : ticked)
            apply[tag] = true;
        return SaveTagToFile(photo, values, apply);
    };
    EXPECT_FALSE(save({Tag::Time}));
    ASSERT_TRUE(save({Tag::Date}));
    ASSERT_TRUE(save({Tag::Time}));
    EXPECT_EQ(QDateTime(tags().Date, tags().Time), QDateTime({2012, 11, 7}, {14, 5, 9}));

    rig::makePhoto(photo, {16, 16}, {u"-IPTC:DateCreated=1899:12:30"_s, u"-IPTC:TimeCreated=00:00:00"_s});
    ASSERT_TRUE(save({Tag::Date, Tag::Time}));
    EXPECT_EQ(tags().Time, QTime(14, 5, 9));
}

TEST_F(ImageTags, TheFileOfAnUndatedPhotoKeepsItsTime)
{
    rig::makePhoto(photo, {16, 16}, {u"-IPTC:City=Bor"_s});
    const QDateTime written = QFileInfo(photo).lastModified().addYears(-3);
    QFile file(photo);
    ASSERT_TRUE(file.open(QIODevice::ReadWrite) && file.setFileTime(written, QFileDevice::FileModificationTime));
    file.close();
    ASSERT_TRUE(save(Tag::City, u"Nis"_s));
    EXPECT_TRUE(Encode_Bitmap(folder / u"copy.jpg"_s, rig::quarters({8, 8}), photo));
    for (const QString& path : {photo, folder / u"copy.jpg"_s})
        EXPECT_LT(std::abs(written.secsTo(QFileInfo(path).lastModified())), 2);
}

TEST_F(ImageTags, APictureBehindTheEndIsStillFoundByItsIndexAndFitsThePhoto)
{
    // Two pictures; the second has 8 bytes, and its place is still to be added.
    const char* const indexes[] = {"4d4d002a00000008 0002 b00100040000000100000002 b00200070000002000000026 00000000"
                                   "20030000000000000000000000000000 00000000 00000008",
                                   "49492a0008000000 0200 01b004000100000002000000 02b007002000000026000000 00000000"
                                   "00000320000000000000000000000000 00000000 08000000"};
    const QByteArray second = "\xFF\xD8\xFF\xDBmo\xFF\xD9";
    for (const char* front : indexes) {
        rig::makePhoto(photo, {16, 16}, {u"-EXIF:Orientation#=6"_s, u"-IPTC:City=Nis"_s, u"-Comment=mine"_s});
        jpeg::File made = file();
        QByteArray index = QByteArray("MPF\0", 4) + QByteArray::fromHex(front);
        const auto place = quint32(made.bytes().size() - 2 - 4 - made.segments[0].data.size() + index.size() + 8 - 4);
        const quint32 stored = index[4] == 'M' ? qToBigEndian(place) : qToLittleEndian(place);
        index.append(reinterpret_cast<const char*>(&stored), 4).append(4, '\0');
        made.segments.insert(made.segments.begin() + 1, {jpeg::APP2, index});
        folder.write(u"a.jpg"_s, made.bytes() + second);
        const auto found = [&] { return rig::run(u"exiftool"_s, {u"-b"_s, u"-MPImage2"_s, photo}); };
        ASSERT_EQ(found(), second);
        ASSERT_TRUE(save(Tag::Title, u"Fortress"_s));
        EXPECT_EQ(found(), second);
        ASSERT_TRUE(Jpeg_Loseless_Rotate_Make(photo, photo, Angle::Right));
        EXPECT_EQ(found(), second);
        EXPECT_EQ(exiftool({u"-s3"_s, u"-n"_s, u"-Orientation"_s, photo}), u"3");
        EXPECT_EQ(file().rest, made.rest + second) << "its pixels stay as those of the second picture";
    }
}

TEST_F(ImageTags, WhatCannotBeWrittenLeavesTheFileAlone)
{
    rig::makePhoto(photo, {16, 16});
    ASSERT_TRUE(save(Tag::Description, QString(40'000, u'x')));
    EXPECT_EQ(tags().Description.size(), 40'000);
    QByteArray before = folder.read(u"a.jpg"_s);
    EXPECT_FALSE(save(Tag::HeadLine, QString(26'000, u'y')));
    EXPECT_TRUE(reason.contains(u"too long"));
    EXPECT_EQ(folder.read(u"a.jpg"_s), before);

    before[before.indexOf("\x1C\x02\x78")] = 'x'; // others may still make sense of this block
    folder.write(u"a.jpg"_s, before);
    EXPECT_FALSE(save(Tag::City, u"Bor"_s));
    EXPECT_EQ(folder.read(u"a.jpg"_s), before);
}

TEST_F(ImageTags, AListGoesOnAfterAFailureAndEndsAtStop)
{
    for (const QString& name : {u"a.jpg"_s, u"b.jfif"_s, u"late.jpg"_s})
        rig::makePhoto(folder / name, {16, 16});
    folder.write(u"broken.jpg"_s, "\xFF\xD8\xFF\xE1\x7F");
    ASSERT_TRUE(save(Tag::Keywords, u"sea"_s));
    TTagInfo values;
    values.Keywords = u"sun"_s;
    TTagInfo_Bool apply;
    apply[Tag::Keywords] = apply[Tag::KeywordsAdd] = true;
    rig::Progress progress;
    progress.before = [](const QString& file) { return !file.endsWith(u"late.jpg"); };
    List_SaveMultiTag(
        {folder / u"broken.jpg"_s, folder / u"c.png"_s, photo, folder / u"b.jfif"_s, folder / u"late.jpg"_s}, values,
        apply, progress);
    EXPECT_EQ(progress.doneCount, 2);
    EXPECT_EQ(progress.failures, QStringList{u"broken.jpg"_s});
    EXPECT_EQ(tags().Keywords, u"sea,sun");
    EXPECT_EQ(LoadTagFromFile(folder / u"late.jpg"_s)->tags.Keywords, u"");
}

TEST(Keywords, AreAddedOrReplaced)
{
    const struct {
        bool add;
        const char *ofFile, *edited, *result;
    } cases[] = {{true, "sea,Sun", "sun", "sea,Sun"},
                 {true, "sea,Sun", " red beach ", "sea,Sun,red beach"},
                 {true, "beach", "Beach, sand", "beach,Beach, sand"},
                 {true, "sea, sun", "sun", "sea, sun,sun"},
                 {true, "sea", " ", "sea"},
                 {false, "sea", "a,, b", "a, b"},
                 {false, "sea", "", ""}};
    for (const auto& [add, ofFile, edited, result] : cases)
        EXPECT_EQ(SetKeywords(add, QLatin1String(ofFile), QLatin1String(edited)), QLatin1String(result));
}

} // namespace
} // namespace galvina
