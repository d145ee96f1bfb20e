#include "shared/launch/work_modules.h"

#include "platform/programs/starter.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/launch/uncalled.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>

#include <gtest/gtest.h>

using namespace launch;
using namespace session;

TEST(WorkModules, StartWithAVenueOfTheirKind)
{
    const ProgramFolder program;
    QDir().mkpath(program / u"DBF"_s);
    ScriptedBoxes boxes;
    programs::StartRecorder started;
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
