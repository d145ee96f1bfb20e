#include "apps/vodevad/program_book/program_book.h"

#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

namespace {

TEST(ProgramBook, IsWrittenAnewInItsCodePageAndShown)
{
    const ProgramFolder folder;
    const text::TestClock clock(QDateTime({2024, 7, 8}, {12, 34, 56}));
    folder.write(u"HLP/MY_PROGRAM_Help.TXT"_s, "an old book");
    const WindowSteps steps{{.window = u"USER MANUAL"_s, .picture = u"program_book"_s, .keys = u"{Esc}"_s}};
    program_book::KNJIGA_OVOG_PROGRAMA(u"MY PROGRAM"_s);

    const QStringList lines = text::decode(folder.read(u"HLP/MY_PROGRAM_Help.TXT"_s)).split(u"\r\n"_s);
    ASSERT_GT(lines.size(), 2);
    EXPECT_EQ(lines.first() + lines.last(), QString());
    EXPECT_TRUE(lines[1].endsWith(u" ® © 8 July 2024 12:34:56"));
    for (const QString& line : lines)
        EXPECT_TRUE(line.size() <= 97 && !line.contains(u'?')) << line.toStdString(); // "?" is a letter that was lost
}

} // namespace
