#include "shared/accounts/reading/operation_types.h"

#include <gtest/gtest.h>

using namespace accounts;

TEST(OperationTypes, TellWhatAReadingMeansForItsMoney)
{
    using enum ReadingKind;
    const struct {
        QStringView operation;
        ReadingKind kind;
    } cases[] = {{u"ZERO           ", Zero},
                 {u" ZERO", Zero},
                 {u"ZERO 2", Play},
                 {u"INIT 2019", Start},
                 {u" TEST", Test},
                 {u"CMC ", ClearMemory},
                 {u"CMS", ClearMemory},
                 {u" CMC", Play},
                 {u"cmc", Play},
                 {u"Play", Play},
                 {u"====", Play},
                 {u"", Play}};
    for (const auto& each : cases) {
        const QByteArray bytes = each.operation.toUtf8();
        EXPECT_EQ(kindOf(each.operation), each.kind) << bytes.data();
        EXPECT_EQ(kindOf(QLatin1StringView(bytes)), each.kind) << bytes.data();
    }
}

TEST(OperationTypes, ListOfOperationTypesOpensOnTheItemsOwn)
{
    EXPECT_EQ(placeOfOperationType(u"CMC            "), 5);
    EXPECT_EQ(placeOfOperationType(u"===="), 4);
    for (const QStringView unknown : {u"Play", u"", u"CMCX"})
        EXPECT_EQ(placeOfOperationType(unknown), 0);
}
