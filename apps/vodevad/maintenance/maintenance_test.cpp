#include "platform/tables/maintenance.h"

#include "apps/vodevad/maintenance/operations.h"
#include "apps/vodevad/maintenance/special_operations.h"
#include "apps/vodevad/maintenance/structure_change.h"
#include "apps/vodevad/maintenance/uncalled.h"
#include "platform/text/literals.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/database/maintenance_boxes.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QFile>
#include <QSet>

#include <gtest/gtest.h>

using namespace database;
using tables::Access;
using tables::Row;
using tables::Table;

namespace {

class Maintenance : public testing::Test {
protected:
    ProgramFolder program;
    const QString folder = program.path() + "/data";
    ScriptedBoxes boxes;

    void SetUp() override
    {
        QDir().mkpath(folder);
        ASSERT_TRUE(XX__INIT(folder));
    }

    void add(const TableLayout& layout, const std::vector<std::pair<Field, QString>>& texts,
             const std::vector<std::pair<Field, QDate>>& dates = {})
    {
        Table table(folder, layout);
        Row row = table.blank();
        for (const auto& [field, text] : texts)
            row.set(field, text);
        for (const auto& [field, date] : dates)
            row.set(field, date);
        ASSERT_TRUE(table.append(row));
    }

    QStringList column(const TableLayout& layout, Field field)
    {
        QStringList values;
        Table(folder, layout).forEach([&](const Row& row) {
            values += row.text(field);
            return true;
        });
        return values;
    }
};

const QDate march(2024, 3, 19);

} // namespace

TEST_F(Maintenance, ReconstructionMendsSpoiledIndexesAndNamesWhatItCannot)
{
    add(APT, {{ROBS_, "00012"}}, {{DAT1_, march}});
    QByteArray index = program.read("data/APT.NTX");
    ASSERT_TRUE(index.contains("00012"));
    program.write("data/APT.NTX", index.replace("00012", "99999"));
    const auto readings = [&] { return Table(folder, APT).orderBy(byCodeAndReading).range({u"00012"_s}).count(); };
    ASSERT_EQ(readings(), 0);
    EXPECT_TRUE(NTX_NAPRAVI(folder).isEmpty());
    EXPECT_EQ(readings(), 1);

    program.write("data/APX.DBF", "no table");
    boxes.expect("APX.DBF");
    EXPECT_TRUE(NTX_NAPRAVI(folder).value(0).endsWith("damaged"));
    boxes.expect("not found");
    EXPECT_FALSE(NTX_NAPRAVI(folder + "/gone").isEmpty());
}

TEST_F(Maintenance, MonthFillOfAnOldTableNamesTheChangeOfStructure)
{
    ASSERT_TRUE(QFile::remove(folder + "/APT.DBF"));
    const TableLayout old = layoutBefore(APT, MESEC_);
    ASSERT_TRUE(tables::createTable(folder, old));
    add(old, {{ROBS_, "00012"}}, {{DAT1_, march}});
    boxes.expect("Upis broja meseca");
    boxes.expect("MESEC_");
    maintenance::UPIS_MESECA(folder);
    EXPECT_TRUE(boxes.last().text.contains("Menjaj strukturu"));
}

TEST_F(Maintenance, CountersAreDividedAndMachinesGetDemonstrationValues)
{
    add(APT, {{ROBS_, "00012"}, {ULAZ1_, "10.00"}, {IZLA2_, "11"}, {ZARA1_, "9.00"}});
    boxes.expect("Deljenje");
    boxes.expect("10.00\n3.33");
    boxes.expect("Rebuild accounts", 2);
    boxes.expect("Gotovo");
    maintenance::MAKE_PROFIT(folder);
    const Row item = Table(folder, APT).row(1);
    EXPECT_EQ(QList({item.hundredths(ULAZ1_), item.whole(IZLA2_), item.hundredths(ZARA1_)}),
              QList<qint64>({333, 4, 900}));

    for (int i = 1; i <= 10; ++i)
        add(APS, {{ROBS_, QString::number(i)}, {TIP1_, i == 5 ? "SERVER 2" : ""}});
    boxes.expect("Gotovo");
    boxes.expect("END");
    maintenance::TEST18(folder);
    EXPECT_EQ(column(APS, GRUP_).join(u' '), "01 01 01 02 04 02 03 03 03 03");
    EXPECT_TRUE(column(APS, ROBN_)[4].startsWith("SERVER-00000005-"));
    const QStringList games = column(APS, TIP3_).first(3);
    EXPECT_EQ(QSet(games.begin(), games.end()).size(), 3);

    boxes.expect("GK_1.DBF");
    maintenance::TEST111(folder);
}

