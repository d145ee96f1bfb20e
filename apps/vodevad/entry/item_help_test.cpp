#include "apps/vodevad/entry/item_help.h"

#include "platform/tables/table.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <gtest/gtest.h>

using namespace database;

TEST(ItemHelp, TellsWhyAReadingOfTheHistoryCannotBeChanged)
{
    tables::Row item = tables::Table::inMemory(APT).blank();
    tables::Row machine = tables::Table::inMemory(APS).blank();
    item.set(DAT1_, QDate(2014, 3, 8));
    item.set(VEZA_, u"777");
    EXPECT_TRUE(entry::HELP_ZA_UPIS_U_STAVKU(item, machine).text.contains(u"only for the date: 08.03.2014"));

    item.set(DAT3_, QDate(2014, 4, 1));
    const struct {
        QStringView item, machine;
        bool sameCompany;
    } cases[] = {{u"777", u"777", true},
                 {u"777", u"", true},
                 {u"777", u"888", false},
                 {u"1234567890123", u"1234567890123456", true}, // a reading keeps only the beginning of the number
                 {u"1234567890123", u"1234567890124456", false}};
    for (const auto& of : cases) {
        item.set(VEZA_, of.item);
        machine.set(JMBR_, of.machine);
        const QString text = entry::HELP_ZA_UPIS_U_STAVKU(item, machine).text;
        EXPECT_TRUE(text.contains(u"locked for further changes 01.04.2014"));
        EXPECT_EQ(text.contains(u"KOREKCIJA STAVKE NIJE DOZVOLJENA"), !of.sameCompany) << of.machine.toUtf8().data();
        EXPECT_EQ(text.contains(u"CORRECTION ITEMS NOT ALLOWED"), !of.sameCompany);
        EXPECT_FALSE(text.contains(u'&'));
    }
}
