#include "apps/galvina/catalog/catalog.h"

#include "apps/galvina/catalog/catalog_dates.h"
#include "apps/galvina/images/photos_for_tests.h"
#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QFileInfo>

#include <gtest/gtest.h>

namespace galvina {
namespace {

class PhotoCatalog : public testing::Test {
protected:
    void SetUp() override
    {
        for (const QString& file : files)
            rig::makePhoto(file, {64, 48});
    }

    static QString column(const Catalog& catalog, const QString& name)
    {
        QStringList values;
        EXPECT_TRUE(catalog.select({}, [&](const CatalogRow& row) {
            values += QFileInfo(row.text(name)).fileName();
            return true;
        }));
        return values.join(u' ');
    }

    TemporaryFolder folder;
    const QStringList files = {folder / u"a.jpg"_s, folder / u"b.jpg"_s, folder / u"c.jpg"_s};
    rig::Progress progress;
};

TEST_F(PhotoCatalog, HoldsTheReadableFilesOfTheLastFillingAsFarAsItCame)
{
    rig::makePhoto(files[0], {32, 16}, {u"-IPTC:ProgramVersion=1.10"_s, u"-FNumber=2.8"_s});
    folder.write(u"b.jpg"_s, "no photo");
    folder.write(u"list/Default.lst"_s, "no database");
    Catalog catalog(folder / u"list"_s);
    ASSERT_TRUE(catalog.Fill_DB_FromFiles(files, progress));
    EXPECT_EQ(catalog.fileName(), folder / u"list/Default.lst"_s);
    EXPECT_EQ(progress.failures, QStringList{u"b.jpg"_s});
    EXPECT_EQ(column(catalog, u"aFilename"_s), u"a.jpg c.jpg"_s);
    EXPECT_EQ(column(catalog, u"aSoftVer"_s), u"1.10 "_s);
    EXPECT_EQ(column(catalog, u"aFNumber"_s), u"2.8 "_s);
    EXPECT_EQ(column(catalog, u"aSizeImg"_s), u"32x16 64x48"_s);

    progress.before = [this](const QString& file) { return file != files[2]; };
    ASSERT_TRUE(catalog.Fill_DB_FromFiles(files, progress));
    EXPECT_EQ(column(catalog, u"aFileName"_s), u"a.jpg"_s);
    EXPECT_EQ(catalog.rowCount(), 1);
}

TEST_F(PhotoCatalog, TwoProgramsAndAReadOnlyFileDoNotDisturbEachOther)
{
    const QString list = folder / u"list"_s;
    {
        Catalog first(list), second(list);
        ASSERT_TRUE(first.Fill_DB_FromFiles({files[0]}, progress));
        ASSERT_TRUE(second.Fill_DB_FromFiles({files[1]}, progress));
        EXPECT_EQ(column(first, u"aFileName"_s) + column(second, u"aFileName"_s), u"a.jpgb.jpg"_s);
    }
    const QByteArray before = folder.read(u"list/Default.lst"_s);
    ASSERT_TRUE(QFile::setPermissions(list + u"/Default.lst"_s, QFile::ReadOwner));
    QString own;
    {
        Catalog another(list);
        ASSERT_TRUE(another.Fill_DB_FromFiles({files[2]}, progress));
        own = another.fileName();
    }
    EXPECT_FALSE(QFile::exists(own));
    EXPECT_EQ(folder.read(u"list/Default.lst"_s), before);
}

TEST(PhotoCatalogDates, EverySecondComesBackAsItWasStored)
{
    for (const QDate day : {QDate(1, 1, 1), QDate(1850, 3, 2), QDate(2012, 3, 25), QDate(9999, 12, 31)}) {
        for (int second = 0; second < 86400; second += 13) {
            const QDateTime moment(day, QTime(23, 59, 59).addSecs(-second), Qt::UTC);
            ASSERT_EQ(fromCatalogDate(catalogDate(day, moment.time())), moment);
        }
    }
    EXPECT_EQ(TOSTRING(fromCatalogDate(41220.5), u"YYYY M D H24 N S"), u"2012 11 7 12 0 0"_s);
    EXPECT_FALSE(fromCatalogDate(1e300).isValid());
}

} // namespace
} // namespace galvina