TEST_F(Maintenance, CompaniesGetNumbersByTheirNames)
{
    const char* machines[][3] = {{"00001", "Beta", "77"}, {"00002", "Alfa", "77"}, {"00003", "Gama", ""}};
    for (const auto& [code, company, number] : machines) {
        add(APS, {{ROBS_, code}, {FIRMA_, company}, {JMBR_, number}, {OBJEKAT_, company + u" bar"_s}});
        add(APT, {{ROBS_, code}, {VEZA_, "old"}}, {{DAT1_, march}});
    }
    for (const auto& [number, company] :
         {std::pair("77", "Beta"), {" 77", "Alfa"}, {"9", "Omega"}, {"77", "Alfa doo"}}) {
        add(APFIR, {{FMBR_, number}, {FNAME_, company}});
        add(APOBJ, {{FMBR_, number}, {FNAME_, company + u" BAR"_s}});
    }
    add(APSI, {{ROBS_, "00009"}, {FIRMA_, "Alfa"}}, {{DATOTP_, march}});
    add(APSI, {{ROBS_, "00009"}, {FIRMA_, "Delta"}}, {{DATOTP_, march.addDays(9)}});
    add(APTI, {{ROBS_, "00009"}}, {{DAT3_, march}});
    add(APTI, {{ROBS_, "00009"}}, {{DAT3_, march.addDays(9)}});
    add(APT, {{ROBS_, "00001"}, {VEZA_, "old"}}, {{DAT3_, march.addDays(1)}}); // belongs to no stay

    boxes.expect("ISPRAVKA BROJEVA FIRMI");
    boxes.expectCode(7, true);
    boxes.expect("GOTOVO");
    maintenance::ISPRAVKA_BROJEVA_FIRMI(folder);
    EXPECT_EQ(column(APS, JMBR_), QStringList({"2", "1", "3"}));
    EXPECT_EQ(column(APT, VEZA_), QStringList({"2", "1", "3", ""}));
    EXPECT_EQ(column(APSI, JMBR_), QStringList({"1", "5"}));
    EXPECT_EQ(column(APTI, VEZA_), QStringList({"1", "5"}));
    EXPECT_EQ(column(APFIR, FMBR_), QStringList({"2", "1", "9", "7"}));
    EXPECT_EQ(column(APOBJ, FMBR_), QStringList({"2", "1", "9", "2"})); // the last one goes by its old number

    boxes.expect("KONTROLA BROJEVA FIRMI");
    boxes.expectCode(1, true);
    boxes.expectView(QString(), [&] {
        const QByteArray report = QByteArray(program.read(QDir(program.path()).relativeFilePath(boxes.last().text)));
        EXPECT_TRUE(report.startsWith("\r\n  IZVE"));
        EXPECT_TRUE(report.contains("radnom registru aparata:\t 3\r\n"));
        EXPECT_TRUE(report.contains("brisane iz radnog registra")); // one number more in the accounts
        EXPECT_TRUE(report.contains("*** NEMA RAZLIKE"));           // in the history
    });
    maintenance::KONTROLA_BROJEVA_FIRMI(folder);
}

// A former name, or another company of the number: only people know it, and nothing would part two companies again.
TEST_F(Maintenance, ANameThatOnlyTheHistoryHasGetsANumberOfItsOwn)
{
    add(APS, {{ROBS_, "00001"}, {FIRMA_, "Alfa"}, {JMBR_, "77"}});
    add(APSI, {{ROBS_, "00001"}, {FIRMA_, "Beta"}, {JMBR_, "77"}, {OBJEKAT_, "Sala"}}, {{DATOTP_, march}});
    add(APT, {{ROBS_, "00001"}, {VEZA_, "77"}}, {{DAT3_, march}, {DAT1_, march}});
    add(APT, {{ROBS_, "00001"}, {VEZA_, "77"}}, {{DAT1_, march.addDays(1)}});
    // Venues that all machines have left stay with the company as it is called today.
    add(APSI, {{ROBS_, "00002"}, {FIRMA_, "Delta"}, {JMBR_, "35"}, {OBJEKAT_, "Sala"}}, {{DATOTP_, march}});
    for (const auto& [number, company] : {std::pair("77", "Alfa"), {"35", "Gama"}}) {
        add(APFIR, {{FMBR_, number}, {FNAME_, company}});
        add(APOBJ, {{FMBR_, number}, {FNAME_, "Sala"}});
    }
    boxes.expect("ISPRAVKA BROJEVA FIRMI");
    boxes.expectCode(7, true);
    boxes.expect("GOTOVO");
    maintenance::ISPRAVKA_BROJEVA_FIRMI(folder);
    EXPECT_EQ(column(APS, JMBR_) + column(APSI, JMBR_), QStringList({"1", "2", "3"}));
    EXPECT_EQ(column(APT, VEZA_), QStringList({"2", "1"}));
    EXPECT_EQ(column(APFIR, FMBR_), QStringList({"1", "5"}));
    EXPECT_EQ(column(APOBJ, FMBR_), QStringList({"1", "5"}));
}

