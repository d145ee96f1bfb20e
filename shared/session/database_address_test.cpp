#include "shared/session/database_address.h"

#include "platform/text/literals.h"
#include "shared/session/uncalled.h"

#include <QStringList>

#include <gtest/gtest.h>

using namespace session;

namespace {

TEST(DatabaseAddress, IsTakenApartFromItsEnd)
{
    const struct {
        QString address, year, firm, firmFolder, firmsFolder, baseFolder, above, drive;
    } cases[] = {
        {u"D:\\VODEVAD\\FIRME\\FIRMA-3\\2014"_s, u"2014"_s, u"3"_s, u"D:\\VODEVAD\\FIRME\\FIRMA-3"_s,
         u"D:\\VODEVAD\\FIRME"_s, u"D:\\VODEVAD"_s, u"D:"_s, u"D"_s},
        {u"\\\\FS1\\Vodevad\\firme\\firma-12\\2013\\"_s, u"2013"_s, u"12"_s, u"\\\\FS1\\VODEVAD\\FIRME\\FIRMA-12"_s,
         u"\\\\FS1\\VODEVAD\\FIRME"_s, u"\\\\FS1\\VODEVAD"_s, u"\\\\FS1"_s, u"\\"_s},
        {u"\\\\FS1\\C:\\VODEVAD\\FIRME\\FIRMA-1\\2015"_s, u"2015"_s, u"1"_s, u"\\\\FS1\\C:\\VODEVAD\\FIRME\\FIRMA-1"_s,
         u"\\\\FS1\\C:\\VODEVAD\\FIRME"_s, u"\\\\FS1\\C:\\VODEVAD"_s, u"\\\\FS1\\C:"_s, u"\\"_s},
        {u"/home/ana/šolja/FIRME/FIRMA-01/2024"_s, u"2024"_s, u"01"_s, u"/HOME/ANA/ŠOLJA/FIRME/FIRMA-01"_s,
         u"/HOME/ANA/ŠOLJA/FIRME"_s, u"/HOME/ANA/ŠOLJA"_s, u"/HOME/ANA"_s, u"/"_s},
        // The same text further to the front stays.
        {u"D:\\2014\\FIRME\\FIRMA-3\\2014"_s, u"2014"_s, u"3"_s, u"D:\\2014\\FIRME\\FIRMA-3"_s, u"D:\\2014\\FIRME"_s,
         u"D:\\2014"_s, u"D:"_s, u"D"_s},
        {u"D:\\FIRMA-12\\FIRME\\FIRMA-1\\2014"_s, u"2014"_s, u"1"_s, u"D:\\FIRMA-12\\FIRME\\FIRMA-1"_s,
         u"D:\\FIRMA-12\\FIRME"_s, u"D:\\FIRMA-12"_s, u"D:"_s, u"D"_s},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.address.toStdString());
        EXPECT_EQ(FI_GODINA(c.address), c.year);
        EXPECT_EQ(FI_FIRMA(c.address), c.firm);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"dirfirme"_s, c.address), c.firmFolder);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"DIRFIRMI"_s, c.address), c.firmsFolder);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"DIRBAZE"_s, c.address), c.baseFolder);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"DIR"_s, c.address), c.above);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"DRAJV"_s, c.address), c.drive);
    }
    EXPECT_EQ(DatabaseAddress(u"/home/ana/Firme/Firma-01/2024"_s).withYear(u"2025"_s).text(),
              u"/home/ana/Firme/Firma-01/2025"_s)
        << "folders are made and opened in their own spelling";
}

TEST(DatabaseAddress, GoesWithTheProgramFolderThatItLiesIn)
{
    const struct {
        QString stored, before, now, found;
    } cases[] = {
        {u"/home/ana/suite/Firme/FIRMA-1/2014"_s, u"/home/ana/suite"_s, u"/media/stick"_s,
         u"/media/stick/Firme/FIRMA-1/2014"_s},
        {u"/home/ana/suite/copy/FIRME/FIRMA-1/2014"_s, u"/home/ana/suite"_s, u"/home/ana/suite/copy"_s,
         u"/home/ana/suite/copy/FIRME/FIRMA-1/2014"_s},
        {u"/home/ana/suite/copy/FIRME/FIRMA-1/2014"_s, u"/home/ana/suite/copy"_s, u"/home/ana/suite"_s,
         u"/home/ana/suite/FIRME/FIRMA-1/2014"_s},
        {u"/home/ana/suite2/FIRME/FIRMA-1/2014"_s, u"/home/ana/suite"_s, u"/srv/copy"_s,
         u"/home/ana/suite2/FIRME/FIRMA-1/2014"_s},
        {u"FIRME/FIRMA-1/2014"_s, u"/home/ana/suite"_s, u"/opt/Рачуни"_s, u"/opt/Рачуни/FIRME/FIRMA-1/2014"_s},
        {u"e:/vodevad/FIRME/FIRMA-1/2014"_s, u"E:/VODEVAD"_s, u"F:/"_s, u"F:\\FIRME\\FIRMA-1\\2014"_s},
        {u"E:\\FIRME\\FIRMA-1\\2014"_s, u"E:/"_s, u"/media/stick"_s, u"/media/stick/FIRME/FIRMA-1/2014"_s},
        {u"//FS1/VODEVAD/FIRME/FIRMA-1/2014"_s, u"//FS1/VODEVAD"_s, u"//FS2/NEW"_s,
         u"\\\\FS2\\NEW\\FIRME\\FIRMA-1\\2014"_s},
        {u"Z:/FIRME/FIRMA-1/2014"_s, u"C:/VODEVAD"_s, u"D:/VODEVAD"_s, u"Z:\\FIRME\\FIRMA-1\\2014"_s},
    };
    for (const auto& c : cases)
        EXPECT_EQ(addressNow(c.stored, c.before, c.now).text(), c.found) << c.stored.toStdString();
}

} // namespace
