#include "shared/session/database_address.h"

#include "platform/text/literals.h"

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
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"godina"_s, c.address), c.year);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"FIRMA"_s, c.address), c.firm);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"DIRFIRME"_s, c.address), c.firmFolder);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"DIRFIRMI"_s, c.address), c.firmsFolder);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"DIRBAZE"_s, c.address), c.baseFolder);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"DIR"_s, c.address), c.above);
        EXPECT_EQ(FI_SERVER_PARSIRAJ(u"DRAJV"_s, c.address), c.drive);
    }
    EXPECT_EQ(DatabaseAddress(u"/home/ana/Firme/Firma-01/2024"_s).withYear(u"2025"_s).text(),
              u"/home/ana/Firme/Firma-01/2025"_s)
        << "folders are made and opened in their own spelling";
}

TEST(DatabaseAddress, FollowsACarriedProgramFolder)
{
    const struct {
        QString stored;
        ProgramPlace program;
        QStringList folders; // that are there
        QString address, formerDrive, header;
    } cases[] = {
        {u"E:\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         {u"F:/VODEVAD"_s, {}},
         {},
         u"F:\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         u"E"_s,
         u"Change drive:"_s},
        {u"F:\\VODEVAD\\FIRME\\FIRMA-1\\2014  "_s,
         {u"F:/VODEVAD"_s, {}},
         {},
         u"F:\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         {},
         u"Work in local:"_s},
        {u"e:\\DATA\\FIRME\\FIRMA-1\\2014"_s,
         {u"E:/DATA"_s, {}},
         {},
         u"E:\\DATA\\FIRME\\FIRMA-1\\2014"_s,
         u"e"_s,
         u"Change drive:"_s},
        {u"Z:\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         {u"C:/VODEVAD"_s, u"C:/VODEVAD"_s},
         {},
         u"Z:\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         {},
         u"Work in local:"_s},
        {u"\\\\FS1\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         {u"F:/VODEVAD"_s, {}},
         {},
         u"\\\\FS1\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         {},
         u"Work in network:"_s},
        {u"\\\\FS1\\C:\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         {u"/opt/suite"_s, u"/opt/suite"_s},
         {u"/opt/suite/FIRME/FIRMA-1/2014"_s},
         u"\\\\FS1\\C:\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         {},
         u"Work in network:"_s},
        // without a drive letter the folders that are there decide too
        {u"D:\\VODEVAD\\FIRME\\FIRMA-1\\2014"_s,
         {u"/opt/suite"_s, u"/opt/suite"_s},
         {u"/opt/suite/FIRME/FIRMA-1/2014"_s},
         u"/opt/suite/FIRME/FIRMA-1/2014"_s,
         u"D"_s,
         u"Change drive:"_s},
        {u"/mnt/data/FIRME/FIRMA-1/2014"_s,
         {u"/opt/suite"_s, u"/opt/suite"_s},
         {u"/mnt/data/FIRME/FIRMA-1/2014"_s, u"/opt/suite/FIRME/FIRMA-1/2014"_s},
         u"/mnt/data/FIRME/FIRMA-1/2014"_s,
         {},
         u"Work in local:"_s},
        {u"/mnt/data/FIRME/FIRMA-1/2014"_s, // the shared drive is off, and an old copy lies in the program folder
         {u"/opt/suite"_s, u"/opt/suite"_s},
         {u"/opt/suite/FIRME/FIRMA-1/2014"_s},
         u"/mnt/data/FIRME/FIRMA-1/2014"_s,
         {},
         u"Work in local:"_s},
        {u"/mnt/data/FIRME/FIRMA-1/2014"_s, // the same at the first start in another place
         {u"/opt/suite"_s, u"/home/ana/suite"_s},
         {u"/opt/suite/FIRME/FIRMA-1/2014"_s},
         u"/mnt/data/FIRME/FIRMA-1/2014"_s,
         {},
         u"Work in local:"_s},
        {u"/home/ana/suite/Firme/FIRMA-1/2014"_s,
         {u"/opt/suite"_s, u"/home/ana/suite"_s},
         {u"/opt/suite/Firme/FIRMA-1/2014"_s},
         u"/opt/suite/Firme/FIRMA-1/2014"_s,
         u"/home/ana/suite"_s,
         u"Change drive:"_s},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.stored.toStdString() + " from " + c.program.now.toStdString());
        const Repointed now =
            repoint(c.stored, c.program, [&](const QString& folder) { return c.folders.contains(folder); });
        EXPECT_EQ(now.address, c.address);
        EXPECT_EQ(now.formerDrive, c.formerDrive);
        EXPECT_EQ(now.location.section(u';', 0, 0), c.header);
        EXPECT_EQ(now.location.section(u';', -1), c.address);
    }
}

} // namespace
