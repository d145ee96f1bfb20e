#include "shared/launch/helper_programs.h"

#include "platform/files/ini.h"
#include "platform/programs/starter.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/launch/uncalled.h"
#include "shared/launch/work_modules.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>

#include <gtest/gtest.h>

using namespace launch;
using namespace session;

namespace {

class Helpers : public testing::Test {
protected:
    Helpers() { QDir().mkpath(program / u"DBF"_s); }

    ProgramFolder program;
    ScriptedBoxes boxes;
    programs::StartRecorder started;
};

TEST_F(Helpers, MenuEntriesFollowWhatWasThereWhenTheWindowOpened)
{
    started.missing = {u"PACKRAT.EXE"_s};
    HelperPresence presence = INIT_FINDFILE();
    EXPECT_TRUE(presence.FINDFILE(u"KEYWARDEN.EXE "_s));
    EXPECT_FALSE(presence.FINDFILE(u"PACKRAT.EXE"_s));

    boxes.expectView(u"t.txt"_s);
    INIT_FINDFILE_KONTROLA(presence);
    const QByteArray report = program.read(u"TXT/t.txt"_s) + program.read(u"txt/t.txt"_s);
    EXPECT_TRUE(report.contains("3   -- PACKRAT.EXE...................*")) << report.toStdString();
    EXPECT_TRUE(report.endsWith("12  -- SNAPVIEW.EXE.................. "));

    boxes.expect(u"Uključen prikaz menija ako nema EXE programa"_s);
    DISABLE_MENI(1);
    EXPECT_FALSE(presence.FINDFILE(u"PACKRAT.EXE"_s)) << "until the window opens again";
    EXPECT_TRUE(INIT_FINDFILE().FINDFILE(u"PACKRAT.EXE"_s));
}

TEST_F(Helpers, StartsOrTellsWhatIsMissing)
{
    started.missing = {u"PACKRAT.EXE"_s};
    START2(u"\\EXTRA\\TOOLBAR\\CALENDAR.EXE"_s, u"Kalendar"_s);
    START1(u"KEYWARDEN.EXE "_s);
    ASSERT_EQ(started.starts.size(), 2u);
    EXPECT_TRUE(started.starts[0].program.startsWith(program.path()));
    EXPECT_FALSE(started.starts[0].waited);
    EXPECT_TRUE(started.starts[1].waited);

    START1(u"PACKRAT.EXE"_s);
    EXPECT_EQ(boxes.shown().back().kind, ScriptedBoxes::Shown::Tone);
    boxes.expect(u"Uključen prikaz naziva EXE programa"_s);
    PRIKAZ_EXE(1);
    boxes.expect(u"NEMA PROGRAMA"_s);
    START1(u"PACKRAT.EXE"_s);
    EXPECT_EQ(boxes.last().text, u"Nema programa\n\nPACKRAT.EXE"_s);
    EXPECT_EQ(started.starts.size(), 2u);
}

TEST_F(Helpers, WorkModuleStartsWithAVenueOfItsKind)
{
    Session session{.data = {.folder = program / u"FIRME/FIRMA-01/2024"_s, .firm = u"01"_s, .year = u"2024"_s}};
    QDir().mkpath(session.data.folder);
    boxes.expect(u"Nema Spiska objekata"_s);
    STARTUJ_REFERAT(session, u"MODULE.EXE"_s, {u"x"_s, u"M1"_s}, u"Magacin"_s);

    static constexpr tables::FieldSpec fields[] = {{{"OZNAK_"}, tables::FieldType::Text, 2},
                                                   {{"SIFRA_"}, tables::FieldType::Text, 2},
                                                   {{"NAZIV1_"}, tables::FieldType::Text, 40}};
    const tables::TableLayout venues{.file = "SP_OB.DBF", .fields = fields};
    ASSERT_TRUE(tables::createTable(session.data.folder, venues));
    {
        tables::Table list(session.data.folder, venues);
        for (const auto& [kind, code] : {std::pair{u"M1"_s, u"07"_s}, std::pair{u"R0"_s, u"*"_s}}) {
            tables::Row venue = list.blank();
            venue.set(fields[0].field, kind);
            venue.set(fields[1].field, code);
            venue.set(fields[2].field, u"Šupa"_s);
            ASSERT_TRUE(list.append(venue));
        }
    }
    STARTUJ_REFERAT(session, u"MODULE.EXE"_s, {u"x"_s, u"M1"_s}, u"Magacin"_s);
    EXPECT_EQ(started.starts.size(), 1u);
    EXPECT_EQ(session.data.venue, u"07"_s);
    EXPECT_EQ(OBJEKAT___OTIP().name, u"Šupa"_s);
    EXPECT_EQ(OBJEKAT___OTIP().kind, u"M1"_s);

    boxes.expect(u"PRODAVNICA ROBE U MALOPRODAJI"_s);
    STARTUJ_REFERAT(session, u"MODULE.EXE"_s, {u"R0"_s}, u"Prodavnica"_s);
    EXPECT_EQ(started.starts.size(), 1u);
    EXPECT_EQ(REFERAT_OTVARA_OBJEKAT(session, u"r1"_s, {}), VenueCheck::UnknownKind);
    EXPECT_EQ(REFERAT_OTVARA_OBJEKAT(session, u"m1"_s, {}), VenueCheck::Fits);
}

} // namespace
