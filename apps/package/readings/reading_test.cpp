#include "apps/package/readings/reading.h"

#include "platform/text/literals.h"
#include "shared/database/layouts.h"
#include "shared/machine_tables/layouts.h"

#include <gtest/gtest.h>

using namespace database;
using tables::Row;

TEST(NewReading, KeepsTheMachineAndItsRatesAndNothingOfTheOldReading)
{
    const QDate day(2009, 3, 30);
    Row last(tables::Structure::of(ZUDUVEZE));
    for (const auto& column : last.structure()->columns())
        last.setStored({column.name.constData()}, column.type == tables::FieldType::Date ? "20090228" : "7");

    const Row reading = package::newReading(last, QDateTime(day, QTime(9, 5, 59)));
    QStringList keptNumbers, changedTexts;
    for (const auto& column : last.structure()->columns()) {
        const Field field{column.name.constData()};
        if (column.type == tables::FieldType::Number && reading.hundredths(field) != 0)
            keptNumbers += QString::fromLatin1(column.name);
        else if (column.type != tables::FieldType::Number && reading.text(field) != last.text(field))
            changedTexts += QString::fromLatin1(column.name) + u'=' + reading.text(field);
    }
    EXPECT_EQ(keptNumbers.join(u' '), u"ODNOS_ DENOMIN_ PROC0_ PROC1_ MESEC_ PROCX_ PROC2_ PROC3_ PROC4_"_s);
    QStringList keptTexts; // of the reading, not of its machine
    for (const tables::FieldSpec& spec : APT.fields)
        if (spec.type == tables::FieldType::Text && reading.text(spec.field) == last.text(spec.field))
            keptTexts += QString::fromLatin1(spec.field.name);
    EXPECT_EQ(keptTexts.join(u' '), u"ROBS_ GRUP_ LICE_ VEZA_ STAT_"_s);
    EXPECT_EQ(changedTexts.join(u' '),
              u"DATOTP_= DATNAB_= DAT3_= DAT2_= DAT1_=20090330 OPIS_=Play ZNAK_= FLAG_= SAT1_=09:05"_s);

    const Row withClockBehind = package::newReading(reading, day.addDays(-5).startOfDay());
    EXPECT_EQ(withClockBehind.date(DAT0_), day);
    EXPECT_EQ(withClockBehind.date(DAT1_), day);
}
