#include "platform/files/originals.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"

#include <gtest/gtest.h>

using namespace files;

TEST(Originals, CountWhereTheUserHasNoFileOfHisOwn)
{
    const ProgramFolder folder;
    folder.write(u"Report/Original/list.fr3"_s, "");
    folder.write(u"Report/Original/part.fr3"_s, "");
    folder.write(u"Report/LIST.FR3"_s, "");
    folder.write(u"Report/own.fr3"_s, "");
    for (const auto& [name, meant] : {std::pair{u"List.fr3"_s, u"Report/LIST.FR3"_s},
                                      {u"Part.fr3"_s, u"Report/Original/part.fr3"_s},
                                      {u"own.fr3"_s, u"Report/own.fr3"_s},
                                      {u"none.fr3"_s, u"Report/none.fr3"_s}})
        EXPECT_PRED2(isSamePath, native(ownOrOriginal(GDE_EXE() + u"\\REPORT\\"_s + name)), folder / meant);
    EXPECT_EQ(ownAndOriginals(u"REPORT"_s, u"*.fr3"_s), (QStringList{u"LIST.FR3"_s, u"own.fr3"_s, u"part.fr3"_s}));
}
