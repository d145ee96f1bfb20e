#include "shared/viewer/viewer_settings.h"

#include "platform/files/ini.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <algorithm>

namespace viewer {

const std::array<Viewer, 5> viewers = {{
    {u"MOZILA", uR"(C:\Program Files\Mozilla Firefox\FIREFOX.EXE)",
     u" HTML view of Mozila : Pregled HTML fajlova iz Mozila Firefox Browsera"},
    {u"CHROME", uR"(C:\Program Files\Google\Chrome\Application\CHROME.EXE)",
     u" HTML view of Chrome : Pregled HTML fajlova iz Google Chrome Browsera"},
    {u"MSIE", uR"(C:\Program Files\Internet Explorer\IEXPLORE.EXE)",
     u" HTML view of IE : Pregled HTML fajlova iz Iternet Explorer Browsera"},
    {u"WINWORD", uR"(C:\Program Files\Microsoft Office\Office12\WINWORD.EXE)",
     u" HTML view of WINWORD : Pregled HTML fajlova iz WinWord-a"},
    {u"SWRITER", uR"(C:\Program Files\LibreOffice 4\program\SWRITER.EXE)",
     u" HTML view of SWRITER : Pregled HTML fajlova iz Libre Office Writera"},
}};

ViewerSettings ViewerSettings::read()
{
    const QString file = HTML_INI.toString();
    ViewerSettings settings;
    if (files::exists(file)) {
        for (size_t i = 0; i < viewers.size(); ++i)
            settings.paths[i] = files::iniText(u"HTML_VIEWER"_s, viewers[i].key.toString(), file).left(pathLength);
        settings.active = files::iniText(u"HTML_ACTIVE"_s, u"ACTIVE"_s, file);
        return settings;
    }
    for (size_t i = 0; i < viewers.size(); ++i)
        settings.paths[i] = viewers[i].defaultPath.toString();
    settings.active = viewers.front().key.toString();
    static_cast<void>(settings.write(settings)); // the defaults hold in a folder that cannot be written, too
    return settings;
}

bool ViewerSettings::write(const ViewerSettings& before) const
{
    return files::updateIni(HTML_INI.toString(), [&](files::IniFile& ini) {
        for (size_t i = 0; i < viewers.size(); ++i)
            ini.setChanged(u"HTML_VIEWER"_s, viewers[i].key.toString(), before.paths[i].trimmed(), paths[i].trimmed());
        ini.setChanged(u"HTML_ACTIVE"_s, u"ACTIVE"_s, before.active, active);
    });
}

QString* ViewerSettings::activePath()
{
    for (size_t i = 0; i < viewers.size(); ++i)
        if (viewers[i].key == active)
            return &paths[i];
    return nullptr;
}

QString PREUZMI_ADRESU_PROGRAMA_ZA_HTML()
{
    ViewerSettings settings = ViewerSettings::read();
    const QString* path = settings.activePath();
    return path ? path->trimmed() : QString();
}

bool isDefaultPath(const QString& path)
{
    return std::ranges::any_of(viewers, [&](const Viewer& viewer) { return viewer.defaultPath == path; });
}

} // namespace viewer
