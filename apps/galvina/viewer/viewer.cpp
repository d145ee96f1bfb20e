#include "apps/galvina/viewer/viewer.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/viewer/zoom.h"

#include <QApplication>
#include <QCloseEvent>
#include <QDir>
#include <QElapsedTimer>
#include <QMenuBar>
#include <QScopedValueRollback>
#include <QScreen>
#include <QToolBar>

namespace galvina {
namespace {

const QString windowName = u"Form_ViewerFull"_s;
constexpr int slideTime = 1000; // milliseconds

StatusBar* addStatusBar(QMainWindow& window)
{
    auto* bar = new StatusBar(TForm_ViewerFull::panelCount, TForm_ViewerFull::Path);
    window.setStatusBar(bar);
    return bar;
}

} // namespace

// The viewer has no parent, or the desktop would take it for a helper of the hidden main window.
void addViewer(TForm_main& window)
{
    window.handle(act_viewer_full,
                  [viewer = std::make_shared<TForm_ViewerFull>(window)] { viewer->ViewerModeChange(); });
}

TForm_ViewerFull::TForm_ViewerFull(TForm_main& main)
    : main_(main), view_(new ImageView), status_(addStatusBar(*this)), actions_(*this, *main.menus().Help)
{
    setObjectName(windowName);
    setWindowTitle(u"Image Viewer"_s);
    setMinimumSize(200, 200);
    setCentralWidget(view_);
    connectViewing();
    connectEditing();
}

void TForm_ViewerFull::handle(QAction* action, const std::function<void()>& work)
{
    connect(action, &QAction::triggered, this, [this, work] {
        if (busy_)
            return;
        const QScopedValueRollback busy(busy_, true);
        work();
    });
}

void TForm_ViewerFull::connectViewing()
{
    handle(actions_.act_next_image, [this] { Viewer_Image(CurrentIndex + 1); });
    handle(actions_.act_prev_image, [this] { Viewer_Image(CurrentIndex - 1); });
    handle(actions_.act_First_Image, [this] { Viewer_Image(0); });
    handle(actions_.act_Last_Image, [this] { Viewer_Image(-1); });

    const std::pair<QAction*, Zoom> zooms[] = {
        {actions_.act_zoom_IN, Zoom::In},        {actions_.act_zoom_fit_image, Zoom::FitImage},
        {actions_.act_Zoom_Out, Zoom::Out},      {actions_.act_Fit_Width, Zoom::FitWidth},
        {actions_.act_FullSize, Zoom::FullSize}, {actions_.act_Fit_Height, Zoom::FitHeight}};
    for (const auto& [action, zoom] : zooms) {
        handle(action, [this, zoom = zoom] {
            if (image_)
                view_->setScale(zoomed(zoom, view_->scale(), view_->image().size(), view_->maximumViewportSize()));
        });
    }

    connect(actions_.act_view_FullScreen, &QAction::toggled, this, [this](bool full) { setFullScreen(full); });
    connect(actions_.act_view_SlideShow, &QAction::toggled, this,
            [this](bool runs) { runs ? Timer_SlideShow.start(slideTime) : Timer_SlideShow.stop(); });
    connect(&Timer_SlideShow, &QTimer::timeout, this, [this] {
        if (!QApplication::activePopupWidget() && !QApplication::activeModalWidget())
            actions_.act_next_image->trigger();
    });
    for (const QAction* leave : {actions_.act_view_ChangeViewerMode, actions_.act_viewer_exit})
        connect(leave, &QAction::triggered, this, &QWidget::close);

    view_->onScaled = [this] { Statics(); };
    view_->onResized = [this] { SetDefaultScale(); };
    view_->onDoubleClick = [this] { close(); };
    view_->onMenu = [this](QPoint at) { actions_.RM_ViewerFull->popup(at); };
    view_->onSelecting = [this](QPoint mouse) { Statistic_Selection(mouse); };
}

void TForm_ViewerFull::ViewerModeChange()
{
    Refresh();
    if (files_.isEmpty())
        return showInformation(u"There are no images in the list."_s);
    if (std::exchange(FirstShow, false))
        Options_Load();
    translateWindow(*this);
    View_File();
    setGeometry(normalGeometry()); // to the desktop it is a new window, even when it comes back on the full screen
    show();
    activateWindow();
    view_->setFocus();
    SetDefaultScale();
    mainState_ = main_.saveState();
    main_.hide();
}

void TForm_ViewerFull::Refresh()
{
    files_ = main_.files().GetAllFilesFromList();
    CurrentIndex = std::max<qsizetype>(files_.indexOf(main_.files().GetFocusedFilename()), 0);
}

void TForm_ViewerFull::Viewer_Image(qsizetype index)
{
    const Changes changes = Check_for_Save();
    if (changes == Changes::Failed || files_.isEmpty())
        return;
    index = (index + files_.size()) % files_.size();
    if (std::exchange(CurrentIndex, index) != index || changes == Changes::Left)
        View_File();
}

void TForm_ViewerFull::View_File()
{
    QElapsedTimer clock;
    clock.start();
    QString reason;
    image_ = OpenImage::load(GetImage_Curent(), &reason);
    if (image_)
        view_->setImage(image_->pixels());
    else
        view_->showMessage(MyFile_Name(GetImage_Curent()) + u'\n' + translated(reason));

    const QString seconds = QString::number(double(clock.elapsed()) / 1000, 'f', 2);
    if (image_ && image_->isDamaged())
        status_->Status_Info(LoadTime, translated(u"The picture is damaged."_s), u"warning"_s);
    else
        status_->Status_Info(LoadTime, translated(u"Load Time: %f sec"_s).replace(u"%f"_s, seconds));
    Init_Source_Image();
    SetDefaultScale();
}

void TForm_ViewerFull::Init_Source_Image()
{
    actions_.mod_Flip_Vertical->setChecked(false);
    actions_.mod_Flip_Horizontal->setChecked(false);
    setSelecting(false);
}

void TForm_ViewerFull::SetDefaultScale()
{
    if (image_ && !actions_.act_ZoomZock->isChecked())
        view_->setScale(defaultScale(view_->image().size(), view_->maximumViewportSize()));
}

void TForm_ViewerFull::setFullScreen(bool full)
{
    if (full) {
        Options_Save(); // while the place and the bars are still the user's
        hiddenForFullScreen_ = {menuBar(), actions_.Full_View_Tools, actions_.Full_Edit_Tools};
        hiddenForFullScreen_.removeIf([](const QWidget* bar) { return bar->isHidden(); });
        hiddenForFullScreen_ += status_;
    }
    for (QWidget* bar : std::as_const(hiddenForFullScreen_))
        bar->setVisible(!full);
    setWindowState(windowState().setFlag(Qt::WindowFullScreen, full));
}

void TForm_ViewerFull::Statics()
{
    const QString path = GetImage_Curent();
    const QSize size = view_->image().size();
    const auto ofImage = [this](const QString& text) { return image_ ? text : QString(); };
    status_->Status_Info(Position, u"%1/%2"_s.arg(CurrentIndex + 1).arg(files_.size()), u"photos"_s);
    status_->Status_Info(Dimensions, ofImage(u"%1x%2"_s.arg(size.width()).arg(size.height())), u"dimensions"_s);
    status_->Status_Info(FileSize, ofImage(MakeSizeString(image_ ? image_->fileSize() : 0)), u"floppy"_s);
    status_->Status_Info(Scale, ofImage(QString::number(percentOf(view_->scale())) + u'%'), u"zoom_in"_s);
    status_->Status_Info(Path, QDir::toNativeSeparators(path), u"picture"_s);
}

void TForm_ViewerFull::Statistic_Selection(QPoint mouse)
{
    const QRect part = view_->selection().value_or(QRect());
    status_->Status_Info(Dimensions, {});
    status_->Status_Info(FileSize, u"x:%1 - y:%2"_s.arg(mouse.x()).arg(mouse.y()));
    status_->Status_Info(Scale,
                         u"X: %1 Y: %2 W: %3 H: %4"_s.arg(part.x()).arg(part.y()).arg(part.width()).arg(part.height()));
    status_->Status_Info(Path, {});
}

void TForm_ViewerFull::Options_Load()
{
    TFullOptions& options = main_.options();
    placeOnScreen(*this, options.Load_Form_Registry(windowName, screen()->size()));
    actions_.act_ZoomZock->setChecked(options.ViewerFull_LockZoom);
    if (options.ViewerFull_CurrentScale <= 10)
        options.ViewerFull_CurrentScale = 100;
    view_->setScale(options.ViewerFull_CurrentScale / 100.0);
    status_->setVisible(options.LoadValue(windowName, u"StatusBar"_s, true));
    restoreState(QByteArray::fromBase64(options.LoadValue(toolbarSection(), windowName, QString()).toLatin1()));
}

// A file that cannot be written is told once, when the main window closes.
void TForm_ViewerFull::Options_Save()
{
    TFullOptions& options = main_.options();
    options.ViewerFull_LockZoom = actions_.act_ZoomZock->isChecked();
    options.ViewerFull_CurrentScale = percentOf(view_->scale());
    if (isFullScreen())
        return;
    options.together([&] {
        if (!isMaximized() && !isMinimized())
            options.Save_Form_Registry(windowName, geometry());
        options.SaveValue(windowName, u"StatusBar"_s, !status_->isHidden());
        options.SaveValue(toolbarSection(), windowName, QString::fromLatin1(saveState().toBase64()));
    });
}

// A hint would cover the panels of the status bar.
bool TForm_ViewerFull::event(QEvent* event)
{
    return event->type() == QEvent::StatusTip || QMainWindow::event(event);
}

void TForm_ViewerFull::closeEvent(QCloseEvent* event)
{
    if (busy_)
        return event->ignore();
    const QScopedValueRollback busy(busy_, true);
    actions_.act_view_SlideShow->setChecked(false);
    if (Check_for_Save() == Changes::Failed)
        return event->ignore();
    Options_Save();
    image_.reset();
    view_->setImage({});
    main_.restoreState(mainState_); // a maximized window is smaller for a moment, which moves its panels
    main_.show();                   // before this one goes, or the program would end with its last window
    main_.activateWindow();
    if (std::exchange(filesChanged_, false)) {
        main_.scan().forgetFiles();
        main_.files().reload();
        main_.files().select({});
    }
}

// A touchpad sends many small turns for what is one notch of a wheel.
void TForm_ViewerFull::wheelEvent(QWheelEvent* event)
{
    if (!isActiveWindow())
        return;
    wheelTurn_ += event->angleDelta().y();
    if (std::abs(wheelTurn_) >= QWheelEvent::DefaultDeltasPerStep)
        (std::exchange(wheelTurn_, 0) > 0 ? actions_.act_prev_image : actions_.act_next_image)->trigger();
}

} // namespace galvina