TEST_F(Maintenance, WhatAMachineEarnedForAnotherCompanyStaysThereWithoutATransfer)
{
    add(APS, {{ROBS_, "00001"}, {FIRMA_, "Beta"}, {JMBR_, "77"}});
    add(APS, {{ROBS_, "00002"}, {FIRMA_, "Alfa"}, {JMBR_, "21"}});
    add(APS, {{ROBS_, "00003"}});                  // in the store
    add(APS, {{ROBS_, "00004"}, {JMBR_, "88"}});   // of a company without a name
    add(APFIR, {{FNAME_, "Gama"}, {FMBR_, "35"}}); // without machines
    for (const char* company : {"21", "35", "77", "nobody's"})
        add(APT, {{ROBS_, "00001"}, {VEZA_, company}}, {{DAT1_, march}});
    boxes.expect("ISPRAVKA BROJEVA FIRMI");
    boxes.expectCode(7, true);
    boxes.expect("GOTOVO");
    maintenance::ISPRAVKA_BROJEVA_FIRMI(folder);
    EXPECT_EQ(column(APS, JMBR_), QStringList({"3", "2", "", "1"}));
    EXPECT_EQ(column(APT, VEZA_), QStringList({"2", "4", "3", "3"}));
}

TEST_F(Maintenance, NothingChangesWhileATableIsHeldOrTheCodeIsWrong)
{
    add(APS, {{ROBS_, "00001"}, {FIRMA_, "Beta"}, {JMBR_, "77"}});
    boxes.expect("ISPRAVKA BROJEVA FIRMI");
    boxes.expectCode(7, false);
    maintenance::ISPRAVKA_BROJEVA_FIRMI(folder);

    const Table held(folder, APTI);
    boxes.expect("ISPRAVKA BROJEVA FIRMI");
    boxes.expectCode(7, true);
    boxes.expect(""); // busy
    maintenance::ISPRAVKA_BROJEVA_FIRMI(folder);
    EXPECT_EQ(column(APS, JMBR_), QStringList("77"));
}

TEST_F(Maintenance, BillingMonthComesFromTheDateAndNamesFromTheParts)
{
    for (const QDate date : {march, march.addDays(1), QDate(2024, 1, 5), QDate(2023, 12, 31), QDate()})
        add(APT, {{ROBS_, "00001"}}, {{DAT1_, date}});
    add(APT, {{ROBS_, "00001"}, {MESEC_, "3"}}, {{DAT1_, march}});
    add(APTI, {{ROBS_, "00001"}}, {{DAT1_, march}});
    boxes.expect("Upis broja meseca");
    boxes.expect("Mesec upisan");
    maintenance::UPIS_MESECA(folder);
    EXPECT_EQ(column(APT, MESEC_), QStringList({" 2", " 3", "12", "12", "-1", " 2"}));
    EXPECT_EQ(column(APTI, MESEC_), QStringList(" 2"));

    add(APS,
        {{ROBS_, "00001"}, {ROBN_, "Amulet"}, {TIP1_, " Slant"}, {SERBR1_, "7č"}, {TIP3_, "Multi"}, {TIP2_, "PC"}});
    add(APS, {{ROBS_, "00002"}, {ROBN_, "Žabac"}}); // nobody has filled in its parts
    const char16_t* names[] = {u"SLANT <7Č><MULTI>", u"Slant <Multi>", u"Slant <7č><Multi>", u"Slant <7č><Multi><PC>"};
    for (int scheme = 1; scheme <= 4; ++scheme) {
        boxes.expect(u"Help"_s);
        boxes.expectCode(3, true);
        boxes.expect("The operation was completed");
        maintenance::MAKE_UNIT_NAME(folder, scheme);
        EXPECT_EQ(column(APS, ROBN_).first(), QString::fromUtf16(names[scheme - 1]));
        EXPECT_EQ(column(APS, ROBN_).last(), u"Žabac"_s);
    }
}

