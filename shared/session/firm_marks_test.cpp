#include "shared/session/firm_marks.h"

#include "platform/files/ini.h"
#include "platform/text/literals.h"
#include "shared/session/firms.h"
#include "shared/session/session_row.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>
#include <QFile>

#include <gtest/gtest.h>

using namespace session;

TEST(FirmMarks, TheNameReachesTheSessionTheNextStartAndTheListOfFirms)
{
    const ProgramFolder folder;
    ScriptedBoxes boxes;
    Session session;
    session.data = newFirm(folder / u"FIRME"_s, u"Prva"_s, 2024).data;
    ASSERT_TRUE(storeSessionRow(session.data));

    boxes.cancelPrompt(u"Oznake firme"_s);
    EXPECT_FALSE(XC_KEDIT(session));
    EXPECT_EQ(firmMarks(session.data).P_NAZIV, u"Prva"_s);

    boxes.expectPrompt(u"Oznake firme"_s, {u"Šećer Čačak"_s, u"Ana Đorđević"_s, u"Čačak"_s});
    ASSERT_TRUE(XC_KEDIT(session));
    EXPECT_EQ(session.data.firmName, u"Šećer Čačak"_s);
    EXPECT_EQ(readSessionRow().data.firmName, u"Šećer Čačak"_s);
    EXPECT_EQ(firmsIn(folder / u"FIRME"_s).at(0).name, u"Šećer Čačak"_s);
    EXPECT_EQ(issuerOf(session.data.folder), u"Šećer Čačak, Čačak"_s);

    // What was typed stays in the window until it is stored.
    const QString file = folder / u"FIRME/FIRMA-01/FIRMA.INI"_s, away = file + u".away"_s;
    ASSERT_TRUE(QFile::rename(file, away) && QDir().mkpath(file + u"/full"_s));
    boxes.expectPrompt(u"Oznake firme"_s, {u"Šećer Čačak"_s, u"Iva"_s});
    boxes.expectPrompt(u"Oznake firme"_s, {u"Šećer Čačak"_s, u"Iva"_s}, [&] {
        EXPECT_TRUE(boxes.last().text.isEmpty() && QDir(file).removeRecursively() && QFile::rename(away, file));
        EXPECT_TRUE(files::updateIni(file, [](files::IniFile& ini) { ini.set(u"FIRMA"_s, u"P_TEL"_s, u"032 1"_s); }));
    });
    EXPECT_TRUE(XC_KEDIT(session));
    EXPECT_EQ(firmMarks(session.data).P_LICE, u"Iva"_s);
    EXPECT_EQ(firmMarks(session.data).P_TEL, u"032 1"_s) << "typed by somebody else meanwhile";

    folder.write(u"FIRME/FIRME.DBF"_s, "damaged");
    boxes.expectPrompt(u"Oznake firme"_s, {u"Nova"_s, u"Ana Đorđević"_s});
    boxes.expect(u"FIRME.DBF"_s);
    EXPECT_TRUE(XC_KEDIT(session));
    EXPECT_FALSE(boxes.last().title.contains(u"Zauzet"_s)) << "waiting for others would not help";

    session.data = newYear(session.data, 2025).data;
    EXPECT_EQ(firmMarks(session.data).P_LICE, u"Ana Đorđević"_s) << "the marks are those of all years";
}
