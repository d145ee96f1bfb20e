#include "shared/help/help.h"

#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

TEST(Help, ThePictureOfThePackageExchangeFillsItsWindowUntilItIsClosed)
{
    const ProgramFolder folder;
    WindowSteps steps{
        {.window = u"SOLVAR INTERNET FTP TRANSFER"_s, .picture = u"package-exchange"_s, .keys = u"{Esc}"_s}};
    help::UPUTSTVO111();
}
