#include "platform/libraries/library.h"

#include "platform/libraries/program_host.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <gtest/gtest.h>

using libraries::Library;

TEST(Library, WorksWithTheBoxesClockAndFilesOfItsProgram)
{
    const ProgramFolder folder;
    const text::TestClock clock(QDate(2019, 5, 17));
    ScriptedBoxes boxes;
    boxes.expect(u"Stamp?"_s);
    QString answer;
    {
        const Library library(QString::fromUtf8(LIBRARY_FILE));
        const auto stamp = library.entry<void(libraries::Host&, QString&)>("stamp");
        ASSERT_TRUE(stamp) << library.reason().toStdString();
        EXPECT_FALSE(library.entry<void()>("other"));
        libraries::ProgramHost<> host;
        stamp(host, answer);
    }
    EXPECT_EQ(answer, u"stamped"_s);
    EXPECT_EQ(folder.read(u"stamp.txt"_s), "2019-05-17");
}

TEST(Library, AMissingOrDamagedOneSaysWhy)
{
    const ProgramFolder folder;
    folder.write(u"DAMAGED.DLL"_s, "no library");
    for (const QString& name : {u"MISSING.DLL"_s, u"DAMAGED.DLL"_s}) {
        const Library library(name);
        EXPECT_FALSE(library);
        EXPECT_TRUE(library.reason().contains(name)) << library.reason().toStdString();
        EXPECT_FALSE(library.entry<void()>("stamp"));
    }
}
