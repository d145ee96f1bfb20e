// The window that shows the images of the file list one at a time, in place of the main window. Its commands that
// change the image or its file are in viewer_editing.cpp.
#pragma once

#include "apps/galvina/file_commands/transfer.h"
#include "apps/galvina/viewer/image_view.h"
#include "apps/galvina/viewer/open_image.h"
#include "apps/galvina/viewer/viewer_actions.h"

#include <QMainWindow>
#include <QTimer>

namespace galvina {

class ColourDialog;
class StatusBar;
class TForm_main;

void addViewer(TForm_main& window);

class TForm_ViewerFull : public QMainWindow {
public:
    enum Panel { Position, Dimensions, FileSize, Scale, Path, LoadTime, panelCount };

    explicit TForm_ViewerFull(TForm_main& main);

    void ViewerModeChange(); // comes up with the file that has the focus in the main window's list

    const ViewerActions& commands() const { return actions_; }
    ImageView& view() const { return *view_; }
    const StatusBar& status() const { return *status_; }

    QMenu* createPopupMenu() override { return nullptr; } // the right button has the viewer's own menu

protected:
    bool event(QEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

private:
    // One command at a time: while it asks or shows a dialog, the picture beneath stays.
    void handle(QAction* action, const std::function<void()>& work);
    void connectViewing();
    void connectEditing();

    void Refresh();
    QString GetImage_Curent() const { return files_.value(CurrentIndex); }
    void Viewer_Image(qsizetype index); // beyond one end of the list it goes on at the other
    void View_File();
    void Init_Source_Image();
    void SetDefaultScale();
    void setFullScreen(bool full);
    void Statics();
    void Statistic_Selection(QPoint mouse);
    void Options_Load();
    void Options_Save();

    void enableCommands();
    void setSelecting(bool selecting);
    void turn(Orientation turn);
    void crop();
    void adjustColours(ColourDialog&& dialog);
    void editFileTags();
    void resizeFile();
    void transferFile(Transfer how);

    // Left: the picture on the screen is no longer that of the file. Failed: the user has been told, the changes stay.
    enum class Changes { None, Left, Failed };
    Changes Check_for_Save();
    bool Save_Curent_Image();
    void saveAs();

    TForm_main& main_;
    ImageView* view_;
    StatusBar* status_;
    ViewerActions actions_;
    QTimer Timer_SlideShow;

    QStringList files_;
    qsizetype CurrentIndex = 0;
    std::optional<OpenImage> image_; // nothing = the file cannot be read
    bool FirstShow = true;
    bool busy_ = false;
    bool filesChanged_ = false;
    int wheelTurn_ = 0;
    QList<QWidget*> hiddenForFullScreen_;
    QByteArray mainState_;
};

} // namespace galvina
