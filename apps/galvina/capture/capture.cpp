#include "apps/galvina/capture/capture.h"

#include "apps/galvina/capture/capture_dialog.h"
#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/dialogs/target_file.h"
#include "apps/galvina/file_commands/clipboard.h"
#include "apps/galvina/images/image_file.h"
#include "apps/galvina/language/messages.h"
#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/tag_panel/tag_panel.h"
#include "platform/text/clock.h"

#include <QApplication>
#include <QDir>
#include <QScopedValueRollback>
#include <QScreen>

namespace galvina {
namespace {

constexpr int toClipboard = 2;

// The main window, or the viewer in its place.
void bringToFront()
{
    for (QWidget* window : QApplication::topLevelWidgets()) {
        if (window->isVisible() && qobject_cast<QMainWindow*>(window)) {
            window->setWindowState(window->windowState() & ~Qt::WindowMinimized);
            window->raise();
            window->activateWindow();
        }
    }
}

class ScreenCapture : public QObject {
public:
    explicit ScreenCapture(TForm_main& window) : QObject(&window), window_(window)
    {
        window.handle(act_tools_Screen_Capture, [this] { editOptions(); });
        Options_Apply();
    }

private:
    void Options_Apply()
    {
        if (const HotKey wanted = StrToHotKey(window_.options().GetCapture().HotKey); isUsable(wanted))
            hotKey_.SetHotKey(wanted);
    }

    void editOptions()
    {
        hotKey_.UnSetHotKey(); // else the dialog's field would never see this key
        TOptionsScreenCapture capture = window_.options().GetCapture();
        TForm_ScreenCapture dialog(window_.options(), hotKey_, &window_);
        dialog.SetForm_SC_Options(capture);
        if (dialog.run()) {
            dialog.GetForm_SC_Options(capture);
            window_.options().SetCapture(capture);
        }
        Options_Apply();
        window_.files().reload();
    }

    void Make_ScreenCapture()
    {
        if (capturing_ || LongJob::running())
            return;
        const QScopedValueRollback capturing(capturing_, true);
        QImage screen = QGuiApplication::primaryScreen()->grabWindow(0).toImage();
        screen.convertTo(QImage::Format_RGB32);
        screen.setDevicePixelRatio(1);
        bringToFront();
        if (screen.isNull())
            return showError(u"The screen cannot be read."_s);
        if (window_.options().GetCapture().Destination == toClipboard) {
            copyToClipboard(screen);
            QApplication::beep();
        } else {
            saveToFile(screen);
        }
        showInPreview(window_, screen);
    }

    void saveToFile(const QImage& screen)
    {
        const QString folder = window_.scan().GetFolder_Browise();
        const QString name =
            u"Screen_"_s + text::now().toString(u"yyyy-MM-dd [HH-mm-ss]"_s) + window_.options().GetCapture().FileExt;
        const auto target =
            chooseTargetFile(u"Screen Capture"_s, QDir(folder.isEmpty() ? QDir::homePath() : folder).filePath(name),
                             u"All files (*.*);;Jpeg Image (*.jpg);;BMP Image (*.bmp)"_s);
        if (target)
            savePicture(*target,
                        [&](const QString& path, QString* reason) { return Encode_Bitmap(path, screen, {}, reason); });
    }

    TForm_main& window_;
    SystemHotKey hotKey_{[this] { Make_ScreenCapture(); }};
    bool capturing_ = false;
};

} // namespace

void addScreenCapture(TForm_main& window)
{
    new ScreenCapture(window);
}

} // namespace galvina
