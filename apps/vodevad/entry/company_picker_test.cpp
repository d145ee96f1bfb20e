#include "apps/vodevad/entry/company_picker.h"

#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;

TEST(CompanyPicker, OffersEachCompanyOnceAndWritesTheOneTaken)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(tables::createTable(folder.path(), APS));
    ScriptedBoxes boxes;
    boxes.expect(u"Companies not found."_s);
    entry::_LISTA_FIRMI(folder.path(), Records::Live, u"30"_s);
    {
        tables::Table machines(folder.path(), APS);
        for (const auto& [number, name] : {std::pair{u"20", u"Čačak Igre"},
                                           {u"30", u"Automat Šabac"},
                                           {u"20", u"Čačak Igre"},
                                           {u"10", u"Žabac"},
                                           {u"1234567890123456", u"Duga"}}) {
            tables::Row machine = machines.blank();
            machine.set(JMBR_, QStringView(number));
            machine.set(FIRMA_, QStringView(name));
            ASSERT_TRUE(machines.append(machine));
        }
    }
    tables::Table items = tables::Table::inMemory(APT);
    tables::Row item = items.blank();
    item.set(VEZA_, u"30");
    ASSERT_TRUE(item.setHundredths(PROC0_, 5'00) && item.setHundredths(PROC1_, 40'00) && items.append(item));
    windows::RowEditor editor(items, 1);

    // By name: Automat, Duga, Žabac and Čačak as the stored bytes go.
    const struct {
        const char* opensOn;
        const char* keys;
        const char* taken;
    } cases[] = {{"30", "{Enter}", "30"},
                 {"30", "{Down}{Enter}", "1234567890123456"},
                 {"1234567890123", "{Up}{Enter}", "30"},
                 {"", "{Enter}", "30"},
                 {"30", "{Esc}", ""}};
    for (const auto& of : cases) {
        WindowSteps steps{{.window = u"Company - Firms (4)"_s, .keys = QString::fromLatin1(of.keys)}};
        EXPECT_EQ(entry::LISTA_FIRMI(folder.path(), Records::Live, QString::fromLatin1(of.opensOn)).veza___firme,
                  QString::fromLatin1(of.taken));
    }

    const auto take = [&](const QString& keys) {
        WindowSteps steps{{.keys = keys}};
        entry::_LISTA_FIRMI(folder.path(), Records::Live, u"30"_s);
        entry::ALT_M(editor);
        return items.row(1).text(VEZA_);
    };
    boxes.expect(u"Change ID number: 30\nwith new ID number: 1234567890123456"_s, 2);
    EXPECT_EQ(take(u"{Down}{Enter}"_s), u"30"_s);
    boxes.expect(u"Change ID number: 30\nwith new ID number: 1234567890123456"_s);
    EXPECT_EQ(take(u"{Down}{Enter}"_s), u"1234567890123"_s);
    boxes.expect(u"Prvo izaberi firmu iz šifarnika firmi"_s);
    EXPECT_EQ(take(u"{Esc}"_s), u"1234567890123"_s);
}