TEST_F(Maintenance, OldTablesComeIntoThePresentLayout)
{
    for (const DatabaseTable& table : databaseTables) {
        const TableLayout old{table.layout.file, table.layout.fields.first(table.layout.fields.size() - 1), {}};
        ASSERT_TRUE(QFile::remove(folder + '/' + old.file) && tables::createTable(folder, old));
    }
    // A register of an older version: one field less, one more, no index.
    const tables::FieldSpec old[] = {{ROBS_, tables::FieldType::Text, 5},
                                     {Field{"STARO_"}, tables::FieldType::Text, 3},
                                     {ROBN_, tables::FieldType::Text, 20},
                                     {FIRMA_, tables::FieldType::Text, 20}};
    QFile::remove(folder + "/APS.DBF");
    ASSERT_TRUE(tables::createTable(folder, {"APS.DBF", old}));
    {
        Table table(folder, TableLayout{"APS.DBF", old});
        Row row = table.blank();
        row.set(ROBS_, u"00007");
        row.set(ROBN_, u"Rulet Šabac");
        row.set(FIRMA_, u"Beta");
        ASSERT_TRUE(table.append(row));
    }
    add(APSI, {{ROBS_, "00006"}});
    add(APSI, {{ROBS_, "00007"}, {JMBR_, "77"}});
    add(APSI, {{ROBS_, "00008"}});
    add(APFIR, {{FMBR_, "1"}});
    boxes.expect("Change of structure database");
    boxes.expectCode(7, true);
    boxes.expect("Register Units is changed");
    boxes.expect("account is changed");
    boxes.expect("Completed:");
    maintenance::DBF_STRUCTURE(folder);
    // Their record's number, or the next one that no company has.
    EXPECT_EQ(column(APS, JMBR_) + column(APSI, JMBR_), QStringList({"2", "3", "77", "4"}));
    for (const DatabaseTable& table : databaseTables)
        EXPECT_TRUE(*Table(folder, table.layout).structure() == *tables::Structure::of(table.layout))
            << table.layout.file;
    EXPECT_EQ(column(APS, ROBN_), QStringList(u"Rulet Šabac"_s));

    // One table held: the other half still runs, and no box says that all is done.
    const Table held(folder, APC);
    boxes.expect("Change of structure database");
    boxes.expectCode(7, true);
    boxes.expect("2.REGISTAR");
    boxes.expect("", 1); // the account half is reported with the box of the held table's index
    boxes.expect("Not completed");
    maintenance::DBF_STRUCTURE(folder);
}

TEST_F(Maintenance, WhatIsDamagedInAnOldTableKeepsItsFigures)
{
    std::vector<tables::FieldSpec> fields(APT.fields.begin(), APT.fields.end());
    for (tables::FieldSpec& field : fields)
        if (field.field.name == QByteArrayView(ULAZ1_.name))
            field.width -= 3;
    const TableLayout old{APT.file, fields, {}};
    ASSERT_TRUE(QFile::remove(folder + "/APT.DBF") && tables::createTable(folder, old));
    add(APS, {{ROBS_, "00001"}, {JMBR_, "7"}});
    for (const auto& [day, in] : {std::pair(march, "5000.00"),
                                  {march.addDays(1), "50a000"},
                                  {march.addDays(2), "*****"},
                                  {QDate(), "7000.00"}}) {
        Table items(folder, old);
        Row item = items.blank();
        item.set(ROBS_, u"00001");
        item.set(DAT1_, day);
        item.setStored(ULAZ1_, in);
        ASSERT_TRUE(item.setWhole(ZARA1_, 300) && item.setWhole(MESEC_, 3) && items.append(item));
    }
    boxes.expect("Change of structure database");
    boxes.expectCode(7, true);
    boxes.expect("Register Units is changed");
    boxes.expect("account is changed");
    boxes.expect("Completed:");
    maintenance::DBF_STRUCTURE(folder);
    ASSERT_TRUE(accounts::OBRACUNAJ_RADNE_RACUNE(folder));
    EXPECT_EQ(column(APT, ULAZ1_).join(' ').simplified(), "5000.00 50a000 ***** 7000.00");
    EXPECT_EQ(column(APT, ZARA1_).join(' ').simplified(), "300.00 300.00 300.00 300.00");
}

TEST_F(Maintenance, TheWindowOpensOnlyWithItsMarker)
{
    boxes.expect("Special Operations");
    maintenance::MENI_DBF_SPECIAL_OPERATIONS(folder, {});
    EXPECT_TRUE(boxes.last().text.contains(":  data"));

    program.write("___", {});
    boxes.expect("Upis broja meseca", 2);
    boxes.expect("KONTROLA BROJEVA FIRMI");
    boxes.expectCode(1, false);
    boxes.expect("ISPRAVKA BROJEVA FIRMI");
    boxes.expectCode(7, false);
    WindowSteps steps{{.window = "Special operations", .picture = "special-operations", .click = "5. Upis meseca"},
                      {.window = "Special operations", .click = "3.1. Kontrola"},
                      {.window = "Special operations", .click = "3.2. Upis"},
                      {.window = "Special operations", .keys = "{Esc}"}};
    maintenance::MENI_DBF_SPECIAL_OPERATIONS(folder, [] {});
}
