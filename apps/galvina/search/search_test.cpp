#include "apps/galvina/search/search.h"

#include "apps/galvina/images/photos_for_tests.h"
#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QFileInfo>

#include <gtest/gtest.h>

namespace galvina {
namespace {

class PhotoSearch : public testing::Test {
protected:
    PhotoSearch() { options.SearchPath = folder.path(); }

    QString found() const
    {
        QStringList names = Search_FindFiles(options, [](const SearchResult&) { return true; }).Found;
        for (QString& name : names)
            name = QFileInfo(name).fileName();
        names.sort();
        return names.join(u' ');
    }

    TemporaryFolder folder;
    TSearchOptions options;
};

TEST_F(PhotoSearch, FindsImagesByName)
{
    for (const char* name : {"Home[1].JPG", "home1.png", "home.txt", ".a.gif", "x.jpg/deep/b.bmp", ".hidden/c.jpg"})
        folder.write(name, "x");
    ASSERT_TRUE(QFile::link(folder.path(), folder / u"loop"_s));
    const QString all = u".a.gif Home[1].JPG b.bmp home1.png"_s;
    const std::pair<QString, QString> cases[] = {{{}, all},
                                                 {u"*.*"_s, all},
                                                 {u"*home*.jpg"_s, u"Home[1].JPG"_s},
                                                 {u"home[1].*"_s, u"Home[1].JPG"_s},
                                                 {u"?.bmp"_s, u"b.bmp"_s},
                                                 {u"home"_s, {}},
                                                 {u"*.txt"_s, {}}};
    options.use_FileMask = true;
    for (const auto& [mask, expected] : cases) {
        options.FileMask = mask;
        EXPECT_EQ(found(), expected) << qPrintable(mask);
    }
    options.use_FileMask = false;
    EXPECT_EQ(found(), all);
    EXPECT_EQ(Search_FindFiles(options, [](const SearchResult& soFar) { return soFar.Found.size() < 2; }).Found.size(),
              2);
}

TEST_F(PhotoSearch, FindsImagesBySizeAndFileDate)
{
    const QDateTime midnight = QDate(2012, 11, 8).startOfDay();
    for (const int size : {99, 100, 101}) {
        folder.write(u"%1.png"_s.arg(size), QByteArray(size, 'x'));
        QFile file(folder / u"%1.png"_s.arg(size));
        ASSERT_TRUE(file.open(QIODevice::Append));
        ASSERT_TRUE(file.setFileTime(midnight.addSecs(size - 100), QFile::FileModificationTime));
    }
    options.use_FileSize = true;
    options.Size_Bytes = 100;
    using enum SizeComparison;
    for (const auto& [comparison, expected] : {std::pair{Equal, "100.png"}, {Greater, "101.png"}, {Less, "99.png"}}) {
        options.Size_Cmp = comparison;
        EXPECT_EQ(found(), QString(expected));
    }
    options.use_FileDate = true;
    options.FileDate_1 = options.FileDate_2 = midnight.date();
    EXPECT_EQ(found(), QString());
    options.use_FileSize = false;
    EXPECT_EQ(found(), u"100.png 101.png"_s);
}

TEST_F(PhotoSearch, FindsImagesByTagsAndShootingDate)
{
    const auto make = [this](const QString& name, const QString& taken, const QString& city, const QString& keyword) {
        rig::makePhoto(folder / name, {16, 16},
                       {u"-IPTC:CodedCharacterSet=UTF8"_s, u"-DateTimeOriginal="_s + taken, u"-IPTC:City="_s + city,
                        u"-IPTC:Keywords=old"_s, u"-IPTC:Keywords="_s + keyword});
    };
    make(u"a.jpg"_s, u"2012:11:07 00:01:00"_s, u"Šabac"_s, u"sea"_s);
    make(u"b.jpg"_s, u"2012:11:09 23:59:00"_s, u"šabac"_s, u"hill"_s);
    make(u"c.jpg"_s, u"2012:11:10 00:00:00"_s, u"Niš"_s, u"seaside"_s);
    rig::makePhoto(folder / u"undated.jpg"_s, {16, 16});
    folder.write(u"damaged.jpg"_s, "no photo");

    struct Case {
        QString city, keyword;
        TagMode mode;
        bool caseSensitive;
        QString expected;
    };
    const Case cases[] = {{u"ŠAB"_s, u"sea"_s, TagMode::And, false, u"a.jpg"_s},
                          {u"ŠAB"_s, u"side"_s, TagMode::Or, false, u"a.jpg b.jpg c.jpg"_s},
                          {u"šab"_s, u"old"_s, TagMode::And, true, u"b.jpg"_s},
                          {u"Niš"_s, {}, TagMode::And, false, {}},
                          {u"Niš"_s, {}, TagMode::Or, false, u"c.jpg"_s}};
    options.TagCheck[Tag::City] = options.TagCheck[Tag::Keywords] = true;
    for (const Case& c : cases) {
        options.TagText.City = c.city;
        options.TagText.Keywords = c.keyword;
        options.AND_OR_Mode = c.mode;
        options.CaseSensitive = c.caseSensitive;
        EXPECT_EQ(found(), c.expected) << "case " << &c - cases;
    }

    options.TagCheck = TTagInfo_Bool();
    options.use_EXIFDate = true;
    options.ExifDate_1 = QDate(2012, 11, 7);
    options.ExifDate_2 = QDate(2012, 11, 9);
    EXPECT_EQ(found(), u"a.jpg b.jpg"_s);
}

} // namespace
} // namespace galvina
