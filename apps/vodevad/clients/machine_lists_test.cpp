#include "apps/vodevad/clients/machine_lists.h"

#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <gtest/gtest.h>

using namespace database;

TEST(MachineLists, ACompanyShowsEachFormerMachineOnceAsItWasThen)
{
    const ProgramFolder folder;
    using Texts = std::initializer_list<std::pair<tables::Field, const char16_t*>>;
    const auto add = [&](const TableLayout& layout, const Texts& texts, std::pair<tables::Field, QDate> date) {
        tables::Table table(folder.path(), layout);
        tables::Row row = table.blank();
        for (const auto& [field, text] : texts)
            row.set(field, QStringView(text));
        row.set(date.first, date.second);
        ASSERT_TRUE(table.append(row));
    };
    for (const TableLayout* layout : {&APS, &APSI, &APT})
        ASSERT_TRUE(tables::createTable(folder.path(), *layout));
    const QDate first(2024, 5, 1), second(2025, 3, 1);
    const auto* number = u"12345678901234"; // readings hold 13 characters of it
    add(APS, {{ROBS_, u"00001"}, {ROBN_, u"KING"}, {JMBR_, number}, {OBJEKAT_, u"Sala"}, {ADRESA_, u"Lipova 3"}},
        {DAT1_, {}});
    add(APS, {{ROBS_, u"00002"}, {ROBN_, u"QUEEN"}, {JMBR_, u"7"}, {OBJEKAT_, u"Klub"}}, {DAT1_, {}});
    add(APSI, {{ROBS_, u"00002"}, {ROBN_, u"OLD QUEEN"}, {OBJEKAT_, u"Bar"}}, {DATOTP_, first});
    add(APSI, {{ROBS_, u"00002"}, {ROBN_, u"NEWER QUEEN"}, {OBJEKAT_, u"Bar"}}, {DATOTP_, second});
    for (const QDate stay : {second, first, second})
        add(APT, {{ROBS_, u"00002"}, {VEZA_, u"1234567890123"}}, {DAT3_, stay});
    add(APT, {{ROBS_, u"00001"}, {VEZA_, u"1234567890123"}}, {DAT3_, {}});
    add(APT, {{ROBS_, u"00009"}, {VEZA_, u"1234567890123"}}, {DAT3_, first});

    ScriptedBoxes boxes;
    boxes.expectView({});
    clients::NADJI_SVE_SIFRE_APARATA_U_FIRMI(folder.path(), QString::fromUtf16(number), u"Igre"_s);
    const QStringList lines =
        QString::fromLatin1(folder.read(boxes.last().text.mid(folder.path().size() + 1))).split(u"\r\n  "_s);
    ASSERT_EQ(lines.size(), 13);
    const QString beginnings[] = {u"1     00009 * ERROR - UNIT IS NOT IN H-REGISTER *"_s, u"2     00002 NEWER QUEEN"_s,
                                  u"3     00001 KING"_s};
    for (int i = 0; i < 3; ++i)
        EXPECT_TRUE(lines[9 + i].startsWith(beginnings[i])) << lines[9 + i].toStdString();
    EXPECT_TRUE(lines[10].contains(u"= N O T  I N  C O M P A N Y ="));
    EXPECT_TRUE(lines[11].contains(u"Lipova 3"));
}
