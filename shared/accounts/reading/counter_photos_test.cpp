#include "shared/accounts/reading/counter_photos.h"

#include "platform/text/literals.h"
#include "shared/accounts/reading/items_for_tests.h"
#include "shared/accounts/steps/account_work_copy.h"

using namespace accounts;
using namespace database;

TEST(CounterPhotos, BelongToTheReadingThatTheirNameTells)
{
    const AccountFolder folder;
    const QDate photographed[] = {{2012, 11, 1}, {2012, 11, 2}, {2012, 11, 3}};
    const QDate others[] = {{2012, 11, 4}, {2012, 11, 5}, {2012, 11, 6}};
    for (const char* name : {"00123-20121101.JPG", "00123-20121102-1.jpg", "00123-20121103ab.JPG",
                             "00123-20121104-10.JPG", "00124-20121105.JPG", "00123-20121106.PNG", "12   -20121101.JPG"})
        folder.write(u"FOTO/"_s + name, "x");

    const CounterPhotos photos(folder.path(), "00123");
    for (const QDate date : photographed)
        EXPECT_TRUE(photos.has(date)) << date.day();
    for (const QDate date : others)
        EXPECT_FALSE(photos.has(date)) << date.day();
    EXPECT_TRUE(CounterPhotos(folder.path(), "12").has(photographed[0]));
    EXPECT_FALSE(CounterPhotos(folder / "missing", "00123").has(photographed[0]));
    EXPECT_TRUE(
        CounterPhotos::pattern(folder.path(), "00123", photographed[0]).endsWith("\\FOTO\\00123-20121101??.JPG"));
    EXPECT_FALSE(CounterPhotos::pattern("", "../x", photographed[0]).contains(u'/'));

    folder.add("00123", photographed[0], 100);
    folder.add("00123", others[0], 200);
    AccountWorkCopy account({.folder = folder.path(), .machine = "00123"});
    account.markPhotos();
    EXPECT_EQ(account.items().row(1).text(ZNAK_) + u'|' + account.items().row(2).text(ZNAK_), "F|");
    EXPECT_EQ(folder.open().row(1).text(ZNAK_), "");
}
