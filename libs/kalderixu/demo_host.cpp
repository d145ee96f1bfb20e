#include "libs/kalderixu/demo_host.h"

#include "platform/boxes/boxes.h"
#include "platform/files/ini.h"
#include "platform/files/text_report.h"
#include "platform/look/pictures.h"
#include "platform/programs/starter.h"
#include "platform/windows/form.h"

#include <QLabel>

namespace kalderixu {

void ProgramDemoHost::showWindow(const QString& title, const QList<DemoLine>& lines)
{
    using namespace windows;
    Form form({.title = title, .cellsWide = 104, .cellsHigh = 27, .resizable = false});
    for (const DemoLine& line : lines) {
        const auto ink = line.colour == DemoLine::Colour::Red       ? windows::red
                         : line.colour == DemoLine::Colour::DarkRed ? windows::darkRed
                                                                    : windows::black;
        if (line.drawing.isEmpty()) {
            form.add(Label{.at = cells(line.row, 2), .text = line.text, .font = line.font, .colour = Colours{ink}});
            continue;
        }
        auto* picture = new QLabel;
        picture->setPixmap(drawnPicture(line.drawing, {560, 48}).pixmap());
        form.add(cells(line.row, 2, 80, 2.4), picture);
    }
    form.add(Button{.keys = "Esc", .action = [&form] { form.close(); }});
    form.run();
}

void ProgramDemoHost::showListing(const QStringList& lines)
{
    files::TextReport report;
    for (const QString& line : lines)
        report.line(line);
    boxes::LISTAJ(report, u"LIST"_s);
}

void ProgramDemoHost::openDocument(const QString& path)
{
    if (const programs::Outcome opened = programs::DC_SPAWNURL(path); !opened)
        boxes::C_GRESKA(opened.reason);
}

QString ProgramDemoHost::readIni(const QString& file, const QString& section, const QString& key)
{
    return files::iniText(section, key, file);
}

void ProgramDemoHost::writeIni(const QString& file, const QString& section, const QString& key, const QString& value)
{
    if (!files::writeIniText(section, key, value, file))
        boxes::notWritten(file);
}

} // namespace kalderixu
