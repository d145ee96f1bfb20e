#include "apps/galvina/masks/rename.h"

#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/photos_for_tests.h"
#include "apps/galvina/masks/mask.h"
#include "apps/galvina/records/fields.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QLocale>

#include <gtest/gtest.h>

namespace galvina {
namespace {

class Rename : public testing::Test {
protected:
    Rename()
    {
        tags.Date = {2008, 6, 5};
        tags.Time = {14, 3, 9};
        tags.Make = u"Nadir"_s;
    }
    Renaming planned(const QString& mask) const { return RenamePlan(mask).Rename_Apply(folder / u"IMG.JPG"_s, tags); }
    static QStringList previewed(const QStringList& files, const QString& mask)
    {
        RenamePlan plan(mask);
        QStringList targets;
        for (const QString& file : files)
            targets += plan.preview(file, LoadTagFromFile(file).value().tags).target;
        return targets;
    }
    QStringList names() const { return QDir(folder.path()).entryList(QDir::Files | QDir::Hidden, QDir::Name); }

    TemporaryFolder folder;
    TTagInfo tags;
};

TEST(Masks, TheirEditorOffersEveryDateCode)
{
    for (const DateCode& code : dateCodes())
        EXPECT_TRUE(std::ranges::any_of(PhotoFields(), [&](const TPhotoFields& field) {
            return field.InMaskEditor && field.TagName.compare(code.name, Qt::CaseInsensitive) == 0;
        })) << code.name.toString().toStdString();
}

TEST_F(Rename, MasksAreExpanded)
{
    tags.Title = u"a/b?\nc\\d"_s;
    tags.Author = u"<City> <yy>"_s;
    tags.City = u"Niš"_s;
    const std::pair<QString, QString> cases[] = {
        {u"<yyyy>-<mm>-<dd> [<hh>-<nn>-<ss>]"_s, u"2008-06-05 [14-03-09].jpg"_s},
        {u"<DateTime>,<Date>,<Time>"_s, u"20080605 14.03.09,20080605,14.03.09.jpg"_s},
        {u"<m> <D> <H> <N> <S> <Month><Day><Hour><Min><Sec>"_s, u"6 5 14 3 9 0605140309.jpg"_s},
        {u"<MMM>"_s, QLocale().monthName(6, QLocale::ShortFormat) + u".jpg"_s},
        {u"<Year>\\<Make>\\<State>\\<Title>"_s, u"2008/Nadir/abc/d.jpg"_s},
        {u"<Make>\\<Author>"_s, u"Nadir/Niš 08.jpg"_s},
        {u"<yyyy> <FileName>"_s, u"2008 IMG.jpg"_s},
        {u"x\\<Credit> <yyyy> <Credit>"_s, u"x/2008.jpg"_s},
        {u"con\\Lpt1"_s, u"_con/_Lpt1.jpg"_s}}; // devices of Windows
    for (const auto& [mask, name] : cases)
        EXPECT_EQ(planned(mask).target, folder / name);
    EXPECT_EQ(RenamePlan(u"00123-<Date>"_s).Rename_Apply(folder / u"a.JPEG"_s, tags).target,
              folder / u"00123-20080605.jpg"_s);
    EXPECT_EQ(planned(u"c:\\Some photos\\<Date>"_s).target, files::native(u"C:\\Some photos\\20080605.jpg"_s));
    EXPECT_EQ(planned(u"..\\<Date>"_s).target, QFileInfo(folder.path()).path() + u"/20080605.jpg"_s);

    tags = {};
    EXPECT_EQ(planned(u"<Date>"_s).target, folder / u"IMG.JPG"_s);
    EXPECT_TRUE(planned(u"<Date>"_s).undated && !planned(u"x"_s).undated);
    EXPECT_TRUE(planned(u"<Title>"_s).nameless && planned(u"x\\"_s).nameless);
}

TEST_F(Rename, NoTagLeadsOutOfTheFolder)
{
    for (const QString& hostile : {u"..\\..\\x"_s, u"C:\\x"_s, u"../../x"_s, u"/etc/x"_s, u".?.\\x"_s, u" .. \\x"_s,
                                   u"."_s, u".."_s, u"\\\\server\\x"_s, u"<City><Keywords>"_s.repeated(2000)}) {
        tags.Author = tags.City = tags.Keywords = tags.Title = hostile;
        for (const QString& mask : {u"<Title>"_s, u"<Title>\\a"_s, u"<Author><Title>\\a"_s, u".<Title>\\a"_s}) {
            const QString target = QDir::cleanPath(planned(mask).target);
            EXPECT_TRUE(target.startsWith(folder.path() + u'/')) << qPrintable(target);
            EXPECT_LT(target.size(), 10'000);
        }
    }
}

TEST_F(Rename, ThePreviewIsWhatTheRunDoesAndNoNameIsTakenTwice)
{
    rig::makePhoto(folder / u"1.JPG"_s, {16, 16}, {u"-AllDates=2012:11:07 09:00:00"_s});
    QStringList files;
    for (const QString& name : {u"1.JPG"_s, u"2.JPG"_s, u"3.jpg"_s}) {
        folder.write(name, folder.read(u"1.JPG"_s));
        files += folder / name;
    }
    folder.write(u"photo_copy_000.jpg"_s, "another");

    const std::pair<QString, QStringList> runs[] = {
        {u"photo"_s, {u"photo.jpg"_s, u"photo_copy_001.jpg"_s, u"photo_copy_002.jpg"_s}},
        {u"00123-<YYYY><MM><DD>"_s, {u"00123-20121107.jpg"_s, u"00123-20121107-1.jpg"_s, u"00123-20121107-2.jpg"_s}},
        {u"00123-<Date>"_s, {u"00123-20121107.jpg"_s, u"00123-20121107-1.jpg"_s, u"00123-20121107-2.jpg"_s}}};
    for (const auto& [mask, expected] : runs) {
        const QStringList targets = previewed(files, mask);
        rig::Progress progress;
        List_Rename(files, mask, progress);
        EXPECT_EQ(progress.doneCount, 3);
        for (int i = 0; i < 3; ++i)
            EXPECT_TRUE(targets[i] == folder / expected[i] && folder.has(expected[i])) << qPrintable(targets[i]);
        EXPECT_EQ(names().size(), 4);
        files = targets;
    }
}

TEST_F(Rename, ThePreviewIsTrueAlsoOfFoldersThatTheRunMakes)
{
    QStringList files;
    for (const QString& title : {u"Sea"_s, u"Sun"_s, u"sea"_s}) {
        files += folder / u"%1.jpg"_s.arg(files.size());
        rig::makePhoto(files.last(), {16, 16}, {u"-IPTC:ObjectName="_s + title});
    }
    const QStringList targets = previewed(files, u"new\\<Title>\\x"_s);
    EXPECT_EQ(targets, (QStringList{folder / u"new/Sea/x.jpg"_s, folder / u"new/Sun/x.jpg"_s,
                                    folder / u"new/sea/x_copy_000.jpg"_s}));
    rig::Progress progress;
    const QHash<QString, QString> renamed = List_Rename(files, u"new\\<Title>\\x"_s, progress);
    for (int i = 0; i < 3; ++i)
        EXPECT_TRUE(renamed[files[i]] == targets[i] && QFile::exists(targets[i])) << qPrintable(renamed[files[i]]);
}

TEST_F(Rename, WhatCannotBeRenamedKeepsItsNameAndIsReported)
{
    rig::makePhoto(folder / u"untitled.jpg"_s, {16, 16});
    folder.write(u"broken.jpg"_s, "no picture");
    folder.write(u"notes.txt"_s, "");
    const QStringList before = names();
    const QStringList files = {folder / u"untitled.jpg"_s, folder / u"broken.jpg"_s, folder / u"notes.txt"_s};
    for (const QString& mask : {u"<Title>"_s, u"<YYYY> a"_s, u"notes.txt\\a"_s, QString(300, u'x')}) {
        rig::Progress progress;
        List_Rename(files, mask, progress);
        EXPECT_EQ(progress.failures, (QStringList{u"untitled.jpg"_s, u"broken.jpg"_s}));
        EXPECT_EQ(progress.skippedCount, 1);
        EXPECT_EQ(names(), before);
    }
}

} // namespace
} // namespace galvina
