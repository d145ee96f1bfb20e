#include "apps/vodevad/old_letters/uncalled.h"

#include "platform/tables/maintenance.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

using namespace database;

namespace {

TEST(OldLetters, NamesAndPlacesAreConvertedWhileTheRegisterIsOpen)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(tables::createTable(folder.path(), APS));
    tables::Table machines(folder.path(), APS);
    tables::Row machine = machines.blank();
    machine.set(ROBN_, u"[UMA {@\\]}"_s);
    machine.set(MESTO_, u"^A^AK"_s);
    machine.set(FIRMA_, u"A@B"_s);
    ASSERT_TRUE(machines.append(machine));

    ScriptedBoxes boxes;
    boxes.expect(u"Uređenje YU slova"_s);
    old_letters::SLOVA(folder.path());
    machines.read(1, machine);
    EXPECT_EQ(machine.text(ROBN_) + machine.text(MESTO_) + machine.text(FIRMA_), u"ŠUMA {ŽĐĆ}ČAČAKA@B"_s);
    EXPECT_EQ(text::decode(old_letters::SLOVA_ANSI_OEM("\x86\xE6\xD0\xD1x")), u"ćŠđĐx"_s);
}

} // namespace
