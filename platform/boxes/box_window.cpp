#include "platform/boxes/box_window.h"

#include "platform/boxes/wait_screen.h"
#include "platform/windows/look/fonts.h"

#include <QApplication>
#include <QKeyEvent>
#include <QScreen>

namespace boxes {
namespace {

// Eats what a key that is held down goes on sending, until it is pressed anew.
class HeldKeys : public QObject {
public:
    explicit HeldKeys(QObject* application) : QObject(application) { application->installEventFilter(this); }

    void hold(bool holding) { holding_ = holding; }

protected:
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (!holding_ || (event->type() != QEvent::KeyPress && event->type() != QEvent::ShortcutOverride))
            return false;
        if (static_cast<QKeyEvent*>(event)->isAutoRepeat())
            return true;
        holding_ = false;
        return false;
    }

private:
    bool holding_ = false;
};

void ignoreHeldKeys()
{
    static HeldKeys* const keys = new HeldKeys(qApp);
    keys->hold(true);
}

} // namespace

QWidget* topWindow()
{
    if (QWidget* modal = QApplication::activeModalWidget())
        return modal;
    if (QWidget* active = QApplication::activeWindow())
        return active;
    const QWidgetList windows = QApplication::topLevelWidgets();
    for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
        const bool takesFocus = !(*window)->windowFlags().testFlag(Qt::WindowDoesNotAcceptFocus);
        if ((*window)->isVisible() && takesFocus && ((*window)->windowType() == Qt::Window || (*window)->windowType() == Qt::Dialog))
            return *window;
    }
    return nullptr;
}

BoxWindow::BoxWindow(const QString& title, QWidget* owner, bool closeBox)
    : QDialog(owner ? owner->window() : topWindow(),
              Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint
                  | (closeBox ? Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint : Qt::WindowFlags()))
{
    setWindowTitle(title);
    setWindowModality(Qt::ApplicationModal);
    setFont(boxFont());
}

int BoxWindow::run()
{
    const PauseWaits pause;
    ignoreHeldKeys();
    const int result = exec();
    ignoreHeldKeys();
    return result;
}

int BoxWindow::titleWidth() const
{
    return QFontMetrics(windows::suiteFont(QStringLiteral("10.Helv Bold"))).horizontalAdvance(windowTitle()) + 90;
}

QSize BoxWindow::room() const
{
    const QScreen* screen = parentWidget() ? parentWidget()->screen() : QApplication::primaryScreen();
    return screen->availableSize() - QSize(24, 56); // the frame with the title, and a little air
}

void BoxWindow::setWindowSize(QSize inside)
{
    setFixedSize(inside.boundedTo(room()));
}

QFont boxFont()
{
    return windows::suiteFont(QStringLiteral("9.Helv"));
}

QPushButton* boxButton(const QString& caption, QWidget* parent)
{
    auto* button = new QPushButton(QString(caption).replace(u'&', QStringLiteral("&&")), parent);
    button->setCursor(Qt::PointingHandCursor);
    button->setAutoDefault(true);
    return button;
}

} // namespace boxes
