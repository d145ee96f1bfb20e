// Opens one text in a window of its own and saves it when the user wants it. The other programs of the suite start it
// and wait for its end.
#include "platform/boxes/windows.h"
#include "platform/look/pictures.h"
#include "platform/look/style.h"
#include "platform/text/literals.h"
#include "tools/noteedit/note_form.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    windows::applyLook(application);
    QApplication::setWindowIcon(windows::picture(u"9995"_s).icon());
    const boxes::Windows boxes;
    noteedit::EEDITOR1(notes::fromArguments(QCoreApplication::arguments().mid(1),
                                            {.file = u"t.txt"_s, .height = 20, .title2 = u"INFO"_s}));
}
