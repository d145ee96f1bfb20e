#include "apps/galvina/settings/options.h"

namespace galvina {

namespace {

const QString listSection = u"Folders"_s;

} // namespace

QStringList Default_QL_MaskRename()
{
    return {u"<YYYY> <MMM> <DD> - <Title>"_s,
            u"<YYYY>-<MM>-<DD> <HH>-<NN>-<SS>"_s,
            u"<YYYY>-<MM>-<DD> [<HH>-<NN>-<SS>]"_s,
            u"<YYYY>-<MMMM>-<DD> - <Description>\\ [<HH>-<NN>-<SS>] - <Title>"_s,
            u"c:\\photos\\<YYYY>\\<Month> - <Headline>\\<YYYY> <MM> <DD> - [<HH> <NN> <SS>] <Title>"_s,
            u"00000-<YYYY><MM><DD>"_s}; // counter photos: the machine's code takes the place of the zeros
}

QStringList Default_QL_Structures()
{
    return {u"<Make> - <Model>\\<SceneCaptureType>\\<ExposureTime> <ISOSpeedRatings> <ApertureValue>"_s,
            u"<Country>\\<City>\\<YYYY> - <MMMM>\\<DD> - <DDDD>"_s,
            u"<year>\\<mmmm>\\<dd> - <dddd>"_s,
            u"<make> <model>\\<year>\\<mmmm>\\<dd> - <dddd>"_s,
            u"<year>\\<author>\\<title>"_s,
            u"<YYYY> <MMMM>\\<DD> <DDD> <DDDD>\\<HH>"_s,
            u"<YYYY>\\<Make> <Model>\\<MMMM>"_s,
            u"<year> <mmmm> <dd> <dddd>"_s,
            u"<Make> - <Model>\\<SceneCaptureType>"_s};
}

// In the order of their names, as they stand in the file.
template <class Visit>
void TFullOptions::forEachSetting(Visit visit)
{
    visit(u"AutoSave"_s, AutoSave);
    visit(u"Capture_Destination"_s, capture_.Destination);
    visit(u"Capture_FileExt"_s, capture_.FileExt);
    visit(u"Capture_HotKey"_s, capture_.HotKey);
    visit(u"IniSection"_s, IniSection);
    visit(u"LastFolder"_s, LastFolder);
    visit(u"SP_Panel_01_C"_s, SP_Panel_01_C);
    visit(u"SP_Panel_01_W"_s, SP_Panel_01_W);
    visit(u"SP_Panel_02_C"_s, SP_Panel_02_C);
    visit(u"SP_Panel_02_W"_s, SP_Panel_02_W);
    visit(u"SP_Panel_03_C"_s, SP_Panel_03_C);
    visit(u"SP_Panel_03_W"_s, SP_Panel_03_W);
    visit(u"Tab_Viewer_Index"_s, Tab_Viewer_Index);
    visit(u"Tag_Editor_ADV_TabIndex"_s, Tag_Editor_ADV_TabIndex);
    visit(u"ThemeName"_s, ThemeName);
    visit(u"UseRegistry"_s, UseRegistry);
    visit(u"Use_System_Popup_Menu"_s, Use_System_Popup_Menu);
    visit(u"ViewerFull_CurrentScale"_s, ViewerFull_CurrentScale);
    visit(u"ViewerFull_LockZoom"_s, ViewerFull_LockZoom);
    visit(u"ViewMode_Index"_s, ViewMode_Index);
    visit(u"Visible_FullViewer_StatusBar"_s, Visible_FullViewer_StatusBar);
}

template <class Visit>
void TFullOptions::forEachList(Visit visit)
{
    visit(u"Favorites"_s, Favorites, recentFolders, QStringList());
    visit(u"History"_s, History, recentFolders, QStringList());
    visit(u"MaskRename"_s, MaskRename, 50, Default_QL_MaskRename());
    visit(u"Structures"_s, Structures, 50, Default_QL_Structures());
}

void TFullOptions::Load()
{
    const QString section = IniSection;
    forEachSetting([&](const QString& name, auto& value) { value = LoadValue(section, name, value); });
    // The next start looks here again, so another section would lose all that is saved.
    IniSection = section;
    forEachList([this](const QString& name, QStringList& list, int, const QStringList& usual) {
        list = Load_Component(listSection, name, usual);
    });
}

bool TFullOptions::Save()
{
    const bool saved = together([this] {
        forEachSetting([this](const QString& name, const auto& value) { SaveValue(IniSection, name, value); });
        forEachList([this](const QString& name, const QStringList& list, int limit, const QStringList&) {
            Save_Component(listSection, name, list, limit);
        });
    });
    return histories.Combo_Save() && saved;
}

} // namespace galvina
