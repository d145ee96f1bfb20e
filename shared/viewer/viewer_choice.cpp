#include "shared/viewer/viewer_choice.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/file_dialogs.h"
#include "platform/windows/commands.h"
#include "shared/viewer/viewer_settings.h"

namespace viewer {

using namespace windows;

namespace {

constexpr QStringView title = u"Viewer for HTML";
constexpr double width = 84;

struct ViewerChoice {
    void PREUZMI_ADRESU_PROGRAMA()
    {
        const QString file =
            boxes::chooseFileToOpen(u"VIEWER FOR HTML FILES"_s, uR"(C:\Program Files\Mozilla Firefox)"_s);
        if (file.isEmpty())
            return;
        boxes::C__PROCITAJ(file);
        if (QString* path = settings.activePath())
            *path = file;
        boxes::tone(2000);
    }

    void unlock()
    {
        zakljucano = false;
        form.refresh();
        form.focus(pathFields.front());
    }

    Form& form;
    const ViewerSettings before = ViewerSettings::read();
    ViewerSettings settings = before;
    bool zakljucano = true; // the paths take no typing
    std::vector<Item> pathFields = {};
};

void HELP_ZA_UPIS_U_KARTICU(ViewerChoice&)
{
    boxes::C__PROCITAJ(u"SOLVAR program generates a work list HTML files.\r\n"
                       "HTML files can be changed, view and print\r\n"
                       "from a lot of different programs that work with HTML files.\r\n"
                       "Here you choose the program that printed HTML lists.\r\n"
                       "\r\n"
                       "SOLVAR program generiše radne liste kao HTML fajlove.\r\n"
                       "HTML fajlovi se mogu menjati, pregledati i štampati\r\n"
                       "iz puno raznih programa koji rade sa HTML fajlovima.\r\n"
                       "Ovde vi birate program sa kojim se štampaju HTML liste.\r\n"_s,
                       title.toString(), {}, u"H"_s, u"B"_s);
}

const Command<ViewerChoice> buttons[] = {
    {.caption = u"Take programm address : Preuzmi adresu programa",
     .tooltip = u" Take programm address : Preuzmi adresu programa ",
     .share = 5,
     .run = &ViewerChoice::PREUZMI_ADRESU_PROGRAMA},
    {.caption = u"Write", .tooltip = u" Write programm address : upiši adresu programa ", .run = &ViewerChoice::unlock},
    {.caption = u"Help", .tooltip = u" [F1] Help ", .keys = "F1", .run = HELP_ZA_UPIS_U_KARTICU},
    {.caption = u"Exit", .tooltip = u" [Esc] ", .keys = "Esc", .closes = true},
};

} // namespace

void RODUZUVE_READ_WRITE_PRINT_HTML()
{
    Form form({.title = title.toString(), .cellsWide = width + 4, .cellsHigh = 15.4, .buttonFont = u"8.Helv Bold"_s});
    ViewerChoice choice{.form = form};
    for (size_t i = 0; i < viewers.size(); ++i) {
        const double row = 0.8 + 2.3 * double(i);
        form.add(Choice{.at = cells(row, 2, width, 1),
                        .caption = viewers[i].caption.toString(),
                        .value = viewers[i].key.toString(),
                        .read = [&] { return choice.settings.active; },
                        .store = [&](const QString& key) { choice.settings.active = key; },
                        .font = u"8.Helv Bold"_s});
        Value path = Value::of(choice.settings.paths[i], pathLength);
        path.forTable = true; // the settings file holds the same letters
        choice.pathFields.push_back(form.add(
            Entry{.at = cells(row + 1.05, 2, width, 1), .value = path, .locked = [&] { return choice.zakljucano; }}));
    }
    Commands(form, choice).addToolbar({.at = cells(12.8, 2, width, 2)}, buttons);
    boxes::tone(100);
    form.run();
    if (!choice.settings.write(choice.before))
        boxes::notWritten(HTML_INI.toString());
}

} // namespace viewer
