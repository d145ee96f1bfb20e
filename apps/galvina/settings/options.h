// The settings of the photo organizer: read at the start, changed in memory by its windows, saved at the end.
#pragma once

#include "apps/galvina/settings/histories.h"
#include "apps/galvina/settings/store.h"
#include "platform/text/literals.h"

namespace galvina {

struct TOptionsScreenCapture {
    int Destination = 1; // 1 file, 2 clipboard
    QString FileExt = u".jpg"_s;
    QString HotKey = u"6S"_s; // Ctrl+Shift+S
    bool operator==(const TOptionsScreenCapture&) const = default;
};

QStringList Default_QL_MaskRename();
QStringList Default_QL_Structures();

class TFullOptions : public TMyOptions {
public:
    TFullOptions() = default;
    TFullOptions(const TFullOptions&) = delete;
    TFullOptions& operator=(const TFullOptions&) = delete;

    void Load();
    bool Save(); // with the lists and the histories

    TOptionsScreenCapture GetCapture() const { return capture_; }
    void SetCapture(const TOptionsScreenCapture& capture) { capture_ = capture; }

    QString LastFolder;
    QString ThemeName;
    int ViewMode_Index = 0;
    int Tag_Editor_ADV_TabIndex = 0;
    int ViewerFull_CurrentScale = 0; // percent
    bool ViewerFull_LockZoom = false;

    // The folding columns of the tag panel: collapsed, width.
    bool SP_Panel_01_C = false;
    bool SP_Panel_02_C = false;
    bool SP_Panel_03_C = false;
    int SP_Panel_01_W = 110;
    int SP_Panel_02_W = 110;
    int SP_Panel_03_W = 100;

    QStringList Favorites;
    QStringList History;
    QStringList MaskRename;
    QStringList Structures;
    ValueHistories histories{*this};

private:
    template <class Visit>
    void forEachSetting(Visit visit);
    template <class Visit>
    void forEachList(Visit visit);

    TOptionsScreenCapture capture_;
    QString IniSection = u"Options"_s;

    // Kept in the file; the program behaves the same whatever they hold.
    bool AutoSave = true;
    bool UseRegistry = false;
    bool Use_System_Popup_Menu = false;
    bool Visible_FullViewer_StatusBar = false;
    int Tab_Viewer_Index = 0;
};

} // namespace galvina
