#include "apps/vodevad/program_book/program_book.h"

#include "apps/vodevad/program_book/chapters.h"
#include "libs/kalderixu/cover_page.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/text_report.h"
#include "platform/text/clock.h"
#include "platform/windows/form.h"
#include "shared/help/help.h"

#include <QCoreApplication>
#include <QFileInfo>

namespace program_book {

namespace {

QString book()
{
    const QString f_i = u"  "_s + kalderixu::publisher::name.toString();
    const QString stamp = QLocale::c().toString(text::now(), u" ® © d MMMM yyyy HH:mm:ss");
    const QString program = QFileInfo(QCoreApplication::applicationFilePath()).completeBaseName() + u".EXE"_s;
    const QString stars = u' ' + QString(84, u'*');
    return f_i + stamp + u"\n Program "_s + program + u" Version "_s + help::GDE_VER() + u"\n\n\n"_s
           + serbianChapters.toString() + u"\n\n\n"_s + stars + u"\n Eng.\n"_s + stars + u"\n\n\n\n\n"_s
           + englishChapters.toString() + u"\n\n\n\n\n  Mervo 20.07.2012\n  Mervo 08.07.2024\n\n\n"_s + f_i + u'\n';
}

void show(QString text)
{
    using namespace windows;
    Form form({.title = u"USER MANUAL - KNJIGA PROGRAMA"_s, .cellsWide = 122, .cellsHigh = 31});
    form.add(
        Label{.at = cells(0.4, 2), .text = u"USER MANUAL"_s, .font = u"14.Verdana Bold"_s, .colour = Colours{darkRed}});
    form.focus(form.add(Memo{.at = cells(2, 2, 118, 26),
                             .value = Value::of(text, int(text.size())),
                             .locked = true,
                             .font = u"10.Consolas"_s}));
    form.add(Button{.at = cells(28.5, 106, 14, 2), .picture = u"b_end"_s, .action = [&form] { form.close(); }});
    form.run();
}

} // namespace

void KNJIGA_OVOG_PROGRAMA(const QString& cProgramName)
{
    const QString text = book();
    files::TextReport file(0);
    for (const QString& line : text.split(u'\n'))
        file.line(line);
    const QString path = files::GDE_EXE() + u"\\HLP\\"_s + QString(cProgramName).replace(u' ', u'_') + u"_Help.TXT"_s;
    if (!file.write(path))
        boxes::notWritten(path);
    show(text);
}

} // namespace program_book
