// Opens one text in a window of its own and saves it when the user wants it. The other programs of the suite start it
// and wait for its end.
#include "platform/application/application.h"
#include "platform/text/literals.h"
#include "tools/noteedit/note_form.h"

int main(int argc, char** argv)
{
    return application::run(argc, argv, {.icon = u"app_noteedit"_s}, [](const QStringList& arguments) {
        noteedit::EEDITOR1(notes::fromArguments(arguments, {.file = u"t.txt"_s, .height = 20, .title2 = u"INFO"_s}));
        return 0;
    });
}
